using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Vyr.Content;

/// <summary>
/// The checksum of every file of one content version. It is installed and patched like the files that it lists, so it shows which of them
/// are corrupt, and which are left from an older version.
/// </summary>
public static class FileList
{
    /// <summary>Relative to the client's data folder, like all paths in the list.</summary>
    public const string Path = "Android/files.txt";

    private const int HashLength = 32;

    /// <summary>Saves reading a hundred megabytes again at each return to the login.</summary>
    private static readonly ConcurrentDictionary<(string File, long Length, DateTime Written), string> Hashes = [];

    public static string Write(IEnumerable<KeyValuePair<string, string>> hashes) =>
        string.Concat(hashes.OrderBy(file => file.Key, StringComparer.Ordinal).Select(file => $"{file.Value} {file.Key}\n")) + Path;

    /// <summary>Whether every listed file is there as it was packed. If so, scripts that the list no longer names are deleted.</summary>
    public static bool Verify(string dataFolder)
    {
        try
        {
            // The list ends with its own name, so that a truncated one is noticed.
            if (File.ReadAllLines($"{dataFolder}/{Path}") is not [.. var lines, Path] || !lines.All(line => line.Length > HashLength))
                return false;
            var files =
                lines.Select(line => (Hash: line[..HashLength], File: new FileInfo($"{dataFolder}/{line[(HashLength + 1)..]}"))).ToArray();
            if (!files.AsParallel().All(listed => listed.File.Exists && HashOf(listed.File) == listed.Hash))
                return false;

            // Whole folders of scripts are run, so a patch that only adds and replaces files would leave a removed one alive.
            // Links lead to what others have made.
            var own = new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };
            var scripts = new DirectoryInfo($"{dataFolder}/Android").EnumerateFiles("*.lua", own);
            foreach (var stale in scripts.ExceptBy(files.Select(listed => listed.File.FullName), script => script.FullName).ToArray())
                stale.Delete();
            return true;
        }
        catch (Exception error) when (FileErrors.IsInUse(error))
        {
            EngineLog.Warn("The installed content can't be checked at the moment: " + error.Message);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or AggregateException)
        {
            return false;
        }
    }

    public static string Md5(string file)
    {
        using var stream = File.OpenRead(file);
        return Convert.ToHexStringLower(MD5.HashData(stream));
    }

    /// <summary>
    /// After files were replaced. A zip gives times in steps of two seconds, so a new file may look like the one before it.
    /// </summary>
    public static void ForgetChecksums() => Hashes.Clear();

    private static string HashOf(FileInfo file) =>
        Hashes.GetOrAdd((file.FullName, file.Length, file.LastWriteTimeUtc), key => Md5(key.File));
}
