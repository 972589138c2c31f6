namespace Packer;

/// <summary>
/// How much sky each vertex sees, 1 for all of it. The model is looked at from many sides, and who is hidden
/// in a picture gets no light from there.
/// </summary>
internal static class AmbientOcclusion
{
    private const int Views = 48, Size = 160;

    public static float[] Of(IReadOnlyList<Vector3> positions, IReadOnlyList<Vector3> normals, int[] triangles)
    {
        var light = new float[positions.Count];
        var most = new float[positions.Count];
        if (positions.Count == 0)
            return light;
        Vector3 low = positions[0], high = positions[0];
        foreach (var p in positions)
        {
            low = Vector3.Min(low, p);
            high = Vector3.Max(high, p);
        }
        var radius = (high - low).Length() / 2;
        var center = (low + high) / 2;
        var depth = new float[Size * Size];
        var seen = new Vector3[positions.Count];
        for (var view = 0; view < Views; view++)
        {
            var way = Direction(view);
            var right = Vector3.Normalize(Vector3.Cross(Math.Abs(way.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY, way));
            var up = Vector3.Cross(way, right);
            for (var i = 0; i < seen.Length; i++)
            {
                // Lifted a little, so that a face does not hide its own corners.
                var p = positions[i] - center;
                seen[i] =
                    new((Vector3.Dot(p, right) / radius + 1) * Size / 2, (Vector3.Dot(p, up) / radius + 1) * Size / 2, Vector3.Dot(p, way));
            }
            Array.Fill(depth, float.MinValue);
            for (var t = 0; t < triangles.Length; t += 3)
                Draw(seen[triangles[t]], seen[triangles[t + 1]], seen[triangles[t + 2]], depth);
            for (var i = 0; i < seen.Length; i++)
            {
                var facing = Vector3.Dot(normals[i], way);
                if (facing <= 0.05f)
                    continue;
                // Light from above counts more than light from the ground.
                var weight = facing * (0.6f + 0.4f * way.Y);
                most[i] += weight;
                var lift = radius * 0.02f;
                var p = positions[i] - center + normals[i] * lift;
                int x = (int)((Vector3.Dot(p, right) / radius + 1) * Size / 2), y = (int)((Vector3.Dot(p, up) / radius + 1) * Size / 2);
                var hidden = depth[Math.Clamp(y, 0, Size - 1) * Size + Math.Clamp(x, 0, Size - 1)] - Vector3.Dot(p, way);
                light[i] += weight * (1 - Math.Clamp((hidden - lift * 0.2f) / (radius * 0.02f), 0, 1));
            }
        }
        for (var i = 0; i < light.Length; i++)
            light[i] = most[i] > 0 ? 0.25f + 0.75f * MathF.Sqrt(light[i] / most[i]) : 1;
        return light;
    }

    // Spread evenly over the ball.
    private static Vector3 Direction(int view)
    {
        var y = 1 - (view + 0.5f) * 2 / Views;
        var (sin, cos) = MathF.SinCos(view * 2.3999632f);
        var flat = MathF.Sqrt(1 - y * y);
        return new(sin * flat, y, cos * flat);
    }

    private static void Draw(Vector3 a, Vector3 b, Vector3 c, float[] depth)
    {
        var area = (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
        if (Math.Abs(area) < 1e-6f)
            return;
        int left = Math.Max((int)Math.Min(a.X, Math.Min(b.X, c.X)), 0), right = Math.Min((int)Math.Max(a.X, Math.Max(b.X, c.X)), Size - 1);
        int low = Math.Max((int)Math.Min(a.Y, Math.Min(b.Y, c.Y)), 0), high = Math.Min((int)Math.Max(a.Y, Math.Max(b.Y, c.Y)), Size - 1);
        for (var y = low; y <= high; y++)
        {
            for (var x = left; x <= right; x++)
            {
                float px = x + 0.5f, py = y + 0.5f;
                var u = ((b.X - px) * (c.Y - py) - (b.Y - py) * (c.X - px)) / area;
                var v = ((c.X - px) * (a.Y - py) - (c.Y - py) * (a.X - px)) / area;
                if (u < 0 || v < 0 || u + v > 1)
                    continue;
                ref var nearest = ref depth[y * Size + x];
                nearest = Math.Max(nearest, a.Z * u + b.Z * v + c.Z * (1 - u - v));
            }
        }
    }
}
