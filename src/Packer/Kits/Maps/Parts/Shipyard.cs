namespace Packer.Maps;

/// <summary>Dry dock equipment, and the dock's gate.</summary>
internal static class Shipyard
{
    private static readonly Paint Concrete = new(Color.Hex("9A968A"), 0.06f), Timber = new(Color.Hex("9A6F42"), 0.06f);
    private static readonly Paint Iron = new(Color.Hex("3C4448"), 0.5f), Warning = new(Color.Hex("D9A232"), 0.15f);

    /// <summary>Tall cover: crossed layers of timber on a concrete foot.</summary>
    public static void KeelBlock(Site site)
    {
        var size = site.Size(3, 1.4f, 1.85f);
        var shape = site.Shape;
        site.Block(size, tag: Site.Board);
        const float foot = 0.8f;
        const int layers = 3;
        shape.Box(new(0, foot / 2, 0), size with { Y = foot }, site.Vary(Concrete), 0.07f, taper: 0.94f);
        shape.Box(new(0, foot * 0.62f, 0), new(size.X * 0.985f, 0.2f, size.Z * 0.985f), Warning, 0.02f);
        var thickness = (size.Y - foot) / layers;
        for (var layer = 0; layer < layers; layer++)
        {
            var across = layer % 2 == 0 ? Vector3.UnitZ : Vector3.UnitX;
            var whole = new Vector3(size.X - 0.14f, thickness, size.Z - 0.14f);
            var span = Vector3.Dot(whole, across);
            var count = (int)MathF.Round(span / 0.42f);
            for (var i = 0; i < count; i++)
            {
                var at = across * ((i + 0.5f) / count - 0.5f) * span + new Vector3(0, foot + (layer + 0.5f) * thickness, 0);
                shape.Box(at, whole - across * (span - span / count + 0.04f), site.Vary(Timber, 0.14f), 0.03f);
            }
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            shape.Box(new(side * size.X * 0.3f, (size.Y + foot) / 2, 0), new(0.12f, size.Y - foot + 0.03f, size.Z - 0.1f), Iron, 0);
    }

    /// <summary>Tall cover: a drum of cable that stands on its rims.</summary>
    public static void Reel(Site site)
    {
        const float radius = 0.92f, halfWidth = 0.65f;
        var shape = site.Shape;
        var cable = site.Paint("B4503C", 0.25f);
        site.Block(new(radius * 1.9f, radius * 2, halfWidth * 2), tag: Site.Board);
        shape.Within(new Vector3(0, radius, 0), Quaternion.Identity, () =>
        {
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                var z = side * (halfWidth - 0.06f);
                shape.Barrel(site.Vary(Timber), 18, (radius, z - 0.06f), (radius, z + 0.06f));
                shape.Barrel(Iron, 10, (0.22f, z - 0.09f), (0.22f, z + 0.09f));
            }
            for (var turn = -3; turn <= 3; turn++)
            {
                var z = turn * 0.152f;
                shape.Barrel(site.Vary(cable), 14, (0.68f, z - 0.076f), (0.75f, z), (0.68f, z + 0.076f));
            }
        });
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            shape.Box(new(side * 0.68f, 0.12f, 0), new(0.3f, 0.24f, halfWidth * 2), Timber.Dark(), 0.04f);
    }

    /// <summary>Low cover: steel pipes along x, stacked on two beams.</summary>
    public static void Pipes(Site site)
    {
        const float radius = 0.22f;
        var length = site.Number("length", 3.5f);
        var paint = site.Paint("7F949C", 0.45f);
        var shape = site.Shape;
        site.Block(new(length, 0.95f, radius * 6));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            shape.Box(new(side * length * 0.3f, 0.06f, 0), new(0.22f, 0.12f, radius * 6.6f), Timber, 0.02f);
        foreach (var (across, layer) in (ReadOnlySpan<(int, int)>)[(-2, 0), (0, 0), (2, 0), (-1, 1), (1, 1)])
        {
            var at = new Vector3(site.Range(-0.1f, 0.1f), 0.12f + radius * (1 + layer * 1.73f), across * radius);
            var end = length / 2 - 0.1f;
            shape.Within(at, new Vector3(0, 90, 0), () =>
            {
                shape.Barrel(site.Vary(paint, 0.1f), 10, (radius, -end), (radius, end));
                shape.Barrel(Iron, 10, (radius * 0.75f, -end - 0.01f), (radius * 0.75f, end + 0.01f));
                shape.Barrel(Warning, 10, (radius + 0.01f, end - 0.5f), (radius + 0.01f, end - 0.3f));
            });
        }
    }

    /// <summary>The steel gate across a dock's mouth, with a walkway on top. Its dry side looks along z.</summary>
    public static void DockGate(Site site)
    {
        var size = site.Size(44, 1.6f, 1.7f);
        var paint = site.Paint("8A4636", 0.2f);
        var shape = site.Shape;
        site.Block(size, Site.Metal);
        site.Solid(new(0, 6, 0), size with { Y = 12 }, Site.NeverHit);
        var bays = (int)(size.X / 2.2f);
        var width = size.X / bays;
        for (var i = 0; i < bays; i++)
        {
            var x = (i + 0.5f) * width - size.X / 2;
            shape.Box(new(x, size.Y / 2 - 0.2f, -0.2f), new(width, size.Y - 0.4f, size.Z - 0.4f), site.Vary(paint), 0.03f);
            shape.Box(new(x, size.Y - 0.38f, -0.2f), new(width - 0.06f, 0.06f, size.Z - 0.8f), site.Vary(Iron.Dark(1.5f)), 0);
            shape.Box(new(x, size.Y - 0.2f, size.Z / 2 - 0.55f), new(width, 0.4f, 0.22f), i % 2 == 0 ? Warning : Iron, 0.02f);
            shape.Within(new Vector3(x - width / 2, 0, size.Z / 2 - 0.45f), Quaternion.Identity, () =>
                shape.Slab(paint.Dark(0.8f), 0.16f, 0.02f, (0, 0), (0, size.Y - 0.4f), (0.45f, 0)));
        }
    }
}
