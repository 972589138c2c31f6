using Vyr.Battle;

namespace Vyr;

public static partial class Utils
{
    /// <summary>An effect of the same kind and look, for one more application.</summary>
    public static SkillEffectData Clone(SkillEffectData origin) =>
        new(origin.Id, origin.ConfigData?.EffectId ?? 0, origin.Level) { Owner = origin.Owner };

    /// <summary>
    /// A copy that takes the server's values for one cast, so that the fighter's own skill keeps the player's. Both share their targets.
    /// </summary>
    public static SkillData Clone(SkillData origin)
    {
        var copy = new SkillData(origin.Id, origin.ConfigData?.SkillId ?? 0, origin.Level)
        {
            Owner = origin.Owner,
            targets = origin.targets,
            SkillSkinId = origin.SkillSkinId,
            IsItemSkill = origin.IsItemSkill,
            HeroSkillPos = origin.HeroSkillPos,
            IsMapModeSkill = origin.IsMapModeSkill,
            MapModeSkillType = origin.MapModeSkillType,
        };
        if (origin.SkillActionConfig is { } action && copy.SkillActionConfig is { } copied)
        {
            copied.IsMoving = action.IsMoving;
            copied.ActionMoveDir = action.ActionMoveDir;
        }
        return copy;
    }
}
