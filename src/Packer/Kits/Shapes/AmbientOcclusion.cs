namespace Packer;

/// <summary>Bakes per-vertex ambient occlusion, 1 for unoccluded, by depth-testing the model from many directions.</summary>
internal static class AmbientOcclusion
{
    private const int Views = 48, Size = 160;

    public static float[] Of(IReadOnlyList<Vector3> positions, IReadOnlyList<Vector3> normals, int[] triangles)
    {
        var light = new float[positions.Count];
        var totalWeight = new float[positions.Count];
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
        var projected = new Vector3[positions.Count];
        for (var view = 0; view < Views; view++)
        {
            var direction = Direction(view);
            var right = Vector3.Normalize(Vector3.Cross(Math.Abs(direction.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY, direction));
            var up = Vector3.Cross(direction, right);
            for (var i = 0; i < projected.Length; i++)
            {
                // An orthographic projection along the view direction.
                var p = positions[i] - center;
                projected[i] =
                    new((Vector3.Dot(p, right) / radius + 1) * Size / 2,
                        (Vector3.Dot(p, up) / radius + 1) * Size / 2, Vector3.Dot(p, direction));
            }
            Array.Fill(depth, float.MinValue);
            for (var t = 0; t < triangles.Length; t += 3)
                Draw(projected[triangles[t]], projected[triangles[t + 1]], projected[triangles[t + 2]], depth);
            for (var i = 0; i < projected.Length; i++)
            {
                var facing = Vector3.Dot(normals[i], direction);
                if (facing <= 0.05f)
                    continue;
                // Light from above counts more than light from the ground.
                var weight = facing * (0.6f + 0.4f * direction.Y);
                totalWeight[i] += weight;
                var bias = radius * 0.02f;
                var p = positions[i] - center + normals[i] * bias;
                int x = (int)((Vector3.Dot(p, right) / radius + 1) * Size / 2), y = (int)((Vector3.Dot(p, up) / radius + 1) * Size / 2);
                var hidden = depth[Math.Clamp(y, 0, Size - 1) * Size + Math.Clamp(x, 0, Size - 1)] - Vector3.Dot(p, direction);
                light[i] += weight * (1 - Math.Clamp((hidden - bias * 0.2f) / (radius * 0.02f), 0, 1));
            }
        }
        for (var i = 0; i < light.Length; i++)
            light[i] = totalWeight[i] > 0 ? 0.25f + 0.75f * MathF.Sqrt(light[i] / totalWeight[i]) : 1;
        return light;
    }

    // A Fibonacci sphere.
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
