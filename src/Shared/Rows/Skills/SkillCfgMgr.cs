namespace Vyr.Tables;

public partial class SkillCfgMgr
{
    private LookUp<Dictionary<int, List<int>>> ByCombo => field ??= LookUp(() => ItemTable
        .Where(skill => skill.Value[0].GroupId > 0)
        .GroupBy(skill => skill.Value[0].GroupId, skill => skill.Key)
        .ToDictionary(group => group.Key, group => group.ToList()));

    /// <summary>The skills of each combo, by its group. A skill's lowest level in the table decides where it belongs.</summary>
    public Dictionary<int, List<int>> ComboSkillDic => ByCombo.Value;

    public void sortComboSkill() => ByCombo.Renew();
}
