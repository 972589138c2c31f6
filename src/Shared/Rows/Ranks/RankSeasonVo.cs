/*
 * Lists the seasons by the SeasonId that RankSeasonRewardVo.Season points to.
 */
namespace Vyr.Tables;

/// <summary>Seasons of ranked battles.</summary>
[Table("rank_season")]
public partial class RankSeasonVo
{
    [Key] public int SeasonId { get; set; }
    public string SeasonName { get; set; }
    /// <summary>
    /// Both times are text and need parsing before they are compared as times.
    /// </summary>
    public string StartTime { get; set; }
    public string EndTime { get; set; }
}
