namespace Vyr;

public partial class UiModelEffectCfgMgr
{
    private Dictionary<int, List<UiModelEffectVo>>? effectsByHero;

    /// <summary>The effects around a hero's model in the lobby; a skin without its own takes those of skin 0.</summary>
    public List<UiModelEffectVo>? GetEffectsBySkinIdNHeroId(int heroId, int skinId)
    {
        effectsByHero ??= GroupBy(effect => effect.HeroId);
        if (effectsByHero.TryGetValue(heroId, out var effects)) return Of(skinId) ?? Of(0);
        Log.Write(LogLevel.ERROR, "UI model Effect does not contain Hero Id {0} !", heroId);
        return null;

        List<UiModelEffectVo>? Of(int skin) => effects.FindAll(effect => effect.SkinId == skin) is { Count: > 0 } own ? own : null;
    }
}
