namespace Vyr.Tables;

/// <summary>Skills that every fighter has in some mode.</summary>
[Table("map_mode_skill")]
public partial class MapModeSkillVo
{
    [Key] public int Id { get; set; }

    /// <summary>A BattleMode.</summary>
    public int ModeType { get; set; }

    [RefersTo<SkillVo>(Level = 1)]
    public int Skill { get; set; }

    public int Camp { get; set; }

    /// <summary>1 plants the bomb, 2 defuses it.</summary>
    public int SkillType { get; set; }

    public int Var3 { get; set; }
    public int Var4 { get; set; }
    public int Var5 { get; set; }
}
