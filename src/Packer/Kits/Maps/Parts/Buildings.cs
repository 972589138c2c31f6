namespace Packer;

/// <summary>Houses, halls and walls. Their fronts look along z.</summary>
internal static class Buildings
{
    private static readonly Paint Stone = new(Color.Hex("CDBFA6"), 0.1f), DarkStone = new(Color.Hex("A79A86"), 0.1f),
        Glass = new(Color.Hex("35586B"), 0.9f), Wood = new(Color.Hex("8A6242"), 0.1f), Iron = new(Color.Hex("3E4347"), 0.5f), Tile = new(Color.Hex("C4683F"), 0.12f);

    private static readonly string[] Shutters = ["3E7C78", "7A9A5B", "B5533C", "4F6E8C", "E0C9A0", "8A5A3C"];

    /// <summary>A town house with windows in rows, a tiled roof and a door. Solid up to its full height and beyond.</summary>
    public static void House(Site site)
    {
        var size = site.Size(6, 4, 6.5f);
        var wall = site.Paint("E2B98A", 0.05f);
        var shutters = site.Paint(site.Pick<string>(Shutters), 0.12f, "shutters");
        var shape = site.Shape;
        site.Solid(new(0, 6, 0), new(size.X, 12, size.Z));

        shape.Box(new(0, size.Y / 2, 0), size, wall, 0);
        shape.Box(new(0, 0.3f, 0.02f), new(size.X + 0.05f, 0.6f, size.Z + 0.05f), site.Vary(DarkStone), 0);
        var storeys = Math.Max((int)(size.Y / 2.7f), 1);
        var storey = (size.Y - 0.25f) / storeys;
        for (var i = 1; i < storeys; i++)
            shape.Panel(new(0, i * storey, size.Z / 2 + 0.02f), new(size.X + 0.04f, 0.14f, 0.1f), Stone);
        Quoins(site, size);
        Roof(site, size, site.Number("roof", 1.5f));

        var front = size.Z / 2;
        var columns = Math.Max((int)MathF.Round((size.X - 0.6f) / 1.9f), 1);
        var door = (int)site.Number("door", columns / 2);
        for (var column = 0; column < columns; column++)
        {
            var x = (column + 0.5f - columns / 2f) * (size.X - 0.8f) / columns;
            for (var i = 0; i < storeys; i++)
            {
                if (i == 0 && column == door)
                    Door(site, new(x, 0, front), shutters);
                else if (i > 0 && column == door && site.Random.Next(3) > 0)
                    Balcony(site, new(x, i * storey + 0.12f, front), shutters);
                else
                    Window(site, new(x, i * storey + (i == 0 ? 1.55f : 1.35f), front), new(0.85f, i == 0 ? 1.05f : 1.3f), shutters);
            }
        }
        if (site.Random.Next(3) > 0)
        {
            var x = site.Range(-0.3f, 0.3f) * size.X;
            shape.Box(new(x, size.Y + 1.1f, -size.Z * 0.2f), new(0.5f, 1.7f, 0.5f), site.Vary(wall, 0.1f), 0);
            shape.Box(new(x, size.Y + 2, -size.Z * 0.2f), new(0.66f, 0.14f, 0.66f), DarkStone, 0);
        }
    }

    private static void Quoins(Site site, Vector3 size)
    {
        for (var row = 0; row * 0.62f + 0.95f < size.Y - 0.25f; row++)
        {
            var width = row % 2 == 0 ? 0.46f : 0.3f;
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                site.Shape.Panel(new(side * (size.X / 2 - width / 2 + 0.02f), row * 0.62f + 0.95f, size.Z / 2), new(width, 0.56f, 0.07f), site.Vary(Stone));
        }
    }

