namespace Packer.Maps;

/// <summary>What lies flat on the ground. Calm on purpose: fighters have to stand out from it.</summary>
internal static partial class Paving
{
    /// <summary>The invisible ground collider.</summary>
    public static void Floor(Site site)
    {
        var size = site.Size(60, 40, 1);
        site.Solid(new(0, -size.Y / 2, 0), size, tag: Packer.Maps.Site.Ground);
    }

    /// <summary>
    /// Rows of stone slabs, drawn by the shader. Their length and width go into the channels that otherwise hold gloss and mark.
    /// </summary>
    public static void Slabs(Site site)
    {
        var size = site.Size(10, 10, 0);
        var paint = new Paint(site.Paint("DCCFB8").Color, site.Number("length", 1.5f), site.Number("width", 0.75f));
        // Ambient occlusion is baked into the vertices. An even grid keeps it free of streaks.
        var cell = site.Number("cell", 1.6f);
        int columns = Math.Max((int)(size.X / cell), 1), rows = Math.Max((int)(size.Z / cell), 1);
        var net = new Vector3[columns + 1, rows + 1];
        for (var i = 0; i <= columns; i++)
        {
            for (var j = 0; j <= rows; j++)
                net[i, j] = new(((float)i / columns - 0.5f) * size.X, 0, ((float)j / rows - 0.5f) * size.Z);
        }
        site.Shape.NewGroup();
        site.Shape.Net(net, paint);
    }

    /// <summary>A round band of stones.</summary>
    public static void Ring(Site site)
    {
        float radius = site.Number("radius", 3), width = site.Number("width", 0.5f), height = site.Number("height", 0.012f);
        var paint = site.Paint("CDBB9C", 0);
        var stones = Math.Max((int)(radius * MathF.Tau / 0.8f), 24);
        site.Shape.NewGroup();
        for (var i = 0; i < stones; i++)
        {
            Vector3 At(float r, int stone) =>
                new(MathF.Sin(stone * MathF.Tau / stones) * r, height, MathF.Cos(stone * MathF.Tau / stones) * r);
            site.Shape.Quad(At(radius - width, i), At(radius, i), At(radius, i + 1), At(radius - width, i + 1), site.Vary(paint, 0.03f));
        }
    }

    /// <summary>A round place whose stones are laid in circles. The joints lie on top: what stones cover is dropped.</summary>
    public static void Circles(Site site)
    {
        float radius = site.Number("radius", 8), inner = site.Number("inner", 0), height = site.Number("height", 0.007f);
        var paint = site.Paint("857B72", 0);
        const int corners = 36;
        const float joint = 0.024f;
        var courses = Math.Max((int)MathF.Round((radius - inner) / 0.97f), 1);
        for (var course = 0; course < courses; course++)
        {
            float from = inner + (radius - inner) * course / courses, to = inner + (radius - inner) * (course + 1) / courses;
            var tint = paint.Dark(course % 2 == 0 ? 0.96f : 1.03f);
            site.Shape.NewGroup();
            for (var i = 0; i < corners; i++)
                Piece(i * MathF.Tau / corners, (i + 1) * MathF.Tau / corners, height, tint);
            var stones = Math.Max((int)(to * MathF.Tau / 1.5f), 6);
            for (var stone = 0; stone < stones; stone++)
            {
                var angle = (stone + course * 0.37f + site.Range(-0.1f, 0.1f)) * MathF.Tau / stones;
                Piece(angle - joint / to, angle + joint / to, height * 2, paint.Dark(0.83f));
            }

            void Piece(float left, float right, float up, Paint paint) =>
                site.Shape.Quad(At(from, left, up), At(to, left, up), At(to, right, up), At(from, right, up), paint);
        }

        static Vector3 At(float r, float angle, float up) => new(MathF.Sin(angle) * r, up, MathF.Cos(angle) * r);
    }

