/*
 * Groups the rule texts by type, building the index on first use.
 */
namespace Vyr.Tables;

public partial class RuleCfgMgr
{
    private LookUp<Dictionary<int, List<RuleVo>>> ByType => field ??= LookUp(() => GroupBy(row => row.RuleType));

    /// <summary>
    /// Null, not an empty list, for a type without rows.
    /// </summary>
    public List<RuleVo>? GetRuleByRuleType(int ruleType) => ByType.Value.GetValueOrDefault(ruleType);
}
