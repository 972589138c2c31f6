namespace Vyr.Tables;

public partial class BoxDropCfgMgr
{
    private Dictionary<int, List<BoxDropVo>>? boxDataList;

    public Dictionary<int, List<BoxDropVo>> BoxDataList
    {
        get
        {
            if (boxDataList == null) findBoxInfo();
            return boxDataList!;
        }
    }

    /// <summary>What a box may hold.</summary>
    public List<BoxDropVo>? GetBoxData(int boxId) => BoxDataList.GetValueOrDefault(boxId);

    public void findBoxInfo() => boxDataList = GroupBy(drop => drop.BoxId);
}
