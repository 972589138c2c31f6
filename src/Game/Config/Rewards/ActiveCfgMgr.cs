namespace Vyr.Tables;

public partial class ActiveCfgMgr
{
    private Dictionary<int, ScriptTable?>? activeDataList;

    /// <summary>The rows of one type as a script array.</summary>
    public ScriptTable? GetActiveTypeData(int activeType)
    {
        if (activeDataList == null || !activeDataList.GetValueOrDefault(activeType).IsAlive())
            activeDataList = ScriptTables.CreateArrays(Rows, row => row.Type);
        return activeDataList.GetValueOrDefault(activeType);
    }
}
