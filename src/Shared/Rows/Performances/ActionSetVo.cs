namespace Vyr.Tables;

/// <summary>Animations by role and weapon. No code loads this table.</summary>
[Table("action_set")]
public partial class ActionSetVo
{
    [Key] public int Id { get; set; }
    public string Role { get; set; }
    public string Weapon { get; set; }
    public string Name { get; set; }
    public string Frames { get; set; }
    public int Loop { get; set; }
}
