namespace Vyr;

/// <summary>The hits of raycasts and box casts. On overflow the nearest hits are kept.</summary>
public sealed class RaycastHits(int capacity = RaycastHits.defaultCapacity) : PreAllocatedListBase<RayHit>(capacity), IComparer<RayHit>
{
    private static readonly List<RaycastHits> shared = [];

    /// <summary>A buffer for a static field. Its old hits would keep a destroyed scene in memory, so a scene change wipes them.</summary>
    public static RaycastHits Shared(int capacity = defaultCapacity)
    {
        shared.Add(new(capacity));
        return shared[^1];
    }

    public static void WipeShared()
    {
        foreach (var hits in shared)
        {
            hits.Clear();
            Array.Clear(hits.Results);
        }
    }

    public void Raycast(Vector3 origin, Vector3 direction, float distance, int layerMask) =>
        Count = Physics.RayCastAll(origin, direction, Results, distance, layerMask);

    /// <summary>The size is the box's half extents.</summary>
    public void BoxCast(Vector3 origin, Vector3 size, Quaternion rotation, Vector3 direction, float distance, int layerMask,
        Triggers queryTrigger = Triggers.Global) =>
        Count = Physics.BoxCastAll(origin, size, rotation, direction, Results, distance, layerMask, queryTrigger);

    /// <summary>Nearest first.</summary>
    public void Sort() => CollisionUtil.Sort(Results.AsSpan(0, Count));

    public int Compare(RayHit x, RayHit y) => CollisionUtil.CompareHits(x, y);
}
