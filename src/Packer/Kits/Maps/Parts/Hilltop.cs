namespace Packer.Maps;

/// <summary>A village on a hill: its lighthouse, terraced gardens and jars. They are low, for the camera looks over them.</summary>
internal static class Hilltop
{
    private static readonly Paint White = new(Color.Hex("EADFC9"), 0.12f), Stone = new(Color.Hex("A8977F"), 0.06f),
        Iron = new(Color.Hex("3A4046"), 0.5f), Glass = Paint.Glow("FFD27A"), Soil = new(Color.Hex("5E4A3C"), 0.02f),
        Leaf = new(Color.Hex("5F7A48"), 0.03f), Clay = new(Color.Hex("A2644C"), 0.1f);

    /// <summary>A lighthouse on a round bed of flowers: the tower stops shots, the bed only feet.</summary>
    public static void Beacon(Site site)
    {
        float height = site.Number("height", 5), bed = site.Number("radius", 3);
        var band = site.Paint("B8503C", 0.15f);
        var shape = site.Shape;
        const float foot = 0.85f, wide = 1.5f, slim = 1.05f;
        site.Round(bed, height: 1);
        site.Round(wide, height: 8);
        shape.Lathe(_ => site.Vary(Stone, 0.08f), 14,
            (bed + 0.06f, 0), (bed + 0.06f, 0.2f), (bed - 0.06f, 0.24f), (bed - 0.06f, foot - 0.14f),
            (bed + 0.04f, foot - 0.1f), (bed + 0.04f, foot + 0.04f), (bed - 0.3f, foot + 0.04f), (bed - 0.3f, foot - 0.06f));
        shape.Lathe(Soil, 16, (bed - 0.3f, foot - 0.2f), (bed - 0.3f, foot - 0.05f));
        const int blooms = 16;
        for (var i = 0; i < blooms; i++)
        {
            var (sin, cos) = MathF.SinCos((i + site.Range(-0.2f, 0.2f)) * MathF.Tau / blooms);
            var radius = (wide + bed) / 2 + (i % 2 == 0 ? 0.32f : -0.22f);
            Shrub(site, new(sin * radius, foot - 0.04f, cos * radius), 0.36f,
                site.Vary(new Paint(Color.Hex(site.Pick("66834A", "66834A", "A6587A", "C98A3E")), 0.03f), 0.1f));
        }

        const int bands = 5;
        for (var i = 0; i < bands; i++)
        {
            float low = i / (float)bands, high = (i + 1) / (float)bands;
            shape.Lathe(i % 2 == 0 ? White : band, 16,
                (Mathx.Lerp(wide, slim, low), foot + low * height), (Mathx.Lerp(wide, slim, high), foot + high * height));
        }
        // Lit windows up the stairs, and the keeper's door, all where the camera sees them.
        for (var i = 0; i < 3; i++)
        {
            var up = 0.35f + i * 0.22f;
            shape.Within(new Vector3(0, foot + up * height, 0), new Vector3(0, -46 + i * 42, 0), () =>
            {
                var front = Mathx.Lerp(wide, slim, up);
                shape.Box(new(0, 0, front - 0.06f), new(0.46f, 0.64f, 0.2f), Stone, 0.02f);
                shape.Face(new(0, 0, front + 0.05f), 0.3f, 0.46f, Glass);
            });
        }
        shape.Box(new(0, foot + 0.72f, wide - 0.12f), new(0.9f, 1.44f, 0.26f), Stone, 0.03f);
        shape.Face(new(0, foot + 0.66f, wide + 0.02f), 0.62f, 1.24f, new Paint(Color.Hex("3F6F78"), 0.1f));

        // The gallery and the lantern.
        var top = foot + height;
        shape.Lathe(Stone, 16, (slim, top - 0.3f), (slim + 0.5f, top), (slim + 0.5f, top + 0.12f), (0.6f, top + 0.12f));
        const int posts = 12;
        for (var i = 0; i < posts; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / posts);
            shape.Box(new(sin * (slim + 0.42f), top + 0.37f, cos * (slim + 0.42f)), new(0.05f, 0.5f, 0.05f), Iron, 0);
        }
        shape.Lathe(Iron, 16,
            (slim + 0.38f, top + 0.6f), (slim + 0.46f, top + 0.6f), (slim + 0.46f, top + 0.66f), (slim + 0.38f, top + 0.66f));
        shape.Lathe(Glass, 10, (0.66f, top + 0.12f), (0.66f, top + 1.15f));
        for (var i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
            shape.Box(new(sin * 0.68f, top + 0.63f, cos * 0.68f), new(0.07f, 1.05f, 0.07f), Iron, 0);
        }
        shape.Lathe(band, 12, (0.98f, top + 1.12f), (0.94f, top + 1.24f), (0.62f, top + 1.62f), (0.12f, top + 1.86f));
        shape.Ball(new(0, top + 1.96f, 0), new(0.15f), Paint.Metal("D0A24C"), 8, 5);
    }

    /// <summary>
    /// A terrace of the hill behind drystone walls. Along its longer side stand "shrubs", "tufts" that bloom, or, where few look, "rows".
    /// </summary>
    public static void Garden(Site site)
    {
        var size = site.Size(6, 3, 1.85f);
        var crop = site.Paint("7D6A9E", 0.03f, "crop");
        var stone = site.Paint("B09C80", 0.05f);
        var shape = site.Shape;
        site.Block(size);
        shape.Box(new(0, size.Y / 2 - 0.05f, 0), size - new Vector3(0.2f, 0.1f, 0.2f), stone.Dark(0.72f), 0);
        for (var side = 0; side < 4; side++)
        {
            var (length, front) = side % 2 == 0 ? (size.X, size.Z / 2) : (size.Z, size.X / 2);
            shape.Within(Vector3.Zero, new Vector3(0, side * 90, 0), () =>
                DryStones(site, new(length, size.Y), front, stone, site.Faces(side * 90)));
        }
        shape.Box(new(0, size.Y - 0.02f, 0), new(size.X - 0.5f, 0.1f, size.Z - 0.5f), Soil, 0);

        var (along, across) = size.X > size.Z ? (size.X, size.Z) : (size.Z, size.X);
        var kind = site.Text("plants", "shrubs");
        var (gap, width) = kind switch { "tufts" => (0.48f, 0.55f), "shrubs" => (0.7f, 0.8f), _ => (2.4f, 0.8f) };
        int rows = Math.Max((int)((across - 0.45f) / width), 1), plants = Math.Max((int)((along - 0.45f) / gap), 1);
        shape.Within(new Vector3(0, size.Y, 0), new Vector3(0, size.X > size.Z ? 0 : 90, 0), () =>
        {
            for (var i = 0; i < rows * plants; i++)
            {
                var at = new Vector3(
                    ((i / rows + 0.5f) / plants - 0.5f) * (along - 0.5f), 0, ((i % rows + 0.5f) / rows - 0.5f) * (across - 0.5f));
                var paint = site.Vary(crop, 0.12f);
                if (kind == "tufts")
                    Tuft(site, at, paint);
                else if (kind == "shrubs")
                    Shrub(site, at, 0.4f, paint);
                else
                    shape.Box(at + new Vector3(0, 0.16f, 0), new((along - 0.5f) / plants - 0.06f, 0.34f, 0.5f), paint, 0, 0.75f);
            }
        });
    }

    /// <summary>Lavender, or whatever else blooms at the ends of its stalks.</summary>
    private static void Tuft(Site site, Vector3 at, Paint bloom) =>
        site.Shape.Within(at, new Vector3(site.Range(-9, 9), site.Range(0, 72), site.Range(-9, 9)), () =>
            site.Shape.Lathe(step => step == 0 ? Leaf : bloom, 5, (0.13f, 0), (0.25f, 0.22f), (0.05f, site.Range(0.42f, 0.52f))));

    /// <summary>A lump of leaves that costs little: there are hundreds.</summary>
    public static void Shrub(Site site, Vector3 at, float radius, Paint paint)
    {
        radius *= site.Range(0.88f, 1.12f);
        site.Shape.Within(at, new Vector3(site.Range(-8, 8), site.Range(0, 60), site.Range(-8, 8)), () =>
            site.Shape.Lathe(paint, 6, (radius * 0.85f, 0), (radius, radius * 0.45f), (radius * 0.62f, radius), (0.02f, radius * 1.15f)));
    }

    /// <summary>A baker's oven below its whitewashed dome, with the fire burning at both mouths: tall cover.</summary>
    public static void Oven(Site site)
    {
        var size = site.Size(2.3f, 2.3f, 1.8f);
        var wall = site.Paint("E2D8C8", 0.06f);
        var shape = site.Shape;
        site.Block(size);
        const float foot = 0.75f;
        var radius = Math.Min(size.X, size.Z) / 2;
        shape.Box(new(0, foot / 2, 0), size with { Y = foot }, Stone, 0.05f);
        shape.Box(new(0, foot, 0), new(size.X + 0.06f, 0.1f, size.Z + 0.06f), Stone.Dark(0.85f), 0.02f);
        shape.Lathe(wall, 12, (radius - 0.06f, foot), (radius - 0.1f, foot + 0.45f), (radius * 0.72f, foot + 0.86f),
            (radius * 0.36f, size.Y - 0.02f), (0.02f, size.Y + 0.04f));
        foreach (var turn in (ReadOnlySpan<int>)[0, 180])
        {
            shape.Within(Vector3.Zero, new Vector3(0, turn, 0), () =>
            {
                shape.Box(new(0, foot + 0.42f, radius - 0.16f), new(1.02f, 0.8f, 0.34f), wall.Dark(0.92f), 0.08f);
                shape.Face(new(0, foot + 0.34f, radius + 0.02f), 0.66f, 0.52f, new Paint(Color.Hex("3A2A26"), 0));
                shape.Face(new(0, foot + 0.22f, radius + 0.03f), 0.5f, 0.24f, Paint.Glow("FF9A3C"));
            });
        }
        shape.Box(new(radius * 0.5f, size.Y, 0), new(0.34f, 0.5f, 0.34f), wall, 0.03f);
        shape.Box(new(radius * 0.5f, size.Y + 0.27f, 0), new(0.44f, 0.08f, 0.44f), Clay, 0);
    }

    /// <summary>A slim dark tree, as they stand beside houses and graves.</summary>
    public static void Cypress(Site site)
    {
        var height = site.Number("height", 4.5f);
        var leaf = site.Vary(site.Paint("4C6440", 0.03f), 0.08f);
        site.Solid(new(0, 1.2f, 0), new(0.4f, 2.4f, 0.4f), tag: Site.Board);
        site.Shape.Lathe(_ => site.Vary(leaf, 0.1f), 7, (0.12f, 0), (0.12f, 0.35f), (0.52f, height * 0.2f), (0.58f, height * 0.42f),
            (0.4f, height * 0.72f), (0.04f, height));
    }

    /// <summary>One face of a wall without mortar: courses of stones, each a little different, below a coping.</summary>
    private static void DryStones(Site site, Vector2 face, float front, Paint paint, bool isSeen)
    {
        var (length, height) = (face.X, face.Y);
        var courses = isSeen ? Math.Max((int)MathF.Round((height - 0.16f) / 0.55f), 1) : 0;
        var rise = (height - 0.16f) / Math.Max(courses, 1);
        for (var course = 0; course < courses; course++)
        {
            var stones = Math.Max((int)(length / 1.15f), 1);
            for (var i = 0; i < stones; i++)
            {
                var shift = course % 2 * 0.45f;
                float from = Math.Max((i - shift) / stones, 0), to = i == stones - 1 ? 1 : (i + 1 - shift) / stones;
                site.Shape.Panel(new(((from + to) / 2 - 0.5f) * length, (course + 0.5f) * rise, front - 0.07f),
                    new((to - from) * length - 0.05f, rise - 0.05f, site.Range(0.08f, 0.14f)), site.Vary(paint, 0.11f));
            }
        }
        var caps = Math.Max((int)(length / 1.6f), 1);
        for (var i = 0; i < caps; i++)
            site.Shape.Panel(new(((i + 0.5f) / caps - 0.5f) * length, height - 0.07f, front - 0.15f),
                new(length / caps - 0.03f, 0.18f, 0.36f), site.Vary(paint.Dark(1.08f), 0.05f));
    }

    /// <summary>Oil and wine jars, shoulder to shoulder: low cover.</summary>
    public static void Jars(Site site)
    {
        var size = site.Size(2, 1, 1);
        var clay = site.Paint("9E6248", 0.12f);
        site.Block(size);
        int columns = Math.Max((int)MathF.Round(size.X / 0.78f), 1), rows = Math.Max((int)MathF.Round(size.Z / 0.78f), 1);
        for (var i = 0; i < columns * rows; i++)
        {
            var radius = Math.Min(size.X / columns, size.Z / rows) / 2;
            var at = new Vector3((i % columns + 0.5f) / columns - 0.5f, 0, (i / columns + 0.5f) / rows - 0.5f) * size;
            var tall = size.Y * site.Range(0.86f, 1);
            var paint = site.Vary(clay, 0.13f);
            site.Shape.Within(at, new Vector3(0, site.Range(0, 40), 0), () =>
            {
                site.Shape.Lathe(paint, 8, (radius * 0.55f, 0), (radius * 0.98f, tall * 0.52f), (radius * 0.86f, tall * 0.74f),
                    (radius * 0.48f, tall * 0.9f), (radius * 0.6f, tall));
                site.Shape.Lathe(paint.Dark(0.4f), 8, (radius * 0.6f, tall - 0.03f), (0.02f, tall - 0.02f));
            });
        }
    }
}
