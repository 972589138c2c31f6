namespace Packer.Things;

/// <summary>Thrown objects, centred on the origin.</summary>
internal static class Thrown
{
    private static readonly Paint Dark = new(Color.Hex("232832"), 0.4f), Steel = Paint.Metal("9AA5B2");

    public static void Grenade(Sculpt s)
    {
        s.Ball(Vector3.Zero, new(0.048f, 0.058f, 0.048f), new Paint(Color.Hex("4F6B3A"), 0.3f), 12, 8);
        s.Lathe(Paint.Glow("FFB42E"), 12, (0.049f, -0.006f), (0.0505f, 0), (0.049f, 0.006f));
        s.Lathe(Steel, 10, (0.022f, 0.050f), (0.022f, 0.075f), (0.014f, 0.082f));
        s.Tube(Steel, 0.007f, 0.006f, [new(0, 0.078f, 0), new(0, 0.074f, 0.035f), new(0, 0.030f, 0.060f)], 6, 0.5f);
        s.Tube(Steel, 0.003f, 0.003f, [new(-0.020f, 0.072f, 0), new(-0.040f, 0.082f, 0),
            new(-0.050f, 0.070f, 0), new(-0.038f, 0.058f, 0), new(-0.022f, 0.066f, 0)], 5);
    }

    public static void Flash(Sculpt s)
    {
        s.Lathe(Steel, 12, (0.028f, -0.065f), (0.034f, -0.060f), (0.034f, 0.045f), (0.026f, 0.055f));
        s.Lathe(Paint.Glow("DDF3FF"), 12, (0.036f, -0.035f), (0.036f, -0.010f));
        s.Lathe(Paint.Glow("DDF3FF"), 12, (0.036f, 0.006f), (0.036f, 0.030f));
        s.Lathe(Dark, 10, (0.020f, 0.050f), (0.020f, 0.075f));
        s.Tube(Dark, 0.007f, 0.006f, [new(0, 0.074f, 0), new(0, 0.070f, 0.030f), new(0, 0.020f, 0.044f)], 6, 0.5f);
    }

    public static void Fire(Sculpt s)
    {
        s.Lathe(new Paint(Color.Hex("C8512B"), 0.9f), 12, (0.034f, -0.080f), (0.040f, -0.074f),
            (0.040f, 0.010f), (0.030f, 0.035f), (0.014f, 0.055f), (0.014f, 0.090f));
        s.Lathe(new Paint(Color.Hex("F2E6C8"), 0.1f), 12, (0.0415f, -0.050f), (0.0415f, -0.010f));
        s.Tube(
            new Paint(Color.Hex("EFE9DC"), 0), 0.012f, 0.007f, [new(0, 0.085f, 0), new(0.006f, 0.110f, 0), new(0.022f, 0.128f, 0.004f)], 6);
        s.Ball(new(0.026f, 0.142f, 0.004f), new(0.013f, 0.024f, 0.013f), Paint.Glow("FF9A2E"), 8, 6);
    }
}
