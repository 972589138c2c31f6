namespace Vyr;

/// <summary>A table of the scripts' own kind, as far as the config tables need it: they fill it and hand it over.</summary>
public interface IScriptTable
{
    /// <summary>False once the script host that made it has closed; its owner then makes a new one.</summary>
    bool IsLive { get; }

    object? this[object key] { set; }
}

/// <summary>Makes tables for scripts. The script host sets the maker while it runs; without one there is only an empty view.</summary>
public static class ScriptTables
{
    private static readonly IScriptTable Nothing = new Empty();

    public static Func<IScriptTable>? Maker { get; set; }

    public static IScriptTable Create() => Maker?.Invoke() ?? Nothing;

    public static IScriptTable CreateMap<TKey, T>(IEnumerable<KeyValuePair<TKey, T>> rows) where TKey : notnull
    {
        var map = Create();
        foreach (var (key, row) in rows) map[key] = row;
        return map;
    }

    /// <summary>A script array, counted from 1.</summary>
    public static IScriptTable CreateArray<T>(IEnumerable<T> rows)
    {
        var array = Create();
        var index = 1;
        foreach (var row in rows) array[index++] = row;
        return array;
    }

    /// <summary>One script array for each value of a column, its rows in table order.</summary>
    public static Dictionary<TKey, IScriptTable> CreateArrays<TKey, T>(IEnumerable<T> rows, Func<T, TKey> column) where TKey : notnull =>
        rows.GroupBy(column).ToDictionary(group => group.Key, CreateArray);

    private sealed class Empty : IScriptTable
    {
        public bool IsLive => false;
        public object? this[object key] { set { } }
    }
}
