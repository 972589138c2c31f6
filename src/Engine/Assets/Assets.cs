namespace Engine;

/// <summary>
/// Finds assets by logical path among all loaded bundles: what templates, models and materials refer to each other with.
/// </summary>
public static class Assets
{
    private static readonly List<Bundle> Loaded = [];
    private static readonly Dictionary<(Type, string), EngineObject> Added = [];
    private static readonly HashSet<(Type, string)> ReportedMissing = [];

    /// <summary>Asked to load the bundle of a path that no loaded bundle holds. True when it did.</summary>
    public static Func<string, bool>? LoadMissing { get; set; }

    public static T? Find<T>(string path) where T : EngineObject => (T?)Find(typeof(T), path);

    /// <summary>
    /// The asset; where there is none, one log line and the stand-in of its kind, or null if the kind has none.
    /// </summary>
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

    /// <summary>The same without a stand-in and without a word.</summary>
    public static EngineObject? TryFind(Type type, string path)
    {
        if (Added.TryGetValue((type, path), out var own) && own.IsAlive())
            return own;
        // The newest bundle wins, so that patched content hides what it replaces.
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

    /// <summary>Makes something that code built findable by path.</summary>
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
