namespace Vyr.Tables;

/// <summary>What a ranked battle pays. Only the servers read this table.</summary>
[Table("rank_fight_drop", FilledByScripts = true)]
public partial class RankFightDropVo
{
    [Key] public int Lv { get; set; }
    public int Box1Id { get; set; }
    public float Rate1 { get; set; }
    public int Amount1 { get; set; }
    public int Box2Id { get; set; }
    public float Rate2 { get; set; }
    public int Amount2 { get; set; }
    public int Box3Id { get; set; }
    public float Rate3 { get; set; }
    public int Amount3 { get; set; }
    public int RewardCoin { get; set; }
    public int RewardExp { get; set; }
}