    /// <summary>Two slopes of tiles, falling to the front and the back, with gables at the sides.</summary>
    private static void Roof(Site site, Vector3 size, float height, string tile = "C4683F", float over = 0.45f)
    {
        var paint = new Paint(Color.Hex(tile), 0.1f);
        var half = size.Z / 2 + over;
        var slope = MathF.Sqrt(half * half + height * height);
        var pitch = MathF.Atan2(height, half) * Mathx.Rad2Deg;
        var shape = site.Shape;
        // The gables stay a little inside.
        shape.Within(new Vector3(0, size.Y, 0), Quaternion.Identity, () =>
            shape.Slab(site.Vary(Stone, 0.02f), size.X - 0.1f, 0.02f, (-size.Z / 2, -0.05f), (0, height * (size.Z / 2 / half) - 0.05f), (size.Z / 2, -0.05f)));
        foreach (var side in (ReadOnlySpan<int>)[0, 180])
        {
            shape.Within(new Vector3(0, size.Y + height, 0), Mathx.Euler(0, side, 0) * Mathx.Euler(pitch, 0, 0), () =>
                Tiles(site, new(size.X + 0.3f, slope), paint));
        }
        shape.Box(new(0, size.Y + height + 0.06f, 0), new(size.X + 0.36f, 0.16f, 0.3f), site.Vary(paint.Dark(0.9f)), 0);
    }

    /// <summary>Courses of tiles on a slope that falls along z, each lying on the next lower one.</summary>
    private static void Tiles(Site site, Vector2 size, Paint paint)
    {
        const float thick = 0.07f;
        var rows = Math.Max((int)MathF.Round(size.Y / 0.6f), 2);
        var columns = Math.Max((int)(size.X / 1.6f), 1);
        site.Shape.NewGroup();
        for (var row = 0; row < rows; row++)
        {
            float from = row * size.Y / rows, to = (row + 1) * size.Y / rows;
            for (var column = 0; column < columns; column++)
            {
                var tint = site.Vary(paint, 0.08f);
                float left = (column / (float)columns - 0.5f) * size.X, right = ((column + 1f) / columns - 0.5f) * size.X;
                site.Shape.Quad(new(left, 0, from), new(left, thick, to), new(right, thick, to), new(right, 0, from), tint);
                site.Shape.Quad(new(right, 0, to), new(right, thick, to), new(left, thick, to), new(left, 0, to), tint.Dark(0.8f));
            }
        }
        // Below the eaves and at the sides.
        site.Shape.NewGroup();
        float x = size.X / 2, under = -0.12f;
        site.Shape.Quad(new(x, under, 0), new(x, under, size.Y), new(-x, under, size.Y), new(-x, under, 0), Wood);
        site.Shape.Quad(new(x, under, size.Y), new(x, 0, size.Y), new(-x, 0, size.Y), new(-x, under, size.Y), Wood);
        site.Shape.Quad(new(-x, under, size.Y), new(-x, thick, size.Y), new(-x, 0, 0), new(-x, under, 0), paint.Dark(0.85f));
        site.Shape.Quad(new(x, under, 0), new(x, 0, 0), new(x, thick, size.Y), new(x, under, size.Y), paint.Dark(0.85f));
    }

