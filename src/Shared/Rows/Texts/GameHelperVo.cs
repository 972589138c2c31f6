namespace Vyr.Tables;

/// <summary>The questions and answers of the lobby's help.</summary>
[Table("game_helper")]
public partial class GameHelperVo
{
    [Key] public int Id { get; set; }
    public int HelperType { get; set; }
    [LanguageKey] public partial string HelperName { get; set; }
    public int CaseType { get; set; }
    [LanguageKey] public partial string CaseName { get; set; }
    [LanguageKey] public partial string CaseWord { get; set; }
    public int CaseIcon { get; set; }
}
