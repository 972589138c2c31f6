namespace Vyr;

[Table("item")]
public partial class ItemVo
{
    [Key] public int Id { get; set; }
    public string ImgId { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
    public int Quality { get; set; }
    public int ItemType { get; set; }
    public int ItemSubType { get; set; }
    public int SellPrice { get; set; }
    public int Para { get; set; }
    public int IsUsed { get; set; }
    public string DropChapters { get; set; }
    public int SetNum { get; set; }
    public int SkillRelated { get; set; }
    public int ExpireTime { get; set; }
    public int IsShow { get; set; }
    public int EffectId { get; set; }
}
