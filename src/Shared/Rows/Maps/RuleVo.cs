namespace Vyr.Tables;

/// <summary>The lobby's texts about rules, by type.</summary>
[Table("rule")]
public partial class RuleVo
{
    [Key] public int Id { get; set; }
    public int RuleType { get; set; }
    public int SubRuleType { get; set; }
    [LanguageKey] public partial string Title { get; set; }
    [LanguageKey] public partial string WordPara { get; set; }
}
