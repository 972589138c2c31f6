namespace Vyr.Tables;

/// <summary>A table with one row per key. Of two rows with the same key the first stays.</summary>
public abstract class KeyedTable<TManager, TKey, TItem> : ConfigTable<TManager, TItem>
    where TManager : KeyedTable<TManager, TKey, TItem>, new()
    where TKey : notnull
    where TItem : class, IConfigItem, new()
{
    // Rows are only added between two clearings, so the map enumerates them in file order; look-ups rely on it.
    protected readonly Dictionary<TKey, TItem> m_ItemTable = [];

    public virtual Dictionary<TKey, TItem> ItemTable => m_ItemTable;

    public virtual TItem? GetConfig(TKey key) => m_ItemTable.GetValueOrDefault(key);

    public virtual bool Has(TKey key) => m_ItemTable.ContainsKey(key);

    public virtual TItem? this[TKey key] => GetConfig(key);

    internal override IEnumerable<TItem> Rows => m_ItemTable.Values;

    protected abstract TKey? KeyOf(TItem row);

    protected override void Clear() => m_ItemTable.Clear();

    protected override void Add(TItem row, int line)
    {
        var key = KeyOf(row);
        if (key is null)
            Report("no key, line:{0}", line);
        else if (!m_ItemTable.TryAdd(key, row))
            Report("multi key:{0}, line:{1}", key, line);
    }

    protected override ScriptTable? MakeScriptView() => ScriptTables.CreateMap(ItemTable);
}
