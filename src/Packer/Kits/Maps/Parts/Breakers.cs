namespace Packer.Maps;

/// <summary>What is left of ships on the breakers' beach. Lengths run along x.</summary>
internal static class Breakers
{
    private static readonly Paint Iron = new(Color.Hex("3C4448"), 0.5f), Rust = new(Color.Hex("8A5638"), 0.1f),
        RedLead = new(Color.Hex("9A4F3C"), 0.15f), White = new(Color.Hex("E6DFCF"), 0.2f), Wood = new(Color.Hex("8E6A49"), 0.06f),
        Bronze = new(Color.Hex("C08E3E"), 0.6f);

    /// <summary>Tall cover: a piece of a ship's side, flame-cut along its top, with the frames on its back.</summary>
    public static void Slice(Site site)
    {
        var size = site.Size(6, 0.8f, 1.9f);
        var paint = site.Paint("2F6E78", 0.15f);
        var shape = site.Shape;
        site.Block(size, Site.Metal);
        const float plate = 0.3f;
        var front = size.Z / 2 - plate / 2;
        var count = Math.Max((int)MathF.Round(size.X / 1.15f), 2);
        var width = size.X / count;
        for (var i = 0; i < count; i++)
        {
            var x = (i + 0.5f) * width - size.X / 2;
            var top = size.Y - (i % 2 == 0 ? 0 : site.Range(0.06f, 0.18f));
            var tone = Weathered(site, paint);
            shape.Box(new(x, 0.36f, front), new(width, 0.72f, plate), site.Vary(RedLead, 0.06f), 0);
            shape.Box(new(x, 0.78f, front), new(width, 0.12f, plate + 0.02f), White, 0);
            shape.Box(new(x, (0.84f + top) / 2, front), new(width - 0.02f, top - 0.84f, plate), tone, 0.03f);
            // The fresh cut is bright.
            shape.Box(new(x, top - 0.005f, front), new(width - 0.08f, 0.05f, 0.1f), new Paint(Color.Hex("D8B894"), 0.3f), 0);
            shape.Box(new(x, size.Y / 2 - 0.06f, -plate / 2), new(0.15f, size.Y - 0.12f, size.Z - plate), Rust, 0.02f);
            if (i % 2 == 0)
            {
                shape.Within(new Vector3(x, 1.35f, size.Z / 2 - 0.02f), Quaternion.Identity, () =>
                {
                    shape.Barrel(Bronze, 10, (0.21f, -0.05f), (0.21f, 0.03f));
                    shape.Barrel(Iron, 10, (0.14f, -0.05f), (0.14f, 0.04f));
                });
            }
        }
        // Inside: bare steel, and what is left of a deck.
        shape.Box(new(0, size.Y / 2 - 0.12f, front - plate / 2 - 0.02f), new(size.X - 0.04f, size.Y - 0.24f, 0.06f), Rust.Dark(0.8f), 0);
        shape.Box(new(0, 0.95f, -plate / 2), new(size.X - 0.06f, 0.1f, size.Z - plate - 0.06f), Rust.Dark(1.15f), 0);
    }

    /// <summary>Low cover: the frames of a ship's side above their last plates.</summary>
    public static void Ribs(Site site)
    {
        var size = site.Size(4, 0.8f, 1.05f);
        var paint = site.Paint("9A5A40", 0.12f);
        var shape = site.Shape;
        site.Block(size, Site.Metal);
        shape.Box(new(0, 0.3f, size.Z / 2 - 0.14f), new(size.X, 0.6f, 0.2f), site.Vary(paint), 0.03f);
        shape.Box(new(0, 0.1f, 0), new(size.X, 0.2f, size.Z), paint.Dark(0.75f), 0.03f);
        var count = Math.Max((int)MathF.Round(size.X / 0.62f), 2);
        for (var i = 0; i < count; i++)
        {
            var x = (i + 0.5f) * size.X / count - size.X / 2;
            var height = size.Y - (i % 3 == 1 ? 0.14f : 0);
            var frame = new Vector3(0.18f, height, size.Z * 0.5f);
            shape.Box(new(x, height / 2, -0.14f), frame, site.Vary(paint, 0.1f), 0.02f, taper: 0.7f, shift: 0.26f);
        }
    }

