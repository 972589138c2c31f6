namespace Vyr.Tables;

public partial class GunCfgMgr
{
    private Dictionary<int, List<GunVo>>? _gunInfoList;

    /// <summary>The guns that share an icon.</summary>
    public List<GunVo>? GetSameGunInfo(int imgId) =>
        (_gunInfoList ??= GroupBy(row => row.ImgId)).GetValueOrDefault(imgId);
}
