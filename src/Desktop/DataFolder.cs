namespace Vyr.Desktop;

/// <summary>
/// Where a game keeps all that is the player's. Two games in one folder would clear and overwrite what the other has installed, so the
/// first has it to itself.
/// </summary>
internal static class DataFolder
{
    /// <summary>Null when the game can't have the folder; the player has been told why.</summary>
    public static IDisposable? Open(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            if (FileLock.TryTake(Path.Combine(folder, "in-use.lock")) is not { } hold)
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
}
