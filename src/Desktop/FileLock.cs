namespace Vyr.Desktop;

/// <summary>
/// A file that one program at a time can hold. The system frees it when the program ends, however it ends. Other users can't open it, since
/// whoever can may hold it.
/// </summary>
internal static class FileLock
{
    /// <summary>Null while another program holds it.</summary>
    /// <exception cref="IOException">The file can't be made.</exception>
    /// <exception cref="UnauthorizedAccessException">The same.</exception>
    public static IDisposable? TryTake(string file) => TryOpen(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);

    public static bool IsHeld(string file)
    {
        // Several programs may ask at once without seeing each other.
        using var free = TryOpen(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        return free == null;
    }

    private static FileStream? TryOpen(string file, FileMode mode, FileAccess access, FileShare share)
    {
        var options = new FileStreamOptions { Mode = mode, Access = access, Share = share };
        if (mode != FileMode.Open && !OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        try
        {
            return new(file, options);
        }
        catch (IOException error) when (FileErrors.IsInUse(error))
        {
            return null;
        }
    }
}