    /// <summary>Tall cover: a ship's boiler on its cradle.</summary>
    public static void Boiler(Site site)
    {
        var size = site.Size(4.6f, 2, 2);
        var paint = site.Paint("85503A", 0.2f);
        var shape = site.Shape;
        site.Block(size, Site.Metal);
        float radius = size.Z / 2, end = size.X / 2 - 0.05f;
        shape.Within(new Vector3(0, size.Y - radius, 0), new Vector3(0, 90, 0), () =>
        {
            float lid = radius * 0.84f, shell = radius * 0.97f;
            shape.Barrel(paint, 16, (lid, -end), (shell, -end + 0.14f), (shell, end - 0.14f), (lid, end));
            for (var band = 0; band < 4; band++)
            {
                var z = (band / 3f * 2 - 1) * (end - 0.35f);
                shape.Barrel(site.Vary(paint.Dark(0.78f), 0.08f), 16, (radius, z - 0.09f), (radius, z + 0.09f));
            }
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-0.4f, -0.25f), (0.4f, -0.25f), (0, 0.38f)])
                {
                    shape.Within(new Vector3(x, y, side * end) * new Vector3(radius, radius, 1), Quaternion.Identity, () =>
                        shape.Barrel(Iron, 10, (0.27f * radius, -0.04f), (0.27f * radius, 0.05f)));
                }
            }
        });
        foreach (var side in (ReadOnlySpan<float>)[-0.3f, 0.3f])
            shape.Box(new(side * size.X, 0.2f, 0), new(0.34f, 0.4f, size.Z), Wood.Dark(0.8f), 0.03f);
        shape.Within(new Vector3(size.X * 0.16f, size.Y - 0.03f, 0), Quaternion.Identity, () =>
            shape.Lathe(Bronze, 10, (0.3f, 0), (0.3f, 0.07f), (0.16f, 0.1f), (0.16f, 0.2f), (0.08f, 0.24f)));
    }

    /// <summary>Tall cover: a funnel in its line's colours, laid down.</summary>
    public static void Funnel(Site site)
    {
        var size = site.Size(5, 2, 2);
        var paint = site.Paint("D2782F", 0.18f);
        var shape = site.Shape;
        site.Block(size, Site.Metal);
        float radius = size.Z / 2, end = size.X / 2;
        shape.Within(new Vector3(0, size.Y - radius, 0), new Vector3(0, 90, 0), () =>
        {
            Piece(paint, -1, 0.1f, 1);
            Piece(White, 0.1f, 0.36f, 1.004f);
            Piece(paint, 0.36f, 0.6f, 1);
            Piece(Iron, 0.6f, 1, 1);
            shape.Barrel(Iron.Dark(0.5f), 16, (radius * 0.82f, end - 0.05f), (radius * 0.82f, end + 0.005f));
            shape.Barrel(Rust, 16, (radius * 0.9f, -end - 0.005f), (radius * 0.9f, -end + 0.05f));

            void Piece(Paint color, float from, float to, float swell) =>
                shape.Barrel(color, 16, (radius * swell * 0.985f, from * end), (radius * swell * 0.985f, to * end));
        });
        foreach (var side in (ReadOnlySpan<float>)[-0.32f, 0.28f])
            shape.Box(new(side * size.X, 0.16f, 0), new(0.3f, 0.32f, size.Z * 0.9f), Wood, 0.03f);
    }

    /// <summary>Low cover: a lifeboat, keel up.</summary>
    public static void Lifeboat(Site site)
    {
        var size = site.Size(4.2f, 1.6f, 1.05f);
        var paint = site.Paint("D2782F", 0.2f);
        var shape = site.Shape;
        site.Block(size * new Vector3(0.9f, 1, 0.92f), tag: Site.Board);
        shape.Within(Matrix4x4.CreateScale(size.X / 2, size.Y - 0.06f, size.Z / 2), () =>
            shape.Lathe(row => row == 0 ? Wood : row == 1 ? White : paint, 16,
                (1, 0), (1, 0.12f), (0.98f, 0.34f), (0.86f, 0.62f), (0.6f, 0.86f), (0.3f, 0.97f), (0.05f, 1)));
        (float X, float Y)[] keel =
            [(-0.97f, 0.4f), (-0.84f, 0.65f), (-0.6f, 0.86f), (-0.3f, 0.97f), (0.3f, 0.97f), (0.6f, 0.86f), (0.84f, 0.65f), (0.97f, 0.4f)];
        shape.Tube(Wood, 0.07f, 0.07f, [.. keel.Select(at => new Vector3(at.X * size.X / 2, at.Y * (size.Y - 0.04f), 0))], 5);
    }

    /// <summary>Low cover: steel plates in a stack, cut to size for the furnace.</summary>
    public static void Plates(Site site)
    {
        var size = site.Size(2.4f, 1.6f, 0.95f);
        var shape = site.Shape;
        site.Block(size, Site.Metal);
        string[] colors = ["9A4F3C", "2F6E78", "7F8A8C", "8A5638", "C8BFA8", "3B5566"];
        const int layers = 6;
        for (var i = 0; i < layers; i++)
        {
            var plate = size with { Y = size.Y / layers - 0.03f } - new Vector3(site.Range(0.02f, 0.3f), 0, site.Range(0.02f, 0.24f));
            var paint = site.Vary(new Paint(Color.Hex(colors[(i + site.Random.Next(2)) % colors.Length]), 0.2f));
            shape.Within(new Vector3(0, (i + 0.5f) * size.Y / layers, 0), new Vector3(0, site.Range(-4, 4), 0), () =>
                shape.Box(Vector3.Zero, plate, paint, 0.015f));
        }
    }

    /// <summary>The landmark in the middle: a great ship's propeller, flat on the sand. It stops only feet.</summary>
    public static void Propeller(Site site)
    {
        var radius = site.Number("radius", 2);
        var shape = site.Shape;
        foreach (var turn in (ReadOnlySpan<int>)[0, 90])
            site.Solid(new(0, 0.45f, 0), new(radius * 1.9f, 0.9f, 1), Site.Metal, new(0, turn, 0));
        shape.Lathe(Bronze, 14, (0.62f, 0), (0.62f, 0.5f), (0.5f, 0.8f), (0.26f, 1), (0.05f, 1.05f));
        const int columns = 6, rows = 5;
        for (var blade = 0; blade < 4; blade++)
        {
            shape.Within(Vector3.Zero, new Vector3(0, blade * 90, 0), () =>
            {
                var net = new Vector3[columns, rows];
                for (var i = 0; i < columns; i++)
                {
                    var t = i / (columns - 1f);
                    var half = 0.28f + 0.42f * MathF.Sin(MathF.PI * Math.Min(t * 0.86f + 0.1f, 1));
                    for (var j = 0; j < rows; j++)
                    {
                        var across = j * 2f / (rows - 1) - 1;
                        net[i, j] = new(0.45f + t * (radius - 0.45f), 0.42f + across * (0.34f - 0.14f * t), -across * half - 0.14f * t);
                    }
                }
                shape.Sheet(net, Bronze, Bronze.Dark(0.8f), 0.08f);
            });
        }
    }

    /// <summary>
    /// A ship that was cut through: its bow points along x, its open end shows the decks. Below 4 m it is only the foot of a bow. It stops
    /// nobody: where it reaches into the arena, it needs a solid.
    /// </summary>
    public static void Wreck(Site site)
    {
        var size = site.Size(28, 9, 8);
        var paint = site.Paint("2F4A58", 0.15f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            HalfHull(site, size, paint, side);
        if (size.Y < 4)
            return;
        Holds(site.Shape, size);
        var shape = site.Shape;
        var deck = size.Y - 0.62f;
        foreach (var at in (ReadOnlySpan<float>)[-0.3f, -0.04f])
        {
            shape.Box(new(at * size.X, deck + 0.25f, 0), new(size.X * 0.15f, 0.6f, size.Z * 0.46f), White.Dark(0.85f), 0.05f);
            shape.Box(new(at * size.X, deck + 0.5f, 0), new(size.X * 0.13f, 0.14f, size.Z * 0.4f), Iron.Dark(0.7f), 0);
        }
        var foot = new Vector3(-size.X * 0.17f, deck, 0);
        var mast = new Paint(Color.Hex("D6A03C"), 0.2f);
        shape.Tube(mast, 0.26f, 0.16f, [foot, foot + new Vector3(0, 6, 0)], 8);
        shape.Tube(mast, 0.14f, 0.09f, [foot + new Vector3(0, 0.9f, 0), foot + new Vector3(5.5f, 4.2f, 1.6f)], 6);
        shape.Box(new(size.X * 0.3f, deck + 0.8f, 0), new(1.2f, 0.9f, 2.2f), site.Vary(Rust), 0.08f);
    }

    /// <summary>One side with its half of the deck: red lead, a white line, then the ship's own colour.</summary>
    private static void HalfHull(Site site, Vector3 size, Paint paint, int side)
    {
        const int stations = 11, rows = 8;
        var shape = site.Shape;
        var net = new Vector3[stations, rows];
        for (var i = 0; i < stations; i++)
        {
            // From the cut to the stem, which leans forward and rises.
            var t = i / (stations - 1f);
            var beam = size.Z / 2 * MathF.Pow(Math.Max(1 - MathF.Pow(t, 2.4f), 0), 0.7f);
            for (var j = 0; j < rows; j++)
            {
                var v = j / (rows - 1f);
                var jag = i == 0 ? (j * 37 % 5 - 2) * 0.35f : 0;
                net[i, j] = new((t - 0.5f + 0.07f * t * t * v) * size.X + jag, size.Y * v * (1 + 0.22f * t * t * v),
                    side * beam * MathF.Pow(v, 0.22f + 0.5f * t));
            }
        }
        for (var i = 0; i + 1 < stations; i++)
        {
            for (var j = 0; j + 1 < rows; j++)
                Quad(net[i, j], net[i, j + 1], net[i + 1, j + 1], net[i + 1, j], Weathered(site, j < 3 ? RedLead : j == 3 ? White : paint));
            Vector3 bulwark = new(0, 0.7f, 0), aft = net[i, rows - 1] - bulwark, fore = net[i + 1, rows - 1] - bulwark;
            Quad(aft, aft with { Z = 0 }, fore with { Z = 0 }, fore, site.Vary(Wood, 0.07f));
        }

        void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Paint color)
        {
            shape.NewGroup();
            if (side < 0)
                shape.Quad(a, b, c, d, color);
            else
                shape.Quad(d, c, b, a, color);
        }
    }

    /// <summary>The open end: dark holds between the decks and their frames.</summary>
    private static void Holds(Sculpt shape, Vector3 size)
    {
        var x = -size.X / 2;
        shape.Box(new(x + 2.2f, size.Y * 0.48f, 0), new(0.3f, size.Y * 0.8f, size.Z * 0.86f), Iron.Dark(0.6f), 0);
        for (var level = 1; level < 4; level++)
            shape.Box(new(x + 0.9f, size.Y * level * 0.235f, 0), new(2.6f, 0.16f, size.Z * (0.66f + 0.08f * level)), Rust, 0);
        foreach (var z in (ReadOnlySpan<float>)[-0.28f, 0, 0.28f])
            shape.Box(new(x + 1, size.Y * 0.46f, z * size.Z), new(2, size.Y * 0.72f, 0.14f), Rust.Dark(0.8f), 0);
    }

    /// <summary>Every fourth plate has rusted.</summary>
    private static Paint Weathered(Site site, Paint paint) => site.Random.Next(4) == 0
        ? paint with { Color = Color.Lerp(paint.Color, Rust.Color, site.Range(0.3f, 0.6f)) }
        : site.Vary(paint, 0.05f);

    /// <summary>Old piles along the tide line, with a rope. Fighters stay behind it, shots fly over.</summary>
    public static void Stakes(Site site)
    {
        var length = site.Number("length", 20);
        var shape = site.Shape;
        site.Solid(new(0, 6, 0), new(length, 12, 0.2f), Site.NeverHit);
        var count = Math.Max((int)(length / 2.5f), 1);
        var knots = Enumerable.Range(0, count + 1)
            .Select(i => new Vector3((i / (float)count - 0.5f) * length, site.Range(0.55f, 0.85f), site.Range(-0.08f, 0.08f))).ToArray();
        foreach (var knot in knots)
        {
            shape.Within(knot with { Y = -0.5f }, Quaternion.Identity, () =>
                shape.Lathe(row => row == 1 ? White : site.Vary(Wood.Dark(0.8f), 0.1f), 7,
                    (0.15f, 0), (0.15f, knot.Y + 0.3f), (0.14f, knot.Y + 0.46f), (0.1f, knot.Y + 0.5f)));
        }
        for (var i = 0; i < count; i++)
        {
            var sag = (knots[i] + knots[i + 1]) / 2 - new Vector3(0, 0.24f, 0);
            shape.Tube(new(Color.Hex("C9AE7C"), 0.03f), 0.035f, 0.035f, [knots[i], sag, knots[i + 1]], 4);
        }
    }

    /// <summary>A mound of sand with grass on it.</summary>
    public static void Dune(Site site)
    {
        var size = site.Size(9, 6, 1.4f);
        var paint = site.Paint("A59A7A", 0.02f);
        var shape = site.Shape;
        shape.Within(Matrix4x4.CreateScale(size.X / 2, size.Y, size.Z / 2), () =>
            shape.Lathe(row => site.Vary(paint, 0.02f), 14, (1, 0), (0.86f, 0.2f), (0.66f, 0.56f), (0.4f, 0.85f), (0.08f, 1)));
        for (var tuft = 0; tuft < (int)(size.X * size.Z / 5); tuft++)
        {
            var (sin, cos) = MathF.SinCos(site.Range(0, MathF.Tau));
            var away = site.Range(0.1f, 0.8f);
            var at = new Vector3(sin * away * size.X / 2, size.Y * (1 - away * away) - 0.1f, cos * away * size.Z / 2);
            var grass = site.Vary(new Paint(Color.Hex("7C8F52"), 0), 0.15f);
            for (var blade = 0; blade < 9; blade++)
            {
                var tip = new Vector3(0, site.Range(0.25f, 0.5f), site.Range(0.3f, 0.75f));
                shape.Within(at, new Vector3(0, blade * 40 + site.Range(0, 25), 0), () =>
                {
                    shape.NewGroup();
                    shape.Triangle(new(-0.1f, 0.05f, 0), tip, new(0.1f, 0.05f, 0), grass);
                });
            }
        }
    }

    /// <summary>A palm: from above, a star of leaves.</summary>
    public static void Palm(Site site)
    {
        var height = site.Number("height", 5);
        var shape = site.Shape;
        var lean = new Vector3(site.Range(-0.9f, 0.9f), 0, site.Range(-0.9f, 0.9f));
        var crown = new Vector3(0, height, 0) + lean;
        var bend = new Vector3(0, height * 0.5f, 0) + lean * 0.3f;
        shape.Tube(new Paint(Color.Hex("8C7358"), 0.03f), 0.2f, 0.12f, [Vector3.Zero, bend, crown], 7);
        const int leaves = 9, pieces = 4;
        for (var leaf = 0; leaf < leaves; leaf++)
        {
            var paint = site.Vary(new Paint(Color.Hex(leaf % 2 == 0 ? "5F8A45" : "74994A"), 0.05f), 0.08f);
            var length = site.Range(1.9f, 2.5f);
            shape.Within(crown, new Vector3(0, leaf * 360f / leaves + site.Range(-8, 8), 0), () =>
            {
                var net = new Vector3[3, pieces + 1];
                for (var j = 0; j <= pieces; j++)
                {
                    float t = (float)j / pieces, half = 0.34f * MathF.Sin(MathF.PI * (0.12f + t * 0.84f));
                    for (var i = 0; i < 3; i++)
                        net[i, j] = new((i - 1) * half, 0.25f + t * 0.5f - t * t * 1.3f - (i == 1 ? 0 : 0.12f), t * length);
                }
                shape.Sheet(net, paint, paint.Dark(0.8f), 0.015f);
            });
        }
    }
}
