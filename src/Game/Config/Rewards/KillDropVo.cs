namespace Vyr.Tables;

/// <summary>No code loads this table.</summary>
[Table("kill_drop")]
public partial class KillDropVo
{
    [Key] public int Id { get; set; }
    public int TriggerId { get; set; }
    public int Weight { get; set; }
}
