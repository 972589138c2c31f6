namespace Vyr.Tables;

/// <summary>Base of the tables that scripts may fill while they run: every read of the script view shows the rows of that moment.</summary>
public abstract class CfgMgrTemplate<TManager, TKey, TItem> : KeyedTable<TManager, TKey, TItem>
    where TManager : CfgMgrTemplate<TManager, TKey, TItem>, new()
    where TKey : notnull
    where TItem : class, IconfigWith1Key<TKey>, new()
{
    public override ScriptTable? ItemTableLuaTable => MakeScriptView();

    protected override TKey? KeyOf(TItem row) => row.GetKey1();
}
