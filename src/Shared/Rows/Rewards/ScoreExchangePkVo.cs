namespace Vyr.Tables;

/// <summary>What a battle's score is worth. The scripts load it when they need it.</summary>
[Table("score_exchange_pk", FilledByScripts = true)]
public partial class ScoreExchangePkVo
{
    [Key] public int Score { get; set; }
    public int PkPoint { get; set; }
}
