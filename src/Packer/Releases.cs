using System.IO.Compression;
using System.Text;
using Newtonsoft.Json;
using Vyr;
using Vyr.App;
using Vyr.Content;

namespace Packer;

/// <summary>
/// What reaches players: the expansion file with the first version, and patches that lead from every version to the newest.
/// </summary>
/// <param name="urls">What the client knows of itself, the number of the first version among it.</param>
internal sealed class Releases(string folder, BMUrls urls)
{
    private readonly string bundles = Path.Combine(folder, "Android");
    private readonly string expansion = Path.Combine(folder, ContentPack.Expansion);
    private readonly string patches = Path.Combine(folder, ContentPack.Patches);
    private readonly string history = Path.Combine(folder, "history.json");

    public static Releases Of(string folder, IEnumerable<Source> sources)
    {
        var urls = sources.FirstOrDefault(source => source.Path == "Builtin/Urls") ?? throw new FileNotFoundException("The content has no Builtin/Urls.");
        return new(folder, JsonConvert.DeserializeObject<BMUrls>(Encoding.UTF8.GetString(urls.Read()))!);
    }

    /// <summary>
    /// Offers the finished content: as the next patch, or all of it in a new expansion file that begins the count again.
    /// Gives a word on what it did, nothing if all was so already.
    /// </summary>
    public string Update(bool asPatch)
    {
        var files = ListFiles();
        var versions = File.Exists(expansion) && File.Exists(history)
            ? JsonConvert.DeserializeObject<List<Dictionary<string, string>>>(File.ReadAllText(history)) ?? []
            : [];
        if (versions.Count > 0 && !IsWhole(expansion, versions[0].Count))
            versions = [];
        if (versions is [.., var newest] && newest.Count == files.Count && !newest.Except(files).Any())
        {
            // A packer that was killed may have got no further than the history.
            if (IsOffered(versions.Count))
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
        Replace(Path.Combine(folder, ContentPack.Release), JsonConvert.SerializeObject(info));
        return versions.Count == 1 ? $"version {urls.baseVersion}, {new FileInfo(expansion).Length >> 20} MB" : $"version {info.patch_version} as a patch";
    }

    /// <summary>The checksum of each file, among them the list of all others, which is written here.</summary>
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

    /// <summary>Whether the release names the newest of so many versions, and every patch to it exists.</summary>
    private bool IsOffered(int versions)
    {
        var release = Path.Combine(folder, ContentPack.Release);
        if (!File.Exists(release) || JsonConvert.DeserializeObject<VersionInfo>(File.ReadAllText(release)) is not { } info)
            return false;
        var zips = PatchVersionInfo.Read(info.patch_info).assets.Values.SelectMany(patch => patch.zipFileList);
        return info.patch_version == $"{urls.baseVersion + versions - 1}" && zips.All(zip => File.Exists(Path.Combine(patches, zip)));
    }

    private VersionInfo WritePatches(List<Dictionary<string, string>> versions)
    {
        if (Directory.Exists(patches))
            Directory.Delete(patches, true);
        Directory.CreateDirectory(patches);
        var first = urls.baseVersion;
        var newest = first + versions.Count - 1;
        PatchVersionInfo ways = new();
        for (var from = first; from < newest; from++)
        {
            // A client that was stopped amid a patch may hold any mix of the versions since: whatever differed in one of them goes along.
            var since = versions[(from - first)..^1];
            var changed =
                versions[^1].Where(file => since.Exists(old => old.GetValueOrDefault(file.Key) != file.Value)).Select(file => file.Key);
            var name = $"patch_{from}_{newest}.zip";
            var zip = Path.Combine(patches, name);
            WriteZip(zip, changed);
            ways.assets[from.ToString()] = new() { zipFileList = [name], zipSize = (int)new FileInfo(zip).Length, md5 = FileList.Md5(zip) };
        }
        return new()
        {
            version = $"{urls.build}.0.{newest}",
            build = urls.build,
            channel = urls.channel,
            patch_version = newest.ToString(),
            patch_info = JsonConvert.SerializeObject(ways),
        };
    }

    /// <summary>Paths inside begin at the client's data folder. Encrypted files don't get smaller, so they aren't compressed.</summary>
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

    /// <summary>The list of what a zip holds stands at its end, so a file that was cut off has none.</summary>
    private static bool IsWhole(string zip, int files)
    {
        try
        {
            using var open = ZipFile.OpenRead(zip);
            return open.Entries.Count == files;
        }
        catch (InvalidDataException)
        {
            return false;
        }
    }

    private static void Replace(string file, string text)
    {
        File.WriteAllText(file + ".new", text);
        File.Move(file + ".new", file, overwrite: true);
    }
}
