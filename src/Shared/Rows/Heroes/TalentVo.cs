namespace Vyr.Tables;

/// <summary>Something a hero learns in battle: up to two lasting effects on its attributes or guns.</summary>
[Table("talent")]
public partial class TalentVo
{
    [Key] public int TalentId { get; set; }

    [RefersTo<HeroVo>]
    public int HeroId { get; set; }

    public int ImgId { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
    public int MaxLv { get; set; }

    /// <summary>An E_TalentEffectType, for scripts: the effects themselves act on whatever gun is in hand.</summary>
    public int TalentType { get; set; }

    [RefersTo<SkillEffectVo>(Level = 1)]
    public int Effect1Id { get; set; }

    [RefersTo<SkillEffectVo>(Level = 1)]
    public int Effect2Id { get; set; }

    public int TriggerType { get; set; }
    public string TriggerParm { get; set; }
    public string TriggerCd { get; set; }
    public string TriggerChance { get; set; }
    public int TargetCamp { get; set; }
    public int TriggerNum { get; set; }
    public int TriggerEffectType { get; set; }
    public int TriggerEffectParam { get; set; }
    public int TriggerResetTime { get; set; }
}
