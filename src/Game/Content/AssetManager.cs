/*
 * Turns a logical path into a loaded asset. Create makes a surviving scene object that carries
 * this component, then reads the manifest, which gives dependencies, and the name map, which gives
 * a bundle and asset name for each path. Load looks up the path, loads or re-counts the bundle and
 * its dependencies, and takes the asset from it. State is static and shared with the dependency
 * half of the class, so Create must run before anything is loaded by path, and Destroy or a new
 * Create resets it. Deferred unloads wait in a list that the component empties each frame.
 */
using System.Collections;
using Newtonsoft.Json;
using Vyr.App;
using Vyr.Lobby;

namespace Vyr.Content;

/// <summary>
/// Finds, decrypts and reference-counts bundles. A patched bundle in the download folder overrides the installed one. Bundle names are
/// lower case, except the manifest's, which is the platform's name.
/// </summary>
public sealed partial class AssetManager : Component
{
    private const string NameMapBundle = "Config/assetUrl";

    /// <summary>
    /// Keyed by the name that Known returns, so look-ups must use the same casing.
    /// </summary>
    private static readonly Dictionary<string, LoadedAssetBundle> m_LoadedAssetBundles = [];
    private static readonly Dictionary<string, string[]> m_Dependencies = [];
    private static readonly List<string> pendingUnloadList = [];
    private static BundleManifest? m_AssetBundleManifest;
    private static AssetNameList? m_AssetNames;
    private static SceneObject? go;

    /// <summary>False again when the engine's world has ended.</summary>
    internal static bool IsCreated => go.IsAlive();

    internal static IReadOnlyCollection<string> LoadedBundles => m_LoadedAssetBundles.Keys;

    /// <summary>The bundle variants in use, the preferred one first.</summary>
    public static string[] ActiveVariants { get; set; } = [];

    public static BundleManifest? AssetBundleManifestObject { set => m_AssetBundleManifest = value; }

    public static void Create()
    {
        // Static state can outlive the engine's world, so leftovers of an earlier one are dropped
        // first.
        Forget();
        go = new SceneObject("AssetBundleManager") { SurvivesSceneLoads = true };
        go.Add<AssetManager>();
        ReadIndex();
        // Lets the engine ask for content that a template mentions but that is not in memory.
        Assets.LoadMissing = LoadMentioned;
    }

    private static void ReadIndex()
    {
        var manifest = Platform.GetPlatformName();
        // The manifest has to come first: other bundles are refused until it is there. Passing
        // true skips that check and keeps the name's casing.
        m_AssetBundleManifest = Load<BundleManifest>(manifest, "AssetBundleManifest", true);
        // Bundle and asset are given directly, since the map that normally resolves paths is what
        // is being loaded.
        var map = Load<TextAsset>(NameMapBundle, "Assets/RefResources/Config/assetUrl.txt", false);
        m_AssetNames = map == null ? null : ReadNames(map.Text);
        // The text has been parsed by now, so the map's bundle can give back its reference.
        UnloadAssetBundle(NameMapBundle);
        // Pinned so that a scene change, which unloads unpinned bundles, leaves the manifest
        // usable.
        DontDestroyAssetbundle(manifest, true, true);
    }

    /// <summary>
    /// An unreadable map is logged and gives null; loading by path then returns null, while loading
    /// by bundle name still works.
    /// </summary>
    private static AssetNameList? ReadNames(string text)
    {
        try
        {
            return JsonConvert.DeserializeObject<AssetNameList>(text);
        }
        catch (JsonException error)
        {
            Log.Write(LogLevel.ERROR, "The list of content can't be read: " + error.Message);
            return null;
        }
    }

    /// <summary>Rereads the manifest after the content on disk has changed. Pinned bundles stay as they are.</summary>
    internal static void Refresh()
    {
        if (!IsCreated)
            return;
        UnloadAllAssetBundles(true);
        var name = Platform.GetPlatformName();
        // The manifest is pinned and survived the call above. It is unpinned and removed here, or
        // else ReadIndex would only add a reference to the old one.
        DontDestroyAssetbundle(name, false, true);
        if (m_LoadedAssetBundles.Remove(name, out var manifest))
            manifest.OnUnload(true);
        ReadIndex();
    }

    public static void Destroy()
    {
        if (!IsCreated)
            return;
        // Passing false takes pinned bundles too, the manifest included.
        UnloadAllAssetBundles(false);
        SceneObject.DestroyNow(go);
        Forget();
    }

    private static void Forget()
    {
        m_LoadedAssetBundles.Clear();
        m_Dependencies.Clear();
        pendingUnloadList.Clear();
        Pinned.Clear();
        m_AssetBundleManifest = null;
        m_AssetNames = null;
        go = null;
    }

    /// <summary>
    /// Resolves a logical path through the name map. Everything from the first dot is cut off, so
    /// "Effects/Hit.prefab" is looked up as "Effects/Hit". An unknown path gives null and loads
    /// nothing.
    /// </summary>
    public static T? Load<T>(string path, bool isManifest) where T : EngineObject
    {
        var dot = path.IndexOf('.');
        if (dot >= 0)
            path = path[..dot];
        return m_AssetNames?.assetNames.GetValueOrDefault(path) is { } name ? Load<T>(name.bundleName, name.assetName, isManifest) : null;
    }

