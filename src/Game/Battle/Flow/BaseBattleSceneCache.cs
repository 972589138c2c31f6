/*
 * Owns the preload state of a battle and turns the collected names into clips, indicators and
 * pools. Cache is a coroutine that pauses between its steps: sounds, indicators, HUD pools, then
 * the templates kind by kind. addNewPoolItem registers a template under its bare name; the copies
 * are made by CreateAllPools at the end, or at once for a template first needed during the fight.
 * Collecting must be finished before Cache starts, because Cache walks the same lists that the
 * collectors fill.
 */
using System.Collections;
using Vyr.App;
using Vyr.Content;

namespace Vyr.Battle.Flow;

/// <summary>
/// Preloads what a battle can show, so that the fight only takes pooled copies. <see cref="LoadConfig"/> collects the names from
/// the tables, and <see cref="Cache"/> loads them while the loading screen moves.
/// </summary>
public partial class BaseBattleSceneCache
{
    private const string EffectFolder = "Effects/", UIEffectFolder = "UIs/Effects/", EntityFolder = "SceneEntities/";
    private const string SceneSoundFolder = "Audios/SoundEffect/SceneEntities/";
    /// <summary>
    /// The per-frame numbers count the templates loaded between two pauses, not the copies made of
    /// them.
    /// </summary>
    private const int PoolsPerFrame = 50, RoleModelsPerFrame = 2, HpBars = 5, FlyTexts = 3;

    private static readonly string[] WeaponIndicators = ["IndicatorArc", "SightguidLine"];
    private static readonly string[] SkillIndicators =
        ["IndicatorBomb", "IndicatorSkillSector", "IndicatorSkillTarget", "IndicatorSkillDirection"];

    private readonly List<string> commonSounds = [.. CommonSounds.Paths];
    /// <summary>
    /// Bare names, unlike the full paths in commonSounds.
    /// </summary>
    private readonly List<string> sceneSounds = [];
    /// <summary>
    /// The order counts: pools go by name alone, so a name listed under two kinds gets the folder
    /// and size of the kind that was collected first.
    /// </summary>
    private readonly OrderedDictionary<PrefabEnum, List<string>> templates = [];
    /// <summary>
    /// Keyed by full path. A null value means that the clip was looked for and is missing.
    /// </summary>
    private readonly Dictionary<string, AudioClip?> audioResourceCache = [];
    /// <summary>
    /// Keyed by prefab name without folder, as the lookups ask for it.
    /// </summary>
    private readonly Dictionary<string, SceneObject> indicators = [];
    private exGameObjectPool? hpBarPool;
    private exGameObjectPool? flyTextPool;

    /// <summary>Decides a template's folder and the size of its pool.</summary>
    public enum PrefabEnum
    {
        None = 0,
        Effect = 1,
        Model = 2,
        TriggerSound = 3,
        OtherSound = 4,
        UIEffect = 5,
        BombModeUIEffect = 6,
        IOMapEntity = 7,
        RoleModel = 8,
        WeaponModel = 9,
        NpcModel = 10,
    }

    /// <summary>What has been collected, by kind.</summary>
    internal IReadOnlyDictionary<PrefabEnum, List<string>> Templates => templates;

    /// <summary>
    /// Either pool is null if Cache hasn't come that far or its template is missing.
    /// </summary>
    public virtual void Dispose()
    {
        hpBarPool?.Reset();
        flyTextPool?.Reset();
        audioResourceCache.Clear();
    }

    public virtual IEnumerator Cache()
    {
        var watch = new LoadWatch();
        LoadSounds(commonSounds);
        yield return WaitEndOfFrame.Instance;
        Log.Write("[LoadCache]加载通用场景音效：{0}, count : {1}", watch.Lap(), commonSounds.Count);

        // The folder becomes part of the cache key, so GetSoundEffect finds these clips by their
        // full path, not by the bare name.
        LoadSounds(sceneSounds.Select(name => SceneSoundFolder + name));
        yield return WaitEndOfFrame.Instance;
        Log.Write("[LoadCache]加载场景音效：{0}, count : {1}", watch.Lap(), sceneSounds.Count);

        MakeIndicators(SkillIndicators);
        yield return WaitEndOfFrame.Instance;
        Log.Write("[LoadCache]加载技能指示器：{0}, count : {1}", watch.Lap(), SkillIndicators.Length);

        MakeIndicators(WeaponIndicators);
        yield return WaitEndOfFrame.Instance;
        Log.Write("[LoadCache]加载武器指示器：{0}, count : {1}", watch.Lap(), WeaponIndicators.Length);

        CacheHudPools();
        // These two are registered whatever was collected. If the lists name them too, the later
        // registration is skipped.
        addNewPoolItem(PrefabEnum.Effect, "Role_Hit_Flesh_big", false);
        addNewPoolItem(PrefabEnum.Effect, "IndicatorTarget", false);
        watch.Lap();

        // The loop stays open across frames, and adding a kind to templates meanwhile would make
        // the enumeration throw.
        foreach (var (kind, names) in templates)
        {
            var perFrame = kind == PrefabEnum.RoleModel ? RoleModelsPerFrame : PoolsPerFrame;
            for (var count = 1; count <= names.Count; count++)
            {
                addNewPoolItem(kind, names[count - 1], false);
                // count starts at 1, so the pause comes after a full batch: five role models, two
                // per frame, pause after the second and the fourth, and the yield below the loop
                // follows the fifth.
                if (count % perFrame == 0)
                    yield return null;
            }
            Log.Write("[LoadCache]加载{0}缓存：{1}.........count:{2}", kind, watch.Lap(), names.Count);
            yield return null;
        }
        yield return null;

        // Until here the templates were only registered, so this is where their copies are made.
        TemplatePools.Instance.CreateAllPools();
        Log.Write("[LoadCache] pools created: {0}", watch.Lap());
    }

