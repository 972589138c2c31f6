namespace Vyr.Tables;

public partial class BoxDropCfgMgr
{
    private LookUp<Dictionary<int, List<BoxDropVo>>> ByBox => field ??= LookUp(() => GroupBy(drop => drop.BoxId));

    public Dictionary<int, List<BoxDropVo>> BoxDataList => ByBox.Value;

    /// <summary>What a box may hold.</summary>
    public List<BoxDropVo>? GetBoxData(int boxId) => BoxDataList.GetValueOrDefault(boxId);

    [NotForScripts]
    public void findBoxInfo() => ByBox.Renew();
}
