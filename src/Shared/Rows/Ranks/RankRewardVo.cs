/*
 * Gives coins, experience and up to three boxes for each Lv.
 */
namespace Vyr.Tables;

/// <summary>What ranked battles give.</summary>
[Table("rank_reward")]
public partial class RankRewardVo
{
    [Key] public int Lv { get; set; }

    [RefersTo<BoxVo>]
    public int BoxId1 { get; set; }

    /// <summary>
    /// Belongs to BoxId1, as Rate2 and Rate3 belong to their boxes; the number in the name is the
    /// only link.
    /// </summary>
    public int Rate1 { get; set; }

    [RefersTo<BoxVo>]
    public int BoxId2 { get; set; }

    public int Rate2 { get; set; }

    [RefersTo<BoxVo>]
    public int BoxId3 { get; set; }

    public int Rate3 { get; set; }
    public int RewardCoin { get; set; }
    public int RewardExp { get; set; }
}
