namespace Vyr.Tables;

/// <summary>What a team battle pays. Only the servers read this table.</summary>
[Table("against_reward")]
public partial class AgainstRewardVo
{
    [Key] public int PlayerLv { get; set; }
    public int RewardCoin { get; set; }
    public int RewardExp { get; set; }
    public int BaseScore { get; set; }
    public int BoxId { get; set; }
    public int BoxAmount { get; set; }
}
