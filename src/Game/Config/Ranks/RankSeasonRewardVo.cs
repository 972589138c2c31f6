namespace Vyr;

[Table("rank_season_reward")]
public partial class RankSeasonRewardVo
{
    public int Id { get; set; }
    [Key] public int Season { get; set; }
    [Key] public int RankLv { get; set; }
    public int BoxId { get; set; }
    public int BoxAmount { get; set; }
}
