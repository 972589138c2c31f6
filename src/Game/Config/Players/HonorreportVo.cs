namespace Vyr;

[Table("honorreport")]
public partial class HonorreportVo
{
    [Key] public int Id { get; set; }
    [LanguageKey] public partial string ReportWord { get; set; }
}
