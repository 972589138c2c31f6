// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Tables;

public sealed class CsvField
{
    public string name = "";
    public string type = "";
}

/// <summary>
/// Reads the annotated text form of a table. The comment line above the types marks the columns to take with * and the second
/// key with !; then come a line of types, a line of names, and the rows.
/// </summary>
public sealed class CsvParser
{
    private const char ByteOrderMark = '\uFEFF';

    private List<CsvField> fields = [];
    private List<Dictionary<string, string>> records = [];
    private string primaryKey = "";
    private string secondKey = "";

    public List<CsvField> Fields => fields;
    public List<Dictionary<string, string>> Records => records;
    public string PrimaryKey => primaryKey;
    public string SecondKey => secondKey;

    /// <summary>With <paramref name="checkMark"/>, only the marked columns are taken.</summary>
    public bool Load(string path, bool checkMark) => LoadCsv(path, checkMark, out records, out fields, out primaryKey, out secondKey);

    /// <summary>Lines that are no file are not read.</summary>
    public bool Load(string[] lines, bool checkMark) => false;

    public static bool LoadCsv(string path, bool checkMark, out List<Dictionary<string, string>> records, out List<CsvField> fields,
        out string primaryKey, out string secondKey) =>
        ParseLines(FileUtilEx.ReadLines(path), checkMark, out records, out fields, out primaryKey, out secondKey);

    public static bool ParseLines(string[] lines, bool checkMark, out List<Dictionary<string, string>> records, out List<CsvField> fields,
        out string primaryKey, out string secondKey)
    {
        records = [];
        fields = [];
        primaryKey = "";
        secondKey = "";
        var mark = "";
        string[]? types = null;
        int[]? selected = null;
        foreach (var line in lines)
        {
            if (IsCommentLine(line))
            {
                if (types == null)
                    mark = line;
                continue;
            }
            var cells = FetchFields(line.Replace("\\n", "\n"));
            if (cells.All(cell => cell.Length == 0))
                continue;
            if (types == null)
            {
                types = cells;
                continue;
            }
            if (cells.Length != types.Length)
                throw new FormatException("field name does not match field type");

            if (selected != null)
            {
                records.Add(Record(fields, cells, selected));
                continue;
            }
            var marks = FetchFields(mark);
            if (marks.Length != types.Length)
            {
                EngineLog.Warn("csv表头注释行数量错误!");
                return false;
            }
            selected = [.. Enumerable.Range(0, types.Length).Where(i => !checkMark || marks[i].Contains('*'))];
            if (selected.Length == 0)
                return true;
            foreach (var i in selected)
            {
                fields.Add(new CsvField { name = cells[i], type = types[i] });
                if (marks[i].Contains('!'))
                    secondKey = cells[i];
            }
            primaryKey = fields[0].name;
        }
        return true;
    }

    private static Dictionary<string, string> Record(List<CsvField> fields, string[] cells, int[] selected)
    {
        var record = new Dictionary<string, string>();
        for (var i = 0; i < selected.Length; i++)
            if (!record.TryAdd(fields[i].name, cells[selected[i]]))
                EngineLog.Warn("重复列 " + fields[i].name);
        return record;
    }

    public static string[] FetchFields(string line)
    {
        var cells = new List<string>();
        TabFile.Split(line, cells);
        return [.. cells];
    }

    public static string FetchField(string line, int start, int length) => TabFile.Unquote(line.Substring(start, length));

    public static bool IsCommentLine(string line) => line.Length == 0 || line.AsSpan().TrimStart([ByteOrderMark, '"']) is ['#', ..];
}
