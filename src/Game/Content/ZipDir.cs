// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.IO.Compression;
using System.Text;

namespace Vyr.Content;

/// <summary>Packs folders and files into a zip, and back. Both say whether they succeeded; the log says why not.</summary>
public static class ZipDir
{
    /// <summary>What lies in a folder stands at the top of the zip; single files keep the path they are given by.</summary>
    public static bool Compress(string dstPath, IEnumerable<string>? dirs, IEnumerable<string>? files) => SevenFile.Succeeds(() =>
    {
        File.Delete(dstPath);

        // Listed before the zip exists, which may lie in one of the folders.
        var listed = (dirs ?? []).SelectMany(
            folder => new DirectoryInfo(folder).EnumerateFileSystemInfos("*", SearchOption.AllDirectories),
            (folder, entry) => (Path.GetRelativePath(folder, entry.FullName).Replace('\\', '/'), entry)).ToArray();
        using var zip = ZipFile.Open(dstPath, ZipArchiveMode.Create, Encoding.UTF8);
        foreach (var (name, entry) in listed)
        {
            if (entry is FileInfo)
                zip.CreateEntryFromFile(entry.FullName, name, CompressionLevel.SmallestSize);
            else
                zip.CreateEntry(name + "/");
        }
        foreach (var file in files ?? [])
            zip.CreateEntryFromFile(file, file[Path.GetPathRoot(file)!.Length..].Replace('\\', '/'), CompressionLevel.SmallestSize);
    });

    public static bool Decompress(string zipFile, string dstPath) =>
        SevenFile.Succeeds(() => ZipFile.ExtractToDirectory(zipFile, dstPath, Encoding.UTF8, overwriteFiles: true));
}
