using Vyr.Tables;

namespace Vyr;

public static partial class SceneLayer
{
    /// <summary>−1 for a row that doesn't exist.</summary>
    public static int GetLayer(int configID) => SceneLayerCfgMgr.instance.GetConfig(configID)?.Layer ?? -1;

    /// <summary>The layers of several rows as a mask; an id of 0 ends the list. A missing row gives the unused bit 31.</summary>
    public static int GetColliderMask(int[] allMaskFromConfigs)
    {
        var mask = 0;
        foreach (var id in allMaskFromConfigs)
        {
            if (id == 0)
                break;
            mask |= 1 << GetLayer(id);
        }
        return mask;
    }
}
