namespace Vyr;

public partial class ActiveCfgMgr
{
    private Dictionary<int, IScriptTable>? activeDataList;

    /// <summary>The rows of one type as a script array.</summary>
    public IScriptTable? GetActiveTypeData(int activeType)
    {
        if (activeDataList?.GetValueOrDefault(activeType) is not { IsLive: true }) activeDataList = ScriptTables.CreateArrays(Rows, row => row.Type);
        return activeDataList.GetValueOrDefault(activeType);
    }
}
