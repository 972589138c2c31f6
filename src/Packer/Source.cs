using System.Security.Cryptography;
using System.Text;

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
            var info = new FileInfo(file);
            if (ending == ".map")
            {
                // A map is built by code, so it is made anew when either of them changes.
                var code = KitStamp.Of(["Kits/Maps"]);
                foreach (var recipe in MapBuild.Recipes(path, file))
                    yield return new(recipe.Path, recipe.Kind, $"{code} {info.Length} {info.LastWriteTimeUtc.Ticks}", recipe.Make);
                continue;
            }
            if (!Kinds.TryGetValue(ending, out var kind))
                continue;
            yield return new(path, kind, $"{info.Length} {info.LastWriteTimeUtc.Ticks}", () => Convert(file, ending));
        }
    }

    /// <summary>What the kits make.</summary>
    public static IEnumerable<Source> FromKits()
    {
        foreach (var type in typeof(IKit).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IKit))))
        {
            var kit = (IKit)Activator.CreateInstance(type)!;
            var code = KitStamp.Of(kit);
            foreach (var recipe in kit.Recipes)
                yield return new(recipe.Path, recipe.Kind, code, recipe.Make);
        }
    }

    private static byte[] Convert(string file, string ending) => ending switch
    {
        // Tables are read with CR LF line ends; the sources keep LF for everybody's tools.
        ".csv" => Encoding.UTF8.GetBytes(File.ReadAllText(file).ReplaceLineEndings("\r\n")),
        ".glb" or ".gltf" => Gltf.ReadModel(file),
        // The picture of the same name lies beside the description.
        ".atlas" => Atlas.Pack(File.ReadAllText(file), File.ReadAllBytes(System.IO.Path.ChangeExtension(file, ".png"))),
        _ => File.ReadAllBytes(file),
    };

    public static string Hash(string text) => System.Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..24];
}
