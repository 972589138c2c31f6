namespace Vyr;

[Table("score_exchange_pk", FilledByScripts = true)]
public partial class ScoreExchangePkVo
{
    [Key] public int Score { get; set; }
    public int PkPoint { get; set; }
}
