namespace Vyr;

public partial class BoxDropCfgMgr
{
    private Dictionary<int, List<BoxDropVo>>? boxDataList;

    public Dictionary<int, List<BoxDropVo>> BoxDataList
    {
        get
        {
            if (boxDataList is not { Count: > 0 }) findBoxInfo();
            return boxDataList!;
        }
    }

    /// <summary>What a box may hold.</summary>
    public List<BoxDropVo>? GetBoxData(int boxId)
    {
        if (boxDataList == null) findBoxInfo();
        return boxDataList!.GetValueOrDefault(boxId);
    }

    public void findBoxInfo() => boxDataList = GroupBy(drop => drop.BoxId);
}