    /// <summary>
    /// The template's bundle stays loaded until the scene changes. Unloading it here would also unload the shaders and textures
    /// that it shares with the next template, which would then load copies of its own.
    /// </summary>
    public void addNewPoolItem(PrefabEnum prefabType, string prefabName, bool isAddMissing)
    {
        var pools = TemplatePools.Instance;
        // The name alone is the key, so a second call with another kind leaves the first
        // registration as it is.
        if (ItemExistInPool(prefabName, pools))
            return;
        var kind = KindOf(prefabType);
        // A missing template isn't registered or logged here; the lookup that wants a copy later
        // reports it.
        if (Asset.Load<Template>(kind.Folder + prefabName) is not { } template)
            return;
        var item = new TemplatePools.Item(kind.Category, template, kind.Copies, kind.FirstFrameCopies, kind.CopiesPerFrame);
        pools.Register(prefabName, item);
        // The item has to be registered first; creating its pool now spares a late template the
        // wait for CreateAllPools.
        if (isAddMissing)
            pools.CreatePool(item);
    }

    public bool ItemExistInPool(string? prefabName, TemplatePools? pool) =>
        prefabName != null && pool?.Items.ContainsKey(prefabName) == true;

    /// <summary>
    /// Kinds without a line of their own fall to the last one, with the effects' folder and zero
    /// copies. IOMapEntity spreads its 50 copies: 20 in the first frame, then 10 per frame.
    /// </summary>
    private static PoolKind KindOf(PrefabEnum kind) => kind switch
    {
        PrefabEnum.Effect => new(EffectFolder, "Scene Effect", Copies: 5),
        PrefabEnum.Model => new(EntityFolder, "Entity Model", Copies: 3),
        PrefabEnum.TriggerSound => new(SceneSoundFolder, "Entity Sound", Copies: 0),
        PrefabEnum.UIEffect => new(UIEffectFolder, "UI Effect", Copies: 2),
        PrefabEnum.IOMapEntity => new(EntityFolder, "IO Entity Model", Copies: 50, FirstFrameCopies: 20, CopiesPerFrame: 10),
        PrefabEnum.RoleModel => new("Players/", "Role Model", Copies: 2),
        PrefabEnum.WeaponModel => new("Weapons/", "Weapon Model", Copies: 2),
        PrefabEnum.NpcModel => new("Monster/", "Npc Model", Copies: 2),
        _ => new(EffectFolder, "No Category", Copies: 0),
    };

    /// <summary>A clip that is missing is remembered too, so that the fight doesn't look for it again.</summary>
    private void LoadSounds(IEnumerable<string> paths)
    {
        foreach (var path in paths)
            if (!audioResourceCache.ContainsKey(path))
                audioResourceCache[path] = Asset.Load<AudioClip>(path);
    }

    private void MakeIndicators(string[] names)
    {
        foreach (var name in names)
        {
            // A missing indicator is left out of the dictionary, and the lookups then return null
            // for it.
            if (Asset.Load<Template>(EffectFolder + name)?.Instantiate() is not { } copy)
                continue;
            // Kept hidden until someone who asks for the indicator shows it.
            copy.SetActive(false);
            indicators[name] = copy;
        }
    }

    public void CacheHudPools()
    {
        // A pool that exists is kept, so this can be called again; one whose template was missing
        // is still null and is tried anew.
        hpBarPool ??= MakeHudPool("UI_CharacterInfoBar", HpBars);
        flyTextPool ??= MakeHudPool("UI_effect_FlyText", FlyTexts);
    }

    private static exGameObjectPool? MakeHudPool(string name, int size)
    {
        if (Asset.Load<Template>(UIEffectFolder + name) is not { } template)
            return null;
        var pool = new exGameObjectPool { isAutoIncrease = true };
        pool.Init(template, size);
        return pool;
    }

    private readonly record struct PoolKind(string Folder, string Category, int Copies, int FirstFrameCopies = 1, int CopiesPerFrame = 5);
}
