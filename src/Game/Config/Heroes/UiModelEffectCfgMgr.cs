namespace Vyr.Tables;

public partial class UiModelEffectCfgMgr
{
    private Dictionary<int, Dictionary<int, List<UiModelEffectVo>>>? m_HeroSkinEffect;

    /// <summary>The effects around a hero's model in the lobby; a skin without its own takes those of skin 0.</summary>
    public List<UiModelEffectVo>? GetEffectsBySkinIdNHeroId(int heroId, int skinId)
    {
        m_HeroSkinEffect ??= GroupBy(effect => effect.HeroId).ToDictionary(hero => hero.Key,
            hero => hero.Value.GroupBy(effect => effect.SkinId).ToDictionary(skin => skin.Key, skin => skin.ToList()));
        if (m_HeroSkinEffect.TryGetValue(heroId, out var skins)) return skins.GetValueOrDefault(skinId) ?? skins.GetValueOrDefault(0);
        Log.Write(LogLevel.ERROR, "UI model Effect does not contain Hero Id {0} !", heroId);
        return null;
    }
}
