namespace Vyr;

[Table("skill_action")]
public partial class SkillActionVo
{
    [Key] public int Id { get; set; }
    public string Name { get; set; }
    public int Type { get; set; }
    public int StartupTime { get; set; }
    public string StartupInterrupt { get; set; }
    public int ActiveTime { get; set; }
    public string ActiveInterrupt { get; set; }
    public int ActiveMove { get; set; }
    public int ActiveRotate { get; set; }
    public int RecoverTime { get; set; }
    public string RecoverInterrupt { get; set; }
    public int ButtonTime { get; set; }
}
