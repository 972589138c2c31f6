using System.Security.Cryptography;
using System.Text;
using Vyr;

namespace Packer;

/// <summary>One asset on its way into the pack. The stamp changes when the bytes would.</summary>
internal sealed record Source(string Path, string Kind, string Stamp, Func<byte[]> Read)
{
    /// <summary>File endings and what the engine reads such files as.</summary>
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

    /// <summary>The files of the content folder. Scripts are not bundled: the client reads them as files.</summary>
    public static IEnumerable<Source> InFolder(string folder)
    {
        foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            var ending = System.IO.Path.GetExtension(file).ToLowerInvariant();
            var path = System.IO.Path.ChangeExtension(System.IO.Path.GetRelativePath(folder, file), null).Replace('\\', '/');
            if (ending == ".map")
            {
                // A map is built by code, so it is made anew when either of them changes.
                var code = KitStamp.Of(["Maps", "Shapes", "Art/Studio", "../../Engine/Physics/TriangleSoup.cs", "../../Engine/Physics/BoundsTree.cs"]);
                foreach (var recipe in MapBuild.Recipes(path, file))
                    yield return new(recipe.Path, recipe.Kind, $"{code} {StampOf(file)}", recipe.Make);
                continue;
            }
            if (!Kinds.TryGetValue(ending, out var kind))
                continue;
            yield return new(path, kind, StampOf(file), () => Convert(file, ending));
        }
        foreach (var source in StartTexts(folder))
            yield return source;
    }

    /// <summary>The program speaks before it has any content. Its own texts are in English; here they are in the other languages.</summary>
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
            return Encoding.UTF8.GetBytes(string.Concat(File.ReadLines(file).Where(row => keys.Contains(Key(row))).Select(row => row + "\r\n")));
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
            .SelectMany(kit => kit.Recipes.Select(recipe => new Source(recipe.Path, recipe.Kind, KitStamp.Of(kit), ReadOf(recipe)))),
    ]);

    /// <summary>What the kits make, anew when a kit's own code has changed.</summary>
    public static IEnumerable<Source> FromKits() => Kits.Value;

    private static Func<byte[]> ReadOf(Recipe recipe)
    {
        if (recipe.Kind is not ("model" or "clips"))
            return recipe.Make;
        // Pictures are taken of models, so those are asked for several times.
        var bytes = new Lazy<byte[]>(recipe.Make);
        return () => bytes.Value;
    }

    private static byte[] Convert(string file, string ending) => ending switch
    {
        // Tables are read with CR LF line ends; the sources keep LF for everybody's tools.
        ".csv" => Encoding.UTF8.GetBytes(File.ReadAllText(file).ReplaceLineEndings("\r\n")),
        ".clip" => ClipFile.Pack(ClipText.Read(System.IO.Path.GetFileNameWithoutExtension(file), File.ReadAllText(file))),
        ".glb" or ".gltf" => Gltf.ReadModel(file),
        // The picture of the same name lies beside the description.
        ".atlas" => Atlas.Pack(File.ReadAllText(file), File.ReadAllBytes(System.IO.Path.ChangeExtension(file, ".png"))),
        _ => File.ReadAllBytes(file),
    };

    public static string Hash(string text) => System.Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..24];
}
