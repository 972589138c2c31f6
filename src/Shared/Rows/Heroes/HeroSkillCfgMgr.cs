namespace Vyr.Tables;

public partial class HeroSkillCfgMgr
{
    private LookUp<Dictionary<int, List<HeroSkillVo>>> ByHero => field ??= LookUp(() => GroupBy(row => row.HeroId));

    public List<HeroSkillVo>? GetSkillListByHeroId(int heroId) => ByHero.Value.GetValueOrDefault(heroId);
}
