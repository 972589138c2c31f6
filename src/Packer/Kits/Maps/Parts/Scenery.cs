namespace Packer.Maps;

/// <summary>Distant scenery.</summary>
internal static class Scenery
{
    /// <summary>A headland with facets.</summary>
    public static void Hill(Site site)
    {
        var size = site.Size(60, 30, 12);
        var low = site.Paint("9DAA6C", 0.02f);
        var rock = new Paint(Color.Hex("B9A68A"), 0.02f);
        const int columns = 14, rows = 8;
        var net = new Vector3[columns + 1, rows + 1];
        for (var i = 0; i <= columns; i++)
        {
            for (var j = 0; j <= rows; j++)
            {
                float x = i * 2f / columns - 1, z = j * 2f / rows - 1;
                var height = MathF.Pow(Math.Max(1 - x * x, 0), 0.8f) * Math.Max(1 - z * z, 0);
                var rough = i is 0 or columns || j is 0 or rows ? 0 : site.Range(-0.13f, 0.13f);
                net[i, j] = new((x + rough * 0.2f) * size.X / 2, (height * (1 + rough) - 0.08f) * size.Y, (z + rough * 0.3f) * size.Z / 2);
            }
        }
        for (var i = 0; i < columns; i++)
        {
            for (var j = 0; j < rows; j++)
            {
                site.Shape.NewGroup();
                var steep = Math.Abs(net[i, j].Y - net[i, j + 1].Y) > size.Y * 0.22f || net[i, j].Y < size.Y * 0.1f;
                site.Shape.Quad(net[i, j], net[i, j + 1], net[i + 1, j + 1], net[i + 1, j], site.Vary(steep ? rock : low, 0.05f));
            }
        }
    }

    /// <summary>Far houses, up a slope from the front to the back.</summary>
    public static void Village(Site site)
    {
        var size = site.Size(40, 14, 6);
        var count = (int)site.Number("count", 22);
        string[] walls = ["F0E3CB", "E8C79A", "E2A987", "F3EBDD", "D9B88A", "C9D0C0"];
        for (var i = 0; i < count; i++)
        {
            float width = site.Range(2.6f, 5), depth = site.Range(2.6f, 4), height = site.Range(2.6f, 6);
            var back = site.Range(0, 1);
            var at = new Vector3(site.Range(-0.5f, 0.5f) * size.X, back * size.Y, (0.5f - back) * size.Z);
            site.Shape.Within(at, new Vector3(0, site.Range(-12, 12), 0), () =>
            {
                site.Shape.Box(
                    new(0, height / 2 - 1, 0), new(width, height + 2, depth), new Paint(Color.Hex(site.Pick<string>(walls)), 0.03f), 0);
                var tile = site.Vary(new Paint(Color.Hex("BF6A48"), 0.03f), 0.1f);
                site.Shape.Slab(tile, width + 0.3f, 0, (-depth / 2 - 0.3f, height), (0, height + depth * 0.3f), (depth / 2 + 0.3f, height));
                for (var window = 0; window < (int)(width / 1.3f); window++)
                {
                    for (var row = 0; row < (int)(height / 2.4f); row++)
                        site.Shape.Face(new((window + 0.5f) * 1.3f - width / 2, height - 1.1f - row * 2.1f, depth / 2 + 0.05f),
                            0.55f, 0.85f, new Paint(Color.Hex("55707C"), 0.4f));
                }
            });
        }
    }

    public static void Gulls(Site site)
    {
        var count = (int)site.Number("count", 7);
        var spread = site.Number("spread", 16);
        for (var i = 0; i < count; i++)
        {
            var at = new Vector3(site.Range(-spread, spread), site.Range(9, 16), site.Range(-spread, spread) * 0.6f);
            var lift = site.Range(0.1f, 0.5f);
            site.Shape.Within(at, new Vector3(0, site.Range(0, 360), site.Range(-20, 20)), () =>
            {
                var white = new Paint(Color.Hex("FBF8F0"), 0.05f);
                site.Shape.Ball(Vector3.Zero, new(0.09f, 0.08f, 0.3f), white, 6, 5);
                foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                {
                    Vector3 root = new(side * 0.06f, 0.03f, 0.1f), bend = new(side * 0.42f, lift, 0.12f),
                        tip = new(side * 0.85f, lift * 0.7f, -0.1f);
                    var back = new Vector3(0, 0, -0.2f);
                    var net = new Vector3[3, 2];
                    net[0, 1] = root;
                    net[1, 1] = bend;
                    net[2, 1] = tip;
                    net[0, 0] = root + back;
                    net[1, 0] = bend + back;
                    net[2, 0] = tip + back * 0.3f;
                    site.Shape.Sheet(net, white, new Paint(Color.Hex("B9C0C4")), 0.012f);
                }
            });
        }
    }
}