    public static T? Load<T>(string bundleName, string assetName, bool isManifest) where T : EngineObject
    {
        // Adds a reference even if the bundle turns out not to hold the asset, so the caller still
        // owes an unload.
        LoadAssetBundle(bundleName, isManifest);
        return GetLoadedAssetBundle(Known(bundleName, isManifest))?.GetAsset<T>(assetName);
    }

    public static void LoadAssetBundle(string bundleName, bool isLoadingAssetBundleManifest)
    {
        if (!isLoadingAssetBundleManifest && !HasManifest())
            return;
        // Dependencies are acquired only when the bundle is first loaded; a repeated load just
        // raises its own count. The manifest has none.
        if (LoadAssetBundleInternal(bundleName, isLoadingAssetBundleManifest) || isLoadingAssetBundleManifest)
            return;
        // A bundle that failed to load holds no references to dependencies.
        if (IsAssetBundleDownloaded(bundleName))
            LoadDependencies(bundleName);
    }

    /// <summary>True when the bundle was already loaded and only gained a reference.</summary>
    public static bool LoadAssetBundleInternal(string bundleName, bool isLoadingAssetBundleManifest)
    {
        var name = Known(bundleName, isLoadingAssetBundleManifest);
        if (m_LoadedAssetBundles.TryGetValue(name, out var loaded))
        {
            loaded.m_ReferencedCount++;
            return true;
        }
        // Failures are logged, not thrown, and leave no entry in the dictionary.
        try
        {
            // Looks in the persistent download folder first, then in the other download folder,
            // and last under the relative path "Android/".
            var file = Platform.GetDownloadPersistentDataPath("") + name;
            if (!File.Exists(file))
                file = Platform.GetDownloadPath("") + name;
            XXTEA.DecryptFile(File.Exists(file) ? file : "Android/" + name, AppConst.ENCRYPTKEY, out var bytes, true);
            if (bytes != null && Bundle.Load(name, bytes) is { } bundle)
                m_LoadedAssetBundles.Add(name, new(bundle));
            else
                Log.Write(LogLevel.ERROR, "Decrypt or Load AssetBundle: {0} Failed!", file);
        }
        catch (Exception error)
        {
            Log.Write(LogLevel.ERROR, error);
        }
        // Also returned after a failure, so callers must check the dictionary to know whether the
        // bundle is there.
        return false;
    }

    public static LoadedAssetBundle? GetLoadedAssetBundle(string bundleName) => m_LoadedAssetBundles.GetValueOrDefault(bundleName);

    /// <summary>
    /// Tells whether the bundle is in memory, not whether its file is on disk.
    /// </summary>
    public static bool IsAssetBundleDownloaded(string bundleName) => m_LoadedAssetBundles.ContainsKey(bundleName.ToLowerInvariant());

    public static bool UsesExternalBundleVariantResolutionMechanism(string baseName) => false;

    public static string GetStreamingAssetsPath() =>
        Device.System is DeviceSystem.Android or DeviceSystem.IOS or DeviceSystem.TvOS
            ? Device.StreamingAssetsPath
            : "file://" + Device.StreamingAssetsPath;

    /// <summary>Templates refer to textures, materials and other templates by path; this reloads those that were unloaded.</summary>
    private static bool LoadMentioned(string path)
    {
        // False for an unknown path or a bundle that is already loaded, so true means that this
        // call brought it in.
        if (m_AssetNames?.assetNames.GetValueOrDefault(path) is not { } name || IsAssetBundleDownloaded(name.bundleName))
            return false;
        LoadAssetBundle(name.bundleName, false);
        return IsAssetBundleDownloaded(name.bundleName);
    }

    /// <summary>
    /// The manifest's name keeps its casing; other names are lowered to match the dictionary keys.
    /// </summary>
    private static string Known(string bundleName, bool isManifest) => isManifest ? bundleName : bundleName.ToLowerInvariant();

    private static bool HasManifest()
    {
        if (m_AssetBundleManifest.IsAlive())
            return true;
        Log.Write(LogLevel.INFO, "Please initialize AssetBundleManifest by calling AssetBundleManager.Initialize()");
        return false;
    }

    /// <summary>
    /// Queues a release that happens at the end of a frame. Each entry gives up one reference, so
    /// adding a path twice releases two.
    /// </summary>
    public static void AddPendingUnloadAssetbundle(string path) => pendingUnloadList.Add(path);

    protected override void EachFrame()
    {
        // Each routine takes its own name, so the list can be cleared right away without losing a
        // release.
        foreach (var name in pendingUnloadList)
            StartRoutine(UnloadLater(name));
        pendingUnloadList.Clear();
    }

    private static IEnumerator UnloadLater(string name)
    {
        // Waiting for the end of the frame keeps the bundle available to code that still runs in
        // this one.
        yield return WaitEndOfFrame.Instance;
        UnloadAssetBundle(name);
    }
}
