namespace Vyr.Tables;

public partial class SkinCfgMgr
{
    private LookUp<Dictionary<int, List<SkinVo>>> ByHero => field ??= LookUp(() => GroupBy(row => row.HeroId));

    public List<SkinVo>? GetSkinsByHeroId(int heroId) => ByHero.Value.GetValueOrDefault(heroId);
}
