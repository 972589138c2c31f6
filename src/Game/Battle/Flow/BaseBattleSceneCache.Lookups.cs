/*
 * Hands out what the battle shows, mainly by prefab path. SpawnOrRegister cuts the path to its
 * file name and asks TemplatePools for a copy; if that fails, it loads and pools the template on
 * the spot and asks once more. UI effects and plain instances come from existing pools or not at
 * all. Health bars and floating texts have pools of their own, which CacheHudPools must have made,
 * and indicators are shared copies made by Cache. A failed lookup gives null, so callers have to
 * check.
 */
using Vyr.Content;
using Vyr.Rendering;

namespace Vyr.Battle.Flow;

/// <summary>Spawning and despawning during the fight. Copies come active, at the origin; the caller places them.</summary>
public partial class BaseBattleSceneCache
{
    /// <summary>
    /// isMonster matters when the template has to be loaded late: it then picks the folder and the
    /// pool's category.
    /// </summary>
    public SceneObject? GetCharacter(string? path, bool isMonster) =>
        SpawnOrRegister(path, isMonster ? PrefabEnum.NpcModel : PrefabEnum.RoleModel, "Cannot find character {0} resource!");

    public SceneObject? GetMapEntity(string? path) => SpawnOrRegister(path, PrefabEnum.Model, "Cannot find MapEntity {0} resource!");

    public SceneObject? GetSceneEffect(string? path) =>
        SpawnOrRegister(path, PrefabEnum.Effect, "Can not find Scene Effect with path {0}!");

    /// <summary>Pools go by file name, so the folder is left out.</summary>
    public SceneObject? GetSceneEffectByPerformanceId(int performanceId) =>
        GetSceneEffect(PrefabHelper.GetPrefabNameByPerformanceId(performanceId));

    public SceneObject? GetWeapon(string? path)
    {
        const string Missing = "Can not find weapon with path {0}!";
        // An empty path is reported here, because SpawnOrRegister returns null for it without
        // logging.
        return string.IsNullOrEmpty(path) ? Report<SceneObject>(Missing, path) : SpawnOrRegister(path, PrefabEnum.WeaponModel, Missing);
    }

    public SceneObject? GetUIEffect(string? path) => Spawn(path) ?? Report<SceneObject>("Can not find UI effect with path {0}!", path);

    public SceneObject? GetInstanceByPath(string? path) =>
        Spawn(path) ?? Report<SceneObject>("Cannot find instance name {0} resource!", path);

    /// <summary>
    /// When no copy can be spawned, GetInstanceByPath has already logged, so one missing track
    /// leaves two errors.
    /// </summary>
    public AudioSource? GetMusic(string? path) =>
        GetInstanceByPath(path) is { } music ? music.Get<AudioSource>() : Report<AudioSource>("Cannot find Bgm Music Name {0}!", path);

    public AudioClip? GetSoundEffect(string path)
    {
        // A clip that LoadSounds remembered as null counts as found: it isn't loaded again, but is
        // still reported below. An unknown path is loaded now, and remembered if the clip exists.
        if (!audioResourceCache.TryGetValue(path, out var clip) && (clip = Asset.Load<AudioClip>(path)) != null)
            audioResourceCache[path] = clip;
        return clip ?? Report<AudioClip>("Cannot find sound effect name {0}!", path);
    }

    /// <summary>There is one kind of floating text, whatever the path.</summary>
    public SceneObject? GetFlyTextEffect(string? path) => Take(flyTextPool, "Can not request UI fly text from pool!");

    public void ReturnFlyText(SceneObject? go) => GiveBack(flyTextPool, go);

    public SceneObject? GetHpBarFromPool()
    {
        var bar = Take(hpBarPool, "Can not request UI hp bar from pool!");
        if (bar != null)
            Utils.ResetTransformation(bar);
        return bar;
    }

    public void ReturnHpBar(SceneObject? go) => GiveBack(hpBarPool, go);

    /// <summary>The copy knows its pool, whatever the path.</summary>
    public void ReturnWithPath(string? path, SceneObject? go)
    {
        if (go.IsAlive())
            TemplatePools.Instance.Despawn(go);
        else
            Log.Write(LogLevel.ERROR, "Return null object to Cache!");
    }

    /// <summary>The one copy that all skills of that kind share: only the local player aims.</summary>
    public SceneObject? GetSkillIndicatorByType(SkillCatagory catagory) => catagory switch
    {
        SkillCatagory.SelTarget_Release => indicators.GetValueOrDefault("IndicatorSkillTarget"),
        SkillCatagory.OffSetDir_Release => indicators.GetValueOrDefault("IndicatorSkillDirection"),
        SkillCatagory.OffSetRange_Release => indicators.GetValueOrDefault("IndicatorBomb"),
        SkillCatagory.offsetSector_Release => indicators.GetValueOrDefault("IndicatorSkillSector"),
        _ => null,
    };

    /// <inheritdoc cref="GetSkillIndicatorByType"/>
    public SceneObject? GetWeaponIndicatorByType(E_WeaponAssortedAnimationSlot slot)
    {
        const int LastGunSlot = 11;
        // Slots 1 to 11 get an indicator; 0 and 12, for example, give null.
        if ((int)slot is < 1 or > LastGunSlot)
            return null;
        return indicators.GetValueOrDefault(slot == E_WeaponAssortedAnimationSlot.Sniper ? "SightguidLine" : "IndicatorArc");
    }

    private SceneObject? SpawnOrRegister(string? path, PrefabEnum kind, string missing)
    {
        if (string.IsNullOrEmpty(path))
            return null;
        if (Spawn(path) is { } copy)
            return copy;
        // Passing true creates the pool at once, so that the Spawn below can find copies;
        // otherwise the template would just be registered.
        addNewPoolItem(kind, FileName(path).ToString(), true);
        return Spawn(path) ?? Report<SceneObject>(missing, path);
    }

    private static SceneObject? Spawn(string? path) => TemplatePools.Instance.Spawn(FileName(path), Vector3.Zero, Quaternion.Identity);

    /// <summary>
    /// "Effects/Hit" has its slash at 7, so the slice from 8 gives "Hit". Without a slash
    /// LastIndexOf is -1 and the slice from 0 keeps the whole name. A null path becomes an empty
    /// span.
    /// </summary>
    private static ReadOnlySpan<char> FileName(ReadOnlySpan<char> path) => path[(path.LastIndexOf('/') + 1)..];

    /// <summary>
    /// A pool that was never made gives null silently; a pool that hands out nothing is logged.
    /// </summary>
    private static SceneObject? Take(exGameObjectPool? pool, string exhausted) =>
        pool == null ? null : pool.Request() ?? Report<SceneObject>(exhausted, null);

    private static void GiveBack(exGameObjectPool? pool, SceneObject? copy)
    {
        if (pool == null || !copy.IsAlive())
            return;
        pool.Return(copy);
        // Detached, the copy no longer follows the object that its last user put it under.
        copy.SetParent(null, keepWorld: false);
    }

    private static T? Report<T>(string format, string? path) where T : class
    {
        // The brackets make the path one argument even when it is null.
        Log.Write(LogLevel.ERROR, format, [path]);
        return null;
    }
}
