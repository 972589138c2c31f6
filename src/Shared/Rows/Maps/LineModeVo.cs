namespace Vyr.Tables;

/// <summary>No code loads this table.</summary>
[Table("line_mode")]
public partial class LineModeVo
{
    [Key] public int Id { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    public int FightType { get; set; }
}
