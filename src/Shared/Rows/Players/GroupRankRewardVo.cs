namespace Vyr.Tables;

/// <summary>What a group's place in the ranking gives.</summary>
[Table("group_rank_reward")]
public partial class GroupRankRewardVo
{
    [Key] public int Id { get; set; }
    public int Type { get; set; }
    public int StartRank { get; set; }
    public int EndRank { get; set; }
    public int RewardCoin { get; set; }
    public int RewardStone { get; set; }
}
