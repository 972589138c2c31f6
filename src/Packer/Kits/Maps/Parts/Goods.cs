namespace Packer.Maps;

/// <summary>Harbour goods, which serve as cover.</summary>
internal static class Goods
{
    private static readonly Paint Iron = new(Color.Hex("4A4F52"), 0.5f), Rope = new(Color.Hex("C9AE7C"), 0.03f);

    /// <summary>Crates that fill a footprint: one tier as low cover, or two, strapped down under a tarpaulin, as tall cover.</summary>
    public static void Crates(Site site)
    {
        var size = site.Size(2, 2, 1);
        site.Block(size, tag: Site.Board);
        var paint = site.Paint("B08350", 0.06f);
        var tiers = size.Y > MapRules.LowCoverMax ? 2 : 1;
        var columns = Math.Max((int)MathF.Round(size.X / 1.1f), 1);
        var rows = Math.Max((int)MathF.Round(size.Z / 1.1f), 1);
        var one = size / new Vector3(columns, tiers, rows);
        for (var i = 0; i < columns * rows * tiers; i++)
        {
            var at = new Vector3(i % columns + 0.5f - columns / 2f, i / (columns * rows), i / columns % rows + 0.5f - rows / 2f) * one;
            var isShort = tiers == 1 && site.Random.Next(4) == 0;
            Crate(site, at, one - new Vector3(0.05f, isShort ? 0.16f : 0, 0.05f), site.Vary(paint, 0.09f));
        }
        if (tiers > 1)
            Tarpaulin(site, size);
    }

    private static void Tarpaulin(Site site, Vector3 size)
    {
        var cloth = site.Paint("4E7A5C", 0.1f, "tarp");
        site.Shape.Box(new(0, size.Y - 0.2f, 0), new(size.X + 0.1f, 0.56f, size.Z + 0.1f), cloth, 0.09f, taper: 0.97f);
        foreach (var side in (ReadOnlySpan<float>)[-0.27f, 0.27f])
        {
            site.Shape.Box(new(side * size.X, size.Y / 2 + 0.05f, 0), new(0.08f, size.Y + 0.1f, size.Z + 0.12f), Rope, 0);
            site.Shape.Box(new(0, size.Y / 2 + 0.05f, side * size.Z), new(size.X + 0.12f, size.Y + 0.09f, 0.08f), Rope, 0);
        }
    }

    private static void Crate(Site site, Vector3 at, Vector3 size, Paint paint)
    {
        var shape = site.Shape;
        var inner = paint.Dark(0.84f);
        const float beam = 0.13f;
        shape.Within(at, new Vector3(0, site.Range(-1.5f, 1.5f), 0), () =>
        {
            shape.Box(new(0, size.Y / 2, 0), size - new Vector3(0.08f), inner.Dark(0.85f), 0);
            for (var plank = -1; plank <= 1; plank++)
            {
                var onLid = new Vector3(plank * (size.X - beam * 2) / 3, size.Y - 0.04f, 0);
                shape.Box(onLid, new(size.X / 3 - beam, 0.04f, size.Z - beam), site.Vary(inner), 0);
            }
            foreach (var x in (ReadOnlySpan<int>)[-1, 1])
            {
                foreach (var z in (ReadOnlySpan<int>)[-1, 1])
                    shape.Box(new(x * (size.X - beam) / 2, size.Y / 2, z * (size.Z - beam) / 2), new(beam, size.Y, beam), paint, 0);
                foreach (var y in (ReadOnlySpan<float>)[beam / 2, size.Y - beam / 2])
                {
                    shape.Box(new(0, y, x * (size.Z - beam) / 2), new(size.X - beam * 2, beam, beam), site.Vary(paint, 0.04f), 0);
                    shape.Box(new(x * (size.X - beam) / 2, y, 0), new(beam, beam, size.Z - beam * 2), site.Vary(paint, 0.04f), 0);
                }
            }
            // A board across each side.
            for (var side = 0; side < 4; side++)
            {
                var (width, depth) = side % 2 == 0 ? (size.X, size.Z) : (size.Z, size.X);
                var tilt = MathF.Atan2(size.Y - beam * 2, width - beam * 2);
                shape.Within(Vector3.Zero, new Vector3(0, side * 90, 0), () =>
                    shape.Within(new Vector3(0, size.Y / 2, depth / 2 - 0.04f), new Vector3(0, 0, tilt * Mathx.Rad2Deg), () =>
                    shape.Panel(Vector3.Zero, new((width - beam * 2) / MathF.Cos(tilt) - 0.06f, beam * 0.8f, 0.05f), paint)));
            }
        });
    }

