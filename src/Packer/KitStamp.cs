using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;

namespace Packer;

/// <summary>Hashes the source files of a kit and its dependencies, so that only its own assets are rebuilt when they change.</summary>
internal static class KitStamp
{
    private static readonly string Packer = SourceFolder();
    private static readonly ConcurrentDictionary<string, string> Hashes = new();

    private static readonly bool HasSources = Directory.Exists(Packer + "/Kits");

    /// <summary>Without the sources, every build of the packer counts as a change.</summary>
    private static readonly string Build = typeof(KitStamp).Assembly.ManifestModule.ModuleVersionId.ToString();

    /// <summary>Changes with the code that serializes assets, which invalidates all of them.</summary>
    public static string Packing { get; } =
        Of(["../Pack.cs", "../Source.cs", "../Gltf.cs", "../Recipe.cs", "Shapes/MeshSimplifier.cs",
            "../../Engine/Assets", "../../Engine/Animation/ClipFile.cs", "../../Engine/Animation/ClipText.cs", "../../Engine/Ui/Atlas.cs",
            "../../Shared/Lobby/XXTEA.cs"]);

    public static string Of(IKit kit)
    {
        var file = HasSources
            ? Directory.EnumerateFiles(Packer, kit.GetType().Name + ".cs", SearchOption.AllDirectories).FirstOrDefault()
            : null;
        return file == null ? Build : Of([Path.GetRelativePath(Path.Combine(Packer, "Kits"), Path.GetDirectoryName(file)!), .. kit.Uses]);
    }

    /// <summary>Hashes the sources of all code that a builder runs.</summary>
    public static string Of(Type builder) => HasSources ? Of(CodeTrail.FilesOf(builder, Path.Combine(Packer, ".."))) : Build;

    /// <summary>Hashes folders and files given relative to "Kits".</summary>
    public static string Of(IEnumerable<string> code) =>
        HasSources
            ? Source.Hash(string.Join(" ", code.Append("../../Engine/Numbers").Select(part => Hashes.GetOrAdd(part, HashOf))))
            : Build;

    private static string HashOf(string part)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        var path = Path.Combine(Packer, "Kits", part);
        string[] files = File.Exists(path) ? [path] : Directory.GetFiles(path, "*.cs", SearchOption.AllDirectories);
        foreach (var file in files.Order(StringComparer.Ordinal))
            hash.AppendData(File.ReadAllBytes(file));
        return Convert.ToHexString(hash.GetHashAndReset());
    }

    /// <summary>
    /// The packer lies below its sources, wherever the project's folder has moved since the build. Tests run it from folders of their own.
    /// </summary>
    private static string SourceFolder([CallerFilePath] string file = "")
    {
        var above = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../.."));
        return Directory.Exists(above + "/Kits") ? above : Path.GetDirectoryName(file)!;
    }
}
