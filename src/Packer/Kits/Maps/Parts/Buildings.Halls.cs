namespace Packer.Maps;

// Harbour sheds. They are low, so that they hide little floor, and the camera sees mostly their roofs.
internal static partial class Buildings
{
    private static readonly Paint Rust = new(Color.Hex("8C5A3A"), 0.05f), Zinc = new(Color.Hex("9BA5A8"), 0.35f);

    /// <summary>Boards on a stone foot, a gate on either long side, a sheet roof. Its height is that of the eaves.</summary>
    public static void Warehouse(Site site)
    {
        var size = site.Size(9, 5, 2.1f);
        var wall = site.Paint("CE9440", 0.12f);
        var shape = site.Shape;
        site.Block(size, tag: Packer.Maps.Site.Board);
        const float foot = 0.35f;
        shape.Box(new(0, size.Y / 2, 0), size - new Vector3(0.16f, 0, 0.16f), wall.Dark(0.8f), 0.02f);
        shape.Box(new(0, foot / 2, 0), size with { Y = foot }, DarkStone, 0.05f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            shape.Within(Vector3.Zero, new Vector3(0, side * 90, 0), () => Boards(site, wall, size.Z - 0.5f, foot, size.Y, size.X / 2));
            shape.Within(Vector3.Zero, new Vector3(0, side > 0 ? 0 : 180, 0), () =>
            {
                Boards(site, wall, size.X - 0.5f, foot, size.Y, size.Z / 2);
                Gate(site, size, wall);
            });
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
            {
                var corner = new Vector3(side * (size.X / 2 - 0.12f), size.Y / 2, end * (size.Z / 2 - 0.12f));
                shape.Box(corner, new(0.28f, size.Y, 0.28f), wall.Dark(0.66f), 0.03f);
            }
        }
        SheetRoof(site, size, wall);
    }

    /// <summary>A fishmonger's booth under a hipped roof of striped cloth.</summary>
    public static void Kiosk(Site site)
    {
        var size = site.Size(2.4f, 2.4f, 1.9f);
        var wall = site.Paint("3F8C88", 0.12f);
        var shape = site.Shape;
        site.Block(size, tag: Packer.Maps.Site.Board);
        shape.Box(new(0, size.Y / 2, 0), size - new Vector3(0.2f, 0, 0.2f), wall, 0.04f);
        shape.Box(new(0, 0.15f, 0), size with { Y = 0.3f }, DarkStone, 0.04f);
        var cloth = site.Paint("C8563E", 0.03f, "cloth");
        for (var turn = 0; turn < 360; turn += 90)
        {
            shape.Within(Vector3.Zero, new Vector3(0, turn, 0), () =>
            {
                var z = size.Z / 2 - 0.1f;
                shape.Panel(new(0, 1.25f, z), new(size.X * 0.66f, 0.66f, 0.06f), wall.Dark(0.55f));
                shape.Panel(new(0, 0.9f, z + 0.04f), new(size.X * 0.74f, 0.07f, 0.16f), Wood);
                const int stripes = 7;
                var eave = size.X / 2 + 0.1f;
                for (var i = 0; i < stripes; i++)
                {
                    var paint = i % 2 == 0 ? cloth : new Paint(Color.Hex("D8CDB6"), 0.03f);
                    var left = new Vector3(eave * (2f * i / stripes - 1), size.Y, eave);
                    var right = left + new Vector3(eave * 2 / stripes, 0, 0);
                    shape.NewGroup();
                    shape.Triangle(right, new(0, size.Y + 0.75f, 0), left, paint);
                    shape.Face((left + right) / 2 - new Vector3(0, 0.09f, 0), right.X - left.X, 0.18f, paint);
                }
            });
        }
        shape.Ball(new(0, size.Y + 0.78f, 0), new(0.13f), Paint.Metal("C99A45"), 8, 5);
    }

    private static void SheetRoof(Site site, Vector3 size, Paint wall)
    {
        const float overhang = 0.12f, riseShare = 0.3f;
        var shape = site.Shape;
        var paint = site.Paint("66787E", 0.2f, "roofing");
        var half = size.Z / 2 + overhang;
        var rise = half * riseShare;
        var slope = new Vector2(size.X + overhang * 2, MathF.Sqrt(half * half + rise * rise));
        shape.Within(new Vector3(0, size.Y, 0), Quaternion.Identity, () =>
            shape.Slab(wall.Dark(0.9f), size.X - 0.1f, 0.02f, (-size.Z / 2, -0.05f), (0, rise - 0.06f), (size.Z / 2, -0.05f)));
        foreach (var side in (ReadOnlySpan<int>)[0, 180])
        {
            var tilt = Mathx.Euler(0, side, 0) * Mathx.Euler(MathF.Atan(riseShare) * Mathx.Rad2Deg, 0, 0);
            shape.Within(new Vector3(0, size.Y + rise, 0), tilt, () => Sheets(site, slope, paint, wall));
        }
        shape.Box(new(0, size.Y + rise + 0.05f, 0), new(slope.X, 0.14f, 0.36f), paint.Dark(0.8f), 0.05f);
        foreach (var along in (ReadOnlySpan<float>)[-0.36f, 0, 0.36f])
        {
            shape.Within(new Vector3(along * size.X, size.Y + rise, 0), Quaternion.Identity, () =>
                shape.Lathe(Zinc, 10, (0.17f, 0), (0.17f, 0.3f), (0.31f, 0.31f), (0.31f, 0.36f), (0.05f, 0.5f)));
        }
    }