    /// <summary>A steel box from the ships. Doors at its front end.</summary>
    public static void Container(Site site)
    {
        var size = site.Size(2.4f, 6, 2.1f);
        var paint = site.Paint("A8483A", 0.28f);
        var shape = site.Shape;
        site.Block(size, Site.Metal);
        var (width, length, turn) = size.X > size.Z ? (size.Z, size.X, 90) : (size.X, size.Z, 0);
        shape.Within(Vector3.Zero, new Vector3(0, turn, 0), () =>
        {
            shape.Box(new(0, size.Y / 2, 0), new(width - 0.14f, size.Y - 0.1f, length - 0.12f), paint.Dark(0.82f), 0);
            foreach (var x in (ReadOnlySpan<int>)[-1, 1])
            {
                foreach (var z in (ReadOnlySpan<int>)[-1, 1])
                {
                    shape.Box(new(x * (width - 0.16f) / 2, size.Y / 2, z * (length - 0.16f) / 2), new(0.16f, size.Y, 0.16f), paint, 0);
                    foreach (var y in (ReadOnlySpan<float>)[0.09f, size.Y - 0.09f])
                        shape.Box(new(x * (width - 0.2f) / 2, y, z * (length - 0.2f) / 2), new(0.21f, 0.19f, 0.21f), Iron, 0);
                }
                foreach (var y in (ReadOnlySpan<float>)[0.08f, size.Y - 0.07f])
                {
                    shape.Box(new(x * (width - 0.14f) / 2, y, 0), new(0.14f, 0.14f, length - 0.3f), paint, 0);
                    shape.Box(new(0, y, x * (length - 0.14f) / 2), new(width - 0.3f, 0.14f, 0.14f), paint, 0);
                }
                var ribs = (int)(length / 0.36f);
                shape.Within(new Vector3(x * (width / 2 - 0.055f), size.Y / 2, 0), new Vector3(0, x * 90, 0), () =>
                {
                    for (var i = 0; i < ribs; i++)
                        shape.Panel(new((i + 0.5f - ribs / 2f) * (length - 0.4f) / ribs, 0, 0),
                            new(0.19f, size.Y - 0.26f, 0.07f), site.Vary(paint, 0.025f), hasEnds: false);
                });
            }
            for (var i = 0; i < 10; i++)
                shape.Box(
                    new(0, size.Y - 0.035f, (i - 4.5f) * (length - 0.4f) / 10), new(width - 0.3f, 0.05f, 0.3f), site.Vary(paint, 0.03f), 0);
            foreach (var end in (ReadOnlySpan<int>)[0, 180])
                shape.Within(Vector3.Zero, new Vector3(0, end, 0), () => Doors(site, new(width, size.Y, length), paint));
            // The shipping line's sign: three slanting stripes.
            foreach (var x in (ReadOnlySpan<int>)[-1, 1])
            {
                shape.Within(new Vector3(x * (width / 2 - 0.01f), size.Y * 0.62f, length * 0.24f), new Vector3(0, x * 90, 0), () =>
                {
                    for (var i = 0; i < 3; i++)
                        shape.Within(new Vector3((i - 1) * 0.3f, 0, 0), new Vector3(0, 0, -24), () =>
                            shape.Face(Vector3.Zero, 0.17f, 0.8f - i * 0.14f, new Paint(Color.Hex("EADFC8"), 0.2f)));
                });
            }
        });
    }

