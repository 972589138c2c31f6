namespace Packer.Maps;

/// <summary>Street furniture.</summary>
internal static class Furniture
{
    private static readonly Paint Stone = new(Color.Hex("B9AD96"), 0.12f),
        Iron = new(Color.Hex("343B40"), 0.5f), Wood = new(Color.Hex("9C6E45"), 0.08f);
    private static readonly Paint Leaf = new(Color.Hex("5E8640"), 0.03f);

    public static void Fountain(Site site)
    {
        var radius = site.Number("radius", 1.8f);
        var shape = site.Shape;
        site.Round(radius + 0.1f, height: 1);
        shape.Lathe(
            Stone, 16, (radius + 0.1f, 0), (radius + 0.1f, 0.16f), (radius - 0.06f, 0.2f), (radius - 0.06f, 0.52f), (radius + 0.04f, 0.58f),
            (radius + 0.04f, 0.72f), (radius - 0.02f, 0.76f), (radius - 0.26f, 0.76f), (radius - 0.3f, 0.7f), (radius - 0.3f, 0.4f));
        var water = new Paint(Color.Hex("3F94B4"), 1);
        shape.Lathe(water, 16, (radius - 0.28f, 0.5f), (radius - 0.28f, 0.6f));
        shape.Lathe(site.Vary(Stone), 12, (0.34f, 0.5f), (0.22f, 0.62f), (0.2f, 0.86f),
            (0.62f, 0.99f), (0.68f, 1.06f), (0.6f, 1.08f), (0.5f, 1.02f));
        shape.Lathe(water, 12, (0.58f, 1), (0.58f, 1.045f));
        shape.Lathe(Paint.Metal("C08B45"), 8, (0.1f, 1), (0.12f, 1.1f), (0.05f, 1.2f));
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8 + 0.2f);
            shape.Tube(new Paint(Color.Hex("CFEFF0"), 0.9f), 0.022f, 0.03f, [new(sin * 0.63f, 1.06f, cos * 0.63f),
                new(sin * 0.8f, 1.02f, cos * 0.8f), new(sin * 0.92f, 0.84f, cos * 0.92f), new(sin * 0.97f, 0.6f, cos * 0.97f)], 5);
        }
    }

    public static void Planter(Site site)
    {
        var size = site.Size(3, 1, 1.1f);
        site.Block(size);
        var shape = site.Shape;
        const float rim = 0.62f;
        shape.Box(new(0, rim / 2, 0), new(size.X - 0.08f, rim, size.Z - 0.08f), site.Vary(Stone), 0.05f);
        shape.Box(new(0, 0.08f, 0), new(size.X, 0.16f, size.Z), Stone.Dark(0.85f), 0.03f);
        shape.Box(new(0, rim, 0), new(size.X, 0.13f, size.Z), Stone, 0.04f);
        var (length, along) = size.X > size.Z ? (size.X, Vector3.UnitX) : (size.Z, Vector3.UnitZ);
        var count = (int)(length / 0.36f);
        for (var i = 0; i < count; i++)
        {
            var at = along * ((i + 0.5f) / count - 0.5f) * (length - 0.5f)
                + new Vector3(site.Range(-0.08f, 0.08f), rim + 0.17f, site.Range(-0.08f, 0.08f));
            Foliage(site, at, new Vector3(0.34f, 0.31f, 0.34f) * site.Range(0.85f, 1.05f), site.Vary(Leaf, 0.12f));
            if (i % 2 == 0)
                Foliage(site, at + new Vector3(site.Range(-0.15f, 0.15f), 0.24f, site.Range(-0.2f, 0.2f)),
                    new(0.09f), new Paint(Color.Hex(site.Pick("E9788C", "F3CB57", "F7F1E4"))));
        }
    }

    /// <summary>A lumpy ball of leaves with flat facets.</summary>
    public static void Foliage(Site site, Vector3 at, Vector3 radius, Paint paint)
    {
        const int sides = 7, rows = 5;
        var net = new Vector3[sides, rows + 1];
        for (var j = 0; j <= rows; j++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * j / rows);
            for (var i = 0; i < sides; i++)
            {
                var (x, z) = MathF.SinCos(-(i + j * 0.5f) * MathF.Tau / sides);
                var bump = j is 0 or rows ? 1 : site.Range(0.84f, 1.14f);
                net[i, j] = at + new Vector3(x * sin, -cos, z * sin) * radius * bump;
            }
        }
        for (var i = 0; i < sides; i++)
        {
            for (var j = 0; j < rows; j++)
            {
                site.Shape.NewGroup();
                var next = (i + 1) % sides;
                site.Shape.Quad(net[i, j], net[i, j + 1], net[next, j + 1], net[next, j], site.Vary(paint, 0.05f));
            }
        }
    }

    public static void Bush(Site site)
    {
        var size = site.Number("scale", 1);
        for (var i = 0; i < 4; i++)
            Foliage(site, new Vector3(site.Range(-0.4f, 0.4f), site.Range(0.3f, 0.45f), site.Range(-0.3f, 0.3f)) * size,
                new Vector3(0.45f, 0.42f, 0.45f) * size * site.Range(0.8f, 1.1f), site.Vary(site.Paint("6E9A45"), 0.1f));
    }

    public static void Tree(Site site)
    {
        var height = site.Number("height", 4.5f);
        var shape = site.Shape;
        var bark = new Paint(Color.Hex("7B5A42"), 0.03f);
        site.Solid(new(0, 1.2f, 0), new(0.4f, 2.4f, 0.4f), tag: Site.Board);
        var lean = new Vector3(site.Range(-0.25f, 0.25f), 0, site.Range(-0.25f, 0.25f));
        var fork = new Vector3(0, height * 0.55f, 0) + lean;
        shape.Tube(bark, 0.17f, 0.11f, [Vector3.Zero, new Vector3(0, height * 0.28f, 0) + lean * 0.2f, fork], 7);
        var leaf = site.Paint(site.Pick("648A40", "567E46", "728C3E"), 0.03f);
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5 + site.Range(-0.3f, 0.3f));
            var tip = fork + new Vector3(sin * height * 0.2f, height * site.Range(0.1f, 0.22f), cos * height * 0.2f);
            shape.Tube(bark, 0.08f, 0.04f, [fork - new Vector3(0, 0.2f, 0), (fork + tip) / 2 + new Vector3(sin, 0, cos) * 0.1f, tip], 5);
            Foliage(site, tip + new Vector3(0, 0.2f, 0),
                new Vector3(0.26f, 0.2f, 0.26f) * height * site.Range(0.75f, 1), site.Vary(leaf, 0.08f));
        }
        Foliage(site, fork + new Vector3(0, height * 0.3f, 0), new Vector3(0.28f, 0.21f, 0.28f) * height, site.Vary(leaf, 0.05f));
    }

    public static void Bench(Site site)
    {
        var shape = site.Shape;
        site.Solid(new(0, 0.25f, 0), new(1.7f, 0.5f, 0.5f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            shape.Box(new(side * 0.68f, 0.23f, 0), new(0.07f, 0.46f, 0.44f), Iron, 0.01f);
            shape.Within(new Vector3(side * 0.68f, 0.68f, -0.24f), new Vector3(-10, 0, 0), () =>
                shape.Box(Vector3.Zero, new(0.06f, 0.55f, 0.05f), Iron, 0.01f));
        }
        for (var i = 0; i < 4; i++)
            shape.Box(new(0, 0.47f, (i - 1.5f) * 0.12f), new(1.7f, 0.05f, 0.1f), site.Vary(Wood, 0.08f), 0.012f);
        for (var i = 0; i < 3; i++)
            shape.Within(new Vector3(0, 0.62f + i * 0.13f, -0.22f - i * 0.023f), new Vector3(-10, 0, 0), () =>
                shape.Box(Vector3.Zero, new(1.7f, 0.1f, 0.04f), site.Vary(Wood, 0.08f), 0.012f));
    }

    public static void Lamp(Site site)
    {
        var shape = site.Shape;
        site.Solid(new(0, 1.5f, 0), new(0.24f, 3, 0.24f), Site.Metal);
        shape.Lathe(Iron, 8, (0.19f, 0), (0.19f, 0.14f), (0.1f, 0.34f), (0.06f, 0.5f), (0.05f, 2.9f), (0.09f, 2.95f), (0.04f, 3.02f));
        shape.Box(new(0, 2.7f, 0), new(0.62f, 0.05f, 0.05f), Iron, 0);
        Lantern(site, new(0, 3.02f, 0));
    }

    public static void WallLamp(Site site)
    {
        var y = site.Number("height", 2.9f);
        site.Shape.Box(new(0, y + 0.45f, 0.03f), new(0.14f, 0.3f, 0.06f), Iron, 0.01f);
        site.Shape.Tube(Iron, 0.025f, 0.025f, [new(0, y + 0.4f, 0.04f), new(0, y + 0.6f, 0.2f), new(0, y + 0.52f, 0.36f)], 5);
        Lantern(site, new(0, y, 0.36f));
    }

    private static void Lantern(Site site, Vector3 at) => site.Shape.Within(at, Quaternion.Identity, () =>
    {
        site.Shape.Lathe(Iron, 6, (0.08f, 0), (0.13f, 0.04f), (0.13f, 0.07f));
        site.Shape.Lathe(
            site.Has("lit") ? Paint.Glow("FFD27A") : new Paint(Color.Hex("FFF0CF"), 0.8f), 6, (0.11f, 0.07f), (0.16f, 0.34f));
        site.Shape.Lathe(Iron, 6, (0.2f, 0.34f), (0.2f, 0.38f), (0.05f, 0.52f), (0.03f, 0.58f));
    });

    /// <summary>A striped cloth over a shop window; its wall is behind it.</summary>
    public static void Awning(Site site)
    {
        float width = site.Number("width", 2.6f), y = site.Number("height", 2.95f);
        Cloth(site, new(0, y, 0), width, site.Number("depth", 1.15f), 0.55f,
            site.Paint(site.Pick("C8563E", "3E7C78", "D9A441", "5E7FA3"), 0.03f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            site.Shape.Tube(Iron, 0.018f, 0.018f, [new(side * width * 0.46f, y - 0.75f, 0.02f),
                new(side * width * 0.46f, y - 0.5f, site.Number("depth", 1.15f) * 0.95f)], 4);
    }

    /// <summary>Stripes that fall to the front, with a scalloped hem.</summary>
    public static void Cloth(Site site, Vector3 at, float width, float depth, float fall, Paint paint)
    {
        var stripes = Math.Max((int)MathF.Round(width / 0.34f) | 1, 3);
        var white = new Paint(Color.Hex("F3EAD8"), 0.03f);
        var one = width / stripes;
        for (var i = 0; i < stripes; i++)
        {
            var color = i % 2 == 0 ? paint : white;
            var x = (i - stripes / 2f) * one;
            Vector3 a = at + new Vector3(x, 0, 0), b = at + new Vector3(x, -fall * 0.82f, depth * 0.75f),
                c = at + new Vector3(x, -fall, depth);
            var net = new Vector3[2, 4];
            for (var k = 0; k < 2; k++)
            {
                var side = new Vector3(k * one, 0, 0);
                net[k, 3] = a + side;
                net[k, 2] = b + side;
                net[k, 1] = c + side;
                net[k, 0] = c + side + new Vector3(0, -0.2f, 0.01f);
            }
            site.Shape.Sheet(net, color, color.Dark(0.8f), 0.02f);
        }
    }

    /// <summary>A long cloth on a wall.</summary>
    public static void Banner(Site site)
    {
        float width = site.Number("width", 0.9f), length = site.Number("length", 2.4f), y = site.Number("height", 4.2f);
        var paint = site.Paint("D9A441", 0.03f);
        var shape = site.Shape;
        shape.Barrel(Iron, 6, (0.03f, 0), (0.03f, 0.02f));
        shape.Box(new(0, y, 0.14f), new(width + 0.24f, 0.06f, 0.06f), Wood, 0.015f);
        var net = new Vector3[3, 6];
        for (var i = 0; i < 3; i++)
        {
            for (var j = 0; j < 6; j++)
                net[i, j] = new((i - 1) * width / 2, y - length * (1 - j / 5f) - (i == 1 && j == 0 ? 0.28f : 0),
                    0.13f + 0.05f * MathF.Sin(j * 1.9f + i));
        }
        shape.Sheet(net, paint, paint.Dark(0.8f), 0.015f);
        shape.Within(new Vector3(0, y - length * 0.45f, 0.17f), new Vector3(90, 0, 0), () =>
        {
            shape.Lathe(new Paint(Color.Hex("F3EAD8"), 0.03f), 12, (width * 0.3f, 0), (width * 0.3f, 0.035f));
            shape.Lathe(paint.Dark(0.75f), 12, (width * 0.2f, 0), (width * 0.2f, 0.045f));
        });
    }

    /// <summary>Little flags on a line from here to another place.</summary>
    public static void Flags(Site site)
    {
        float length = site.Number("length", 10), y = site.Number("height", 5), sag = site.Number("sag", 0.7f);
        var count = (int)(length / 0.55f);
        string[] colors = ["E0A83E", "F3EAD8", "C8563E", "6FA08B", "F3EAD8", "D98C6A"];
        for (var i = 0; i < count; i++)
        {
            var from = At(i);
            var to = At(i + 1);
            site.Shape.Tube(new Paint(Color.Hex("6B5A48")), 0.012f, 0.012f, [from, to], 3);
            Vector3 a = Vector3.Lerp(from, to, 0.2f), b = Vector3.Lerp(from, to, 0.8f),
                c = (a + b) / 2 + new Vector3(site.Range(-0.05f, 0.05f), -0.42f, site.Range(-0.08f, 0.08f));
            var paint = new Paint(Color.Hex(colors[i % colors.Length]), 0.03f);
            site.Shape.NewGroup();
            site.Shape.Triangle(a, b, c, paint);
            site.Shape.NewGroup();
            site.Shape.Triangle(b, a, c, paint);
        }

        Vector3 At(int i)
        {
            var t = (float)i / count;
            return new((t - 0.5f) * length, y - sag * 4 * t * (1 - t), 0);
        }
    }
}
