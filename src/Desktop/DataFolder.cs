using System.Runtime.Versioning;

namespace Vyr.Desktop;

/// <summary>
/// Where a game keeps all that is the player's, and his alone. Two games in one folder would clear and overwrite what the other has
/// installed, so the first has it to itself.
/// </summary>
internal static class DataFolder
{
    /// <summary>Also shows whose the folder is. Other programs have preferences and logs, too.</summary>
    private const string Lock = "in-use.lock";

    private const UnixFileMode Owners = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
    private const UnixFileMode OthersWrite = UnixFileMode.GroupWrite | UnixFileMode.OtherWrite;

    /// <summary>Null when the game can't have the folder; the player has been told why.</summary>
    /// <param name="isDefault">It is the game's by its name, whatever a backup or a second player has put there.</param>
    public static IDisposable? Open(string folder, bool isDefault = false)
    {
        try
        {
            if (!isDefault && IsForeign(folder))
            {
                Console.Error.WriteLine($"'{folder}' holds other things, which the game could overwrite. Please choose a new or empty folder.");
                return null;
            }
            Make(folder);
            if (FileLock.TryTake(Path.Combine(folder, Lock)) is not { } hold)
            {
                Console.Error.WriteLine($"The game is running already, with its data in '{folder}'.");
                Console.Error.WriteLine("A second player needs another data folder: ./play --data FOLDER");
                return null;
            }
            // The lock may be left from before the folder was write-protected.
            using (File.Create(Path.Combine(folder, "write.test"), 1, FileOptions.DeleteOnClose))
                return hold;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The game can't keep its data in '{folder}': {error.Message}");
            return null;
        }
    }

    /// <summary>It holds something, but nothing shows that a game has put it there.</summary>
    private static bool IsForeign(string folder) =>
        Directory.Exists(folder) && Directory.EnumerateFileSystemEntries(folder).Any() && !File.Exists(Path.Combine(folder, Lock));

    /// <summary>
    /// Makes a folder that only this user can enter, or makes it so. Other users could hold locks on the files of one that they can read, and
    /// lead the game to the player's own files by links in one that they can change.
    /// </summary>
    /// <exception cref="UnauthorizedAccessException">It belongs to somebody else, or to everybody.</exception>
    public static void Make(string folder)
    {
        if (OperatingSystem.IsWindows())
        {
            Directory.CreateDirectory(folder);
            return;
        }
        var place = Directory.CreateDirectory(folder, Owners);
        if (place.UnixFileMode.HasFlag(UnixFileMode.StickyBit))
            throw new UnauthorizedAccessException("all users share it. Please choose another one.");
        var before = place.UnixFileMode;
        TakeFromOthers(place);
        if ((before & OthersWrite) == 0)
            return;
        try
        {
            foreach (var entry in place.EnumerateFileSystemInfos("*", SearchOption.AllDirectories))
            {
                if (entry.LinkTarget != null)
                    throw new UnauthorizedAccessException($"other users could change it, and '{entry.FullName}' leads out of it.");
                TakeFromOthers(entry);
            }
        }
        catch
        {
            // Or the next start would take the folder for a safe one.
            place.UnixFileMode = before;
            throw;
        }
    }

    /// <summary>Only the owner may change the rights, which shows who that is.</summary>
    [UnsupportedOSPlatform("windows")]
    private static void TakeFromOthers(FileSystemInfo entry)
    {
        try
        {
            entry.UnixFileMode &= Owners;
        }
        catch (UnauthorizedAccessException)
        {
            throw new UnauthorizedAccessException($"'{entry.FullName}' belongs to another user.");
        }
    }
}
