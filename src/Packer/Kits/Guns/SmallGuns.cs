/*
 * Models the one-handed guns and the floating dart, one method for each, every call building and
 * returning a new Gun. Each method sets the Gun's attachment points first, then adds solids to its
 * Sculpt, directly or through helpers such as PistolGrip, Barrel and Ring. All of them set Muzzle
 * and ForeGrip; the ones that need it also set ShellExit, and the dart adds a named node. Z points
 * forward, y up and x across, and Slab outlines are (z, y) pairs. The points are plain numbers not
 * tied to the shapes, so they must be kept in step by hand.
 */
namespace Packer.Guns;

/// <summary>Guns for one hand, pairs, and things that float.</summary>
internal static class SmallGuns
{
    private static readonly Paint Dark = new(Color.Hex("232832"), 0.4f), Steel = Paint.Metal("9AA5B2");

    /// <summary>A small box with a short barrel.</summary>
    public static Gun Spark()
    {
        var gun = new Gun { Muzzle = new(0, 0.090f, 0.36f), ForeGrip = new(0, 0.040f, 0.20f) };
        var s = gun.Sculpt;
        Paint mint = new(Color.Hex("6FE0BC"), 0.4f), white = new(Color.Hex("F4FAF7"), 0.4f), glow = Paint.Glow("B4FFE8");
        gun.PistolGrip(Dark, Dark);
        s.Slab(mint, 0.058f, 0.014f, (-0.10f, 0.065f), (-0.12f, 0.125f), (-0.09f, 0.145f),
            (0.22f, 0.145f), (0.25f, 0.120f), (0.25f, 0.062f), (0.20f, 0.050f));
        // At 0.064 wide against the body's 0.058, this one slab shows as a stripe on both flanks,
        // 0.003 proud on each.
        s.Slab(white, 0.064f, 0.006f, (-0.06f, 0.095f), (0.20f, 0.095f), (0.22f, 0.118f), (-0.06f, 0.118f));
        gun.Barrel(Dark, 0.092f, 0.24f, 0.36f, 0.017f);
        gun.Ring(glow, 0.092f, 0.30f, 0.021f, 0.018f);
        gun.Ring(white, 0.092f, 0.27f, 0.024f, 0.022f);
        s.Slab(white, 0.030f, 0.006f, (0.085f, 0.055f), (0.075f, -0.070f), (0.115f, -0.075f), (0.128f, 0.055f));
        s.Slab(Dark, 0.034f, 0.006f, (0.17f, 0.055f), (0.165f, 0.010f), (0.205f, 0.008f), (0.225f, 0.055f));
        // The path stays in the x = 0 plane, so UnitX is square to it at every bend and no segment
        // runs along that axis.
        s.Tube(Dark, 0.007f, 0.007f, [new(0, 0.110f, -0.10f), new(0, 0.112f, -0.24f), new(0, 0.060f, -0.255f)], 6, 1, Vector3.UnitX);
        s.Box(new(0, 0.155f, 0.05f), new(0.020f, 0.018f, 0.07f), Dark, 0.004f);
        return gun;
    }

    /// <summary>Three prongs hold a ball of sparks.</summary>
    public static Gun Lantern()
    {
        var gun = new Gun { Muzzle = new(0, 0.095f, 0.47f), ForeGrip = new(0, 0.045f, 0.20f) };
        var s = gun.Sculpt;
        Paint red = new(Color.Hex("D23A34"), 0.35f), gold = Paint.Metal("F0BE4E"),
            glow = Paint.Glow("FFD27A"), spark = Paint.Glow("FFF2CE");
        gun.PistolGrip(Dark, gold);
        s.Slab(red, 0.056f, 0.014f, (-0.12f, 0.065f), (-0.16f, 0.095f), (-0.12f, 0.140f),
            (0.16f, 0.140f), (0.22f, 0.115f), (0.22f, 0.070f), (0.14f, 0.050f));
        gun.Ring(gold, 0.095f, 0.225f, 0.046f, 0.03f, 14);
        s.Within(new Vector3(0, 0.095f, 0), Vector3.Zero, () =>
        {
            for (var i = 0; i < 3; i++)
            {
                // A step of 2.0944 radians is a third of a turn. The first prong, with sin 0 and
                // cos 1, points straight up, and the other two point down and to the sides.
                var (sin, cos) = MathF.SinCos(i * 2.0944f);
                // Turns a distance from the axis and a z into a point in this prong's own plane,
                // so one list of (r, z) pairs serves all three prongs.
                Vector3 At(float r, float z) => new(sin * r, cos * r, z);
                // The prong bulges from 0.030 to 0.080 and closes to 0.030 again at z 0.47, level
                // with Muzzle. Near z 0.36 it is widest, which leaves clear air around the spark
                // ball of radius 0.040 centred at 0.355.
                s.Tube(gold, 0.012f, 0.005f,
                    [At(0.030f, 0.22f), At(0.072f, 0.28f), At(0.080f, 0.36f), At(0.052f, 0.44f), At(0.030f, 0.47f)], 6);
                s.Ball(At(0.028f, 0.473f), new Vector3(0.009f), glow, 6, 4);
            }
            s.Ball(new(0, 0, 0.355f), new Vector3(0.040f), spark, 12, 8);
            s.Barrel(glow, 10, (0.014f, 0.22f), (0.010f, 0.34f));
        });
        // Turned a quarter about y, the glowing rod runs across the body. Its half length of 0.032
        // exceeds the body's half width of 0.028, so a lit disc shows on each side.
        s.Within(new Vector3(0, 0.102f, -0.02f), new Vector3(0, 90, 0), () => s.Barrel(glow, 12, (0.022f, -0.032f), (0.022f, 0.032f)));
        s.Tube(gold, 0.006f, 0.006f, [new(0, 0.140f, 0.12f), new(0, 0.185f, 0.06f), new(0, 0.185f, -0.02f), new(0, 0.140f, -0.08f)],
            6, 1, Vector3.UnitX);
        return gun;
    }