    /// <summary>A painted or inlaid strip.</summary>
    public static void Line(Site site)
    {
        var size = site.Size(4, 0.2f, 0.012f);
        var pieces = Math.Clamp((int)(size.X / 1.5f), 1, 40);
        site.Shape.NewGroup();
        for (var i = 0; i < pieces; i++)
            Flat(site.Shape, Along(i), -size.Z / 2, Along(i + 1), size.Z / 2, size.Y, site.Paint("E9DFC9", 0));

        float Along(int piece) => ((float)piece / pieces - 0.5f) * size.X;
    }

    /// <summary>A marked area with its letter, upright for the battle camera when it is turned by 180°.</summary>
    public static void Site(Site site)
    {
        var size = site.Size(4, 6, 0.024f);
        var paint = site.Paint("C9982F", 0);
        float x = size.X / 2, z = size.Z / 2, y = size.Y;
        const float line = 0.12f, corner = 1.1f;
        site.Shape.NewGroup();
        foreach (var (sx, sz) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, -1), (1, 1)])
        {
            Flat(site.Shape, sx * x, sz * z, sx * (x - corner), sz * (z - line * 2), y, paint);
            Flat(site.Shape, sx * x, sz * (z - line * 2), sx * (x - line * 2), sz * (z - corner), y, paint);
        }
        for (var i = -2; i <= 2; i++)
        {
            Flat(site.Shape, i * 0.36f - 0.1f, z - line, i * 0.36f + 0.1f, z, y, paint);
            Flat(site.Shape, i * 0.36f - 0.1f, -z, i * 0.36f + 0.1f, -z + line, y, paint);
        }
        foreach (var stroke in Letter(site.Text("letter", "A")))
            Stroke(site.Shape, stroke, 0.3f, 2.4f, y, paint);
    }

    // Strokes in a field of one by one, seen with z up.
    private static Vector2[][] Letter(string letter) => letter switch
    {
        "A" => [[new(-0.36f, -0.5f), new(-0.05f, 0.5f), new(0.05f, 0.5f), new(0.36f, -0.5f)], [new(-0.24f, -0.16f), new(0.24f, -0.16f)]],
        "B" =>
            [[new(-0.3f, -0.5f), new(-0.3f, 0.5f), new(0.08f, 0.5f), new(0.26f, 0.4f),
                new(0.26f, 0.13f), new(0.08f, 0.03f), new(-0.3f, 0.03f)],
            [new(0.08f, 0.03f), new(0.32f, -0.09f), new(0.32f, -0.38f), new(0.12f, -0.5f), new(-0.3f, -0.5f)]],
        _ =>
            [[new(0.3f, 0.35f), new(0.12f, 0.5f), new(-0.14f, 0.5f), new(-0.32f, 0.3f),
                new(-0.32f, -0.3f), new(-0.14f, -0.5f), new(0.12f, -0.5f), new(0.3f, -0.35f)]],
    };

    private static void Stroke(Sculpt shape, Vector2[] points, float width, float size, float y, Paint paint)
    {
        for (var i = 0; i + 1 < points.Length; i++)
        {
            Vector2 a = points[i] * size, b = points[i + 1] * size;
            var along = Vector2.Normalize(b - a) * (width / 2);
            var side = new Vector2(-along.Y, along.X);
            // A little too long, so that corners close.
            a -= along * 0.55f;
            b += along * 0.55f;
            shape.Quad(At(a - side), At(a + side), At(b + side), At(b - side), paint);
        }

        Vector3 At(Vector2 p) => new(p.X, y, p.Y);
    }

    public static void Flat(Sculpt shape, float x0, float z0, float x1, float z1, float y, Paint paint)
    {
        (x0, x1) = (Math.Min(x0, x1), Math.Max(x0, x1));
        (z0, z1) = (Math.Min(z0, z1), Math.Max(z0, z1));
        shape.Quad(new(x0, y, z0), new(x0, y, z1), new(x1, y, z1), new(x1, y, z0), paint);
    }
}
