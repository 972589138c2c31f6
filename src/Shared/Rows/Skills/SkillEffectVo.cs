namespace Vyr.Tables;

/// <summary>One thing that a skill or talent does to a fighter, at one level.</summary>
[Table("skill_effect")]
public partial class SkillEffectVo
{
    public int Id { get; set; }
    [Key] public int EffectId { get; set; }
    [Key] public int Lv { get; set; }
    [LanguageKey] public partial string EffectName { get; set; }
    [LanguageKey] public partial string Intro { get; set; }

    /// <summary>1 friends, 2 enemies.</summary>
    public int Camp { get; set; }

    public int Arng { get; set; }

    /// <summary>A SkillEffectType; it decides what the value means.</summary>
    public int EffectType { get; set; }

    /// <summary>How the value changes an attribute: 0 by an amount, 1 by a percentage.</summary>
    public int EffectVarType { get; set; }

    /// <summary>The value; for some types the id of what the effect places, picks up, calls or sets off.</summary>
    [RefersTo<TriggersVo>(nameof(EffectType), 8)]
    [RefersTo<ItemVo>(nameof(EffectType), 23)]
    [RefersTo<SkillTriggersVo>(nameof(EffectType), 30)]
    [RefersTo<NpcHeroVo>(nameof(EffectType), 48)]
    [RefersTo<SkillEffectVo>(nameof(EffectType), 54)]
    public float EffectBase { get; set; }

    /// <summary>Milliseconds.</summary>
    public int EffectTime { get; set; }

    /// <summary>How many times it acts.</summary>
    public int EffectActtimes { get; set; }

    /// <summary>Above 0: a fighter carries it once, at the highest level.</summary>
    public int EffectCanmuti { get; set; }

    public int HitType { get; set; }
    public int Interrupt { get; set; }
    public int SpecialType { get; set; }
    public string SpecialTypeParam { get; set; }
    public int DelayTime { get; set; }
}