    /// <summary>A slim pistol with a fin.</summary>
    public static Gun Comet()
    {
        // ShellExit lies at x 0.02, just outside the body's half width of 0.018, so it isn't
        // buried in the slide. ForeGrip is down by the grip, unlike the longer guns above, which
        // have it at z 0.20.
        var gun = new Gun { Muzzle = new(0, 0.086f, 0.285f), ShellExit = new(0.02f, 0.1f, 0.03f), ForeGrip = new(0, -0.02f, 0.01f) };
        var s = gun.Sculpt;
        Paint white = new(Color.Hex("F6F7F9"), 0.5f), red = new(Color.Hex("D92B34"), 0.45f), glow = Paint.Glow("6FD0FF");
        gun.PistolGrip(red, Steel, 0.032f);
        s.Slab(white, 0.036f, 0.008f, (-0.060f, 0.062f), (-0.075f, 0.100f), (-0.03f, 0.112f),
            (0.20f, 0.106f), (0.26f, 0.092f), (0.24f, 0.066f));
        // The fin is 0.014 thick and its lower edge at 0.108 dips into the body's top, which hides
        // the seam over most of its length.
        s.Slab(red, 0.014f, 0.003f, (-0.10f, 0.150f), (-0.055f, 0.108f), (0.10f, 0.108f), (0.02f, 0.128f), (-0.03f, 0.148f));
        gun.Barrel(Dark, 0.086f, 0.23f, 0.285f, 0.012f, 8);
        s.BothSides(() => s.Box(new(0.018f, 0.088f, 0.09f), new(0.005f, 0.008f, 0.17f), glow, 0.001f));
        return gun;
    }

    /// <summary>A dart that floats beside its owner.</summary>
    public static Gun Wasp()
    {
        // With no grip to hold, the dart is built around its own axis: Muzzle is at x and y 0 and
        // ForeGrip is the origin itself. The Tail node at z -0.19 falls within the glowing nozzle,
        // which spans -0.195 to -0.165, so the two should move together.
        var gun = new Gun
        {
            Muzzle = new(0, 0, 0.22f),
            ShellExit = new(0.03f, 0, 0),
            ForeGrip = Vector3.Zero,
            Nodes = [("Tail", new(0, 0, -0.19f))],
        };
        var s = gun.Sculpt;
        Paint body = new(Color.Hex("1B2029"), 0.6f), white = new(Color.Hex("F4F5F7"), 0.5f), glow = Paint.Glow("35E4FF");
        // The rings are listed from tail to nose, z -0.17 to 0.21, and are widest at -0.08. The
        // loft runs along z, so UnitY as Front is square to its length.
        s.Add(new Loft(
            Ring.Round(new(0, 0, -0.17f), 0.026f), new(new Vector3(0, 0, -0.08f), 0.046f, 0.036f, 0.032f),
            new(new Vector3(0, 0, 0.04f), 0.040f, 0.032f, 0.030f),
                new(new Vector3(0, 0, 0.15f), 0.020f, 0.016f, 0.016f), Ring.Round(new(0, 0, 0.21f), 0.006f))
        { Front = Vector3.UnitY }, white, 10);
        s.Barrel(glow, 10, (0.010f, -0.195f), (0.022f, -0.180f), (0.022f, -0.165f));
        // The barrel starts inside the hull and comes out past the nose, whose last ring has a
        // radius of 0.006 at z 0.21. It ends at 0.22, the same z as Muzzle.
        s.Barrel(body, 8, (0.010f, 0.17f), (0.010f, 0.22f), (0.006f, 0.22f));
        s.BothSides(() =>
        {
            // Fins and eyes are written for +x and left to BothSides for the other flank. The turn
            // about z, in degrees, tilts a flat slab that would otherwise stand upright.
            s.Within(new Vector3(0.035f, 0.004f, -0.06f), new Vector3(0, 0, 72),
                () => s.Slab(body, 0.010f, 0.003f, (0.08f, 0), (0.0f, 0.018f), (-0.11f, 0.125f), (-0.13f, 0.118f), (-0.08f, 0)));
            s.Within(new Vector3(0.030f, -0.006f, -0.08f), new Vector3(0, 0, 128), () =>
                s.Slab(glow, 0.006f, 0.002f, (0.03f, 0), (-0.08f, 0.070f), (-0.05f, 0)));
            s.Ball(new(0.020f, 0.018f, 0.085f), new(0.012f, 0.012f, 0.022f), glow, 8, 5);
        });
        return gun;
    }

