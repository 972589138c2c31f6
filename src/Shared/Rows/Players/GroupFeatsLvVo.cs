/*
 * Gives each feats level, which is itself the key, a name, a picture and a points figure.
 */
namespace Vyr.Tables;

/// <summary>Levels of a group's feats.</summary>
[Table("group_feats_lv")]
public partial class GroupFeatsLvVo
{
    [Key] public int GroupFeatsLv { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    /// <summary>
    /// Text here, while HeadFrameVo and CountryVo keep theirs as a number.
    /// </summary>
    public string ImgId { get; set; }
    public int NextFeatsPoint { get; set; }
}
