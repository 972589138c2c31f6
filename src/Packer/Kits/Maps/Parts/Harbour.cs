namespace Packer.Maps;

/// <summary>The waterfront and its boats.</summary>
internal static class Harbour
{
    private static readonly Paint Stone = new(Color.Hex("9F9686"), 0.12f),
        Iron = new(Color.Hex("3C4448"), 0.5f), Wood = new(Color.Hex("8E6A49"), 0.06f),
        White = new(Color.Hex("F2ECDF"), 0.25f), Glass = new(Color.Hex("3F6478"), 0.9f);

    /// <summary>The wall of the quay: a stone kerb at the edge and the face down to the water.</summary>
    public static void Quay(Site site)
    {
        var size = site.Size(60, 1, 3);
        var shape = site.Shape;
        var count = (int)(size.X / 1.6f);
        for (var i = 0; i < count; i++)
        {
            var x = (i + 0.5f - count / 2f) * size.X / count;
            shape.Box(new(x, -0.14f, 0), new(size.X / count - 0.02f, 0.3f, size.Z), site.Vary(Stone, 0.05f), 0.03f);
        }
        shape.Box(new(0, -size.Y / 2 - 0.3f, -0.1f), new(size.X, size.Y, size.Z - 0.1f), Stone.Dark(0.7f), 0);
    }

    /// <summary>Posts with two rails. Fighters can't climb it, shots fly over.</summary>
    public static void Railing(Site site)
    {
        var length = site.Number("length", 10);
        var paint = site.Paint("C4C0B4", 0.2f);
        var shape = site.Shape;
        site.Solid(new(0, 0.5f, 0), new(length, 1, 0.16f), Packer.Maps.Site.Metal);
        site.Solid(new(0, 6, 0), new(length, 12, 0.16f), Packer.Maps.Site.NeverHit);
        var count = Math.Max((int)(length / 2), 1);
        for (var i = 0; i <= count; i++)
        {
            var x = (i / (float)count - 0.5f) * length;
            shape.Box(new(x, 0.5f, 0), new(0.1f, 1, 0.1f), paint, 0);
            shape.Ball(new(x, 1.05f, 0), new(0.08f), paint, 6, 4);
        }
        foreach (var y in (ReadOnlySpan<float>)[0.92f, 0.5f])
            shape.Box(new(0, y, 0), new(length, 0.06f, 0.06f), paint, 0);
    }

    public static void Bollard(Site site)
    {
        site.Solid(new(0, 0.3f, 0), new(0.45f, 0.6f, 0.45f), Packer.Maps.Site.Metal);
        site.Shape.Lathe(
            Iron, 10, (0.24f, 0), (0.24f, 0.08f), (0.15f, 0.14f), (0.14f, 0.42f), (0.25f, 0.5f), (0.25f, 0.58f), (0.16f, 0.64f));
    }

