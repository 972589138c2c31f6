namespace Vyr.Tables;

public partial class SkinCfgMgr
{
    private Dictionary<int, List<SkinVo>>? skinConfigDatasByHeroId;

    public List<SkinVo>? GetSkinsByHeroId(int heroId) =>
        (skinConfigDatasByHeroId ??= GroupBy(row => row.HeroId)).GetValueOrDefault(heroId);
}
