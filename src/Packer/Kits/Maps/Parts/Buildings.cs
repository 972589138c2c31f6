namespace Packer.Maps;

/// <summary>Houses, halls and walls. Their fronts look along z.</summary>
internal static partial class Buildings
{
    private static readonly Paint Stone = new(Color.Hex("B5A993"), 0.1f), DarkStone = new(Color.Hex("877E70"), 0.1f),
        Glass = new(Color.Hex("35586B"), 0.9f), Wood = new(Color.Hex("8A6242"), 0.1f),
            Iron = new(Color.Hex("3E4347"), 0.5f), Tile = new(Color.Hex("A35C42"), 0.12f);

    /// <summary>A free wall of plastered stone with a tiled top.</summary>
    public static void Wall(Site site)
    {
        var size = site.Size(1, 4.5f, 1.9f);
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
            var at = along
                ? new Vector3(0, size.Y / 2 - 0.04f, end * (size.Z / 2 - 0.3f))
                : new(end * (size.X / 2 - 0.3f), size.Y / 2 - 0.04f, 0);
            shape.Box(at, new(along ? size.X + 0.06f : 0.62f, size.Y - 0.08f, along ? 0.62f : size.Z + 0.06f), site.Vary(Stone), 0.05f);
        }
        if (site.Has("band"))
            shape.Box(new(0, 1.05f, 0), new Vector3(size.X, 0.9f, size.Z) - new Vector3(along ? 0.15f : 0.1f, 0, along ? 0.1f : 0.15f),
                site.Paint("3F8C88", 0.1f, "band"), 0);
        var count = (int)((along ? size.Z : size.X) / 0.38f);
        for (var i = 0; i < count; i++)
        {
            var way = (i + 0.5f) / count - 0.5f;
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                var at = along
                    ? new Vector3(side * size.X * 0.26f, size.Y + 0.04f, way * size.Z)
                    : new(way * size.X, size.Y + 0.04f, side * size.Z * 0.26f);
                shape.Within(at, along ? new Vector3(0, 0, -side * 22) : new Vector3(side * 22, 0, 0), () =>
                    shape.Box(Vector3.Zero, along ? new(size.X * 0.62f, 0.09f,
                        size.Z / count - 0.03f) : new(size.X / count - 0.03f, 0.09f, size.Z * 0.62f), site.Vary(Tile, 0.12f), 0));
            }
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
                shape.Box(new(side * (size.X / 2 - 0.22f), size.Y / 2 + 0.3f, end * (size.Z / 2 - 0.22f)),
                    new(0.36f, size.Y - 0.6f, 0.36f), Stone, 0.04f);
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
        shape.Lathe(_ => site.Vary(Tile), 4, (size.X * 0.78f, size.Y + 0.1f),
            (size.X * 0.8f, size.Y + 0.2f), (size.X * 0.4f, size.Y + 1.1f), (0.06f, size.Y + 2.1f));
        shape.Tube(Iron, 0.03f, 0.03f, [new(0, size.Y + 2, 0), new(0, size.Y + 2.9f, 0)], 5);
        shape.Box(new(0.2f, size.Y + 2.65f, 0), new(0.5f, 0.22f, 0.03f), Paint.Metal("C99A45"), 0);
    }

    /// <summary>The stepped side of a dock. The steps are table-high and not walkable.</summary>
    public static void Terrace(Site site)
    {
        var size = site.Size(44, 4, 5);
        var steps = Math.Max((int)MathF.Round(size.Y), 1);
        var paint = site.Paint("B9AB94", 0.12f);
        site.Solid(new(0, 7, -0.1f), new(size.X, 14, 0.2f), Packer.Maps.Site.NeverHit);
        for (var step = 0; step < steps; step++)
        {
            float high = size.Y / steps, back = step * size.Z / steps;
            site.Solid(new(0, high * (step + 0.5f), -(back + size.Z) / 2), new(size.X, high, size.Z - back));
            var blocks = Math.Max((int)(size.X / 2.4f), 1);
            for (var i = 0; i < blocks; i++)
            {
                var shift = (step % 2) * 0.5f;
                float from = Math.Max((i - shift) / blocks, 0), to = i == blocks - 1 ? 1 : (i + 1 - shift) / blocks;
                site.Shape.Box(new(((from + to) / 2 - 0.5f) * size.X, high * (step + 0.5f), -back - size.Z / steps / 2 - 0.1f),
                    new((to - from) * size.X - 0.02f, high, size.Z / steps + 0.2f), site.Vary(paint, 0.05f), 0.05f);
                if (i == 0)
                    continue;
                // The joints are open: without this the sky shows through them. One box for all would count as buried.
                site.Shape.Box(new((from - 0.5f) * size.X, high * (step + 0.5f) - 0.01f, -back - size.Z / steps / 2 - 0.13f),
                    new(0.04f, high - 0.02f, size.Z / steps + 0.2f), paint.Dark(0.5f), 0);
            }
        }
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
