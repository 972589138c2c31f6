/*
 * Stores a box as centre and half size and derives its corners on demand. Of and Union work on
 * corners, where merging is a plain minimum and maximum, and convert back through FromMinMax.
 * Transform stays with centre and half size.
 */
namespace Engine;

/// <summary>An axis-aligned bounding box by centre and half size.</summary>
public struct Bounds(Vector3 center, Vector3 extents)
{
    public Vector3 Center = center, Extents = extents;

    public readonly Vector3 Min => Center - Extents;
    public readonly Vector3 Max => Center + Extents;
    public readonly Vector3 Size => Extents * 2;

    public static Bounds FromMinMax(Vector3 min, Vector3 max) => new((min + max) / 2, (max - min) / 2);

    public static Bounds Of(ReadOnlySpan<Vector3> points)
    {
        // No points give a box of size zero at the origin, which Union still counts as a point
        // there.
        if (points.IsEmpty)
            return default;
        Vector3 min = points[0], max = points[0];
        foreach (var p in points)
        {
            min = Vector3.Min(min, p);
            max = Vector3.Max(max, p);
        }
        return FromMinMax(min, max);
    }

    public readonly Bounds Union(Bounds other) => FromMinMax(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public readonly bool Contains(Vector3 p)
    {
        var d = Vector3.Abs(p - Center);
        // Inclusive: a point on a face is inside.
        return d.X <= Extents.X && d.Y <= Extents.Y && d.Z <= Extents.Z;
    }

    /// <summary>The axis-aligned box around this box after a transformation.</summary>
    public readonly Bounds Transform(in Matrix4x4 m)
    {
        // Absolute values add up each axis's reach whatever its sign: a quarter turn about z makes
        // (2, 1, 0) into (1, 2, 0).
        var e = Extents;
        return new(
            Vector3.Transform(Center, m),
            new(
                Math.Abs(m.M11) * e.X + Math.Abs(m.M21) * e.Y + Math.Abs(m.M31) * e.Z,
                Math.Abs(m.M12) * e.X + Math.Abs(m.M22) * e.Y + Math.Abs(m.M32) * e.Z,
                Math.Abs(m.M13) * e.X + Math.Abs(m.M23) * e.Y + Math.Abs(m.M33) * e.Z));
    }
}
