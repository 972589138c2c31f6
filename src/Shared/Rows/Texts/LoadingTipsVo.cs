namespace Vyr.Tables;

/// <summary>Tips to read while a battle loads.</summary>
[Table("loading_tips")]
public partial class LoadingTipsVo
{
    [Key] public int Id { get; set; }

    /// <summary>A BattleMode.</summary>
    public int ModeType { get; set; }

    [LanguageKey] public partial string Word { get; set; }
}
