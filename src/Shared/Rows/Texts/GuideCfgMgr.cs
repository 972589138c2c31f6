namespace Vyr.Tables;

public partial class GuideCfgMgr
{
    private LookUp<Dictionary<int, List<GuideVo>>> ByGuide => field ??= LookUp(() => GroupBy(row => row.GuideType));

    /// <summary>The steps of a guide, in the order of the table.</summary>
    public List<GuideVo>? GetGuideData(int guideType) => ByGuide.Value.GetValueOrDefault(guideType);
}
