namespace Vyr;

public partial class MailInfoCfgMgr
{
    private Dictionary<int, IScriptTable>? mailInfoDataList;

    /// <summary>The rows of one type as a script array.</summary>
    public IScriptTable? GetMailInfoData(int type)
    {
        if (mailInfoDataList?.GetValueOrDefault(type) is not { IsLive: true }) mailInfoDataList = ScriptTables.CreateArrays(Rows, row => row.Type);
        return mailInfoDataList.GetValueOrDefault(type);
    }
}
