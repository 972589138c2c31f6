using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;

namespace Packer;

/// <summary>
/// Tells when the code that makes an asset has changed: a hash over the kit's folder, the folders it uses, and the engine's file formats.
/// So a new sound does not sculpt all heroes again.
/// </summary>
internal static class KitStamp
{
    private static readonly string Packer = SourceFolder();
    private static readonly ConcurrentDictionary<string, string> Hashes = new();

    /// <summary>Where the sources are gone, every build of the packer counts as a change.</summary>
    private static readonly string Build = typeof(KitStamp).Assembly.ManifestModule.ModuleVersionId.ToString();

    private static readonly string[] Always = ["Kits/Shapes", "../Engine/Assets", "../Engine/Animation"];

    public static string Of(IKit kit)
    {
        var file = Directory.Exists(Packer) ? Directory.EnumerateFiles(Packer, kit.GetType().Name + ".cs", SearchOption.AllDirectories).FirstOrDefault() : null;
        return file == null ? Build : Of([Path.GetRelativePath(Packer, Path.GetDirectoryName(file)!), .. kit.Uses.Select(other => "Kits/" + other)]);
    }

    /// <summary>Folders as seen from the packer's.</summary>
    public static string Of(IEnumerable<string> folders) =>
        Directory.Exists(Packer) ? Source.Hash(string.Join(" ", folders.Concat(Always).Select(folder => Hashes.GetOrAdd(folder, HashOf)))) : Build;

    private static string HashOf(string folder)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Packer, folder), "*.cs", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            hash.AppendData(File.ReadAllBytes(file));
        return Convert.ToHexString(hash.GetHashAndReset());
    }

    private static string SourceFolder([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
}
