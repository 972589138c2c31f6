/*
 * Names the box and its amount for one rank level in one season; those two form the key, without
 * Id.
 */
namespace Vyr.Tables;

/// <summary>Boxes at the end of a season.</summary>
[Table("rank_season_reward")]
public partial class RankSeasonRewardVo
{
    public int Id { get; set; }

    [RefersTo<RankSeasonVo>]
    [Key] public int Season { get; set; }

    [Key] public int RankLv { get; set; }

    [RefersTo<BoxVo>]
    public int BoxId { get; set; }

    public int BoxAmount { get; set; }
}
