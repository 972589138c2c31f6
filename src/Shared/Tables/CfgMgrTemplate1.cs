namespace Vyr.Tables;

/// <summary>Base of nearly every table: one key, one row.</summary>
public abstract class CfgMgrTemplate1<TManager, TKey, TItem> : KeyedTable<TManager, TKey, TItem>
    where TManager : CfgMgrTemplate1<TManager, TKey, TItem>, new()
    where TKey : notnull
    where TItem : class, IconfigWithPrimaryKey1<TKey>, new()
{
    protected override TKey? KeyOf(TItem row) => row.GetPrimaryKey1();
}