    /// <summary>One slope that falls along z: sheets with standing seams, a few of them rusty, two skylights and a gutter.</summary>
    private static void Sheets(Site site, Vector2 slope, Paint paint, Paint trim)
    {
        var shape = site.Shape;
        var columns = (int)MathF.Round(slope.X / 0.62f);
        var width = slope.X / columns;
        for (var column = 0; column < columns; column++)
        {
            var left = column * width - slope.X / 2;
            var joint = slope.Y * (column % 2 == 0 ? 0.42f : 0.6f);
            shape.NewGroup();
            Paving.Flat(shape, left, 0, left + width, joint, 0.03f, Weathered());
            Paving.Flat(shape, left, joint, left + width, slope.Y, 0.03f, Weathered());
            if (column > 0)
                shape.Box(new(left, 0.05f, slope.Y / 2), new(0.07f, 0.06f, slope.Y), paint.Dark(0.84f), 0);
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var at = new Vector3(side * slope.X * 0.2f, 0.07f, slope.Y * 0.48f);
            shape.Box(at, new(width * 2.1f, 0.12f, 1.15f), Zinc, 0.03f);
            foreach (var pane in (ReadOnlySpan<int>)[-1, 1])
                shape.Box(at + new Vector3(pane * width * 0.49f, 0.03f, 0), new(width * 0.86f, 0.1f, 0.95f), Glass, 0);
            shape.Box(new(side * slope.X / 2, 0.01f, slope.Y / 2), new(0.16f, 0.17f, slope.Y), trim, 0.02f);
        }
        shape.Box(new(0, -0.03f, slope.Y - 0.03f), new(slope.X, 0.13f, 0.13f), Iron, 0.02f);

        Paint Weathered() => site.Random.Next(8) == 0
            ? paint with { Color = Color.Lerp(paint.Color, Rust.Color, site.Range(0.2f, 0.45f)) }
            : site.Vary(paint, 0.05f);
    }

    private static void Boards(Site site, Paint paint, float length, float from, float to, float front)
    {
        var count = (int)(length / 0.45f);
        for (var i = 0; i < count; i++)
        {
            var at = new Vector3((i + 0.5f - count / 2f) * length / count, (from + to) / 2, front - 0.06f);
            site.Shape.Panel(at, new(length / count - 0.04f, to - from, 0.05f), site.Vary(paint, 0.06f), hasEnds: false);
        }
    }

    private static void Gate(Site site, Vector3 size, Paint wall)
    {
        const float width = 1.3f, batten = 0.14f;
        var shape = site.Shape;
        var frame = site.Paint("D8CDB6", 0.1f, "gate");
        var height = size.Y - 0.3f;
        var z = size.Z / 2 - 0.02f;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var leaf = new Vector3(side * width * 0.52f, height / 2 + 0.04f, z);
            shape.Panel(leaf, new(width, height, 0.07f), wall.Dark(0.6f));
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
            {
                shape.Panel(leaf + new Vector3(end * (width - batten) / 2, 0, 0.03f), new(batten, height, 0.06f), frame);
                shape.Panel(leaf + new Vector3(0, end * (height - batten) / 2, 0.03f), new(width, batten, 0.06f), frame);
            }
            var diagonal = new Vector2(width - batten, height - batten);
            var slant = side * MathF.Atan2(diagonal.Y, diagonal.X) * Mathx.Rad2Deg;
            shape.Within(leaf + new Vector3(0, 0, 0.025f), new Vector3(0, 0, slant), () =>
                shape.Panel(Vector3.Zero, new(diagonal.Length(), batten * 0.85f, 0.05f), frame));

            var window = new Vector3(side * (size.X / 2 - 1.4f), size.Y * 0.6f, z);
            shape.Panel(window, new(1.3f, 0.7f, 0.06f), frame);
            foreach (var pane in (ReadOnlySpan<int>)[-1, 1])
                shape.Face(window + new Vector3(pane * 0.3f, 0, 0.04f), 0.52f, 0.52f, Glass);
        }
    }
}