    /// <summary>A dock crane: one leg on the quay, the boom over the water.</summary>
    public static void Crane(Site site)
    {
        var size = site.Size(2.4f, 2.4f, 7);
        var paint = site.Paint("DDA034", 0.2f);
        var shape = site.Shape;
        site.Block(size, Packer.Maps.Site.Metal);
        shape.Box(new(0, 0.5f, 0), new(size.X, 1, size.Z), Stone, 0.07f);
        for (var i = 0; i < 4; i++)
        {
            var index = i;
            shape.Within(Vector3.Zero, new Vector3(0, i * 90, 0), () =>
            {
                // Warning stripes around the foot.
                for (var stripe = 0; stripe < 5; stripe++)
                    shape.Box(
                        new((stripe - 2) * 0.46f, 0.78f, size.Z / 2 + 0.002f), new(0.22f, 0.26f, 0.02f), stripe % 2 == 0 ? Iron : paint, 0);
                shape.Box(new(size.X / 2 - 0.26f, size.Y / 2 + 0.4f, size.Z / 2 - 0.26f), new(0.3f, size.Y - 0.8f, 0.3f), paint, 0.03f);
                for (var bay = 0; bay < 4; bay++)
                {
                    var y = 1.7f + bay * 1.45f;
                    shape.Box(new(0, y + 0.72f, size.Z / 2 - 0.26f), new(size.X - 0.6f, 0.14f, 0.14f), paint, 0.02f);
                    shape.Within(new Vector3(0, y, size.Z / 2 - 0.26f), new Vector3(0, 0, (bay + index) % 2 == 0 ? 38 : -38), () =>
                        shape.Box(Vector3.Zero, new(2.3f, 0.11f, 0.09f), site.Vary(paint), 0.02f));
                }
            });
        }
        // A solid core, so that players cannot aim through it.
        shape.Box(new(0, size.Y / 2, 0), new(1.1f, size.Y, 1.1f), paint.Dark(0.55f), 0.03f);
        shape.Lathe(Iron, 14, (1.2f, size.Y), (1.2f, size.Y + 0.25f), (0.95f, size.Y + 0.3f), (0.95f, size.Y + 0.5f));
        shape.Within(new Vector3(0, size.Y + 0.5f, 0), new Vector3(0, site.Number("swing", 25), 0), () =>
        {
            shape.Box(new(0, 1.1f, -0.6f), new(2.2f, 2.2f, 3.2f), paint, 0.08f);
            shape.Box(new(0.02f, 1.35f, 1), new(1.9f, 1.1f, 0.12f), Glass, 0.02f);
            shape.Box(new(1.08f, 1.35f, 0.3f), new(0.1f, 1, 1), Glass, 0.02f);
            shape.Box(new(0, 2.28f, -0.6f), new(2.4f, 0.16f, 3.4f), White, 0.04f);
            shape.Box(new(0, 1, -2.6f), new(1.9f, 1.5f, 1.1f), Iron, 0.06f);
            shape.Within(new Vector3(0, 1.6f, 0.9f), new Vector3(-38, 0, 0), () =>
            {
                const float boom = 13;
                foreach (var x in (ReadOnlySpan<float>)[-0.5f, 0.5f])
                    shape.Box(new(x, 0, boom / 2), new(0.16f, 0.2f, boom), paint, 0.02f);
                shape.Box(new(0, 0.55f, boom / 2 - 0.6f), new(0.16f, 0.16f, boom - 2), paint, 0.02f);
                for (var i = 0; i < 12; i++)
                {
                    var z = 0.7f + i * boom / 12.4f;
                    shape.Box(new(0, 0, z), new(1.1f, 0.1f, 0.1f), paint, 0);
                    foreach (var x in (ReadOnlySpan<int>)[-1, 1])
                        shape.Within(new Vector3(x * 0.25f, 0.28f, z), new Vector3(i % 2 == 0 ? 35 : -35, 0, x * 42), () =>
                            shape.Box(Vector3.Zero, new(0.07f, 0.75f, 0.07f), paint, 0));
                }
            });
            // Rope and hook hang straight down from the boom's end.
            var end = new Vector3(0, 1.6f + 8, 0.9f + 10.25f);
            shape.Tube(Iron, 0.03f, 0.03f, [end, end - new Vector3(0, 5.2f, 0)], 4);
            shape.Box(end - new Vector3(0, 5.4f, 0), new(0.4f, 0.6f, 0.3f), paint, 0.05f);
            shape.Tube(Iron, 0.07f, 0.04f, [end - new Vector3(0, 5.7f, 0),
                end - new Vector3(0, 6.1f, -0.05f), end - new Vector3(0, 6.25f, -0.3f), end - new Vector3(0, 6, -0.42f)], 6);
        });
    }

