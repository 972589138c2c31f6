/*
 * Builds the small item models out of code, as lists of simple coloured solids placed by hand-set
 * coordinates. Each public method hands Make a callback that adds shapes to a fresh Sculpt, and
 * Make turns the gathered faces into a model with one node and one part. Shapes are meant to
 * overlap: pieces sink into each other to hide their joints, and trim is slightly larger than what
 * it wraps so that it shows. Y is up, and a Lathe profile lists (radius, height) pairs.
 */
namespace Packer;

/// <summary>What is thrown, planted and picked up. The origin is the middle; supplies stand on theirs.</summary>
internal static class Items
{
    private static readonly Paint Dark = new(Color.Hex("232832"), 0.4f), Steel = Paint.Metal("9AA5B2");

    public static ModelData Grenade() => Make(s =>
    {
        s.Ball(Vector3.Zero, new(0.048f, 0.058f, 0.048f), new Paint(Color.Hex("4F6B3A"), 0.3f), 12, 8);
        // The band's radii, 0.049 to 0.0505, must stay above the ball's 0.048 or the glow sinks
        // out of sight.
        s.Lathe(Paint.Glow("FFB42E"), 12, (0.049f, -0.006f), (0.0505f, 0), (0.049f, 0.006f));
        s.Lathe(Steel, 10, (0.022f, 0.050f), (0.022f, 0.075f), (0.014f, 0.082f));
        s.Tube(Steel, 0.007f, 0.006f, [new(0, 0.078f, 0), new(0, 0.074f, 0.035f), new(0, 0.030f, 0.060f)], 6, 0.5f);
        s.Tube(Steel, 0.003f, 0.003f, [new(-0.020f, 0.072f, 0), new(-0.040f, 0.082f, 0), new(-0.050f, 0.070f, 0), new(-0.038f, 0.058f, 0), new(-0.022f, 0.066f, 0)], 5);
    });

    public static ModelData Flash() => Make(s =>
    {
        s.Lathe(Steel, 12, (0.028f, -0.065f), (0.034f, -0.060f), (0.034f, 0.045f), (0.026f, 0.055f));
        s.Lathe(Paint.Glow("DDF3FF"), 12, (0.036f, -0.035f), (0.036f, -0.010f));
        s.Lathe(Paint.Glow("DDF3FF"), 12, (0.036f, 0.006f), (0.036f, 0.030f));
        s.Lathe(Dark, 10, (0.020f, 0.050f), (0.020f, 0.075f));
        s.Tube(Dark, 0.007f, 0.006f, [new(0, 0.074f, 0), new(0, 0.070f, 0.030f), new(0, 0.020f, 0.044f)], 6, 0.5f);
    });

    public static ModelData Fire() => Make(s =>
    {
        s.Lathe(new Paint(Color.Hex("C8512B"), 0.9f), 12, (0.034f, -0.080f), (0.040f, -0.074f), (0.040f, 0.010f), (0.030f, 0.035f), (0.014f, 0.055f), (0.014f, 0.090f));
        s.Lathe(new Paint(Color.Hex("F2E6C8"), 0.1f), 12, (0.0415f, -0.050f), (0.0415f, -0.010f));
        s.Tube(new Paint(Color.Hex("EFE9DC"), 0), 0.012f, 0.007f, [new(0, 0.085f, 0), new(0.006f, 0.110f, 0), new(0.022f, 0.128f, 0.004f)], 6);
        // The flame's lower end, 0.142 - 0.024 = 0.118, lies below the wick's tip at 0.128, so the
        // two stay joined.
        s.Ball(new(0.026f, 0.142f, 0.004f), new(0.013f, 0.024f, 0.013f), Paint.Glow("FF9A2E"), 8, 6);
    });

    public static ModelData Ammo() => Make(s =>
    {
        Paint green = new(Color.Hex("5B6E4A"), 0.3f), brass = Paint.Metal("D9A24A");
        s.Box(new(0, 0.13f, 0), new(0.40f, 0.24f, 0.24f), green, 0.02f);
        s.Box(new(0, 0.255f, 0), new(0.42f, 0.045f, 0.26f), green.Dark(0.8f), 0.012f);
        s.Tube(Dark, 0.010f, 0.010f, [new(-0.07f, 0.275f, 0), new(-0.06f, 0.305f, 0), new(0.06f, 0.305f, 0), new(0.07f, 0.275f, 0)], 6);
        s.Box(new(0, 0.13f, 0.119f), new(0.20f, 0.10f, 0.012f), "F1E6C6", 0.004f);
        for (var i = -1; i <= 1; i++)
        {
            // The layers step outward in z: the box face is at 0.12, the pale label reaches 0.125,
            // and these span 0.123 to 0.131, rooted in the label yet standing clear of it.
            s.Box(new(i * 0.05f, 0.120f, 0.127f), new(0.022f, 0.045f, 0.008f), brass, 0.003f);
            s.Box(new(i * 0.05f, 0.152f, 0.127f), new(0.015f, 0.020f, 0.008f), brass.Dark(), 0.003f, 0.5f);
        }
    });

