namespace Vyr;

public partial class SkinCfgMgr
{
    private Dictionary<int, List<SkinVo>>? skinConfigDatasByHeroId;

    protected override void Clear()
    {
        base.Clear();
        skinConfigDatasByHeroId = null;
    }

    public List<SkinVo>? GetSkinsByHeroId(int heroId) =>
        (skinConfigDatasByHeroId ??= GroupBy(row => row.HeroId)).GetValueOrDefault(heroId);
}
