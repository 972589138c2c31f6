namespace Engine;

/// <summary>The six planes of what a camera sees. Normals point inwards.</summary>
public readonly struct ViewFrustum
{
    private readonly Vector4 _left, _right, _bottom, _top, _near, _far;

    /// <param name="m">World to clip space, points as rows.</param>
    public ViewFrustum(in Matrix4x4 m)
    {
        var x = new Vector4(m.M11, m.M21, m.M31, m.M41);
        var y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        var z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        var w = new Vector4(m.M14, m.M24, m.M34, m.M44);
        (_left, _right, _bottom, _top, _near, _far) = (w + x, w - x, w + y, w - y, w + z, w - z);
    }

    /// <summary>Whether any of a box may be in view; a box near a corner may count though it just misses.</summary>
    public bool Touches(Vector3 center, Vector3 extents) =>
        Reaches(_left, center, extents) && Reaches(_right, center, extents) && Reaches(_near, center, extents)
        && Reaches(_bottom, center, extents) && Reaches(_top, center, extents) && Reaches(_far, center, extents);

    public bool Touches(Bounds bounds) => Touches(bounds.Center, bounds.Extents);

    private static bool Reaches(Vector4 plane, Vector3 center, Vector3 extents)
    {
        var normal = new Vector3(plane.X, plane.Y, plane.Z);
        return Vector3.Dot(normal, center) + plane.W + Vector3.Dot(Vector3.Abs(normal), extents) >= 0;
    }
}
