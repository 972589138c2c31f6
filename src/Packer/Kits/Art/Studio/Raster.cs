namespace Packer.Art;

/// <summary>A software rasterizer that produces a visibility buffer: the nearest triangle at each pixel.</summary>
internal sealed class Raster
{
    private readonly Vector4[] vertices;
    private readonly int[] triangles;

    public Raster(Vector4[] vertices, int[] triangles, int width, int height, bool bothSides = false)
    {
        this.vertices = vertices;
        this.triangles = triangles;
        Width = width;
        Height = height;
        Nearest = new int[width * height];
        Near = new float[width * height];
        Array.Fill(Nearest, -1);
        Array.Fill(Near, float.NegativeInfinity);
        // Each strip of rows belongs to one worker.
        const int strips = 16;
        Parallel.For(0, strips, strip =>
        {
            int from = height * strip / strips, to = height * (strip + 1) / strips;
            for (var i = 0; i < triangles.Length; i += 3)
                Fill(i, from, to, bothSides);
        });
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>The nearest triangle's offset in the index list, or −1.</summary>
    public int[] Nearest { get; }
    public float[] Near { get; }

    /// <summary>Perspective-correct barycentric coordinates of a pixel.</summary>
    public Vector3 Barycentric(int triangle, float x, float y)
    {
        Vector4 a = vertices[triangles[triangle]], b = vertices[triangles[triangle + 1]], c = vertices[triangles[triangle + 2]];
        var weights = new Vector3(Cross(b, c, x, y) * a.W, Cross(c, a, x, y) * b.W, Cross(a, b, x, y) * c.W);
        return weights / (weights.X + weights.Y + weights.Z);
    }

    private static float Cross(Vector4 a, Vector4 b, float x, float y) => (b.X - a.X) * (y - a.Y) - (b.Y - a.Y) * (x - a.X);

    private void Fill(int triangle, int from, int to, bool bothSides)
    {
        Vector4 a = vertices[triangles[triangle]], b = vertices[triangles[triangle + 1]], c = vertices[triangles[triangle + 2]];
        var top = Math.Max((int)(Math.Min(a.Y, Math.Min(b.Y, c.Y)) + 0.5f), from);
        var bottom = Math.Min((int)(Math.Max(a.Y, Math.Max(b.Y, c.Y)) + 0.5f), to);
        if (top >= bottom)
            return;
        var area = Cross(a, b, c.X, c.Y);
        // Back-face culling: front faces wind clockwise, and y runs down.
        if (area <= 0 && !bothSides || area == 0)
            return;
        var left = Math.Max((int)(Math.Min(a.X, Math.Min(b.X, c.X)) + 0.5f), 0);
        var right = Math.Min((int)(Math.Max(a.X, Math.Max(b.X, c.X)) + 0.5f), Width);
        for (var y = top; y < bottom; y++)
        {
            for (var x = left; x < right; x++)
            {
                float px = x + 0.5f, py = y + 0.5f;
                float u = Cross(b, c, px, py) / area, v = Cross(c, a, px, py) / area, w = 1 - u - v;
                if (u < 0 || v < 0 || w < 0)
                    continue;
                var near = u * a.Z + v * b.Z + w * c.Z;
                var at = y * Width + x;
                if (near <= Near[at])
                    continue;
                Near[at] = near;
                Nearest[at] = triangle;
            }
        }
    }
}
