namespace Vyr.Tables;

/// <summary>Which actions of a fighter an effect of some type breaks off, and which it forbids.</summary>
[Table("skill_effect_interrupt")]
public partial class SkillEffectInterruptVo
{
    /// <summary>A SkillEffectType.</summary>
    [Key] public int Id { get; set; }

    public string Name { get; set; }

    /// <summary>E_InterruptActionType values separated by colons.</summary>
    [Numbers(1, OrMore = true)]
    public string InterruptId { get; set; }

    public int InterruptActive { get; set; }

    /// <summary>The same for actions that can't begin while the effect lasts.</summary>
    [Numbers(1, OrMore = true)]
    public string Imprison { get; set; }
}