    /// <summary>Flat as a blade, with a silencer.</summary>
    public static Gun Whisper()
    {
        var gun = new Gun { Muzzle = new(0, 0.084f, 0.38f), ForeGrip = new(0, -0.02f, 0.01f) };
        var s = gun.Sculpt;
        Paint body = new(Color.Hex("2B2B38"), 0.6f), blade = Paint.Metal("C9CEDA"), glow = Paint.Glow("FF3FA8");
        gun.PistolGrip(body, body, 0.028f);
        s.Slab(
            body, 0.030f, 0.008f, (-0.10f, 0.080f), (-0.09f, 0.105f), (0.19f, 0.108f), (0.23f, 0.085f), (0.19f, 0.062f), (-0.03f, 0.060f));
        // The blade is 0.012 wide inside a body of 0.030, so it shows just where its outline
        // leaves the body's: below the lower edge, down to y 0.030, and ahead of the tip, to z
        // 0.26.
        s.Slab(blade, 0.012f, 0.005f, (0.05f, 0.066f), (0.19f, 0.064f), (0.26f, 0.060f), (0.21f, 0.030f), (0.08f, 0.050f));
        s.Slab(body, 0.020f, 0.004f, (0.045f, 0.062f), (0.030f, -0.085f), (0.058f, -0.088f), (0.080f, 0.062f));
        gun.Barrel(Dark, 0.084f, 0.20f, 0.38f, 0.019f);
        // The ring's radius beats the silencer's 0.019 by 0.0015, enough to show as a thin lit
        // line.
        gun.Ring(glow, 0.084f, 0.245f, 0.0205f, 0.008f);
        s.BothSides(() => s.Box(new(0.0155f, 0.092f, 0.05f), new(0.003f, 0.005f, 0.20f), glow, 0.001f));
        return gun;
    }

    /// <summary>White and curved like a tusk.</summary>
    public static Gun Fang()
    {
        var gun = new Gun { Muzzle = new(0, 0.070f, 0.345f), ForeGrip = new(0, -0.02f, 0.01f) };
        var s = gun.Sculpt;
        Paint ivory = new(Color.Hex("FBF6EA"), 0.7f), gold = Paint.Metal("F2C861"), ink = new(Color.Hex("26345E"), 0.4f);
        gun.PistolGrip(ink, gold, 0.030f);
        // The tusk's bend comes from the ring centres: y holds near 0.098 to 0.100 up to z 0.08,
        // then drops to 0.066 at z 0.335 while the rings shrink.
        s.Add(new Loft(
            new(new Vector3(0, 0.098f, -0.09f), 0.014f, 0.016f, 0.016f), new(new Vector3(0, 0.098f, -0.03f), 0.020f, 0.022f, 0.026f),
                new(new Vector3(0, 0.100f, 0.08f), 0.020f, 0.023f, 0.024f),
            new(new Vector3(0, 0.094f, 0.19f), 0.017f, 0.019f, 0.019f), new(new Vector3(0, 0.078f, 0.29f), 0.012f, 0.013f, 0.013f),
                new(new Vector3(0, 0.066f, 0.335f), 0.008f, 0.008f, 0.008f))
        { Front = Vector3.UnitY }, ivory, 10);
        // The tuples hold z before y, but Ring takes y first, hence the swapped arguments. Each y
        // follows the loft's centre line by hand; at z 0.24, for instance, the loft is at about
        // 0.086 and the ring at 0.087. Reshaping the loft means resetting these.
        foreach (var (z, y, r) in (ReadOnlySpan<(float, float, float)>)[(0.00f, 0.099f, 0.026f),
            (0.13f, 0.099f, 0.0235f), (0.24f, 0.087f, 0.018f)])
            gun.Ring(gold, y, z, r, 0.012f);
        s.Slab(ink, 0.020f, 0.004f, (0.045f, 0.080f), (0.030f, -0.075f), (0.058f, -0.078f), (0.078f, 0.080f));
        // Most of this barrel is hidden in the tusk, whose last ring is at z 0.335 with a radius
        // of 0.008; the final 0.010 comes out, up to Muzzle's z.
        gun.Barrel(Dark, 0.068f, 0.32f, 0.345f, 0.007f, 8);
        return gun;
    }
}
