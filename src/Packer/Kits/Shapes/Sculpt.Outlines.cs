namespace Packer;

// Bevelled extrusions of 2D outlines: guns, fins, tools, leaves.
public sealed partial class Sculpt
{
    /// <summary>Extrudes an outline of (z, y) points to a thickness, centred on x.</summary>
    public void Slab(Paint paint, float thickness, float bevel, params (float Z, float Y)[] outline)
    {
        NewGroup();
        var points = outline.Select(p => new Vector2(p.Z, p.Y)).ToArray();
        if (SignedArea(points) > 0)
            Array.Reverse(points);
        var inner = Inset(points, bevel);
        var half = thickness / 2;
        var rim = half - Math.Min(bevel, half * 0.9f);
        var triangles = Triangulate(inner);
        foreach (var (a, b, c) in triangles)
        {
            Facing(Vector3.UnitX, paint, On(inner[a], half), On(inner[b], half), On(inner[c], half));
            Facing(-Vector3.UnitX, paint, On(inner[a], -half), On(inner[b], -half), On(inner[c], -half));
        }
        for (var i = 0; i < points.Length; i++)
        {
            var next = (i + 1) % points.Length;
            // The outline runs clockwise in (z, y), so the outside is to the left of each edge.
            var direction = points[next] - points[i];
            var outside = On(new(-direction.Y, direction.X), 0);
            Facing(outside + Vector3.UnitX * direction.Length(), paint, On(inner[i], half),
                On(points[i], rim), On(points[next], rim), On(inner[next], half));
            Facing(outside, paint, On(points[i], rim), On(points[i], -rim), On(points[next], -rim), On(points[next], rim));
            Facing(outside - Vector3.UnitX * direction.Length(), paint, On(points[i], -rim),
                On(inner[i], -half), On(inner[next], -half), On(points[next], -rim));
        }

        static Vector3 On(Vector2 p, float x) => new(x, p.Y, p.X);
    }

    private static float SignedArea(ReadOnlySpan<Vector2> points)
    {
        var sum = 0f;
        for (var i = 0; i < points.Length; i++)
            sum += Cross(points[i], points[(i + 1) % points.Length]);
        return sum / 2;
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    private static Vector2[] Inset(Vector2[] points, float by)
    {
        var moved = new Vector2[points.Length];
        for (var i = 0; i < points.Length; i++)
        {
            var before = Mathx.Normalize(points[i] - points[(i + points.Length - 1) % points.Length]);
            var after = Mathx.Normalize(points[(i + 1) % points.Length] - points[i]);
            Vector2 a = new(before.Y, -before.X), b = new(after.Y, -after.X);
            var middle = Mathx.Normalize(a + b);
            moved[i] = points[i] + middle * (by / Math.Max(Vector2.Dot(middle, a), 0.4f));
        }
        return moved;
    }

    /// <summary>Ear clipping, which is fast enough for these short outlines.</summary>
    private static List<(int, int, int)> Triangulate(Vector2[] points)
    {
        List<(int, int, int)> triangles = [];
        var left = Enumerable.Range(0, points.Length).ToList();
        for (var tries = 0; left.Count > 3 && tries < left.Count; tries++)
        {
            var a = left[0];
            var b = left[1];
            var c = left[2];
            if (Cross(points[b] - points[a], points[c] - points[a]) < 0
                && !left.Exists(i => i != a && i != b && i != c && Inside(points[i])))
            {
                triangles.Add((a, b, c));
                left.RemoveAt(1);
                tries = -1;
            }
            left.Add(left[0]);
            left.RemoveAt(0);

            bool Inside(Vector2 p) => Cross(points[b] - points[a], p - points[a]) <= 0
                && Cross(points[c] - points[b], p - points[b]) <= 0 && Cross(points[a] - points[c], p - points[c]) <= 0;
        }
        triangles.Add((left[0], left[1], left[2]));
        return triangles;
    }
}
