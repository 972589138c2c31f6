namespace Vyr.Tables;

/// <summary>What an effect shows, by the look of the skill that carries it.</summary>
[Table("skill_effect_skin")]
public partial class SkillEffectSkinVo
{
    public int Id { get; set; }

    [RefersTo<SkillEffectVo>]
    [Key] public int SkillEffectId { get; set; }

    /// <summary>0 serves every look without a row of its own, and effects that no skill carries.</summary>
    [RefersTo<SkillPerformanceVo>]
    [Key] public int SkillPerformance { get; set; }

    /// <summary>When the effect acts once.</summary>
    [RefersTo<PerformanceVo>]
    public int EffectActPerformance { get; set; }

    /// <summary>Each time, when it acts more than once.</summary>
    [RefersTo<PerformanceVo>]
    public int EffectSinglePerformance { get; set; }

    public string Name { get; set; }
}
