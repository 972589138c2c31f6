namespace Packer.Maps;

// Town houses.
internal static partial class Buildings
{
    private static readonly string[] Shutters = ["3E7C78", "7A9A5B", "B5533C", "4F6E8C", "E0C9A0", "8A5A3C"];

    /// <summary>
    /// A town house with windows in rows, a tiled roof and a door. Solid up to its full height and beyond. With "lit=yes" it is evening.
    /// </summary>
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
        Roof(site, size, site.Number("roof", 1.5f), site.Text("roofing", "A35C42"));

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
                site.Shape.Panel(new(side * (size.X / 2 - width / 2 + 0.02f), row * 0.62f + 0.95f, size.Z / 2),
                    new(width, 0.56f, 0.07f), site.Vary(Stone));
        }
    }

    /// <summary>Two slopes of tiles, falling to the front and the back, with gables at the sides.</summary>
    private static void Roof(Site site, Vector3 size, float height, string tile)
    {
        const float over = 0.35f;
        var paint = new Paint(Color.Hex(tile), 0.1f);
        var half = size.Z / 2 + over;
        var slope = MathF.Sqrt(half * half + height * height);
        var pitch = MathF.Atan2(height, half) * Mathx.Rad2Deg;
        var shape = site.Shape;
        // The gables stay a little inside.
        shape.Within(new Vector3(0, size.Y, 0), Quaternion.Identity, () =>
            shape.Slab(site.Vary(Stone, 0.02f), size.X - 0.1f, 0.02f, (-size.Z / 2, -0.05f),
                (0, height * (size.Z / 2 / half) - 0.05f), (size.Z / 2, -0.05f)));
        foreach (var side in (ReadOnlySpan<int>)[0, 180])
        {
            shape.Within(new Vector3(0, size.Y + height, 0), Mathx.Euler(0, side, 0) * Mathx.Euler(pitch, 0, 0), () =>
                Tiles(site, new(size.X + 0.3f, slope), paint));
        }
        shape.Box(new(0, size.Y + height + 0.06f, 0), new(size.X + 0.36f, 0.16f, 0.3f), site.Vary(paint.Dark(0.9f)), 0);
    }

    /// <summary>A house so far below that the camera sees nothing but its roof.</summary>
    public static void Rooftop(Site site)
    {
        var size = site.Size(6.6f, 5, 0);
        var height = site.Number("roof", 1.5f);
        var tile = site.Paint("A35C42", 0, "roofing");
        var half = size.Z / 2 + 0.35f;
        var pitch = MathF.Atan2(height, half) * Mathx.Rad2Deg;
        foreach (var side in (ReadOnlySpan<int>)[0, 180])
        {
            if (site.Faces(side))
                site.Shape.Within(new Vector3(0, size.Y + height, 0), Mathx.Euler(0, side, 0) * Mathx.Euler(pitch, 0, 0), () =>
                    Tiles(site, new(size.X + 0.3f, MathF.Sqrt(half * half + height * height)), tile));
        }
        site.Shape.Box(new(site.Range(-0.3f, 0.3f) * size.X, size.Y + height, 0.4f), new(0.56f, 1.5f, 0.56f), site.Paint("E2D8C8", 0), 0);
    }

    /// <summary>Courses of tiles on a slope that falls along z, each lying on the next lower one.</summary>
    private static void Tiles(Site site, Vector2 size, Paint paint)
    {
        const float thick = 0.07f;
        var rows = Math.Max((int)MathF.Round(size.Y / 0.6f), 2);
        var columns = Math.Max((int)(size.X / 0.9f), 1);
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
        shape.Face(at + new Vector3(0, 0, 0.045f), size.X, size.Y, site.Has("lit") && site.Random.Next(3) > 0 ? LitGlass : Glass);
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
}
