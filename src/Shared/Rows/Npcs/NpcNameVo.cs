namespace Vyr.Tables;

/// <summary>Names for bots. Only the servers read this table.</summary>
[Table("npc_name", FilledByScripts = true)]
public partial class NpcNameVo
{
    [Key] public int Id { get; set; }
    public string Firstname { get; set; }
    public string Lastname { get; set; }
}
