using Packer;

namespace Vyr.Tests;

/// <summary>The checkout that the tests were built from.</summary>
internal static class SourceTree
{
    public static string Root { get; } = Find();

    public static string Content => Path.Combine(Root, "content");

    /// <summary>As the pack has it: "Database/gun".</summary>
    public static TextAsset Table(string path) => new(Path.GetFileName(path), File.ReadAllText(Path.Combine(Content, path + ".csv")).ReplaceLineEndings("\r\n"));

    /// <summary>What the client reads on its way to the lobby, without what only the eye needs.</summary>
    public static IEnumerable<Source> WithoutArt =>
        Source.InFolder(Content).Where(source => ReadEarly.Any(source.Path.StartsWith));

    private static readonly string[] ReadEarly = ["Builtin/", "Database/", "language/", "UIs/", "Config/", "Controllers/LobbyEffect"];

    private static string Find()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder.FullName, "Vyr.slnx"))) folder = folder.Parent!;
        return folder.FullName;
    }
}
