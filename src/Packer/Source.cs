using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Packer.Maps;
using SharpGLTF.Validation;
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
            yield return new(path, kind, StampOf(file), () => ReadFile(file, extension));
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

    private static readonly Lazy<(IKit Kit, Recipe[] Recipes)[]> Kits = new(() =>
    [
        .. typeof(IKit).Assembly.GetTypes()
            .Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IKit)))
            .Select(type => (IKit)Activator.CreateInstance(type)!)
            .Select(kit => (kit, kit.Recipes.Select(Cached).ToArray())),
    ]);

    public static IEnumerable<Recipe> Recipes => Kits.Value.SelectMany(kit => kit.Recipes);

    /// <summary>The kits' assets, each stamped with the hash of its kit's code and of what the kit read in the tables.</summary>
    public static IEnumerable<Source> FromKits(string content) =>
        from kit in Kits.Value
        let stamp = KitStamp.Of(kit.Kit) + kit.Kit.ReadTables(content)
        from recipe in kit.Recipes
        select new Source(recipe.Path, recipe.Kind, stamp, recipe.Make);

    /// <summary>Portraits and icons render models again.</summary>
    private static Recipe Cached(Recipe recipe)
    {
        if (recipe.Kind is not ("model" or "clips"))
            return recipe;
        var bytes = new Lazy<byte[]>(recipe.Make);
        return recipe with { Make = () => bytes.Value };
    }

    public static TabFile Table(string folder, string name)
    {
        var file = System.IO.Path.Combine(folder, "Database", name + ".csv");
        return new(file, File.Exists(file) ? ReadTable(file) : "");
    }

    /// <summary>The table reader expects CR LF; the repository keeps LF.</summary>
    private static string ReadTable(string file) => File.ReadAllText(file).ReplaceLineEndings("\r\n");

    private static byte[] ReadFile(string file, string extension)
    {
        try
        {
            return Convert(file, extension);
        }
        catch (Exception error) when (error is FormatException or InvalidDataException or JsonException or ModelException or IOException)
        {
            throw new FormatException($"{file}: {error.Message}", error);
        }
    }

    private static byte[] Convert(string file, string extension) => extension switch
    {
        ".csv" => Encoding.UTF8.GetBytes(ReadTable(file)),
        ".clip" => ClipFile.Pack(ClipText.Read(System.IO.Path.GetFileNameWithoutExtension(file), File.ReadAllText(file))),
        ".glb" or ".gltf" => Gltf.ReadModel(file),
        // The PNG of the same name lies beside the description.
        ".atlas" => Atlas.Pack(File.ReadAllText(file), File.ReadAllBytes(System.IO.Path.ChangeExtension(file, ".png"))),
        ".wav" => Checked(file, bytes => new AudioClip(file, bytes)),
        ".json" => Checked(file, bytes => JToken.Parse(Encoding.UTF8.GetString(bytes))),
        _ => File.ReadAllBytes(file),
    };

    /// <summary>For files that are packed as they are, but that the game couldn't read.</summary>
    private static byte[] Checked(string file, Action<byte[]> read)
    {
        var bytes = File.ReadAllBytes(file);
        read(bytes);
        return bytes;
    }

    public static string Hash(string text) => System.Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..24];
}
