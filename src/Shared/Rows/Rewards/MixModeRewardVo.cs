namespace Vyr.Tables;

/// <summary>What a free-for-all pays. Only the servers read this table.</summary>
[Table("mix_mode_reward")]
public partial class MixModeRewardVo
{
    [Key] public int Rank { get; set; }
    public int Exp { get; set; }
    public int Coin { get; set; }
    public int BoxId { get; set; }
    public int BoxAmount { get; set; }
}
