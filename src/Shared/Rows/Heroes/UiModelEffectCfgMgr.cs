namespace Vyr.Tables;

public partial class UiModelEffectCfgMgr
{
    private LookUp<Dictionary<int, Dictionary<int, List<UiModelEffectVo>>>> ByHeroAndSkin =>
        field ??= LookUp(() => GroupBy(effect => effect.HeroId).ToDictionary(hero => hero.Key,
            hero => hero.Value.GroupBy(effect => effect.SkinId).ToDictionary(skin => skin.Key, skin => skin.ToList())));

    /// <summary>The effects around a hero's model in the lobby; a skin without its own takes those of skin 0.</summary>
    public List<UiModelEffectVo>? GetEffectsBySkinIdNHeroId(int heroId, int skinId)
    {
        if (ByHeroAndSkin.Value.TryGetValue(heroId, out var skins))
            return skins.GetValueOrDefault(skinId) ?? skins.GetValueOrDefault(0);
        Log.Write(LogLevel.ERROR, "UI model Effect does not contain Hero Id {0} !", heroId);
        return null;
    }
}
