namespace Vyr;

[Table("rank_reward")]
public partial class RankRewardVo
{
    [Key] public int Lv { get; set; }
    public int BoxId1 { get; set; }
    public int Rate1 { get; set; }
    public int BoxId2 { get; set; }
    public int Rate2 { get; set; }
    public int BoxId3 { get; set; }
    public int Rate3 { get; set; }
    public int RewardCoin { get; set; }
    public int RewardExp { get; set; }
}
