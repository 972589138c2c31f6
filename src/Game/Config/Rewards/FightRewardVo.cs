namespace Vyr;

[Table("fight_reward")]
public partial class FightRewardVo
{
    [Key] public int RewardLv { get; set; }
    public int BoxId { get; set; }
    public int BoxAmount { get; set; }
    public int NeedStar { get; set; }
}
