namespace Vyr.Tables;

public partial class ActiveCfgMgr
{
    private LookUp<Dictionary<int, ScriptTable?>> ByType => field ??= LookUp(() => ScriptTables.CreateArrays(Rows, row => row.Type));

    /// <summary>The rows of one type as a script array.</summary>
    public ScriptTable? GetActiveTypeData(int activeType)
    {
        // The scripts that held the arrays may be gone.
        if (!ByType.Value.GetValueOrDefault(activeType).IsAlive())
            ByType.Renew();
        return ByType.Value.GetValueOrDefault(activeType);
    }
}
