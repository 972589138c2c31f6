using System.Collections;
using System.Diagnostics;
using Vyr.Content;
using Vyr.Lobby;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.App;

/// <summary>
/// Preloads the lobby's panels, models and effects behind its loading bar, a few each frame, so that they open without a hitch.
/// </summary>
public sealed class MainSceneCache : IDisposable
{
    private const int PanelsPerFrame = 2, EffectsPerFrame = 3;

    private Dictionary<string, ResourceCache>? resouceCache;

    /// <summary>Each yield is one frame.</summary>
    public IEnumerator Cache()
    {
        resouceCache ??= [];
        var panels = LuaClient.GetMainState()?.FindTable("UI_CACHE_PREFAB")?.ToPairs() ?? [];
        for (var i = 0; i < panels.Length; i++)
        {
            Keep(Log.ObjectToString(panels[i].Key));
            if (i % PanelsPerFrame == PanelsPerFrame - 1)
                yield return null;
        }

        var needs = LobbyNeeds.Of(Model.instance().heroes.Keys.Select(id => (int)id));
        var watch = Stopwatch.StartNew();
        for (var i = 0; i < needs.Effects.Count; i++)
        {
            Keep(needs.Effects[i]);
            if (i % EffectsPerFrame == 0)
                yield return null;
        }
        Report("=========>Load Character UI effects cache cost:{0}, count:{1}", needs.Effects);
        yield return null;

        foreach (var weapon in needs.Weapons)
            Keep(weapon);
        Report("=========>Load weapon shape cache cost:{0}, count:{1}", needs.Weapons);
        yield return null;

        foreach (var model in needs.Characters)
        {
            Keep(model);
            yield return null;
        }
        Report("=========>Load character shape cache cost:{0}, count:{1}", needs.Characters);

        void Report(string text, IReadOnlyCollection<string> paths)
        {
            Log.Write(text, watch.Elapsed.TotalSeconds, paths.Count);
            watch.Restart();
        }
    }

    private void Keep(string path)
    {
        if (!resouceCache!.ContainsKey(path))
            resouceCache.Add(path, new(path, 1));
    }

    /// <summary>The instance is still inactive; null for a path that isn't cached.</summary>
    public SceneObject? GetInstanceByPath(string? path) => Find(path)?.Get();

    public void CacheObjectByPath(string? path, SceneObject? obj)
    {
        if (!obj.IsAlive() || Find(path) is not { } cache)
            return;
        obj.SetActive(false);
        cache.Return(obj);
    }

    private ResourceCache? Find(string? path) => string.IsNullOrEmpty(path) ? null : resouceCache?.GetValueOrDefault(path);

    public void Dispose()
    {
        if (resouceCache == null)
            return;
        foreach (var cache in resouceCache.Values)
            cache.Dispose();
        resouceCache.Clear();
    }
}

/// <summary>The distinct templates of an account's heroes in all their skins, in the order found.</summary>
internal sealed record LobbyNeeds(List<string> Characters, List<string> Weapons, List<string> Effects)
{
    public static LobbyNeeds Of(IEnumerable<int> heroIds)
    {
        OrderedDictionary<string, bool> characters = [], weapons = [], effects = [];
        foreach (var hero in heroIds)
        {
            foreach (var skin in SkinCfgMgr.instance.GetSkinsByHeroId(hero) ?? [])
            {
                if (Shape(skin.ShapeId) is { } body)
                    characters.TryAdd($"UIs/Players/{body}_D", true);
                if (GunEffectCfgMgr.instance.GetConfig(skin.GunEffectId) is { } gun)
                {
                    if (gun.PrefabId < 1)
                        continue;
                    if (Shape(gun.PrefabId) is { } weapon)
                        weapons.TryAdd($"UIs/Weapons/{weapon}_D", true);
                }
                foreach (var effect in UiModelEffectCfgMgr.instance.GetEffectsBySkinIdNHeroId(hero, skin.Id) ?? [])
                {
                    if (PrefabHelper.GetPrefabNameByPerformanceId(effect.PerformanceId) is { Length: > 0 } name)
                        effects.TryAdd($"UIs/Effects/{name}", true);
                }
            }
        }
        return new([.. characters.Keys], [.. weapons.Keys], [.. effects.Keys]);
    }

    private static string? Shape(int id) => PrefabShapeCfgMgr.instance.GetConfig(id)?.PrefabName;
}