    /// <summary>A hull from cross-sections: bow to the front.</summary>
    private static void Hull(Site site, float length, float width, float height, Paint paint, Paint bottom, Paint deck)
    {
        const int stations = 9, points = 6;
        var shape = site.Shape;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var net = new Vector3[stations, points];
            for (var i = 0; i < stations; i++)
            {
                var t = i / (stations - 1f);
                // Full in the middle, sharp at the bow, cut off at the stern; the ends rise.
                var beam = width / 2 * MathF.Pow(Math.Max(1 - MathF.Pow(Math.Max(t - 0.45f, 0) / 0.55f, 2.2f), 0),
                    0.8f) * (0.78f + 0.22f * Math.Min(t / 0.35f, 1));
                var rise = height * (0.22f * t * t + 0.1f * (1 - t) * (1 - t));
                for (var j = 0; j < points; j++)
                {
                    var v = j / (points - 1f);
                    var reach = beam * MathF.Pow(v, 0.45f);
                    net[i, j] =
                        new(side * reach, -height * 0.45f * (1 - v) + (height * 0.55f + rise) * v, (t - 0.5f + 0.05f * v * t) * length);
                }
            }
            for (var i = 0; i + 1 < stations; i++)
            {
                for (var j = 0; j + 1 < points; j++)
                {
                    var color = j < 2 ? bottom : j == points - 2 ? White : paint;
                    if (side > 0)
                        shape.Quad(net[i + 1, j], net[i + 1, j + 1], net[i, j + 1], net[i, j], color);
                    else
                        shape.Quad(net[i, j], net[i, j + 1], net[i + 1, j + 1], net[i + 1, j], color);
                }
                var top = points - 1;
                Vector3 a = net[i, top] - new Vector3(0, 0.12f * height, 0), b = net[i + 1, top] - new Vector3(0, 0.12f * height, 0);
                Vector3 midA = a with { X = 0 }, midB = b with { X = 0 };
                if (side > 0)
                    shape.Quad(midA, midB, b, a, deck);
                else
                    shape.Quad(a, b, midB, midA, deck);
            }
            // The stern.
            for (var j = 0; j + 1 < points; j++)
            {
                Vector3 a = net[0, j], b = net[0, j + 1];
                Vector3 midA = a with { X = 0 }, midB = b with { X = 0 };
                if (side > 0)
                    shape.Quad(a, b, midB, midA, paint);
                else
                    shape.Quad(midA, midB, b, a, paint);
            }
        }
    }

    /// <summary>A small boat with a mast; "sail=yes" sets the sail, otherwise it is furled.</summary>
    public static void Boat(Site site)
    {
        var length = site.Number("length", 7);
        var paint = site.Paint(site.Pick("3E7C78", "C46A45", "E3D8C0", "5B7F9C"), 0.3f);
        var shape = site.Shape;
        shape.NewGroup();
        Hull(site, length, length * 0.32f, length * 0.2f, paint, new Paint(Color.Hex("8C3F35"), 0.2f), Wood);
        var deck = length * 0.11f;
        shape.Box(new(0, deck + 0.45f, -length * 0.14f), new(length * 0.19f, 1, length * 0.24f), White, 0.08f);
        shape.Box(new(0, deck + 0.62f, -length * 0.14f), new(length * 0.195f, 0.32f, length * 0.18f), Glass, 0.03f);
        shape.Box(new(0, deck + 1, -length * 0.14f), new(length * 0.22f, 0.09f, length * 0.28f), paint, 0.03f);
        var mast = length * 1.05f;
        var foot = new Vector3(0, deck, length * 0.08f);
        shape.Tube(Wood, 0.08f, 0.04f, [foot, foot + new Vector3(0, mast, 0)], 6);
        shape.Tube(Wood, 0.05f, 0.04f, [foot + new Vector3(0, 1.4f, 0), foot + new Vector3(0, 1.5f, -length * 0.42f)], 5);
        foreach (var end in (ReadOnlySpan<float>)[-0.46f, 0.5f])
            shape.Tube(Iron, 0.012f, 0.012f, [foot + new Vector3(0, mast * 0.96f, 0), new(0, deck + 0.3f, end * length)], 3);
        if (site.Has("sail"))
        {
            var sail = new Paint(Color.Hex(site.Text("sail", "F5EBD6")), 0.03f);
            const int rows = 6;
            var net = new Vector3[4, rows];
            for (var i = 0; i < 4; i++)
            {
                for (var j = 0; j < rows; j++)
                {
                    var up = j / (rows - 1f);
                    var back = i / 3f * (1 - up * 0.96f);
                    net[i, j] = foot + new Vector3(
                        0.5f * MathF.Sin(back * MathF.PI) * (1 - up * 0.6f), 1.6f + up * (mast - 2), -0.1f - back * length * 0.42f);
                }
            }
            shape.Sheet(net, sail, sail, 0.02f);
        }
        else
        {
            shape.Tube(White, 0.13f, 0.1f, [foot + new Vector3(0, 1.6f, -0.2f), foot + new Vector3(0, 1.68f, -length * 0.4f)], 6);
        }
    }

    /// <summary>A freighter under way with its load.</summary>
    public static void Ship(Site site)
    {
        var length = site.Number("length", 44);
        var shape = site.Shape;
        var width = length * 0.17f;
        shape.NewGroup();
        Hull(site, length, width, length * 0.13f, site.Paint("3F5F6E", 0.2f),
            new Paint(Color.Hex("8C3F35"), 0.2f), new Paint(Color.Hex("A8775A")));
        var deck = length * 0.062f;
        string[] colors = ["B9543F", "D9A441", "4F7F86", "8FA08C", "C9B28A", "7A5A70"];
        for (var row = 0; row < 6; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                for (var level = 0; level < 2 + site.Random.Next(2); level++)
                {
                    shape.Box(new((column - 1) * width * 0.27f, deck + 0.9f + level * 1.9f, (row - 1.5f) * length * 0.095f),
                        new(width * 0.25f, 1.8f, length * 0.088f),
                        site.Vary(new Paint(Color.Hex(site.Pick<string>(colors)), 0.1f)), 0.03f);
                }
            }
        }
        shape.Box(new(0, deck + 3.4f, -length * 0.36f), new(width * 0.8f, 7, length * 0.11f), White, 0.15f);
        for (var i = 0; i < 3; i++)
            shape.Box(new(0, deck + 2.4f + i * 1.9f, -length * 0.36f), new(width * 0.82f, 0.6f, length * 0.1f), Glass, 0);
        shape.Box(new(0, deck + 8, -length * 0.39f), new(width * 0.25f, 3, length * 0.05f), new Paint(Color.Hex("D08B3A")), 0.15f);
    }

    public static void Lighthouse(Site site)
    {
        var shape = site.Shape;
        var height = site.Number("height", 14);
        Furniture.Foliage(site, new(0, -0.5f, 0), new(6, 2.2f, 5), new Paint(Color.Hex("A39683"), 0.05f));
        for (var band = 0; band < 5; band++)
        {
            float low = band / 5f, high = (band + 1) / 5f;
            shape.Lathe(band % 2 == 0 ? White : new Paint(Color.Hex("C75C43"), 0.2f), 14,
                (1.9f - low * 0.7f, 1 + low * height), (1.9f - high * 0.7f, 1 + high * height));
        }
        shape.Lathe(Iron, 14, (1.6f, height + 1), (1.6f, height + 1.2f), (1.5f, height + 1.2f));
        shape.Lathe(Paint.Glow("FFE3A0"), 10, (0.85f, height + 1.2f), (0.85f, height + 2.5f));
        shape.Lathe(new Paint(Color.Hex("C75C43"), 0.2f), 12, (1.25f, height + 2.5f), (1.2f, height + 2.7f), (0.1f, height + 3.7f));
    }

    public static void Pier(Site site)
    {
        var size = site.Size(2.2f, 14, 0.2f);
        var boards = (int)(size.Z / 0.5f);
        for (var i = 0; i < boards; i++)
            site.Shape.Box(new(0, 0, (i + 0.5f - boards / 2f) * size.Z / boards),
                new(size.X, 0.1f, size.Z / boards - 0.04f), site.Vary(Wood, 0.12f), 0);
        for (var i = 0; i < (int)(size.Z / 3); i++)
        {
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                site.Shape.Within(new Vector3(side * size.X / 2, 0, i * 3 + 1.5f - size.Z / 2), Quaternion.Identity, () =>
                    site.Shape.Lathe(Wood.Dark(0.75f), 7, (0.15f, -3), (0.15f, 0.55f), (0.1f, 0.6f)));
            }
        }
    }

    /// <summary>
    /// The water's grid, finer near the map. The shader animates the waves. It reads the shore's z from the gloss channel, and from the mark
    /// whether the water lies south of it.
    /// </summary>
    public static void Sea(Site site)
    {
        var size = site.Size(400, 300, 0);
        const int columns = 36, rows = 26;
        var net = new Vector3[columns + 1, rows + 1];
        for (var i = 0; i <= columns; i++)
        {
            for (var j = 0; j <= rows; j++)
            {
                var across = i * 2f / columns - 1;
                var away = j / (float)rows;
                net[i, j] = new(across * (0.25f + 0.75f * Math.Abs(across)) * size.X / 2, 0, away * (0.12f + 0.88f * away) * size.Z);
            }
        }
        site.Shape.NewGroup();
        var water = site.Paint("2F8C9A", site.Number("shore", 0));
        site.Shape.Net(net, water with { Mark = site.Has("south") ? 1 : 0 });
    }
}
