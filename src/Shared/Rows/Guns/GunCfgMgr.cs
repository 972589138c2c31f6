namespace Vyr.Tables;

public partial class GunCfgMgr
{
    private LookUp<Dictionary<int, List<GunVo>>> ByIcon => field ??= LookUp(() => GroupBy(row => row.ImgId));

    /// <summary>The guns that share an icon.</summary>
    public List<GunVo>? GetSameGunInfo(int imgId) => ByIcon.Value.GetValueOrDefault(imgId);
}
