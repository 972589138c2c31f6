namespace Vyr.Tables;

public partial class TalentCfgMgr
{
    private Dictionary<int, List<TalentVo>>? allTalentConfig;

    public Dictionary<int, List<TalentVo>>? HeroTalentDic => allTalentConfig;

    /// <summary>Sorts the talents by hero; the loader calls it once all tables are there.</summary>
    public void Initialize() => allTalentConfig = GroupBy(talent => talent.HeroId);

    public List<TalentVo>? GetTalentsByHeroId(int heroId) => allTalentConfig?.GetValueOrDefault(heroId);

    protected override void Clear()
    {
        base.Clear();
        allTalentConfig = null;
    }
}
