namespace Vyr;

[Table("map_mode_skill")]
public partial class MapModeSkillVo
{
    [Key] public int Id { get; set; }
    public int ModeType { get; set; }
    public int Skill { get; set; }
    public int Camp { get; set; }
    public int SkillType { get; set; }
    public int Var3 { get; set; }
    public int Var4 { get; set; }
    public int Var5 { get; set; }
}
