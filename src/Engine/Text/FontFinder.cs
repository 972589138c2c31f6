namespace Engine;

/// <summary>Looks for font files by name: beside the program first, then where the system keeps them.</summary>
internal static class FontFinder
{
    private static Dictionary<string, string>? files;

    public static string? Find(string fileName) => (files ??= ListFiles()).GetValueOrDefault(fileName);

    private static Dictionary<string, string> ListFiles()
    {
        Dictionary<string, string> files = new(StringComparer.OrdinalIgnoreCase);
        foreach (var folder in Folders().Distinct())
        {
            if (!Directory.Exists(folder))
                continue;
            var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
            foreach (var file in Directory.EnumerateFiles(folder, "*.?t?", options))
                files.TryAdd(Path.GetFileName(file), file);
        }
        return files;
    }

    private static IEnumerable<string> Folders()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        yield return Path.Combine(AppContext.BaseDirectory, "fonts");
        yield return Path.Combine(home, ".local/share/fonts");
        yield return Path.Combine(home, ".fonts");
        yield return "/usr/local/share/fonts";
        yield return "/usr/share/fonts";
        foreach (var shared in (Environment.GetEnvironmentVariable("XDG_DATA_DIRS") ?? "").Split(':').Where(Path.IsPathRooted))
            yield return Path.Combine(shared, "fonts");

        // The user's fonts on macOS, the system's on Windows.
        yield return Environment.GetFolderPath(Environment.SpecialFolder.Fonts);
        yield return "/Library/Fonts";
        yield return "/System/Library/Fonts";
        yield return Path.Combine(home, "AppData/Local/Microsoft/Windows/Fonts");
    }
}
