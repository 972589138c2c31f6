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
        .. Directory.EnumerateFiles(content, "*.template", SearchOption.AllDirectories).Order(StringComparer.Ordinal).SelectMany(InTemplate),
        .. Directory.EnumerateFiles(content, "*.csv", SearchOption.AllDirectories).Order(StringComparer.Ordinal).SelectMany(InTable),
    ];

    private static IEnumerable<string> InTemplate(string file)
    {
        try
        {
            return new Template(file, File.ReadAllText(file)).FindFaults().Select(fault => $"{file}, line {fault.Line}: {fault.Fault}");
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
