namespace Vyr.Tables;

/// <summary>The experience at which each battle level begins.</summary>
[Table("fight_lv")]
public partial class FightLvVo
{
    [Key] public int Level { get; set; }

    /// <summary>In total, from the start of the battle.</summary>
    public int Exp { get; set; }

    public int KillDropTrigger { get; set; }
    public int SkullEffect { get; set; }
    public int KillExp { get; set; }
    public int KillDropExp { get; set; }
}
