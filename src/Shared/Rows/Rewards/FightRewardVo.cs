namespace Vyr.Tables;

/// <summary>Boxes for stars won in battles.</summary>
[Table("fight_reward")]
public partial class FightRewardVo
{
    [Key] public int RewardLv { get; set; }

    [RefersTo<BoxVo>]
    public int BoxId { get; set; }

    public int BoxAmount { get; set; }
    public int NeedStar { get; set; }
}
