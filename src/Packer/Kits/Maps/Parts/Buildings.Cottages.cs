namespace Packer.Maps;

// Whitewashed cottages with a roof to sit on. They are low, so that they hide little floor, and the camera sees mostly that roof.
internal static partial class Buildings
{
    private const float Parapet = 0.235f;

    private static readonly Paint LitGlass = Paint.Glow("FFC774");

    /// <summary>Around the roof runs a parapet in the colour of the shutters. Its height counts, too: it hides who stands behind it.</summary>
    public static void Cottage(Site site)
    {
        var size = site.Size(6, 4, 1.9f);
        var wall = site.Paint("E6D9C0", 0.05f);
        var trim = site.Paint("3F6F88", 0.1f, "trim");
        var shape = site.Shape;
        site.Block(size);
        size.Y -= Parapet;
        shape.Box(new(0, size.Y / 2, 0), size - new Vector3(0.12f, 0, 0.12f), wall, 0.05f);
        shape.Box(new(0, 0.16f, 0), size with { Y = 0.32f }, trim.Dark(0.85f), 0.04f);
        for (var side = 0; side < 4; side++)
        {
            var (length, front) = side % 2 == 0 ? (size.X, size.Z / 2) : (size.Z, size.X / 2);
            shape.Within(Vector3.Zero, new Vector3(0, side * 90, 0), () =>
            {
                shape.Box(new(0, size.Y + 0.05f, front - 0.13f), new(length, 0.26f, 0.26f), site.Vary(wall, 0.03f), 0.06f);
                shape.Box(new(0, size.Y + 0.2f, front - 0.13f), new(length + 0.04f, 0.07f, 0.32f), trim, 0.02f);
                var windows = site.Faces(side * 90) ? Math.Max((int)(length / 2.2f), 1) : 0;
                for (var i = 0; i < windows; i++)
                {
                    var x = ((i + 0.5f) / windows - 0.5f) * (length - 0.6f);
                    if (side % 2 == 0 && i == windows / 2)
                    {
                        var door = size.Y - 0.08f;
                        shape.Panel(new(x, door / 2, front - 0.05f), new(1.06f, door, 0.1f), Stone);
                        shape.Panel(new(x, door / 2 - 0.06f, front), new(0.8f, door - 0.12f, 0.06f), trim);
                        continue;
                    }
                    var sill = size.Y - 0.54f;
                    shape.Panel(new(x, sill, front - 0.05f), new(0.84f, 0.84f, 0.08f), Stone);
                    shape.Face(new(x, sill, front + 0.005f), 0.62f, 0.62f, site.Random.Next(3) > 0 ? LitGlass : Glass);
                    shape.Face(new(x, sill, front + 0.015f), 0.05f, 0.62f, Stone);
                }
            });
        }
        RoofTerrace(site, size, trim);
    }

    /// <summary>Clay tiles, a rug and a few pots.</summary>
    private static void RoofTerrace(Site site, Vector3 size, Paint trim)
    {
        var shape = site.Shape;
        var clay = site.Paint("A07C6C", 0.05f, "roofing");
        int columns = Math.Max((int)(size.X / 0.85f), 1), rows = Math.Max((int)(size.Z / 0.85f), 1);
        shape.NewGroup();
        for (var i = 0; i < columns * rows; i++)
        {
            var tile = new Vector2((size.X - 0.4f) / columns, (size.Z - 0.4f) / rows);
            float x = (i % columns - columns / 2f) * tile.X, z = (i / columns - rows / 2f) * tile.Y;
            Paving.Flat(shape, x, z, x + tile.X, z + tile.Y, size.Y + 0.06f, site.Vary(clay, 0.09f));
        }
        var end = site.Pick(-1, 1);
        var rug = new Vector3(end * size.X * 0.18f, size.Y + 0.075f, site.Range(-0.1f, 0.1f) * size.Z);
        shape.Box(rug, new(1.5f, 0.03f, 2), trim, 0);
        foreach (var stripe in (ReadOnlySpan<float>)[-0.7f, -0.3f, 0.3f, 0.7f])
            shape.Box(rug + new Vector3(0, 0.012f, stripe), new(1.5f, 0.03f, 0.14f), new Paint(Color.Hex("DDBB7C"), 0.03f), 0);
        for (var i = 0; i < 3; i++)
        {
            var pot = new Vector3(-end * (size.X / 2 - 0.55f), size.Y + 0.06f, (i / 2f - 0.5f) * (size.Z - 1.2f));
            shape.Within(pot, Quaternion.Identity, () => shape.Lathe(site.Vary(Tile, 0.1f), 7, (0.17f, 0), (0.25f, 0.3f), (0.2f, 0.3f)));
            Hilltop.Shrub(site, pot + new Vector3(0, 0.24f, 0), 0.32f,
                site.Vary(new Paint(Color.Hex(site.Pick("66834A", "B05A80", "7C9450")), 0.03f), 0.1f));
        }
    }
}
