// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Tables;

/// <summary>
/// A table of dynamic values with a primary key and, if it has one, a second key. Scripts add the tables that they need and
/// share them by name.
/// </summary>
public sealed partial class Csv(string name)
{
    private readonly Dictionary<int, CsvRow> mIntRowIndexs = [];
    private readonly Dictionary<string, CsvRow> mStrRowIndexs = [];
    private readonly Dictionary<int, CsvRow> mIntSecRowIndex = [];
    private readonly Dictionary<string, CsvRow> mStrSecRowIndex = [];

    public string name { get; } = name;
    public string primaryKey { get; set; } = "";
    public string secondKey { get; set; } = "";

    /// <summary>The place of each column in a row.</summary>
    public Dictionary<string, int> columns { get; set; } = [];

    /// <summary>The type name of each column: look-ups know "int", "float" and "string".</summary>
    public Dictionary<string, string> rowTypes { get; set; } = [];

    public List<CsvRow> rows { get; set; } = [];
    public int count => rows.Count;

    public CsvRow? this[int index] => rows.ElementAtOrDefault(index);

    /// <summary>Lists a row and enters it under its keys. Rows with an equal primary key follow one another.</summary>
    public void AddRow(CsvRow row)
    {
        rows.Add(row);
        var key = row.QueryLPC(primaryKey);
        if (key is null)
        {
            EngineLog.Warn($"主key {primaryKey} 没有值!");
        }
        else if (!key.IsInt && !key.IsString)
        {
            EngineLog.Warn($"无法添加 {key.GetDescription()} 为主key, 主key只能是int或string!");
            return;
        }
        else if (key.IsInt ? !mIntRowIndexs.TryAdd(key.AsInt, row) : !mStrRowIndexs.TryAdd(key.AsString, row))
        {
            var last = (key.IsInt ? FindByKey(key.AsInt) : FindByKey(key.AsString))!;
            while (last.next != null)
                last = last.next;
            last.next = row;
        }
        row.next = null;
        AddSecondKey(row);
    }

    /// <summary>The first row of a second key is the one that look-ups give.</summary>
    private void AddSecondKey(CsvRow row)
    {
        if (secondKey.Length == 0 || row.QueryLPC(secondKey) is not { } key)
            return;
        if (key.IsInt)
            mIntSecRowIndex.TryAdd(key.AsInt, row);
        else if (key.IsString)
            mStrSecRowIndex.TryAdd(key.AsString, row);
        else
            EngineLog.Warn($"无法添加 {key.GetDescription()} 为副key, 副key只能是int或string!");
    }

    public CsvRow? FindByKey(int key) => mIntRowIndexs.GetValueOrDefault(key);
    public CsvRow? FindByKey(string key) => mStrRowIndexs.GetValueOrDefault(key);

    public CsvRow? FindBySecondKey(object secondKey, string secondColumnName) => FindWithSecondKey(secondKey, secondColumnName);

    public CsvRow? FindWithSecondKey(object secondKey, string secondColumnName)
    {
        var row =
            secondKey is string text ? mStrSecRowIndex.GetValueOrDefault(text) : mIntSecRowIndex.GetValueOrDefault((int)Number(secondKey));
        return row != null && Holds(row, secondColumnName, secondKey) ? row : null;
    }

    public CsvRow? FindByPairKey(int key, string secondColumnName, object secondkey) => Search(FindByKey(key), secondColumnName, secondkey);
    public CsvRow? FindByPairKey(string key, string secondColumnName, object secondkey) =>
        Search(FindByKey(key), secondColumnName, secondkey);

    private CsvRow? Search(CsvRow? row, string column, object value)
    {
        while (row != null && !Holds(row, column, value))
            row = row.next;
        return row;
    }

    private bool Holds(CsvRow row, string column, object value) => rowTypes.GetValueOrDefault(column) switch
    {
        "int" => row.QueryInt(column) == Number(value),
        "float" => row.QueryFloat(column) == (float)Number(value),
        "string" => row.QueryString(column) == (string)value,
        _ => false,
    };

    /// <summary>Scripts know only one type of number.</summary>
    private static double Number(object value) => value switch
    {
        int number => number,
        float number => number,
        double number => number,
        _ => throw new InvalidCastException($"The key {value} is no number."),
    };
}
