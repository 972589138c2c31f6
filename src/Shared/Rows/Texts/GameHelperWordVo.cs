namespace Vyr.Tables;

/// <summary>Tips of the lobby's assistant, numbered from 1.</summary>
[Table("game_helper_word")]
public partial class GameHelperWordVo
{
    [Key] public int Id { get; set; }
    [LanguageKey] public partial string Word { get; set; }
}
