namespace Vyr;

/// <summary>The game's layers. The table of scene layers and the templates use the same numbers and names.</summary>
public static partial class SceneLayer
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
}