    /// <summary>A first-aid box, small or big.</summary>
    public static ModelData Health(float scale) => Make(s => s.Within(Matrix4x4.CreateScale(scale), () =>
    {
        Paint white = new(Color.Hex("F6F8F8"), 0.4f), glow = Paint.Glow("6EE28C");
        s.Box(new(0, 0.15f, 0), new(0.38f, 0.28f, 0.20f), white, 0.035f);
        s.Box(new(0, 0.15f, 0), new(0.395f, 0.030f, 0.215f), Dark, 0.008f);
        s.Box(new(0, 0.16f, 0.100f), new(0.052f, 0.150f, 0.016f), glow, 0.005f);
        // The bars differ in depth, 0.016 and 0.018, so their faces at 0.108 and 0.109 don't share
        // a plane where they cross. Both also clear the dark band, whose face is at 0.1075.
        s.Box(new(0, 0.16f, 0.100f), new(0.150f, 0.052f, 0.018f), glow, 0.005f);
        s.Box(new(0, 0.16f, -0.100f), new(0.052f, 0.150f, 0.016f), glow, 0.005f);
        s.Box(new(0, 0.16f, -0.100f), new(0.150f, 0.052f, 0.018f), glow, 0.005f);
        s.Tube(Dark, 0.013f, 0.013f, [new(-0.075f, 0.28f, 0), new(-0.065f, 0.33f, 0), new(0.065f, 0.33f, 0), new(0.075f, 0.28f, 0)], 6);
    }));

    /// <summary>The bomb that is carried, planted and defused.</summary>
    public static ModelData Bomb() => Make(s =>
    {
        Paint yellow = new(Color.Hex("FFC02E"), 0.35f), red = Paint.Glow("FF4A3A");
        s.Box(new(0, 0.045f, 0), new(0.34f, 0.09f, 0.24f), Dark, 0.02f);
        // Spacing of 0.10 against a diameter of 0.084 leaves gaps of 0.016. The undersides, at
        // 0.115 - 0.042 = 0.073, sink into the base, whose top is at 0.09.
        for (var i = -1; i <= 1; i++)
            s.Within(new Vector3(i * 0.10f, 0.115f, 0), Vector3.Zero, () => s.Barrel(yellow, 12, (0.034f, -0.105f), (0.042f, -0.098f), (0.042f, 0.098f), (0.034f, 0.105f)));
        s.Box(new(0, 0.165f, 0.0f), new(0.16f, 0.045f, 0.10f), Dark, 0.010f);
        s.Box(new(-0.012f, 0.190f, 0.008f), new(0.10f, 0.006f, 0.045f), red, 0.002f);
        s.Tube(red, 0.006f, 0.006f, [new(0.07f, 0.180f, 0), new(0.12f, 0.195f, 0.03f), new(0.15f, 0.13f, 0.08f)], 5);
        s.Tube(new Paint(Color.Hex("3F8BFF"), 0.3f), 0.006f, 0.006f, [new(0.07f, 0.176f, -0.02f), new(0.13f, 0.190f, -0.04f), new(0.15f, 0.12f, -0.08f)], 5);
        s.Tube(Steel, 0.004f, 0.003f, [new(-0.065f, 0.18f, -0.035f), new(-0.080f, 0.34f, -0.045f)], 5);
        s.Ball(new(-0.080f, 0.345f, -0.045f), new Vector3(0.011f), red, 8, 5);
    });

    private static ModelData Make(Action<Sculpt> build)
    {
        var sculpt = new Sculpt();
        // The callback must run before Faces is read below, since it is what fills the sculpt.
        build(sculpt);
        var model = new ModelData();
        model.Nodes.Add(new("Item", -1, Vector3.Zero, Quaternion.Identity, Vector3.One));
        model.Parts.Add(new() { Mesh = new MeshMaker(sculpt.Faces, []).Make(skinned: false), Materials = ["Materials/Solid"] });
        return model;
    }
}
