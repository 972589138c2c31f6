namespace Vyr.Tables;

/// <summary>What a fallen fighter drops in a free-for-all. Only the servers read this table.</summary>
[Table("kill_drop")]
public partial class KillDropVo
{
    [Key] public int Id { get; set; }
    public int TriggerId { get; set; }
    public int Weight { get; set; }
}
