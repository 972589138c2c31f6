using Vyr.App;
using Vyr.Lobby;

namespace Packer;

/// <summary>Lua scripts are not bundled: the client reads each as an encrypted file.</summary>
internal static class Scripts
{
    /// <summary>Returns the number of scripts, and how many of them were rewritten.</summary>
    public static (int All, int Changed) Write(string content, string folder)
    {
        var from = Path.Combine(content, "Lua");
        var to = Path.Combine(folder, "Android", GamePath.GameName, "Lua");
        var sources = FilesIn(from);
        foreach (var stale in FilesIn(to).Except(sources))
            File.Delete(Path.Combine(to, stale));
        return (sources.Count, sources.Count(name => Refresh(Path.Combine(from, name), Path.Combine(to, name))));
    }

    private static bool Refresh(string source, string script)
    {
        var bytes = XXTEA.EncryptAsset(File.ReadAllBytes(source), AppConst.ENCRYPTKEY);
        if (File.Exists(script) && File.ReadAllBytes(script).AsSpan().SequenceEqual(bytes))
            return false;
        Directory.CreateDirectory(Path.GetDirectoryName(script)!);
        File.WriteAllBytes(script, bytes);
        return true;
    }

    private static List<string> FilesIn(string folder) =>
        Directory.Exists(folder)
            ? [.. Directory.EnumerateFiles(folder, "*.lua", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(folder, file))]
            : [];
}