    private static void Doors(Site site, Vector3 size, Paint paint)
    {
        var shape = site.Shape;
        var z = size.Z / 2 - 0.05f;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            shape.Panel(new(side * size.X * 0.235f, size.Y / 2, z), new(size.X * 0.43f, size.Y - 0.34f, 0.06f), site.Vary(paint, 0.03f));
            foreach (var bar in (ReadOnlySpan<float>)[0.12f, 0.36f])
            {
                shape.Panel(new(side * size.X * bar, size.Y / 2, z + 0.04f), new(0.045f, size.Y - 0.2f, 0.045f), Iron);
                shape.Panel(new(side * (size.X * bar + 0.07f), size.Y * 0.42f, z + 0.05f), new(0.2f, 0.05f, 0.03f), Iron);
            }
        }
    }

    public static void Barrels(Site site)
    {
        var count = (int)site.Number("count", 3);
        var paint = site.Paint("9A6B42", 0.08f);
        for (var i = 0; i < count; i++)
        {
            var angle = i * MathF.Tau / Math.Max(count, 1) + site.Range(-0.2f, 0.2f);
            var at = count == 1 ? Vector3.Zero : new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle)) * (0.36f + 0.06f * count);
            site.Shape.Within(at, Quaternion.Identity, () => Barrel(site, site.Vary(paint, 0.1f)));
            site.Solid(at + new Vector3(0, 0.5f, 0), new(0.62f, 1, 0.62f));
        }
    }

    private static void Barrel(Site site, Paint paint)
    {
        site.Shape.Lathe(row => row is 1 or 4 ? Iron : paint, 11, (0.28f, 0), (0.32f, 0.2f),
            (0.335f, 0.27f), (0.35f, 0.5f), (0.335f, 0.73f), (0.32f, 0.8f), (0.28f, 1), (0.25f, 1), (0.25f, 0.95f));
        site.Shape.Lathe(paint.Dark(0.85f), 11, (0.25f, 0.9f), (0.25f, 0.955f));
    }

    public static void Sacks(Site site)
    {
        var paint = site.Paint("D2BB8E", 0.02f);
        var count = (int)site.Number("count", 5);
        site.Block(new(count * 0.42f, 0.65f, 0.55f));
        for (var i = 0; i < count; i++)
        {
            var upper = i * 3 >= count * 2;
            var x = upper ? (i - count * 0.83f) * 0.6f : (i - count * 0.33f + 0.2f) * 0.62f;
            site.Shape.Within(new Vector3(x, upper ? 0.42f : 0.14f, site.Range(-0.06f, 0.06f)),
                new Vector3(site.Range(-5, 5), site.Range(-14, 14), 0), () =>
                site.Shape.Ball(Vector3.Zero, new(0.38f, 0.21f, 0.27f), site.Vary(paint, 0.08f), 9, 5));
        }
    }

    /// <summary>Fishing nets on a rack, flat against a wall behind them.</summary>
    public static void Nets(Site site)
    {
        var width = site.Number("width", 3);
        var shape = site.Shape;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            shape.Box(new(side * width / 2, 1.1f, 0), new(0.09f, 2.2f, 0.09f), Rope.Dark(0.6f), 0.015f);
        shape.Box(new(0, 2.1f, 0), new(width + 0.3f, 0.08f, 0.08f), Rope.Dark(0.6f), 0.015f);
        var paint = site.Paint("5F8C86", 0.02f);
        for (var i = 0; i <= (int)(width * 5); i++)
            shape.Box(new((i / (width * 5) - 0.5f) * width, 1.3f, 0.02f), new(0.018f, 1.55f, 0.018f), paint, 0);
        for (var i = 0; i < 8; i++)
            shape.Box(new(0, 0.6f + i * 0.2f, 0.02f), new(width, 0.018f, 0.018f), paint, 0);
        for (var i = 0; i < 6; i++)
            shape.Ball(new((i - 2.5f) * width / 6, 0.52f, 0.05f), new(0.07f), new(Color.Hex(i % 2 == 0 ? "E8A34B" : "F0E6D2"), 0.2f), 7, 5);
    }

    /// <summary>A market stall: a striped roof on four posts over boxes of fruit.</summary>
    public static void Stall(Site site)
    {
        var size = site.Size(3, 1.6f, 2.5f);
        var shape = site.Shape;
        var wood = new Paint(Color.Hex("94693F"), 0.06f);
        site.Solid(new(0, 0.5f, 0), new(size.X, 1, size.Z * 0.8f));
        shape.Box(new(0, 0.45f, 0), new(size.X - 0.1f, 0.9f, size.Z * 0.72f), wood.Dark(0.85f), 0.02f);
        for (var i = 0; i < 6; i++)
            shape.Box(
                new((i - 2.5f) * size.X / 6.2f, 0.42f, size.Z * 0.37f), new(size.X / 6.6f, 0.8f, 0.05f), site.Vary(wood, 0.1f), 0.015f);
        shape.Box(new(0, 0.94f, 0.04f), new(size.X + 0.1f, 0.08f, size.Z * 0.85f), wood, 0.02f);
        string[] fruit = ["E58A2E", "D8463A", "8FB04A", "F2C94C", "7A4B8C"];
        for (var box = 0; box < 4; box++)
        {
            var x = (box - 1.5f) * size.X / 4.3f;
            shape.Box(new(x, 1.04f, 0.05f), new(size.X / 4.9f, 0.16f, size.Z * 0.6f), site.Vary(wood, 0.1f), 0.015f);
            var color = new Paint(Color.Hex(fruit[(box + site.Random.Next(5)) % 5]), 0.25f);
            for (var i = 0; i < 8; i++)
                shape.Ball(new(x + (i % 2 - 0.5f) * 0.24f, 1.16f, 0.05f + (i / 2 - 1.5f) * size.Z * 0.13f),
                    new(0.11f), site.Vary(color, 0.1f), 6, 4);
        }
        foreach (var x in (ReadOnlySpan<int>)[-1, 1])
        {
            foreach (var z in (ReadOnlySpan<int>)[-1, 1])
                shape.Box(
                    new(x * size.X / 2, (size.Y + z * -0.15f) / 2, z * size.Z / 2), new(0.08f, size.Y + z * -0.15f, 0.08f), wood, 0.015f);
        }
        Furniture.Cloth(site, new(0, size.Y + 0.12f, -size.Z / 2 - 0.1f), size.X + 0.3f, size.Z + 0.5f, 0.45f, site.Paint("C8563E", 0.03f));
    }
}
