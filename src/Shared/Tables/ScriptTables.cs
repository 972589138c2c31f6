namespace Vyr.Tables;

/// <summary>
/// Makes tables for the lobby's scripts, which like their lists as tables of their own. Without running scripts there are none.
/// </summary>
public static class ScriptTables
{
    /// <summary>Set by the script host while it runs.</summary>
    public static ScriptState? State { get; set; }

    public static ScriptTable? Create() => State is { IsClosed: false } ? State.NewTable() : null;

    public static ScriptTable? CreateMap<TKey, T>(IEnumerable<KeyValuePair<TKey, T>> rows)
    {
        var map = Create();
        if (map == null)
            return null;
        foreach (var (key, row) in rows)
            map.Set(key, row);
        return map;
    }

    /// <summary>A script array, counted from 1.</summary>
    public static ScriptTable? CreateArray<T>(IEnumerable<T> rows) =>
        CreateMap(rows.Select((row, index) => KeyValuePair.Create(index + 1, row)));

    /// <summary>One script array for each value of a column, its rows in table order.</summary>
    public static Dictionary<TKey, ScriptTable?> CreateArrays<TKey, T>(IEnumerable<T> rows, Func<T, TKey> column) where TKey : notnull =>
        rows.GroupBy(column).ToDictionary(group => group.Key, CreateArray);
}
