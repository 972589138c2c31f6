namespace Vyr.Tables;

public partial class GuideCfgMgr
{
    private Dictionary<int, List<GuideVo>>? guideDataList;

    /// <summary>The steps of a guide, in the order of the table.</summary>
    public List<GuideVo>? GetGuideData(int guideType) =>
        (guideDataList ??= GroupBy(row => row.GuideType)).GetValueOrDefault(guideType);
}
