using Vyr.Tables;

namespace Vyr;

/// <summary>The game's layers. The table of scene layers and the templates use the same numbers and names.</summary>
public static class SceneLayer
{
    public const int Default = 0;
    public const int TransparentFX = 1;
    public const int IgnoreRaycast = 2;

    /// <summary>Everything of the lobby and battle interface.</summary>
    public const int UI = 5;

    /// <summary>The loading panel and the popups on it, above the other interface.</summary>
    public const int LoadingUI = 6;

    /// <summary>Developer overlays, above everything.</summary>
    public const int DeveloperUI = 7;

    public const int Actor = 8;
    public const int Metal = 9;
    public const int Cloud = 10;
    public const int Trigger = 11;
    public const int ShadowCaster = 12;
    public const int BulletPenetrate = 15;

    internal static void Define()
    {
        Layers.Define(Default, "Default");
        Layers.Define(TransparentFX, "TransparentFX");
        Layers.Define(IgnoreRaycast, "Ignore Raycast");
        Layers.Define(UI, "UI");
        Layers.Define(LoadingUI, "LoadingUI");
        Layers.Define(DeveloperUI, "DeveloperUI");
        Layers.Define(Actor, "Actor");
        Layers.Define(Metal, "Metal");
        Layers.Define(Cloud, "Cloud");
        Layers.Define(Trigger, "Trigger");
        Layers.Define(ShadowCaster, "ShadowCaster");
        Layers.Define(BulletPenetrate, "Shadow15");
        // Fighters don't collide with each other.
        Physics.SetLayerCollision(Actor, Actor, false);
    }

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
