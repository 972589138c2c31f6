/*
 * Answers the game's native calls about the expansion file, which is a plain zip here.
 * UnzipObbFile only queues the entry names, and each GetObbUnzipProgress then extracts one, so a
 * test can stop between two files. An empty mark file in the phone's folder records that all are
 * out and outlives this object.
 */
using System.IO.Compression;

namespace Vyr.Tests;

/// <summary>The phone's side of the expansion file. It unpacks one file for each progress query.</summary>
public sealed class TestPhone(string expansion) : INativeClass
{
    private Queue<string>? left;
    private string folder = "";

    public bool IsFull { get; set; }

    private string Mark => Path.Combine(Device.PersistentDataPath, Path.GetFileName(expansion));

    public object? Call(string method, params object?[] arguments) => method switch
    {
        "hasObb" => File.Exists(expansion),
        "getObbFileName" => Path.GetFileName(expansion),
        "GetObbLastModified" => File.GetLastWriteTimeUtc(expansion).Ticks,
        "GetObbUnzipFailed" => IsFull && left?.Count == 1,
        "checkObbUnpacked" => File.Exists(Mark),
        "UnzipObbFile" => Begin((string)arguments[0]!),
        "GetObbUnzipProgress" => Unpack(),
        _ => null,
    };

    private object? Begin(string to)
    {
        using var zip = ZipFile.OpenRead(expansion);
        left = new(zip.Entries.Select(entry => entry.FullName));
        folder = to;
        return null;
    }

    private object Unpack()
    {
        using var zip = ZipFile.OpenRead(expansion);
        // UnzipObbFile must have come first, as it creates the queue.
        if (left!.TryDequeue(out var name))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(folder + name)!);
            zip.GetEntry(name)!.ExtractToFile(folder + name, true);
        }
        if (left.Count == 0)
            File.WriteAllText(Mark, "");
        // With four entries, the first query leaves three and gives 100 - 300 / 4 = 25.
        return 100 - 100 * left.Count / zip.Entries.Count;
    }
}
