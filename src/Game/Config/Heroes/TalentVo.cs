namespace Vyr;

[Table("talent")]
public partial class TalentVo
{
    [Key] public int TalentId { get; set; }
    public int HeroId { get; set; }
    public int ImgId { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
    public int MaxLv { get; set; }
    public int TalentType { get; set; }
    public int Effect1Id { get; set; }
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
