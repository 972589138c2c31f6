using Vyr.Battle.Skills;

namespace Vyr;

public static partial class Utils
{
    /// <summary>An effect of the same kind and look, for one more application.</summary>
    public static SkillEffectData Clone(SkillEffectData origin) =>
        new(origin.Id, origin.ConfigData?.EffectId ?? 0, origin.Level) { Owner = origin.Owner };
}