    private static void Window(Site site, Vector3 at, Vector2 size, Paint shutters)
    {
        var shape = site.Shape;
        shape.Panel(at + new Vector3(0, 0, 0.01f), new(size.X + 0.22f, size.Y + 0.22f, 0.06f), Stone);
        shape.Face(at + new Vector3(0, 0, 0.045f), size.X, size.Y, Glass);
        shape.Face(at + new Vector3(0, 0, 0.055f), 0.06f, size.Y, Stone);
        shape.Face(at + new Vector3(0, size.Y * 0.12f, 0.055f), size.X, 0.05f, Stone);
        shape.Panel(at + new Vector3(0, -size.Y / 2 - 0.12f, 0.09f), new(size.X + 0.34f, 0.1f, 0.18f), Stone);
        if (site.Random.Next(6) == 0)
            return;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var x = side * (size.X * 0.75f + 0.12f);
            shape.Panel(at + new Vector3(x, 0, 0.035f), new(size.X / 2, size.Y + 0.1f, 0.05f), shutters);
            for (var slat = -1; slat <= 1; slat++)
                shape.Face(at + new Vector3(x, slat * size.Y * 0.29f, 0.065f), size.X / 2 - 0.1f, size.Y * 0.2f, shutters.Dark(0.84f));
        }
        if (site.Random.Next(3) == 0)
            Flowers(site, at + new Vector3(0, -size.Y / 2 + 0.02f, 0.2f), size.X);
    }

    private static void Flowers(Site site, Vector3 at, float width)
    {
        site.Shape.Panel(at, new(width, 0.18f, 0.2f), Tile);
        var bloom = site.Pick("E87C8C", "F2C14E", "F4EFE6", "D96A9B");
        for (var i = 0; i < 5; i++)
        {
            var place = at + new Vector3((i - 2) * width / 5, 0.15f + site.Range(0, 0.06f), site.Range(-0.02f, 0.04f));
            site.Shape.Box(place, new(0.21f, 0.17f, 0.2f), new(Color.Hex(i % 2 == 0 ? "5E8C4A" : bloom), 0.05f), 0, 0.5f);
        }
    }

    private static void Door(Site site, Vector3 at, Paint paint)
    {
        var shape = site.Shape;
        shape.Box(at + new Vector3(0, 1.2f, 0), new(1.5f, 2.4f, 0.12f), Stone, 0.03f);
        shape.Panel(at + new Vector3(0, 1.1f, 0.04f), new(1.1f, 2.2f, 0.08f), paint.Dark(0.9f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            shape.Panel(at + new Vector3(side * 0.27f, 1.55f, 0.09f), new(0.38f, 0.9f, 0.03f), paint);
            shape.Panel(at + new Vector3(side * 0.27f, 0.55f, 0.09f), new(0.38f, 0.75f, 0.03f), paint);
        }
        shape.Ball(at + new Vector3(0.07f, 1.05f, 0.12f), new(0.035f), Paint.Metal("D8B25A"), 6, 4);
        shape.Box(at + new Vector3(0, 2.5f, 0.06f), new(1.7f, 0.14f, 0.24f), Stone, 0.03f);
    }

    private static void Balcony(Site site, Vector3 at, Paint paint)
    {
        var shape = site.Shape;
        shape.Panel(at + new Vector3(0, 1.05f, 0.01f), new(1.2f, 2.1f, 0.06f), Stone);
        shape.Face(at + new Vector3(0, 1, 0.045f), 0.9f, 1.95f, Glass);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            shape.Panel(at + new Vector3(side * 0.75f, 1, 0.035f), new(0.45f, 1.95f, 0.05f), paint);
        shape.Box(at + new Vector3(0, -0.02f, 0.4f), new(2, 0.14f, 0.85f), Stone, 0.03f);
        shape.Box(at + new Vector3(0, 0.85f, 0.78f), new(1.95f, 0.06f, 0.06f), Iron, 0);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            shape.Box(at + new Vector3(side * 0.95f, 0.85f, 0.4f), new(0.06f, 0.06f, 0.8f), Iron, 0);
        for (var i = 0; i <= 10; i++)
            shape.Panel(at + new Vector3(-0.95f + i * 0.19f, 0.45f, 0.78f), new(0.03f, 0.8f, 0.03f), Iron, hasEnds: false);
        Flowers(site, at + new Vector3(0, 0.2f, 0.62f), 1.2f);
    }

    /// <summary>A harbour hall: boards on a stone foot, a sliding gate on either long side, a low tin roof.</summary>
    public static void Warehouse(Site site)
    {
        var size = site.Size(9, 5, 5);
        var wall = site.Paint("CE9440", 0.12f);
        var shape = site.Shape;
        site.Block(size);
        const float foot = 0.55f;
        var top = size.Y - 0.75f;
        shape.Box(new(0, top / 2, 0), new(size.X - 0.16f, top, size.Z - 0.16f), wall.Dark(0.93f), 0.02f);
        shape.Box(new(0, foot / 2, 0), new(size.X, foot, size.Z), DarkStone, 0.05f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Boards(site, wall, size.X - 0.5f, foot, top, Matrix4x4.CreateTranslation(0, 0, size.Z / 2 - 0.06f) * Matrix4x4.CreateRotationY(side > 0 ? 0 : MathF.PI));
            Boards(site, wall, size.Z - 0.5f, foot, top, Matrix4x4.CreateTranslation(0, 0, size.X / 2 - 0.06f) * Matrix4x4.CreateRotationY(side * MathF.PI / 2));
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
                shape.Box(new(side * (size.X / 2 - 0.12f), (foot + top) / 2, end * (size.Z / 2 - 0.12f)), new(0.3f, top - foot, 0.3f), wall.Dark(0.72f), 0.03f);
            shape.Within(Vector3.Zero, new Vector3(0, side > 0 ? 0 : 180, 0), () => Gate(site, size, wall));
        }
        shape.Box(new(0, top + 0.02f, 0), new(size.X + 0.1f, 0.18f, size.Z + 0.1f), wall.Dark(0.65f), 0.03f);
        Roof(site, new(size.X, top + 0.1f, size.Z), 1.15f, site.Text("roofing", "8D9A97"), 0.35f);
    }

    private static void Boards(Site site, Paint paint, float length, float from, float to, Matrix4x4 place)
    {
        var count = (int)(length / 0.55f);
        site.Shape.Within(place, () =>
        {
            for (var i = 0; i < count; i++)
                site.Shape.Panel(new((i + 0.5f - count / 2f) * length / count, (from + to) / 2, 0), new(length / count - 0.035f, to - from, 0.05f), site.Vary(paint, 0.045f), hasEnds: false);
        });
    }

    private static void Gate(Site site, Vector3 size, Paint wall)
    {
        var shape = site.Shape;
        var z = size.Z / 2 - 0.02f;
        var paint = site.Paint("E6DCC6", 0.1f, "gate");
        const float width = 1.5f, height = 2.7f;
        shape.Box(new(0, height + 0.2f, z), new(width * 4.2f, 0.14f, 0.1f), Iron, 0.02f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var x = side * width * 0.52f;
            shape.Panel(new(x, height / 2 + 0.06f, z), new(width, height, 0.07f), wall.Dark(0.6f));
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
            {
                shape.Panel(new(x + end * (width / 2 - 0.08f), height / 2 + 0.06f, z + 0.03f), new(0.16f, height, 0.06f), paint);
                shape.Panel(new(x, height / 2 + 0.06f + end * (height / 2 - 0.08f), z + 0.03f), new(width, 0.16f, 0.06f), paint);
            }
            shape.Panel(new(x, height / 2 + 0.06f, z + 0.03f), new(width, 0.14f, 0.055f), paint);
            shape.Within(new Vector3(x, height * 0.27f + 0.06f, z + 0.025f), new Vector3(0, 0, side * 38), () =>
                shape.Panel(Vector3.Zero, new(width * 1.12f, 0.12f, 0.05f), paint));
            // High windows beside the gate.
            for (var i = 0; i < 2; i++)
            {
                var at = new Vector3(side * (size.X / 2 - 0.9f - i * 1.1f), size.Y - 1.75f, z + 0.01f);
                shape.Panel(at, new(0.85f, 0.6f, 0.06f), wall.Dark(0.6f));
                shape.Panel(at + new Vector3(0, 0, 0.025f), new(0.68f, 0.44f, 0.04f), Glass);
                shape.Panel(at + new Vector3(0, 0, 0.04f), new(0.05f, 0.44f, 0.04f), wall.Dark(0.6f));
            }
        }
    }

    /// <summary>A free wall of plastered stone with a tiled top.</summary>
    public static void Wall(Site site)
    {
        var size = site.Size(1, 4.5f, 3);
        var paint = site.Paint("E3C79C", 0.05f);
        var shape = site.Shape;
        site.Block(size);
        var along = size.Z > size.X;
        shape.Box(new(0, size.Y / 2 - 0.1f, 0), size - new Vector3(along ? 0.2f : 0.06f, 0.2f, along ? 0.06f : 0.2f), paint, 0.05f);
        if (size.Y < 1.6f)
        {
            shape.Box(new(0, size.Y - 0.07f, 0), new(size.X + 0.08f, 0.14f, size.Z + 0.08f), site.Vary(Stone), 0.04f);
            shape.Box(new(0, 0.12f, 0), new(size.X + 0.04f, 0.24f, size.Z + 0.04f), DarkStone, 0.03f);
            return;
        }
        shape.Box(new(0, 0.3f, 0), size with { Y = 0.6f } - new Vector3(along ? 0 : 0.04f, 0, along ? 0.04f : 0), DarkStone, 0.05f);
        foreach (var end in (ReadOnlySpan<int>)[-1, 1])
        {
            var at = along ? new Vector3(0, size.Y / 2 + 0.06f, end * (size.Z / 2 - 0.3f)) : new(end * (size.X / 2 - 0.3f), size.Y / 2 + 0.06f, 0);
            shape.Box(at, new(along ? size.X + 0.06f : 0.62f, size.Y + 0.12f, along ? 0.62f : size.Z + 0.06f), site.Vary(Stone), 0.05f);
        }
        if (site.Has("band"))
            shape.Box(new(0, 1.05f, 0), new Vector3(size.X, 0.9f, size.Z) - new Vector3(along ? 0.15f : 0.1f, 0, along ? 0.1f : 0.15f), site.Paint("3F8C88", 0.1f, "band"), 0);
        var count = (int)((along ? size.Z : size.X) / 0.5f);
        for (var i = 0; i < count; i++)
        {
            var way = (i + 0.5f) / count - 0.5f;
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                var at = along ? new Vector3(side * size.X * 0.26f, size.Y + 0.04f, way * size.Z) : new(way * size.X, size.Y + 0.04f, side * size.Z * 0.26f);
                shape.Within(at, along ? new Vector3(0, 0, -side * 22) : new Vector3(side * 22, 0, 0), () =>
                    shape.Box(Vector3.Zero, along ? new(size.X * 0.62f, 0.09f, size.Z / count) : new(size.X / count, 0.09f, size.Z * 0.62f), site.Vary(Tile, 0.08f), 0));
            }
        }
    }

    /// <summary>A round arch between two posts; the opening stays free.</summary>
    public static void Arch(Site site)
    {
        var size = site.Size(5, 0.8f, 4);
        var shape = site.Shape;
        var radius = size.X / 2;
        var rise = size.Y - 0.9f;
        const int stones = 11;
        for (var i = 0; i < stones; i++)
        {
            // A flat arch: an ellipse as wide as the gap.
            var angle = MathF.PI * (i + 0.5f) / stones;
            var at = new Vector3(-MathF.Cos(angle) * radius, rise + MathF.Sin(angle) * 0.9f, 0);
            var tilt = MathF.Atan2(MathF.Cos(angle) * 0.9f, MathF.Sin(angle) * radius) * Mathx.Rad2Deg;
            shape.Within(at, new Vector3(0, 0, tilt), () =>
                shape.Box(Vector3.Zero, new(MathF.PI * radius / stones + 0.06f, i == stones / 2 ? 0.62f : 0.5f, size.Z * (i == stones / 2 ? 1.1f : 1)), site.Vary(Stone), 0.03f));
        }
    }

    /// <summary>The market's clock: a slim tower with a face on each side.</summary>
    public static void ClockTower(Site site)
    {
        var size = site.Size(2.4f, 2.4f, 7);
        var paint = site.Paint("E7D3AE", 0.06f);
        var shape = site.Shape;
        site.Block(size);
        shape.Box(new(0, 0.45f, 0), new(size.X, 0.9f, size.Z), DarkStone, 0.08f);
        shape.Box(new(0, size.Y / 2, 0), new(size.X - 0.35f, size.Y, size.Z - 0.35f), paint, 0.06f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
                shape.Box(new(side * (size.X / 2 - 0.22f), size.Y / 2 + 0.3f, end * (size.Z / 2 - 0.22f)), new(0.36f, size.Y - 0.6f, 0.36f), Stone, 0.04f);
        }
        foreach (var y in (ReadOnlySpan<float>)[2.9f, 4.6f, size.Y])
            shape.Box(new(0, y, 0), new(size.X + 0.12f, 0.22f, size.Z + 0.12f), Stone, 0.05f);
        for (var turn = 0; turn < 4; turn++)
        {
            shape.Within(Vector3.Zero, new Vector3(0, turn * 90, 0), () =>
            {
                var z = size.Z / 2 - 0.16f;
                shape.Within(new Vector3(0, 5.8f, z), new Vector3(90, 0, 0), () =>
                {
                    shape.Lathe(Paint.Metal("B98B3C"), 20, (0.82f, 0), (0.82f, 0.1f), (0.74f, 0.13f));
                    shape.Lathe(new Paint(Color.Hex("F6EFDD"), 0.3f), 20, (0.72f, 0), (0.72f, 0.14f));
                });
                Hand(0.5f, 60);
                Hand(0.34f, -55);
                shape.Box(new(0, 3.75f, z + 0.02f), new(0.62f, 1.1f, 0.08f), Stone, 0.02f);
                shape.Box(new(0, 3.75f, z + 0.05f), new(0.42f, 0.9f, 0.06f), Glass, 0);
                shape.Box(new(0, 1.9f, z), new(0.9f, 1.2f, 0.08f), site.Paint("3E7C78", 0.1f, "panel"), 0.03f);

                void Hand(float length, float angle) => shape.Within(new Vector3(0, 5.8f, z + 0.16f), new Vector3(0, 0, angle), () =>
                    shape.Box(new(0, length / 2 - 0.05f, 0), new(0.07f, length, 0.02f), Iron, 0));
            });
        }
        shape.Lathe(_ => site.Vary(Tile), 4, (size.X * 0.78f, size.Y + 0.1f), (size.X * 0.8f, size.Y + 0.2f), (size.X * 0.4f, size.Y + 1.1f), (0.06f, size.Y + 2.1f));
        shape.Tube(Iron, 0.03f, 0.03f, [new(0, size.Y + 2, 0), new(0, size.Y + 2.9f, 0)], 5);
        shape.Box(new(0.2f, size.Y + 2.65f, 0), new(0.5f, 0.22f, 0.03f), Paint.Metal("C99A45"), 0);
    }

    /// <summary>Steps that rise to the back.</summary>
    public static void Stairs(Site site)
    {
        var size = site.Size(3, 3, 1.5f);
        var steps = Math.Max((int)MathF.Ceiling(size.Y / 0.2f), 1);
        for (var i = 0; i < steps; i++)
        {
            var depth = size.Z * (steps - i) / steps;
            var box = new Vector3(size.X, size.Y / steps, depth);
            var at = new Vector3(0, size.Y * (i + 0.5f) / steps, -(size.Z - depth) / 2);
            site.Shape.Box(at, box, site.Vary(Stone, 0.03f), 0.03f);
            site.Solid(at, box);
        }
    }

    /// <summary>The stepped side of a dock. Steps as high as a table, each set back; nobody climbs them.</summary>
    public static void Terrace(Site site)
    {
        var size = site.Size(44, 4, 5);
        var steps = Math.Max((int)MathF.Round(size.Y / 1.25f), 1);
        var paint = site.Paint("B9AB94", 0.12f);
        site.Solid(new(0, 7, -0.1f), new(size.X, 14, 0.2f), Packer.Site.NeverHit);
        for (var step = 0; step < steps; step++)
        {
            float high = size.Y / steps, back = step * size.Z / steps;
            site.Solid(new(0, high * (step + 0.5f), -(back + size.Z) / 2), new(size.X, high, size.Z - back));
            var blocks = Math.Max((int)(size.X / 2.4f), 1);
            for (var i = 0; i < blocks; i++)
            {
                var shift = (step % 2) * 0.5f;
                float from = Math.Max((i - shift) / blocks, 0), to = i == blocks - 1 ? 1 : (i + 1 - shift) / blocks;
                site.Shape.Box(new(((from + to) / 2 - 0.5f) * size.X, high * (step + 0.5f), -back - size.Z / steps / 2 - 0.1f), new((to - from) * size.X - 0.02f, high, size.Z / steps + 0.2f), site.Vary(paint, 0.05f), 0.05f);
            }
        }
    }

    /// <summary>A slope that rises to the back.</summary>
    public static void Ramp(Site site)
    {
        var size = site.Size(3, 4, 1.2f);
        site.Shape.Slab(site.Paint("CDBFA6"), size.X, 0.03f, (-size.Z / 2, 0), (-size.Z / 2, size.Y), (size.Z / 2, 0.02f), (size.Z / 2, 0));
        var angle = MathF.Atan2(size.Y, size.Z);
        const float thick = 0.4f;
        // Its upper side is the slope.
        var center = new Vector3(0, size.Y / 2 - MathF.Cos(angle) * thick / 2, -MathF.Sin(angle) * thick / 2);
        site.Solid(center, new(size.X, thick, MathF.Sqrt(size.Y * size.Y + size.Z * size.Z)), euler: new(angle * Mathx.Rad2Deg, 0, 0));
    }

    public static void Pillar(Site site)
    {
        var size = site.Size(0.7f, 0.7f, 3);
        var paint = site.Paint("DCCBAA");
        site.Block(size);
        site.Shape.Box(new(0, 0.15f, 0), new(size.X, 0.3f, size.Z), DarkStone, 0.04f);
        site.Shape.Lathe(paint, 12, (size.X * 0.42f, 0.2f), (size.X * 0.36f, size.Y - 0.3f), (size.X * 0.45f, size.Y - 0.2f));
        site.Shape.Box(new(0, size.Y - 0.12f, 0), new(size.X, 0.24f, size.Z), Stone, 0.04f);
    }
}
