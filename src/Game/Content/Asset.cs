namespace Vyr.Content;

/// <summary>
/// Content by logical path, such as "Effects/Hit". Missing content gives null, never an exception. Every load adds one reference to the
/// path's bundle; <see cref="Unload(string)"/> releases it, and a scene change unloads all bundles that aren't pinned.
/// </summary>
public static partial class Asset
{
    /// <summary>Replaces all bundles while it is set: for tests that bring their own content.</summary>
    public static Func<string, Type, object?>? Source { get; set; }

    public static bool ready => AssetManager.IsCreated;

    public static bool GetReady() => ready;

    public static void Initialize()
    {
        if (!ready)
            AssetManager.Create();
    }

    public static void Destroy() => AssetManager.Destroy();

    public static EngineObject? Load(string? path) => Load<EngineObject>(path);

    public static T? Load<T>(string? path) where T : EngineObject
    {
        path = Check(path);
        if (Source != null)
            return Source(path, typeof(T)) as T;
        Initialize();
        return AssetManager.Load<T>(path, false);
    }

    public static EngineObject? Load(string? path, bool dontDestroy) => Load<EngineObject>(path, dontDestroy);

    /// <summary>Also pins the bundle, so that it outlives scene changes, or unpins it.</summary>
    public static T? Load<T>(string? path, bool dontDestroy) where T : EngineObject
    {
        var asset = Load<T>(path);
        DontDestroyAssetBundle(path ?? "", dontDestroy);
        return asset;
    }

    public static EngineObject? Load(string? path, string assetName) => Load<EngineObject>(path, assetName);

    /// <summary>One asset of the bundle that is itself called <paramref name="path"/>.</summary>
    public static T? Load<T>(string? path, string assetName) where T : EngineObject
    {
        path = Check(path);
        if (Source != null)
            return Source(path, typeof(T)) as T;
        Initialize();
        return AssetManager.Load<T>(path, assetName, false);
    }

    public static EngineObject? Load(string? path, string assetName, bool dontDestroy) => Load<EngineObject>(path, assetName, dontDestroy);

    public static T? Load<T>(string? path, string assetName, bool dontDestroy) where T : EngineObject
    {
        var asset = Load<T>(path, assetName);
        DontDestroyAssetBundle(path ?? "", dontDestroy);
        return asset;
    }

    /// <summary>
    /// Instantiates a template at the scene's root, named with "(Clone)"; returns the object itself or a component of it.
    /// </summary>
    public static T? Instantiate<T>(string? path, bool dontDestroy = false) where T : EngineObject
    {
        if (Load<Template>(path) is not { } template)
            return null;
        var copy = template.Instantiate();
        if (dontDestroy)
            Keep(path!, copy);
        return copy as T ?? copy.Get<T>();
    }

    /// <summary>Instantiates a template under a parent, with the template's own name and local transform.</summary>
    public static SceneObject? Instantiate(string? path, SceneObject? parent, bool dontDestroy = false)
    {
        if (Load<Template>(path) is not { } template)
            return null;
        var copy = parent is { ActiveInTree: false } ? MakeOutside(template, parent) : template.Instantiate(parent);
        copy.Name = copy.Name.Replace("(Clone)", "");
        if (dontDestroy)
            Keep(path!, copy);
        return copy;
    }

    /// <summary>An inactive parent must not delay the instance's initialisation: callers use its components at once.</summary>
    private static SceneObject MakeOutside(Template template, SceneObject parent)
    {
        var outside = new SceneObject { Layer = parent.Layer };
        var copy = template.Instantiate(outside);
        copy.SetParent(parent, keepWorld: false);
        SceneObject.DestroyNow(outside);
        return copy;
    }

    private static void Keep(string path, SceneObject copy)
    {
        copy.SurvivesSceneLoads = true;
        DontDestroyAssetBundle(path, true);
    }

    public static void DontDestroyAssetBundle(string path, bool dontDestroy) =>
        AssetManager.DontDestroyAssetbundle(path, dontDestroy, false);

    public static void Unload(string path) => AssetManager.UnloadAssetBundle(path);

    /// <summary>With force a pinned bundle is unloaded too; without, the bundle stays and is pinned.</summary>
    public static void Unload(string path, bool forceUnload)
    {
        DontDestroyAssetBundle(path, !forceUnload);
        Unload(path);
    }

    /// <summary>Unloads every bundle that isn't pinned, with all its assets, as a scene change does.</summary>
    public static void UnloadAllAssetBundles() => AssetManager.UnloadAllAssetBundles(true);

    public static void LoadAssetAsync(string path) { }

    public static void LoadLevelAsync(string path) { }

    private static string Check(string? path)
    {
        if (string.IsNullOrEmpty(path))
            Log.Write(LogLevel.ERROR, "============ load path is null =============");
        return path ?? "";
    }
}
