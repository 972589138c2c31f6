namespace Vyr.Tables;

public partial class MailInfoCfgMgr
{
    private LookUp<Dictionary<int, ScriptTable?>> ByType => field ??= LookUp(() => ScriptTables.CreateArrays(Rows, row => row.Type));

    /// <summary>The rows of one type as a script array.</summary>
    public ScriptTable? GetMailInfoData(int type)
    {
        // The scripts that held the arrays may be gone.
        if (!ByType.Value.GetValueOrDefault(type).IsAlive())
            ByType.Renew();
        return ByType.Value.GetValueOrDefault(type);
    }
}
