namespace Vyr;

/// <summary>The layer masks of the battle's queries.</summary>
public static class CollisionUtil
{
    public const int Default = 1 << SceneLayer.Default;
    public const int TransparentFX = 1 << SceneLayer.TransparentFX;
    public const int IgnoreRaycast = 1 << SceneLayer.IgnoreRaycast;
    public const int Actor = 1 << SceneLayer.Actor;
    public const int Metal = 1 << SceneLayer.Metal;
    public const int Cloud = 1 << SceneLayer.Cloud;
    public const int Trigger = 1 << SceneLayer.Trigger;
    public const int ShadowCaster = 1 << SceneLayer.ShadowCaster;
    public const int BulletPenetrate = 1 << SceneLayer.BulletPenetrate;

    public const int Wall = Default | BulletPenetrate | Trigger;
    public const int GunShootCheck = Default | Metal;
    public const int RaycastProjectile = Default | Actor | Metal | Trigger;
    public const int Weaklock = Default | Actor | Metal;

    private static readonly Comparison<RayHit> byDistance = CompareHits;

    public static void SortRaycastHits(RayHit[] hits) => Sort(hits);

    internal static void Sort(Span<RayHit> hits) => hits.Sort(byDistance);

    public static int CompareHits(RayHit x, RayHit y) => x.Distance.CompareTo(y.Distance);
}
