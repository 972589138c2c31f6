namespace Vyr.Tables;

public partial class HeroSkillCfgMgr
{
    private Dictionary<int, List<HeroSkillVo>>? m_heroSkillDic;

    public List<HeroSkillVo>? GetSkillListByHeroId(int heroId) =>
        (m_heroSkillDic ??= GroupBy(row => row.HeroId)).GetValueOrDefault(heroId);
}
