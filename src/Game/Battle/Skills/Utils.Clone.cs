using Vyr.Battle.Skills;

namespace Vyr;

public static partial class Utils
{
    /// <summary>An effect of the same kind and look, for one more application.</summary>
    public static SkillEffectData Clone(SkillEffectData origin) =>
        new(origin.Id, origin.ConfigData?.EffectId ?? 0, origin.Level) { Owner = origin.Owner };

    /// <summary>A skill of the same kind, level and look. What belongs to one cast stays with its <see cref="SkillActionData"/>.</summary>
    public static SkillData Clone(SkillData origin) => new(origin.Id, origin.ConfigData?.SkillId ?? 0, origin.Level)
    {
        Owner = origin.Owner,
        targets = origin.targets,
        SkillSkinId = origin.SkillSkinId,
        IsItemSkill = origin.IsItemSkill,
        HeroSkillPos = origin.HeroSkillPos,
        IsMapModeSkill = origin.IsMapModeSkill,
        MapModeSkillType = origin.MapModeSkillType,
    };
}
