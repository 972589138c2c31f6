using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text;
using System.Text.Json;
using Vyr.Content;
using Vyr.Lobby;

namespace Packer;

/// <summary>
/// Builds the content pack incrementally: one encrypted bundle per logical path, named by the lower-cased path, a dependency manifest, and
/// the map from logical paths to bundles.
/// </summary>
internal sealed class Pack(string folder)
{
    private const string BuiltInFolder = "Builtin/";

    /// <summary>The cache entry of a bundle that is already built.</summary>
    /// <param name="Checksum">Of its file, which may be damaged since.</param>
    private sealed record CacheEntry(string Stamp, string[] AssetDependencies, string Checksum);

    private readonly string bundles = Path.Combine(folder, "Android");
    private readonly string stateFile = Path.Combine(folder, "state.json");

    /// <summary>The build time of each rebuilt bundle, in seconds.</summary>
    public ConcurrentDictionary<string, double> Times { get; } = new();

    /// <param name="progress">Receives the progress as bundles done and total.</param>
    public (int Bundles, int Changed) Write(IEnumerable<Source> sources, Action<int, int>? progress = null)
    {
        Directory.CreateDirectory(this.bundles);
        // Content files come first, so they override a kit's asset of the same path and kind.
        var byPath = sources.DistinctBy(source => (source.Path, source.Kind)).ToLookup(source => source.Path);
        var old = ReadState();
        ConcurrentDictionary<string, CacheEntry> state = new();

        var builtIn =
            byPath.Where(group => group.Key.StartsWith(BuiltInFolder, StringComparison.Ordinal)).SelectMany(group => group).ToList();
        var groups = byPath.Where(group => !group.Key.StartsWith(BuiltInFolder, StringComparison.Ordinal))
            .Select(group => (Path: group.Key, Sources: group.ToList()))
            .Append((Path: PackLayout.BuiltIn, Sources: builtIn));
        List<(string Path, List<Source> Sources, string Stamp)> stale = [];
        foreach (var (path, parts) in groups)
        {
            var stamps = parts.Select(source => $"{source.Path} {source.Kind} {source.Stamp}");
            var stamp = Source.Hash(string.Join("|", stamps.Prepend(KitStamp.Packing)));
            if (old.TryGetValue(path, out var cached) && cached.Stamp == stamp && IsWhole(FileOf(path.ToLowerInvariant()), cached.Checksum))
                state[path] = cached;
            else
                stale.Add((path, parts, stamp));
        }

        // Drop the stale entries first, so that an interrupted run cannot leave half-written bundles marked as current.
        WriteState(state);
        var done = 0;
        progress?.Invoke(0, stale.Count);
        // No chunking: build times differ by a factor of a thousand.
        Parallel.ForEach(Partitioner.Create(stale, EnumerablePartitionerOptions.NoBuffering), bundle =>
        {
            var watch = Stopwatch.StartNew();
            var assets = bundle.Sources.ConvertAll(source => (source.Kind, Name: AssetName(source.Path), Bytes: source.Read()));
            WriteBundle(bundle.Path.ToLowerInvariant(), assets);
            var dependencies = assets.SelectMany(asset => AssetDependencies.In(asset.Kind, asset.Bytes));
            var checksum = FileList.Md5(FileOf(bundle.Path.ToLowerInvariant()));
            state[bundle.Path] = new(bundle.Stamp, [.. dependencies.Distinct().Order(StringComparer.Ordinal)], checksum);
            Times[bundle.Path] = watch.Elapsed.TotalSeconds;
            lock (stale)
                progress?.Invoke(++done, stale.Count);
        });

        foreach (var path in old.Keys.Except(state.Keys))
            File.Delete(FileOf(path.ToLowerInvariant()));
        WriteIndex(state);
        WriteState(state);
        return (state.Count, stale.Count);
    }

    private static string AssetName(string path) =>
        path.StartsWith(BuiltInFolder, StringComparison.Ordinal) ? path[BuiltInFolder.Length..] : path;

    private void WriteIndex(IDictionary<string, CacheEntry> state)
    {
        state = state.Where(entry => entry.Key != PackLayout.BuiltIn).ToDictionary();
        var names = state.Keys.Order(StringComparer.Ordinal)
            .ToDictionary(path => path, path => new { loadName = path, bundleName = path.ToLowerInvariant(), assetName = path });
        // A folder's path is an alias of the asset in it that has the folder's name.
        foreach (var path in state.Keys)
        {
            var folder = Path.GetDirectoryName(path)!;
            if (folder != "" && Path.GetFileName(folder) == Path.GetFileName(path))
                names.TryAdd(folder, names[path]);
        }
        var map = JsonSerializer.SerializeToUtf8Bytes(new { assetNames = names });
        WriteBundle("config/asseturl", [("text", "Assets/RefResources/Config/assetUrl.txt", map)]);

        var known = state.Keys.ToDictionary(path => path, path => path.ToLowerInvariant());
        var dependencies = state.ToDictionary(
            entry => known[entry.Key],
            entry => entry.Value.AssetDependencies
                .Where(path => path != entry.Key && known.ContainsKey(path))
                .Select(path => known[path])
                .ToArray());
        dependencies["config/asseturl"] = [];
        WriteBundle("Android", [("manifest", "AssetBundleManifest", new BundleManifest(dependencies).ToBytes())]);
    }

    private void WriteBundle(string name, IReadOnlyList<(string Kind, string Name, byte[] Bytes)> assets)
    {
        var file = FileOf(name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, XXTEA.EncryptAsset(Bundle.Pack(assets), AppConst.ENCRYPTKEY));
    }

    public static bool IsWhole(string file, string checksum) => File.Exists(file) && FileList.Md5(file) == checksum;

    /// <summary>The built-in bundle lies outside the folder that gets installed.</summary>
    private string FileOf(string bundle) => Path.Combine(bundle == PackLayout.BuiltIn ? folder : this.bundles, bundle);

    private void WriteState(IDictionary<string, CacheEntry> state) =>
        File.WriteAllBytes(
            stateFile, JsonSerializer.SerializeToUtf8Bytes(new SortedDictionary<string, CacheEntry>(state, StringComparer.Ordinal)));

    private Dictionary<string, CacheEntry> ReadState()
    {
        try
        {
            return File.Exists(stateFile)
                ? JsonSerializer.Deserialize<Dictionary<string, CacheEntry>>(File.ReadAllBytes(stateFile)) ?? []
                : [];
        }
        catch (JsonException)
        {
            return [];
        }
    }
}

/// <summary>Scans an asset for the logical paths that it refers to.</summary>
internal static class AssetDependencies
{
    public static IEnumerable<string> In(string kind, byte[] bytes)
    {
        switch (kind)
        {
            case "template" or "material" or "atlas" or "controller" or "font":
                char[] separators = [' ', '\n', '\r', ',', '"', '[', ']', '(', ')'];
                var words = Encoding.UTF8.GetString(bytes).Split(separators, StringSplitOptions.RemoveEmptyEntries);
                return words.Where(word => word.Contains('/'));
            case "model":
                return ModelData.Read(new BinaryReader(new MemoryStream(bytes))).Parts.SelectMany(part => part.Materials);
            default:
                return [];
        }
    }
}
