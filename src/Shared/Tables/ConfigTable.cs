using Newtonsoft.Json.Linq;

namespace Vyr.Tables;

/// <summary>
/// What all tables share: rows are read once, at load, and a row that can't be used costs a line in the log, not the
/// table. A second load replaces every row.
/// </summary>
public abstract class ConfigTable<TManager, TItem> : IConfigManager, ITableRows
    where TManager : ConfigTable<TManager, TItem>, new()
    where TItem : class, IConfigItem, new()
{
    private Action? clearLookUps;
    private ScriptTable? _mTable;

    /// <summary>The table for scripts: key to row. Made at the first read and kept as long as the scripts live.</summary>
    public virtual ScriptTable? ItemTableLuaTable => _mTable.IsAlive() ? _mTable : _mTable = MakeScriptView();

    public virtual bool Init(TextAsset? asset)
    {
        if (asset == null)
            return Missing();
        BeginAnew();
        var file = new TabFile(asset.Name, asset.Text);
        while (file.Next())
        {
            var row = new TItem();
            Take(row, row.readItem(file), file.CurrentLine);
        }
        return true;
    }

    public virtual bool Init(List<JToken>? rows)
    {
        if (rows == null)
            return Missing();
        BeginAnew();
        for (var line = 0; line < rows.Count; line++)
        {
            var row = new TItem();
            Take(row, row.readItem(rows[line]), line);
        }
        return true;
    }

    internal abstract IEnumerable<TItem> Rows { get; }

    Type ITableRows.RowType => typeof(TItem);

    IEnumerable<IConfigItem> ITableRows.Rows => Rows;

    protected abstract void Clear();

    protected abstract void Add(TItem row, int line);

    protected abstract ScriptTable? MakeScriptView();

    /// <summary>Write it as <c>private LookUp&lt;…&gt; ByHero => field ??= LookUp(() => GroupBy(row => row.HeroId));</c></summary>
    protected LookUp<T> LookUp<T>(Func<T> make) where T : class
    {
        var lookUp = new LookUp<T>(make);
        clearLookUps += lookUp.Clear;
        return lookUp;
    }

    /// <summary>For look-ups by a column that isn't the key: its values, each with its rows in table order.</summary>
    protected Dictionary<int, List<TItem>> GroupBy(Func<TItem, int> column) =>
        Rows.GroupBy(column).ToDictionary(group => group.Key, group => group.ToList());

    /// <summary>One line per fault, naming the manager.</summary>
    protected static void Report(string fault, params object?[] args) =>
        Log.Write(LogLevel.ERROR, $"[ERROR] Failed to init ConfigManager:{typeof(TManager).Name}, {string.Format(fault, args)}");

    private void BeginAnew()
    {
        Clear();
        clearLookUps?.Invoke();
    }

    private void Take(TItem row, bool read, int line)
    {
        if (read)
            Add(row, line);
        else
            Report("read line error, line:{0}", line);
    }

    private static bool Missing()
    {
        Report("text is null");
        return false;
    }
}

/// <summary>Any table's rows in file order, for tools that walk over all tables.</summary>
internal interface ITableRows
{
    Type RowType { get; }
    IEnumerable<IConfigItem> Rows { get; }
}
