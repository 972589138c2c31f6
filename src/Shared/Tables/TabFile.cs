using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Vyr.Tables;

/// <summary>
/// One comma-separated table, read row by row through a cursor. A bad cell is reported and reads as 0 or null, so that
/// one mistake costs a designer one value and not the table.
/// </summary>
public sealed class TabFile
{
    private const string LineEnd = "\r\n";
    private const int NoColumn = -1;

    private readonly Dictionary<string, int> columns = [];

    public TabFile(string fileName, string content)
    {
        FileName = fileName;
        var lines = content.Split(LineEnd, StringSplitOptions.RemoveEmptyEntries);
        if (lines.Length == 0)
            return;

        if (lines[0].AsSpan().ContainsAny('\r', '\n'))
            Log.Write(LogLevel.ERROR, "TabFile: {0} has lines that don't end in CR LF, rows are lost", fileName);

        Title = lines[0].Split(',');
        for (var i = 0; i < Title.Length; i++)
            columns.TryAdd(Title[i], i);

        Body = new List<string[]>(lines.Length - 1);
        var fields = new List<string>(Title.Length);
        foreach (var line in lines.AsSpan(1))
        {
            Split(line, fields);
            Body.Add([.. fields]);
        }
    }

    public string FileName { get; }
    public string[] Title { get; } = [];
    public List<string[]> Body { get; } = [];

    /// <summary>The current row, counted from 0 without the header; -1 before the first.</summary>
    public int CurrentLine { get; private set; } = -1;

    public void Begin() => CurrentLine = -1;

    public bool Next() => ++CurrentLine < Body.Count;

    public int GetColCount() => Title.Length;

    public T? Get<T>(string colName) where T : IParsable<T>
    {
        if (columns.TryGetValue(colName, out var index))
            return Get<T>(index);
        Log.Write(LogLevel.ERROR, "TabFile: read data error, file:{0}, colName:{1}", FileName, colName);
        return default;
    }

    public T? Get<T>(int index) where T : IParsable<T>
    {
        var text = Field(index);
        if (TryParse<T>(text, out var value) || typeof(T) == typeof(string))
            return value;
        Log.Write(LogLevel.ERROR, "TabFile: {0} Content Format: {1}:{2}", FileName, text, typeof(T).Name);
        Log.Write(LogLevel.ERROR, "TabFile: {0} Wrong Format: {1}:{2}", FileName, index, CurrentLine);
        return default;
    }

    public string? GetString(string colName) => Field(IndexOf(colName));

    public int GetInt32(string colName) => Number<int>(IndexOf(colName));
    public int GetInt32(int index) => Number<int>(index);
    public uint GetUInt32(string colName) => Number<uint>(IndexOf(colName));
    public uint GetUInt32(int index) => Number<uint>(index);
    public double GetDouble(string colName) => Number<double>(IndexOf(colName));
    public double GetDouble(int index) => Number<double>(index);
    public float GetFloat(string colName) => (float)GetDouble(colName);
    public float GetFloat(int index) => (float)GetDouble(index);

    private int IndexOf(string colName) => columns.GetValueOrDefault(colName, NoColumn);

    private string? Field(int index)
    {
        var row = Body[CurrentLine];
        if ((uint)index < (uint)row.Length)
            return row[index];
        Log.Write(LogLevel.ERROR, $"TabFile:{FileName} Wrong ColIndex: {index} At Line: {CurrentLine}");
        return null;
    }

    private T Number<T>(int index) where T : struct, IParsable<T>
    {
        var text = Field(index);
        if (text == null)
            return default;
        if (TryParse<T>(text, out var value))
            return value;
        Log.Write(LogLevel.ERROR, $"TabFile: {FileName}Wrong Format: {index} : {CurrentLine}");
        return default;
    }

    /// <summary>Plain decimals only: the library would also take "1,000" and "NaN", and infinity for what is too large.</summary>
    private static bool TryParse<T>(string? text, [MaybeNullWhen(false)] out T value) where T : IParsable<T>
    {
        if (typeof(T) == typeof(float))
        {
            var valid = float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number);
            value = (T)(object)number;
            return valid && float.IsFinite(number);
        }
        if (typeof(T) == typeof(double))
        {
            var valid = double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number);
            value = (T)(object)number;
            return valid && double.IsFinite(number);
        }
        return T.TryParse(text, CultureInfo.InvariantCulture, out value);
    }

    /// <summary>Whether a column of this type takes the cell as it stands. Text always does.</summary>
    internal static bool CanRead(Type type, string text) =>
        type == typeof(string)
        || (type == typeof(int) ? TryParse<int>(text, out _)
            : type == typeof(long) ? TryParse<long>(text, out _)
            : type == typeof(uint) ? TryParse<uint>(text, out _)
            : TryParse<float>(text, out _));

    /// <summary>A comma separates only while the number of quotes before it in the line is even.</summary>
    internal static void Split(string line, List<string> fields)
    {
        fields.Clear();
        var start = 0;
        var quoted = false;
        for (var i = 0; i < line.Length; i++)
        {
            if (line[i] == '"')
                quoted = !quoted;
            else if (line[i] == ',' && !quoted)
            {
                fields.Add(Unquote(line[start..i]));
                start = i + 1;
            }
        }
        fields.Add(Unquote(line[start..]));
    }

    internal static string Unquote(string raw) =>
        !raw.StartsWith('"') ? raw
        : raw.Length <= 2 ? ""
        : raw[1..^1].Replace("\"\"", "\"");
}
