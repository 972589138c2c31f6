/*
 * Describes the ladder one step per row. RankIndex alone is the key, while RankLv and RankSubLv
 * name the rank and the step within it.
 */
namespace Vyr.Tables;

/// <summary>The steps of the ranking ladder.</summary>
[Table("rank_info")]
public partial class RankInfoVo
{
    [Key] public int RankIndex { get; set; }
    public int RankLv { get; set; }
    public int RankSubLv { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    [LanguageKey] public partial string RankLvName { get; set; }

    /// <summary>
    /// The icon's number fills the path: 5 gives Textures/RankLv/RankLoad_5. Image below declares
    /// no path.
    /// </summary>
    [AssetPath("Textures/RankLv/RankLoad_{0}")]
    public int Icon { get; set; }

    public int Image { get; set; }
    public int RankStar { get; set; }
    public int ExtraStarSeries { get; set; }
    public int BraveScore { get; set; }
    public int ProtectScore { get; set; }
}
