namespace Packer.Maps;

// Sand and what the tide and the breakers left in it.
internal static partial class Paving
{
    /// <summary>The beach that slopes into the sea along z, its edge washed out.</summary>
    public static void Shore(Site site)
    {
        var size = site.Size(120, 6, 1.2f);
        var paint = site.Paint("8F8468", 0);
        var columns = (int)(size.X / 2);
        const int rows = 5;
        var net = new Vector3[columns + 1, rows + 1];
        for (var i = 0; i <= columns; i++)
        {
            for (var j = 0; j <= rows; j++)
            {
                var away = (float)j / rows;
                var wash = Math.Min(away * 2, 1) * 0.35f * (MathF.Sin(i * 0.55f) + 0.6f * MathF.Sin(i * 1.3f + 1));
                net[i, j] = new(((float)i / columns - 0.5f) * size.X, -size.Y * MathF.Pow(away, 1.3f), away * size.Z + wash);
            }
        }
        site.Shape.NewGroup();
        site.Shape.Net(net, (_, row) => paint.Dark(1 - 0.1f * Math.Min(row, 3)));
    }

    /// <summary>A flat band along x, whose front edge is as wavy as the last tide left it.</summary>
    public static void Tide(Site site)
    {
        var size = site.Size(60, 3, 0.004f);
        var paint = site.Paint("857B62", 0);
        var phase = site.Range(0, MathF.Tau);
        int columns = Math.Max((int)(size.X / 1.2f), 2), rows = Math.Max((int)(size.Z / 0.8f), 1);
        var net = new Vector3[columns + 1, rows + 1];
        for (var i = 0; i <= columns; i++)
        {
            var x = ((float)i / columns - 0.5f) * size.X;
            var wave = 0.45f * MathF.Sin(x * 0.42f + phase) + 0.25f * MathF.Sin(x * 1.07f - phase);
            for (var j = 0; j <= rows; j++)
                net[i, j] = new(x, size.Y, -size.Z / 2 + (size.Z + wave) * j / rows);
        }
        site.Shape.NewGroup();
        site.Shape.Net(net, paint);
    }

    /// <summary>Ripples in the sand: short, slender crescents along x.</summary>
    public static void Ripples(Site site)
    {
        var size = site.Size(10, 6, 0);
        var paint = site.Paint("8A8068", 0);
        var count = (int)site.Number("count", size.X * size.Z / 5);
        const int pieces = 5;
        for (var ripple = 0; ripple < count; ripple++)
        {
            var middle = new Vector3(site.Range(-0.5f, 0.5f) * size.X, Inlay * 0.7f, site.Range(-0.5f, 0.5f) * size.Z);
            float half = site.Range(0.6f, 1.5f), bend = site.Range(0.08f, 0.3f), width = site.Range(0.05f, 0.1f);
            var tone = site.Vary(paint, 0.03f);
            site.Shape.NewGroup();
            for (var i = 0; i < pieces; i++)
                site.Shape.Quad(At(i, -1), At(i, 1), At(i + 1, 1), At(i + 1, -1), tone);

            Vector3 At(int i, int side)
            {
                var t = i * 2f / pieces - 1;
                return middle + new Vector3(t * half, 0, bend * t * t + side * width * (1 - t * t));
            }
        }
    }

    /// <summary>Half sunken timbers along z, over which ships are hauled out.</summary>
    public static void Slipway(Site site)
    {
        var size = site.Size(3.4f, 8, 0);
        var paint = site.Paint("7C664C", 0);
        var count = (int)(size.Z / 1.1f);
        for (var i = 0; i < count; i++)
        {
            float z = ((i + 0.5f) / count - 0.5f) * size.Z, skew = site.Range(-0.12f, 0.12f), width = site.Range(0.13f, 0.19f),
                left = -size.X / 2 + site.Range(-0.25f, 0.25f), right = size.X / 2 + site.Range(-0.25f, 0.25f);
            site.Shape.NewGroup();
            site.Shape.Quad(
                new(left, Inlay, z - skew - width), new(left, Inlay, z - skew + width), new(right, Inlay, z + skew + width),
                new(right, Inlay, z + skew - width), site.Vary(paint, 0.08f));
        }
    }

    /// <summary>The bottom of a ship that was cut down to its plates, pointed at both ends. The shader draws the seams.</summary>
    public static void Bottom(Site site)
    {
        var size = site.Size(30, 13, 0);
        var paint = new Paint(site.Paint("66706F").Color, site.Number("length", 2.4f), site.Number("width", 1.1f));
        var rim = site.Paint("5A4A40", 0, "rim");
        const int columns = 20, rows = 8;
        Vector3[,] plates = new Vector3[columns + 1, rows + 1], north = new Vector3[columns + 1, 2], south = new Vector3[columns + 1, 2];
        for (var i = 0; i <= columns; i++)
        {
            var t = i * 2f / columns - 1;
            float x = t * size.X / 2, half = Math.Max(BeamAt(t), 0.02f) * size.Z / 2;
            for (var j = 0; j <= rows; j++)
                plates[i, j] = new(x, Inlay, (j * 2f / rows - 1) * half);
            (north[i, 0], north[i, 1]) = (new(x, OnInlay, Math.Max(half - 0.35f, 0)), new(x, OnInlay, half + 0.1f));
            (south[i, 0], south[i, 1]) = (new(x, OnInlay, -half - 0.1f), new(x, OnInlay, -Math.Max(half - 0.35f, 0)));
        }
        site.Shape.NewGroup();
        site.Shape.Net(plates, paint);
        site.Shape.NewGroup();
        site.Shape.Net(north, rim);
        site.Shape.NewGroup();
        site.Shape.Net(south, rim);
        // The keel, and the frames across it.
        var seam = new Paint(paint.Dark(0.84f).Color, 0);
        Flat(site.Shape, -size.X * 0.46f, -0.22f, size.X * 0.46f, 0.22f, OnInlay + 0.004f, rim);
        for (var frame = -5; frame <= 5; frame++)
        {
            var half = BeamAt(frame / 6f) * size.Z / 2 - 0.3f;
            var x = frame * size.X / 12;
            Flat(site.Shape, x - 0.07f, -half, x + 0.07f, half, OnInlay, seam);
        }
    }

    /// <summary>A double-ender's half breadth, from 1 in the middle to 0 at the stems.</summary>
    private static float BeamAt(float t) => 1 - t * t;
}
