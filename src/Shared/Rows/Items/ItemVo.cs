namespace Vyr.Tables;

/// <summary>Whatever a player owns besides heroes and guns.</summary>
[Table("item")]
public partial class ItemVo
{
    [Key] public int Id { get; set; }
    public string ImgId { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
    public int Quality { get; set; }

    /// <summary>An ItemType, such as 3 for gun parts and 5 for grenades.</summary>
    public int ItemType { get; set; }

    public int ItemSubType { get; set; }
    public int SellPrice { get; set; }
    public int Para { get; set; }
    public int IsUsed { get; set; }
    public string DropChapters { get; set; }
    public int SetNum { get; set; }

    /// <summary>The skill with which a grenade is thrown.</summary>
    [RefersTo<SkillVo>]
    public int SkillRelated { get; set; }

    public int ExpireTime { get; set; }
    public int IsShow { get; set; }

    /// <summary>What a gun part adds.</summary>
    [RefersTo<PartAttrVo>(nameof(ItemType), 3)]
    public int EffectId { get; set; }
}
