using System.Text;

namespace Packer;

/// <summary>Which cells of the tables name something that nobody has made or planned.</summary>
internal static class TableReport
{
    /// <summary>Lists what is still to be drawn, modelled or recorded. It shrinks until it can go.</summary>
    private const string Planned = "planned-assets";

    public static List<TableFinding> Check(IEnumerable<Source> sources)
    {
        // The client looks content up without regard to case.
        var byPath = sources.ToLookup(source => source.Path, StringComparer.OrdinalIgnoreCase);
        byte[]? Text(string path) => byPath[path].FirstOrDefault(source => source.Kind == "text")?.Read();

        var planned = Encoding.UTF8.GetString(Text(Planned) ?? []).Split('\n', StringSplitOptions.TrimEntries).ToHashSet(StringComparer.OrdinalIgnoreCase);
        return TableChecks.Run(
            path => Text(path) is { } bytes ? new TextAsset(Path.GetFileName(path), bytes) : null,
            path => byPath.Contains(path) || planned.Contains(path));
    }
}
