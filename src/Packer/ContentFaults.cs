using Packer.Maps;
using Vyr.Tables;

namespace Packer;

/// <summary>
/// The game reads a misspelt property or a bad number as nothing and goes on, so the packer refuses them while their author is still there.
/// </summary>
internal static class ContentFaults
{
    /// <returns>One line per fault, with its file and line.</returns>
    public static List<string> In(string content) =>
    [
        .. Files(content, "*.template").SelectMany(file => InTemplate(file)),
        .. Files(content, "*.csv").SelectMany(InTable),
        .. BombSites.Faults(content),
    ];

    /// <returns>One line per thing that a template names and that nobody made. The game goes on without it.</returns>
    public static List<string> MissingIn(string content, IEnumerable<Source> sources)
    {
        var paths = sources.Select(source => source.Path.Replace("Builtin/", "")).ToHashSet(StringComparer.OrdinalIgnoreCase);
        return [.. Files(content, "*.template").SelectMany(file => InTemplate(file, path => !paths.Contains(path)))];
    }

    private static IEnumerable<string> Files(string content, string pattern) =>
        Directory.EnumerateFiles(content, pattern, SearchOption.AllDirectories).Order(StringComparer.Ordinal);

    private static IEnumerable<string> InTemplate(string file, Func<string, bool>? isMissing = null)
    {
        try
        {
            return new Template(file, File.ReadAllText(file)).FindFaults(isMissing).Select(fault => $"{file}, line {fault.Line}: {fault.Fault}");
        }
        catch (FormatException unreadable)
        {
            return [unreadable.Message];
        }
    }

    private static IEnumerable<string> InTable(string file)
    {
        var row = TableFormat.RowOf(Path.GetFileNameWithoutExtension(file));
        return new TableFormat(row, File.ReadAllText(file)).Faults.Select(fault => $"{file}, line {fault.Line}: {fault.Fault}");
    }
}
