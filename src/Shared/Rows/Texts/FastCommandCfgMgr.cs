namespace Vyr.Tables;

public partial class FastCommandCfgMgr
{
    private LookUp<Dictionary<int, List<FastCommandVo>>> ByMode => field ??= LookUp(() => GroupBy(row => row.ModeType));

    public List<FastCommandVo>? GetFastCommandModeData(int modeType) => ByMode.Value.GetValueOrDefault(modeType);
}
