namespace Engine;

/// <summary>Finds assets by logical path in all loaded bundles. Templates, models and materials refer to each other this way.</summary>
public static class Assets
{
    private static readonly List<Bundle> Loaded = [];
    private static readonly Dictionary<(Type, string), EngineObject> Added = [];
    private static readonly HashSet<(Type, string)> ReportedMissing = [];

    /// <summary>Called for a path that no loaded bundle holds. Returns true if it loaded a bundle for it.</summary>
    public static Func<string, bool>? LoadMissing { get; set; }

    public static T? Find<T>(string path) where T : EngineObject => (T?)Find(typeof(T), path);

    /// <summary>A missing asset is logged once and replaced by its kind's placeholder, or by null if the kind has none.</summary>
    public static EngineObject? Find(Type type, string path)
    {
        if (TryFind(type, path) is { } found)
            return found;
        if (LoadMissing?.Invoke(path) == true && TryFind(type, path) is { } late)
            return late;
        var placeholder = AssetKind.For(type)?.Placeholder?.Invoke(path);
        if (ReportedMissing.Add((type, path)))
            EngineLog.Error($"There is no {type.Name} '{path}'{(placeholder != null ? "; a stand-in is shown" : "")}");
        if (placeholder != null)
            Add(path, placeholder);
        return placeholder;
    }

    /// <summary>Null for a missing asset, with no placeholder and no log line.</summary>
    public static EngineObject? TryFind(Type type, string path)
    {
        if (Added.TryGetValue((type, path), out var own) && own.IsAlive())
            return own;
        // The newest bundle wins, so that a patch overrides the content that it replaces.
        for (var i = Loaded.Count - 1; i >= 0; i--)
        {
            if (Loaded[i].Get(type, path) is { } found)
                return found;
        }
        if (BuiltInShaders.Find(type, path) is { } builtIn)
        {
            Add(path, builtIn);
            return builtIn;
        }
        return null;
    }

    public static T? TryFind<T>(string path) where T : EngineObject => (T?)TryFind(typeof(T), path);

    /// <summary>Registers an asset that was built in code under a path.</summary>
    public static void Add(string path, EngineObject asset)
    {
        if (asset.Name == "")
            asset.Name = path;
        Added[(asset.GetType(), path)] = asset;
    }

    internal static void Register(Bundle bundle)
    {
        Loaded.Add(bundle);
        ReportedMissing.Clear();
    }

    internal static void Unregister(Bundle bundle) => Loaded.Remove(bundle);

    internal static void Reset()
    {
        foreach (var bundle in Loaded.ToArray())
            bundle.Unload(destroyLoaded: true);
        Added.Clear();
        ReportedMissing.Clear();
        LoadMissing = null;
    }
}
