using Vyr.Tables;

namespace Packer;

/// <summary>Finds table cells that refer to a missing row, text or asset.</summary>
internal static class TableReport
{
    public static List<TableFinding> Check(IEnumerable<Source> sources)
    {
        // The client looks content up without regard to case.
        var byPath = sources.ToLookup(source => source.Path, StringComparer.OrdinalIgnoreCase);
        byte[]? Text(string path) => byPath[path].FirstOrDefault(source => source.Kind == "text")?.Read();

        return TableChecks.Run(
            path => Text(path) is { } bytes ? new TextAsset(Path.GetFileName(path), bytes) : null,
            byPath.Contains);
    }
}
