namespace Vyr.Tables;

/// <summary>The reasons for which a player can be reported.</summary>
[Table("honorreport")]
public partial class HonorreportVo
{
    [Key] public int Id { get; set; }
    [LanguageKey] public partial string ReportWord { get; set; }
}
