namespace Vyr;

[Table("fight_lv")]
public partial class FightLvVo
{
    [Key] public int Level { get; set; }
    public int Exp { get; set; }
    public int KillDropTrigger { get; set; }
    public int SkullEffect { get; set; }
    public int KillExp { get; set; }
    public int KillDropExp { get; set; }
}
