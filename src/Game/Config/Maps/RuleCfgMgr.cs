namespace Vyr.Tables;

public partial class RuleCfgMgr
{
    private Dictionary<int, List<RuleVo>>? ruleDataListByRuleType;

    public List<RuleVo>? GetRuleByRuleType(int ruleType) =>
        (ruleDataListByRuleType ??= GroupBy(row => row.RuleType)).GetValueOrDefault(ruleType);
}
