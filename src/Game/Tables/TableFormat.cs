// The game itself never runs this: the packer does.
using System.Reflection;

namespace Vyr.Tables;

/// <summary>
/// A table's text as its author sees it, by lines. The game reads a bad cell as 0 and goes on; here it is a fault that can be found.
/// </summary>
public sealed class TableFormat
{
    private const int HeaderLine = 1;

    private readonly Dictionary<string, int> lines = [];

    /// <param name="row">The row's class; without one, as for a language's texts, only the count of cells and the ids are looked at.</param>
    public TableFormat(Type? row, string text)
    {
        var columns = row?.GetProperties().Where(property => property.CanWrite && property.GetIndexParameters().Length == 0)
            .ToDictionary(TableChecks.ColumnOf) ?? [];
        string[] header = [];
        List<string> cells = [];
        var number = 0;
        foreach (var line in text.ReplaceLineEndings("\n").Split('\n'))
        {
            number++;
            if (line == "")
                continue;
            if (header.Length == 0)
            {
                header = line.Split(',');
                if (row == null)
                    continue;
                foreach (var unknown in header.Except(columns.Keys))
                    Faults.Add((number, $"nothing reads the column \"{unknown}\""));
                MissingColumns = [.. columns.Keys.Except(header)];
                continue;
            }
            if (line.Contains('\uFFFD'))
                Faults.Add((number, "has letters that are not in UTF-8"));
            if (line.Count(letter => letter == '"') % 2 != 0)
            {
                Faults.Add((number, "has a quotation mark without its other half"));
                continue;
            }
            TabFile.Split(line, cells);
            if (cells.Count != header.Length)
            {
                Faults.Add((number, $"has {cells.Count} cells instead of {header.Length}"));
                continue;
            }
            foreach (var (name, cell) in header.Zip(cells))
            {
                if (columns.TryGetValue(name, out var column) && !TabFile.CanRead(column.PropertyType, cell))
                    Faults.Add((number, $"{name} \"{cell}\" is no number that fits"));
            }
            var keys = header.Zip(cells).Where(cell => IsKey(cell.First));
            var key = string.Join('/', keys.Select(cell => cell.Second));
            if (key != "" && !lines.TryAdd(key, number))
                Faults.Add((number, $"has the same key as line {lines[key]}, {key}"));
        }

        bool IsKey(string column) =>
            row == null ? column == "id" : columns.GetValueOrDefault(column)?.IsDefined(typeof(KeyAttribute)) == true;
    }

    public List<(int Line, string Fault)> Faults { get; } = [];

    public string[] MissingColumns { get; } = [];

    /// <summary>By the row's keys, as in "5/2" for level 2 of skill 5.</summary>
    public int LineOf(string key) => lines.GetValueOrDefault(key, HeaderLine);

    /// <summary>The class that reads a table's rows; null for a table that only servers or scripts read.</summary>
    public static Type? RowOf(string table) => Rows.Value.GetValueOrDefault(table);

    private static readonly Lazy<Dictionary<string, Type>> Rows = new(() =>
        typeof(IConfigManager).Assembly.GetTypes().Where(type => type.IsDefined(typeof(TableAttribute), false)).ToDictionary(TableChecks.NameOf));
}
