namespace Vyr.Tables;

public partial class MailInfoCfgMgr
{
    private Dictionary<int, ScriptTable?>? mailInfoDataList;

    /// <summary>The rows of one type as a script array.</summary>
    public ScriptTable? GetMailInfoData(int type)
    {
        if (mailInfoDataList == null || !mailInfoDataList.GetValueOrDefault(type).IsAlive())
            mailInfoDataList = ScriptTables.CreateArrays(Rows, row => row.Type);
        return mailInfoDataList.GetValueOrDefault(type);
    }
}
