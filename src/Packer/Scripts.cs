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
        return (sources.Count, sources.Count(name => Refresh(new(Path.Combine(from, name)), new(Path.Combine(to, name)))));
    }

    private static bool Refresh(FileInfo source, FileInfo script)
    {
        // The output carries its source's timestamp.
        if (script.Exists && script.LastWriteTimeUtc == source.LastWriteTimeUtc)
            return false;
        script.Directory!.Create();
        File.WriteAllBytes(script.FullName, XXTEA.EncryptAsset(File.ReadAllBytes(source.FullName), AppConst.ENCRYPTKEY));
        script.LastWriteTimeUtc = source.LastWriteTimeUtc;
        return true;
    }

    private static List<string> FilesIn(string folder) =>
        Directory.Exists(folder)
            ? [.. Directory.EnumerateFiles(folder, "*.lua", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(folder, file))]
            : [];
}
