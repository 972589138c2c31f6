namespace Vyr.Tables;

/// <summary>Boxes for time spent in the game.</summary>
[Table("online_box")]
public partial class OnlineBoxVo
{
    [Key] public int RequireTime { get; set; }
    [LanguageKey] public partial string ConditionIntro { get; set; }

    [RefersTo<BoxVo>]
    public int BoxId { get; set; }

    public int BoxAmount { get; set; }
    [Key] public int OnlineType { get; set; }
}
