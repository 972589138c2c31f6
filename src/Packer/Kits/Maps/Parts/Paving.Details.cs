namespace Packer.Maps;

// Small things set into or painted on the ground. They give each lane its own face, in tones near the floor's.
internal static partial class Paving
{
    // Heights of the layers that lie on one another.
    private const float Inlay = 0.008f, OnInlay = 0.016f;

    private static readonly Paint CastIron = new(Color.Hex("55585A"), 0), Gap = new(Color.Hex("34373B"), 0);

    public static void Manhole(Site site)
    {
        Disc(site.Shape, _ => 0.55f, Inlay, Gap);
        Disc(site.Shape, _ => 0.47f, OnInlay, CastIron.Dark(1.15f));
        for (var i = -2; i <= 2; i++)
        {
            var reach = 0.36f - i * i * 0.04f;
            Flat(site.Shape, -reach, i * 0.15f - 0.025f, reach, i * 0.15f + 0.025f, OnInlay + Inlay / 2, CastIron.Dark(0.8f));
        }
    }

    /// <summary>A drain along x, under a grating.</summary>
    public static void Drain(Site site)
    {
        var half = site.Size(4, 0.5f, 0) / 2;
        site.Shape.NewGroup();
        Flat(site.Shape, -half.X, -half.Z, half.X, half.Z, Inlay, CastIron);
        for (var x = -half.X + 0.12f; x < half.X - 0.2f; x += 0.3f)
            Flat(site.Shape, x, -half.Z + 0.07f, x + 0.15f, half.Z - 0.07f, OnInlay, Gap.Dark(1.15f));
    }

    /// <summary>Two sunken rails along x.</summary>
    public static void Rails(Site site)
    {
        var end = site.Number("length", 20) / 2;
        site.Shape.NewGroup();
        for (var x = -end; x < end; x += 4)
        {
            foreach (var z in (ReadOnlySpan<float>)[-0.72f, 0.72f])
            {
                Flat(site.Shape, x, z - 0.11f, Math.Min(x + 4, end), z + 0.11f, Inlay, CastIron);
                Flat(site.Shape, x, z - 0.035f, Math.Min(x + 3.95f, end), z + 0.035f, OnInlay, new(Color.Hex("8F959A"), 0));
            }
        }
    }

    /// <summary>Slanted warning stripes in a band along x.</summary>
    public static void Hazard(Site site)
    {
        const float pitch = 0.9f;
        var half = site.Size(6, 0.5f, 0) / 2;
        var paint = site.Paint("AE8B3A", 0);
        site.Shape.NewGroup();
        for (var x = -half.X; x + pitch <= half.X; x += pitch)
        {
            Vector3 low = new(x, OnInlay, -half.Z), high = new(x + half.Z * 2, OnInlay, half.Z), width = new(pitch / 2, 0, 0);
            site.Shape.Quad(low, high, high + width, low + width, site.Vary(paint));
        }
    }

    /// <summary>Arrowheads that point along z: the way out of a camp.</summary>
    public static void Chevrons(Site site)
    {
        site.Shape.NewGroup();
        for (var i = -1; i <= 1; i++)
            Stroke(site.Shape, [new(-1, i - 0.35f), new(0, i + 0.35f), new(1, i - 0.35f)], 0.24f, 1, OnInlay, site.Paint("9C9583", 0));
    }

    /// <summary>A puddle or a stain: a blot with a soft rim.</summary>
    public static void Stain(Site site)
    {
        var radius = site.Number("radius", 1);
        var paint = site.Paint("5F666A", 0);
        var phase = site.Range(0, MathF.Tau);
        Disc(site.Shape, Outline, Inlay / 3, paint.Dark(1.1f));
        Disc(site.Shape, angle => Outline(angle) * 0.8f, Inlay * 2 / 3, paint);

        float Outline(float angle) => radius * (1 + 0.22f * MathF.Sin(2 * angle + phase) + 0.12f * MathF.Sin(3 * angle - phase * 2));
    }

    /// <summary>A compass rose of two kinds of stone.</summary>
    public static void Compass(Site site)
    {
        var radius = site.Number("radius", 5);
        var paint = site.Paint("958C7A", 0);
        for (var point = 0; point < 8; point++)
        {
            var isMain = point % 2 == 0;
            var middle = new Vector3(0, isMain ? Inlay : Inlay / 2, 0);
            var tip = middle + Mathx.Forward * radius * (isMain ? 1 : 0.8f);
            var shoulder = new Vector3(radius * 0.17f, 0, radius * 0.3f);
            site.Shape.Within(Vector3.Zero, new Vector3(0, point * 45, 0), () =>
            {
                site.Shape.NewGroup();
                site.Shape.Triangle(middle, tip, middle + shoulder, paint);
                site.Shape.Triangle(middle, middle + shoulder with { X = -shoulder.X }, tip, paint.Dark(0.76f));
            });
        }
    }

    /// <summary>Tufts of grass in the joints, along x.</summary>
    public static void Weeds(Site site)
    {
        var length = site.Number("length", 3);
        for (var tuft = 0; tuft < length * 1.5f; tuft++)
        {
            var root = new Vector3(site.Range(-0.5f, 0.5f) * length, 0, site.Range(-0.15f, 0.15f));
            var paint = site.Vary(new(Color.Hex("5F7F3E"), 0), 0.15f);
            for (var blade = 0; blade < 6; blade++)
            {
                var tip = new Vector3(0, site.Range(0.08f, 0.2f), site.Range(0.16f, 0.3f));
                site.Shape.Within(root, new Vector3(0, blade * 60 + site.Range(0, 40), 0), () =>
                {
                    site.Shape.NewGroup();
                    site.Shape.Triangle(new(-0.06f, 0.02f, 0), tip, new(0.06f, 0.02f, 0), paint);
                });
            }
        }
    }

    private static void Disc(Sculpt shape, Func<float, float> radiusAt, float y, Paint paint)
    {
        const int sides = 22;
        shape.NewGroup();
        for (var i = 0; i < sides; i++)
            shape.Triangle(new(0, y, 0), Rim(i), Rim(i + 1), paint);

        Vector3 Rim(int corner)
        {
            var angle = corner * MathF.Tau / sides;
            return new(MathF.Sin(angle) * radiusAt(angle), y, MathF.Cos(angle) * radiusAt(angle));
        }
    }
}
