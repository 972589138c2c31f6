using System.Text.RegularExpressions;
using Packer;

namespace Vyr.Tests;

/// <summary>The checkout that the tests were built from.</summary>
internal static class SourceTree
{
    public static string Root { get; } = Find();

    public static string Content => Path.Combine(Root, "content");

    /// <summary>As the pack has it: "Database/gun".</summary>
    public static TextAsset Table(string path) =>
        new(Path.GetFileName(path), File.ReadAllText(Path.Combine(Content, path + ".csv")).ReplaceLineEndings("\r\n"));

    /// <summary>What the client reads on its way to the lobby, without what only the eye needs.</summary>
    public static IEnumerable<Source> WithoutArt =>
        Source.InFolder(Content).Where(source => ReadEarly.Any(source.Path.StartsWith));

    private static readonly string[] BuiltInPictures = ["Logo", "Loading"];
    private static readonly string[] ReadEarly = ["Builtin/", "Database/", "language/", "UIs/", "Config/", "Controllers/LobbyEffect"];

    /// <summary>For a fixture that runs without the packer's art.</summary>
    public static void ExpectMissingArt() => ErrorLog.Expect(IsMissingArt);

    /// <summary>
    /// An error about an asset that the real pack has. A misspelt or forgotten one is missing there too, and stays an error.
    /// </summary>
    public static bool IsMissingArt(string line)
    {
        var path = Regex.Match(line, @"^There is no \w+ '([^']+)'").Groups[1].Value;
        return BuiltInPictures.Contains(path) || File.Exists(Path.Combine(Root, "out", "pack", "Android", path.ToLowerInvariant()));
    }

    private static string Find()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder.FullName, "Vyr.slnx")))
            folder = folder.Parent!;
        return folder.FullName;
    }
}
