using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using Vyr;

namespace Packer;

/// <summary>
/// Tells when the code that makes an asset has changed: a hash over a kit's folder and what else it names. So a new sound does not
/// sculpt all heroes again.
/// </summary>
internal static class KitStamp
{
    private static readonly string Packer = SourceFolder();
    private static readonly ConcurrentDictionary<string, string> Hashes = new();

    /// <summary>Where the sources are gone, every build of the packer counts as a change.</summary>
    private static readonly string Build = typeof(KitStamp).Assembly.ManifestModule.ModuleVersionId.ToString();

    /// <summary>Changes when any asset may be written down differently.</summary>
    public static string Packing { get; } = Of(["../Pack.cs", "../Source.cs", "../Gltf.cs", "../Recipe.cs", "Shapes/MeshSimplifier.cs", "../../Engine/Assets", "../../Engine/Animation/ClipFile.cs", "../../Engine/Ui/Atlas.cs"]);

    public static string Of(IKit kit)
    {
        var file = Directory.Exists(Packer) ? Directory.EnumerateFiles(Packer, kit.GetType().Name + ".cs", SearchOption.AllDirectories).FirstOrDefault() : null;
        return file == null ? Build : Of([Path.GetRelativePath(Path.Combine(Packer, "Kits"), Path.GetDirectoryName(file)!), .. kit.Uses]);
    }

    /// <summary>Folders and files as seen from that of the kits.</summary>
    public static string Of(IEnumerable<string> code) =>
        Directory.Exists(Packer) ? Source.Hash(string.Join(" ", code.Append("../../Engine/Numbers").Select(part => Hashes.GetOrAdd(part, HashOf)))) : Build;

    private static string HashOf(string part)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        var path = Path.Combine(Packer, "Kits", part);
        string[] files = File.Exists(path) ? [path] : Directory.GetFiles(path, "*.cs", SearchOption.AllDirectories);
        foreach (var file in files.Order(StringComparer.Ordinal))
            hash.AppendData(File.ReadAllBytes(file));
        return Convert.ToHexString(hash.GetHashAndReset());
    }

    private static string SourceFolder([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
}
