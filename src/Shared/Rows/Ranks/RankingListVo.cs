/*
 * Describes one list per row: its type, its translated name and intro, and its two sizes.
 */
namespace Vyr.Tables;

/// <summary>The lobby's ranking lists.</summary>
[Table("ranking_list")]
public partial class RankingListVo
{
    [Key] public int ListId { get; set; }
    public int ListType { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
    /// <summary>
    /// Kept apart from RecordNum, so the two can differ.
    /// </summary>
    public int ShowNum { get; set; }
    public int RecordNum { get; set; }
}
