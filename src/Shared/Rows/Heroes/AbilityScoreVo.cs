namespace Vyr.Tables;

/// <summary>How the lobby grades a player's abilities.</summary>
[Table("ability_score")]
public partial class AbilityScoreVo
{
    [Key] public int Id { get; set; }
    public int Type { get; set; }
    public int AbilityType { get; set; }
    [LanguageKey] public partial string AbilityName { get; set; }
    [LanguageKey] public partial string ConditionName { get; set; }
    public string Intro { get; set; }
    public int Condition { get; set; }
    public int StartValue { get; set; }
    public int StandardValue { get; set; }
}
