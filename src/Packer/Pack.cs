using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text;
using System.Text.Json;
using Vyr;
using Vyr.App;
using Vyr.Content;
using Vyr.Lobby;

namespace Packer;

/// <summary>
/// The finished content: one encrypted bundle per logical path, named by the lower-cased path, a manifest of who needs whom,
/// and the map from logical paths to bundles. Only what changed is made again.
/// </summary>
internal sealed class Pack(string folder)
{
    private const string BuiltInFolder = "Builtin/";

    /// <summary>What is known of a bundle that lies in the folder already.</summary>
    private sealed record Made(string Stamp, string[] AssetDependencies);

    private readonly string bundles = Path.Combine(folder, "Android");
    private readonly string stateFile = Path.Combine(folder, "state.json");

    /// <summary>Seconds that each new bundle took.</summary>
    public ConcurrentDictionary<string, double> Times { get; } = new();

    /// <param name="tell">Hears how many of how many bundles are done; a first pack takes long.</param>
    public (int Bundles, int Changed) Write(IEnumerable<Source> sources, Action<int, int>? tell = null)
    {
        Directory.CreateDirectory(this.bundles);
        // A file in the content folder comes first and takes the place of what a kit would make.
        var byPath = sources.DistinctBy(source => (source.Path, source.Kind)).ToLookup(source => source.Path);
        var old = ReadState();
        ConcurrentDictionary<string, Made> state = new();

        var builtIn =
            byPath.Where(group => group.Key.StartsWith(BuiltInFolder, StringComparison.Ordinal)).SelectMany(group => group).ToList();
        var groups = byPath.Where(group => !group.Key.StartsWith(BuiltInFolder, StringComparison.Ordinal))
            .Select(group => (Path: group.Key, Sources: group.ToList()))
            .Append((Path: ContentPack.BuiltIn, Sources: builtIn));
        List<(string Path, List<Source> Sources, string Stamp)> stale = [];
        foreach (var (path, parts) in groups)
        {
            var stamp = Source.Hash(string.Join("|", parts.Select(source => $"{source.Path} {source.Kind} {source.Stamp}").Prepend(KitStamp.Packing)));
            if (old.TryGetValue(path, out var made) && made.Stamp == stamp && File.Exists(FileOf(path.ToLowerInvariant())))
                state[path] = made;
            else
                stale.Add((path, parts, stamp));
        }

        // Whoever stops it halfway must not take half-made bundles for finished ones.
        WriteState(state);
        var done = 0;
        tell?.Invoke(0, stale.Count);
        // One at a time, since some take a thousand times as long as others.
        Parallel.ForEach(Partitioner.Create(stale, EnumerablePartitionerOptions.NoBuffering), bundle =>
        {
            var watch = Stopwatch.StartNew();
            var assets = bundle.Sources.ConvertAll(source =>
                (source.Kind, Name: source.Path.StartsWith(BuiltInFolder, StringComparison.Ordinal) ? source.Path[BuiltInFolder.Length..] : source.Path, Bytes: source.Read()));
            WriteBundle(bundle.Path.ToLowerInvariant(), assets);
            state[bundle.Path] = new(bundle.Stamp, [.. assets.SelectMany(asset => AssetDependencies.In(asset.Kind, asset.Bytes)).Distinct().Order(StringComparer.Ordinal)]);
            Times[bundle.Path] = watch.Elapsed.TotalSeconds;
            lock (stale)
                tell?.Invoke(++done, stale.Count);
        });

        var removed = old.Keys.Except(state.Keys).ToList();
        foreach (var path in removed)
            File.Delete(FileOf(path.ToLowerInvariant()));
        if (stale.Count + removed.Count > 0 || !File.Exists(FileOf("Android")))
            WriteIndex(state);
        WriteState(state);
        return (state.Count, stale.Count);
    }

    private void WriteIndex(IDictionary<string, Made> state)
    {
        state = state.Where(entry => entry.Key != ContentPack.BuiltIn).ToDictionary();
        var names = state.Keys.Order(StringComparer.Ordinal).ToDictionary(path => path, path => new { loadName = path, bundleName = path.ToLowerInvariant(), assetName = path });
        // A folder whose main asset bears its name can be asked for by the folder alone.
        foreach (var path in state.Keys)
        {
            var folder = Path.GetDirectoryName(path)!;
            if (folder != "" && Path.GetFileName(folder) == Path.GetFileName(path))
                names.TryAdd(folder, names[path]);
        }
        var map = JsonSerializer.SerializeToUtf8Bytes(new { assetNames = names });
        WriteBundle("config/asseturl", [("text", "Assets/RefResources/Config/assetUrl.txt", map)]);

        var known = state.Keys.ToDictionary(path => path, path => path.ToLowerInvariant());
        var needs = state.ToDictionary(
            entry => known[entry.Key],
            entry => entry.Value.AssetDependencies.Where(path => path != entry.Key && known.ContainsKey(path)).Select(path => known[path]).ToArray());
        needs["config/asseturl"] = [];
        WriteBundle("Android", [("manifest", "AssetBundleManifest", new BundleManifest(needs).ToBytes())]);
    }

    private void WriteBundle(string name, IReadOnlyList<(string Kind, string Name, byte[] Bytes)> assets)
    {
        var file = FileOf(name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, XXTEA.EncryptAsset(Bundle.Pack(assets), AppConst.ENCRYPTKEY));
    }

    /// <summary>What is built into the program lies outside the folder that gets installed.</summary>
    private string FileOf(string bundle) => Path.Combine(bundle == ContentPack.BuiltIn ? folder : this.bundles, bundle);

    private void WriteState(IDictionary<string, Made> state) =>
        File.WriteAllBytes(stateFile, JsonSerializer.SerializeToUtf8Bytes(new SortedDictionary<string, Made>(state, StringComparer.Ordinal)));

    private Dictionary<string, Made> ReadState()
    {
        try
        {
            return File.Exists(stateFile) ? JsonSerializer.Deserialize<Dictionary<string, Made>>(File.ReadAllBytes(stateFile)) ?? [] : [];
        }
        catch (JsonException)
        {
            return [];
        }
    }
}

/// <summary>The logical paths that an asset names: what has to be loaded with it.</summary>
internal static class AssetDependencies
{
    public static IEnumerable<string> In(string kind, byte[] bytes)
    {
        switch (kind)
        {
            case "template" or "material" or "atlas" or "controller" or "font":
                return Encoding.UTF8.GetString(bytes).Split([' ', '\n', '\r', ',', '"', '[', ']', '(', ')'], StringSplitOptions.RemoveEmptyEntries).Where(word => word.Contains('/'));
            case "model":
                return ModelData.Read(new BinaryReader(new MemoryStream(bytes))).Parts.SelectMany(part => part.Materials);
            default:
                return [];
        }
    }
}
