namespace Vyr.Tables;

public partial class SkillCfgMgr
{
    private Dictionary<int, List<int>>? m_ComboSkillDic;

    /// <summary>The skills of each combo, by its group. A skill's lowest level in the table decides where it belongs.</summary>
    public Dictionary<int, List<int>> ComboSkillDic
    {
        get
        {
            if (m_ComboSkillDic == null) sortComboSkill();
            return m_ComboSkillDic!;
        }
    }

    public void sortComboSkill() => m_ComboSkillDic = ItemTable
        .Where(skill => skill.Value[0].GroupId > 0)
        .GroupBy(skill => skill.Value[0].GroupId, skill => skill.Key)
        .ToDictionary(group => group.Key, group => group.ToList());
}
