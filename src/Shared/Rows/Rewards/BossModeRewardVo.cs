namespace Vyr.Tables;

/// <summary>What a boss fight pays. Only the servers read this table.</summary>
[Table("boss_mode_reward")]
public partial class BossModeRewardVo
{
    [Key] public int Id { get; set; }
    public int MapId { get; set; }
    public int FightScoreLv { get; set; }
    public int Coin { get; set; }
    public int Exp { get; set; }
    public int Stone { get; set; }
    public int BoxId1 { get; set; }
    public int Rate1 { get; set; }
    public int BoxId2 { get; set; }
    public int Rate2 { get; set; }
    public int BoxId3 { get; set; }
    public int Rate3 { get; set; }
    public int MinLv { get; set; }
    public int MaxLv { get; set; }
}
