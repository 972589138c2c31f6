using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Vyr.App;
using Vyr.Content;

namespace Packer;

/// <summary>What is shipped: the expansion file with the base version, and a patch from every version to the newest.</summary>
/// <param name="urls">The client's built-in settings, which include the base version.</param>
internal sealed class Releases(string folder, BMUrls urls)
{
    private readonly string bundles = Path.Combine(folder, "Android");
    private readonly string expansion = Path.Combine(folder, PackLayout.Expansion);
    private readonly string patches = Path.Combine(folder, PackLayout.Patches);
    private readonly string history = Path.Combine(folder, "history.json");

    public static Releases Of(string folder, IEnumerable<Source> sources)
    {
        var urls = sources.FirstOrDefault(source => source.Path == "Builtin/Urls")
            ?? throw new FileNotFoundException("The content has no Builtin/Urls.");
        return new(folder, JsonConvert.DeserializeObject<BMUrls>(Encoding.UTF8.GetString(urls.Read()))!);
    }

    /// <summary>
    /// Publishes the pack as the next patch, or as a new expansion file that resets the version. Returns a summary, or "" if nothing
    /// changed.
    /// </summary>
    public string Update(bool asPatch)
    {
        var files = ListFiles();
        var versions = Read<List<Dictionary<string, string>>>(history) ?? [];
        if (versions.Count > 0 && !IsIntact(expansion, versions[0]))
            versions = [];
        if (versions is [.., var newest] && newest.Count == files.Count && !newest.Except(files).Any())
        {
            // A killed packer may have written the history but not the patches.
            if (IsPublished(versions.Count))
                return "";
        }
        else if (!asPatch || versions.Count == 0)
        {
            versions = [files];
            WriteZip(expansion, files.Keys);
        }
        else
        {
            versions.Add(files);
        }
        var info = WritePatches(versions);
        Replace(history, JsonConvert.SerializeObject(versions));
        Replace(Path.Combine(folder, PackLayout.Release), JsonConvert.SerializeObject(info));
        return versions.Count == 1
            ? $"version {urls.baseVersion}, {new FileInfo(expansion).Length >> 20} MB"
            : $"version {info.patch_version} as a patch";
    }

    /// <summary>Writes the file list, and returns the checksums of all files including that list.</summary>
    private Dictionary<string, string> ListFiles()
    {
        var list = Path.Combine(folder, FileList.Path);
        File.Delete(list);
        var files = Directory.EnumerateFiles(this.bundles, "*", SearchOption.AllDirectories).AsParallel()
            .ToDictionary(file => Path.GetRelativePath(folder, file).Replace('\\', '/'), FileList.Md5);
        File.WriteAllText(list, FileList.Write(files));
        files[FileList.Path] = FileList.Md5(list);
        return files;
    }

    /// <summary>Whether the release file names the newest version and all its patches are whole.</summary>
    private bool IsPublished(int versions)
    {
        var release = Path.Combine(folder, PackLayout.Release);
        if (Read<VersionInfo>(release) is not { } info)
            return false;
        return info.patch_version == $"{urls.baseVersion + versions - 1}" && PatchVersionInfo.Read(info.patch_info).assets.Values
            .All(patch => patch.zipFileList.All(zip => Pack.IsWhole(Path.Combine(patches, zip), patch.md5)));
    }

    private VersionInfo WritePatches(List<Dictionary<string, string>> versions)
    {
        if (Directory.Exists(patches))
            Directory.Delete(patches, true);
        Directory.CreateDirectory(patches);
        var first = urls.baseVersion;
        var newest = first + versions.Count - 1;
        PatchVersionInfo patchInfo = new();
        for (var from = first; from < newest; from++)
        {
            // A client interrupted during a patch may hold files of any later version, so include every file that differed in one.
            var since = versions[(from - first)..^1];
            var changed =
                versions[^1].Where(file => since.Exists(old => old.GetValueOrDefault(file.Key) != file.Value)).Select(file => file.Key);
            var name = $"patch_{from}_{newest}.zip";
            var zip = Path.Combine(patches, name);
            WriteZip(zip, changed);
            patchInfo.assets[from.ToString()] = new()
            {
                zipFileList = [name],
                zipSize = (int)new FileInfo(zip).Length,
                md5 = FileList.Md5(zip),
            };
        }
        return new()
        {
            version = $"{urls.build}.0.{newest}",
            build = urls.build,
            channel = urls.channel,
            patch_version = newest.ToString(),
            patch_info = JsonConvert.SerializeObject(patchInfo),
        };
    }

    /// <summary>Entries are relative to the client's data folder, and stored uncompressed because they are encrypted.</summary>
    private void WriteZip(string file, IEnumerable<string> paths)
    {
        File.Delete(file + ".new");
        using (var zip = ZipFile.Open(file + ".new", ZipArchiveMode.Create))
        {
            foreach (var path in paths.Order(StringComparer.Ordinal))
                zip.CreateEntryFromFile(Path.Combine(folder, path), path, CompressionLevel.NoCompression);
        }
        File.Move(file + ".new", file, overwrite: true);
    }

    /// <summary>Whether the zip holds these files, each with its checksum.</summary>
    private static bool IsIntact(string zip, Dictionary<string, string> files)
    {
        try
        {
            using var open = ZipFile.OpenRead(zip);
            return open.Entries.Count == files.Count && open.Entries.All(entry => files.GetValueOrDefault(entry.FullName) == Md5(entry));
        }
        catch (Exception error) when (error is InvalidDataException or FileNotFoundException)
        {
            return false;
        }
    }

    private static string Md5(ZipArchiveEntry entry)
    {
        using var stream = entry.Open();
        return Convert.ToHexStringLower(MD5.HashData(stream));
    }

    /// <summary>Null when the file is missing or damaged.</summary>
    private static T? Read<T>(string file) where T : class
    {
        try
        {
            return File.Exists(file) ? JsonConvert.DeserializeObject<T>(File.ReadAllText(file)) : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static void Replace(string file, string text)
    {
        File.WriteAllText(file + ".new", text);
        File.Move(file + ".new", file, overwrite: true);
    }
}
