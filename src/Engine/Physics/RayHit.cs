namespace Engine;

/// <summary>Where a ray or a moving shape met a collider.</summary>
public struct RayHit
{
    public Collider Collider;
    public Vector3 Point, Normal;

    /// <summary>The way from the start, in world units whatever the direction's length.</summary>
    public float Distance;

    /// <summary>The triangle of a mesh collider; −1 on other shapes.</summary>
    public int FaceIndex;

    /// <summary>On mesh colliders whose mesh has texture coordinates.</summary>
    public Vector2 TextureCoordinate;

    public readonly SceneObject Object => Collider.Object;
    public readonly int Layer => Collider.Object.Layer;
    public readonly bool IsTrigger => Collider.IsTrigger;
}

/// <summary>Whether a query meets triggers.</summary>
public enum Triggers
{
    /// <summary>As <see cref="Physics.TriggersAreHit"/> says.</summary>
    Global,
    Ignore,
    Hit,
}

/// <summary>A caller's storage for hits: always in order of distance, and when it is full the nearest stay.</summary>
internal ref struct HitList(Span<RayHit> storage, float limit)
{
    private readonly Span<RayHit> hits = storage;

    public int Count { get; private set; }

    /// <summary>How far a hit may still lie to be of use.</summary>
    public float Limit { get; private set; } = limit;

    public void Add(in RayHit hit)
    {
        if (hits.IsEmpty || hit.Distance > Limit)
            return;
        var at = Count < hits.Length ? Count++ : Count - 1;
        for (; at > 0 && hits[at - 1].Distance > hit.Distance; at--)
            hits[at] = hits[at - 1];
        hits[at] = hit;
        if (Count == hits.Length)
            Limit = hits[^1].Distance;
    }
}
