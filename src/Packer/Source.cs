using System.Security.Cryptography;
using System.Text;
using Packer.Maps;
using Vyr.Tables;

namespace Packer;

/// <summary>An input of the pack. The stamp changes whenever the bytes would.</summary>
internal sealed record Source(string Path, string Kind, string Stamp, Func<byte[]> Read)
{
    /// <summary>Asset kinds by file extension.</summary>
    private static readonly Dictionary<string, string> Kinds = new()
    {
        [".csv"] = "text",
        [".txt"] = "text",
        [".json"] = "text",
        [".bytes"] = "text",
        [".template"] = "template",
        [".mat"] = "material",
        [".glsl"] = "shader",
        [".png"] = "texture",
        [".atlas"] = "atlas",
        [".font"] = "font",
        [".controller"] = "controller",
        [".clip"] = "clip",
        [".wav"] = "sound",
        [".glb"] = "model",
        [".gltf"] = "model",
    };

    private static readonly Lazy<string> MapCode = new(() => KitStamp.Of(typeof(MapBuild)));

    /// <summary>The files of the content folder. Scripts are not bundled: the client reads them as files.</summary>
    public static IEnumerable<Source> InFolder(string folder)
    {
        foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var extension = System.IO.Path.GetExtension(file).ToLowerInvariant();
            var path = System.IO.Path.ChangeExtension(System.IO.Path.GetRelativePath(folder, file), null).Replace('\\', '/');
            if (extension == ".map")
            {
                // A map depends on its file, its bomb sites and the code that builds it.
                var sites = BombSites.In(folder, path);
                foreach (var recipe in MapBuild.Recipes(path, file, sites))
                    yield return new(recipe.Path, recipe.Kind, $"{MapCode.Value} {StampOf(file)} {sites}", recipe.Make);
                continue;
            }
            if (!Kinds.TryGetValue(extension, out var kind))
                continue;
            yield return new(path, kind, StampOf(file), () => Convert(file, extension));
        }
        foreach (var source in StartTexts(folder))
            yield return source;
    }

    /// <summary>The start-up texts are shown before any content is installed, so their translations are built in too.</summary>
    private static IEnumerable<Source> StartTexts(string folder)
    {
        string english = folder + "/Builtin/language_1.csv", languages = folder + "/language";
        if (!File.Exists(english) || !Directory.Exists(languages))
            yield break;
        foreach (var file in Directory.EnumerateFiles(languages, "language_*.csv").Order(StringComparer.Ordinal))
        {
            var name = System.IO.Path.GetFileNameWithoutExtension(file);
            if (name != "language_1")
                yield return new("Builtin/" + name, "text", $"{StampOf(english)} {StampOf(file)}", () => Pick(file));
        }

        byte[] Pick(string file)
        {
            var keys = File.ReadLines(english).Select(Key).ToHashSet();
            return Encoding.UTF8.GetBytes(
                string.Concat(File.ReadLines(file).Where(row => keys.Contains(Key(row))).Select(row => row + "\r\n")));
        }

        static string Key(string row) => row.Split(',')[0];
    }

    private static string StampOf(string file)
    {
        var info = new FileInfo(file);
        return $"{info.Length} {info.LastWriteTimeUtc.Ticks}";
    }

    private static readonly Lazy<Source[]> Kits = new(() =>
    [
        .. typeof(IKit).Assembly.GetTypes()
            .Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IKit)))
            .Select(type => (IKit)Activator.CreateInstance(type)!)
            .SelectMany(kit => kit.Recipes.Select(recipe =>
                new Source(recipe.Path, recipe.Kind, KitStamp.Of(kit) + kit.Figures, ReadOf(recipe)))),
    ]);

    /// <summary>The kits' assets, each stamped with the hash of its kit's code.</summary>
    public static IEnumerable<Source> FromKits() => Kits.Value;

    private static Func<byte[]> ReadOf(Recipe recipe)
    {
        if (recipe.Kind is not ("model" or "clips"))
            return recipe.Make;
        // Cached, because portraits and icons render these models again.
        var bytes = new Lazy<byte[]>(recipe.Make);
        return () => bytes.Value;
    }

    public static TabFile Table(string folder, string name)
    {
        var file = System.IO.Path.Combine(folder, "Database", name + ".csv");
        return new(file, ReadTable(file));
    }

    /// <summary>The table reader expects CR LF; the repository keeps LF.</summary>
    private static string ReadTable(string file) => File.ReadAllText(file).ReplaceLineEndings("\r\n");

    private static byte[] Convert(string file, string extension) => extension switch
    {
        ".csv" => Encoding.UTF8.GetBytes(ReadTable(file)),
        ".clip" => ClipFile.Pack(ClipText.Read(System.IO.Path.GetFileNameWithoutExtension(file), File.ReadAllText(file))),
        ".glb" or ".gltf" => Gltf.ReadModel(file),
        // The PNG of the same name lies beside the description.
        ".atlas" => Atlas.Pack(File.ReadAllText(file), File.ReadAllBytes(System.IO.Path.ChangeExtension(file, ".png"))),
        _ => File.ReadAllBytes(file),
    };

    public static string Hash(string text) => System.Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..24];
}
