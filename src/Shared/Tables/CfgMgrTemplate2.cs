using System.Runtime.InteropServices;

namespace Vyr.Tables;

/// <summary>A table with two keys, such as a skill and its level. A first key has few rows, so they are searched in file order.</summary>
public abstract class CfgMgrTemplate2<TManager, TKey, TKey2, TItem> : ConfigTable<TManager, TItem>
    where TManager : CfgMgrTemplate2<TManager, TKey, TKey2, TItem>, new()
    where TKey : notnull
    where TItem : class, IconfigWithPrimaryKey2<TKey, TKey2>, new()
{
    protected readonly Dictionary<TKey, TItem[]> m_ItemTable = [];

    public virtual Dictionary<TKey, TItem[]> ItemTable => m_ItemTable;

    public virtual TItem? GetConfig(TKey key1, TKey2 key2)
    {
        if (!m_ItemTable.TryGetValue(key1, out var rows))
            return null;
        foreach (var row in rows)
            if (EqualityComparer<TKey2>.Default.Equals(row.GetPrimaryKey2(), key2))
                return row;
        return null;
    }

    /// <summary>In file order. A copy, because scripts may change what they get.</summary>
    public virtual TItem[]? GetConfigList(TKey key1) => m_ItemTable.TryGetValue(key1, out var rows) ? [.. rows] : null;

    public virtual bool Has(TKey key1) => m_ItemTable.ContainsKey(key1);

    public virtual TItem[]? this[TKey key1] => GetConfigList(key1);

    internal override IEnumerable<TItem> Rows => m_ItemTable.Values.SelectMany(rows => rows);

    protected override void Clear() => m_ItemTable.Clear();

    protected override void Add(TItem row, int line)
    {
        ref var rows = ref CollectionsMarshal.GetValueRefOrAddDefault(m_ItemTable, row.GetPrimaryKey1(), out _);
        rows = [.. rows ?? [], row];
    }

    protected override ScriptTable? MakeScriptView() =>
        ScriptTables.CreateMap(ItemTable.Select(rows => KeyValuePair.Create(rows.Key, rows.Value.ToArray())));
}
