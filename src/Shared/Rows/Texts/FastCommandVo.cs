namespace Vyr.Tables;

/// <summary>Ready-made calls to one's team.</summary>
[Table("fast_command")]
public partial class FastCommandVo
{
    [Key] public int Id { get; set; }

    /// <summary>The BattleMode that offers it.</summary>
    public int ModeType { get; set; }

    [LanguageKey] public partial string FastCommand { get; set; }
}
