namespace Engine;

/// <summary>The result of a ray cast or sweep.</summary>
public struct RayHit
{
    public Collider Collider;
    public Vector3 Point, Normal;

    /// <summary>In world units, whatever the length of the direction.</summary>
    public float Distance;

    /// <summary>The triangle of a mesh collider; −1 on other shapes.</summary>
    public int FaceIndex;

    /// <summary>On mesh colliders whose mesh has texture coordinates.</summary>
    public Vector2 TextureCoordinate;

    public readonly SceneObject Object => Collider.Object;
    public readonly int Layer => Collider.Object.Layer;
    public readonly bool IsTrigger => Collider.IsTrigger;
}

/// <summary>Whether a query hits triggers.</summary>
public enum Triggers
{
    /// <summary>Follows <see cref="Physics.TriggersAreHit"/>.</summary>
    Global,
    Ignore,
    Hit,
}

/// <summary>Keeps the caller's buffer sorted by distance, and drops the farthest hit when it is full.</summary>
internal ref struct HitList(Span<RayHit> storage, float limit)
{
    private readonly Span<RayHit> hits = storage;

    public int Count { get; private set; }

    /// <summary>The largest distance at which a hit would still be kept.</summary>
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
