/*
 * Builds the heavy guns, one method for each, out of the shapes of Sculpt and the shared grip of
 * Gun. A method first fixes the sockets, such as the muzzle and the left hand's grip, then adds
 * painted shapes to the gun's Sculpt and returns the gun; Gun.MakeModel later turns both into
 * nodes and a mesh. Nothing links sockets to shapes, so moving a barrel or a handle means changing
 * its socket by hand. Parts overlap slightly or differ by a few millimetres in radius, which hides
 * gaps and keeps surfaces from coinciding.
 */
namespace Packer.Guns;

/// <summary>Guns that are carried at the hip or launch something heavy.</summary>
internal static class HeavyGuns
{
    private static readonly Paint Dark = new(Color.Hex("262D36"), 0.4f), Steel = Paint.Metal("7D8896");

    /// <summary>A heavy square body, a thick shroud, an ammunition box.</summary>
    public static Gun Anchor()
    {
        // The muzzle lies on the barrel's axis, y = 0.105, at its front edge, z = 0.86. ForeGrip
        // lies in the carrying handle, not under the barrel.
        var gun = new Gun { Muzzle = new(0, 0.105f, 0.86f), ForeGrip = new(0, 0.19f, 0.26f) };
        var s = gun.Sculpt;
        Paint yellow = new(Color.Hex("FFC02E"), 0.35f), steel = Paint.Metal("4B5868");
        gun.PistolGrip(Dark, Steel, 0.042f);
        s.Box(new(0, 0.105f, 0.08f), new(0.130f, 0.120f, 0.40f), steel, 0.016f);
        s.Box(new(0, 0.100f, -0.16f), new(0.100f, 0.090f, 0.10f), Dark, 0.014f);
        s.Slab(Dark, 0.060f, 0.010f, (-0.20f, 0.065f), (-0.34f, 0.030f), (-0.34f, 0.140f), (-0.20f, 0.140f));
        s.Within(new Vector3(0, 0.105f, 0), Vector3.Zero, () =>
        {
            s.Barrel(steel, 8, (0.055f, 0.27f), (0.064f, 0.28f), (0.064f, 0.62f), (0.054f, 0.64f));
            // The profile turns back from 0.86 to 0.80 with a smaller radius, which forms the
            // hollow of the bore.
            s.Barrel(Dark, 10, (0.032f, 0.62f), (0.032f, 0.78f), (0.046f, 0.79f),
                (0.046f, 0.85f), (0.038f, 0.86f), (0.026f, 0.86f), (0.024f, 0.80f));
            // The bands' radius of 0.066 to 0.068 lifts them just off the shroud's 0.064. The last
            // one ends at z = 0.58, before the shroud narrows.
            for (var i = 0; i < 4; i++)
                s.Barrel(yellow, 8, (0.066f, 0.33f + i * 0.075f), (0.068f, 0.335f + i * 0.075f),
                    (0.068f, 0.350f + i * 0.075f), (0.066f, 0.355f + i * 0.075f));
        });
        // The box hangs on the left, the belt comes over the top.
        s.Box(new(-0.115f, 0.040f, 0.10f), new(0.110f, 0.170f, 0.200f), yellow, 0.014f);
        // This strap is 0.006 larger than the box in width and length, so it stands out by 0.003
        // on each side.
        s.Box(new(-0.115f, 0.040f, 0.10f), new(0.116f, 0.040f, 0.206f), Dark, 0.006f);
        s.Tube(Paint.Metal("D9A24A"), 0.030f, 0.030f, [new(-0.115f, 0.125f, 0.10f), new(-0.105f, 0.170f, 0.10f), new(-0.06f, 0.176f, 0.10f),
            new(-0.03f, 0.160f, 0.10f)], 6, 0.5f);
        // A carrying handle, which the left hand holds.
        s.Tube(Dark, 0.015f, 0.015f,
            [new(0, 0.160f, 0.17f), new(0, 0.195f, 0.19f), new(0, 0.200f, 0.26f), new(0, 0.195f, 0.34f), new(0, 0.160f, 0.36f)], 8, 1,
            Vector3.UnitX);
        return gun;
    }

    /// <summary>A wide nozzle with a pilot light, a red tank.</summary>
    public static Gun Ember()
    {
        // The Pilot socket sits at the small glowing ball that ends the lower pipe; move the two
        // together.
        var gun = new Gun { Muzzle = new(0, 0.095f, 0.62f), ForeGrip = new(0, 0.045f, 0.30f), Nodes = [("Pilot", new(0, 0.035f, 0.615f))] };
        var s = gun.Sculpt;
        Paint red = new(Color.Hex("D23A2C"), 0.6f, Paint.CampMark), brass = Paint.Metal("D8A04A"), glow = Paint.Glow("FF8A2A");
        gun.PistolGrip(Dark, Steel, 0.042f);
        s.Slab(Dark, 0.070f, 0.012f, (-0.16f, 0.060f), (-0.18f, 0.130f), (0.22f, 0.135f), (0.26f, 0.110f), (0.26f, 0.060f));
        // The tank is built round its own centre, so its front end is at z = -0.03 + 0.19 = 0.16,
        // where the brass hose begins.
        s.Within(new Vector3(0, 0.165f, -0.03f), Vector3.Zero, () =>
        {
            s.Barrel(red, 14, (0.02f, -0.19f), (0.054f, -0.165f), (0.060f, -0.14f), (0.060f, 0.14f), (0.054f, 0.165f), (0.02f, 0.19f));
            s.Barrel(brass, 14, (0.063f, -0.09f), (0.063f, -0.07f));
            s.Barrel(brass, 14, (0.063f, 0.07f), (0.063f, 0.09f));
        });
        s.Tube(brass, 0.009f, 0.009f,
            [new(0, 0.165f, 0.16f), new(0.03f, 0.165f, 0.22f), new(0.035f, 0.130f, 0.28f), new(0.02f, 0.105f, 0.31f)], 6);
        s.Within(new Vector3(0, 0.095f, 0), Vector3.Zero, () =>
        {
            // After the rim at z = 0.62 the profile runs back to 0.50 and forms the inside of the
            // funnel. The glowing disc that follows closes its throat there.
            s.Barrel(Steel, 12, (0.030f, 0.24f), (0.032f, 0.25f), (0.032f, 0.46f),
                (0.040f, 0.48f), (0.060f, 0.58f), (0.066f, 0.62f), (0.058f, 0.62f), (0.030f, 0.50f));
            s.Barrel(glow, 12, (0.030f, 0.495f), (0.028f, 0.505f));
            s.Barrel(red, 12, (0.068f, 0.585f), (0.071f, 0.590f), (0.072f, 0.610f), (0.068f, 0.615f));
        });
        s.Tube(brass, 0.008f, 0.006f, [new(0, 0.060f, 0.26f), new(0, 0.030f, 0.36f), new(0, 0.022f, 0.52f), new(0, 0.030f, 0.60f)],
            6, 1, Vector3.UnitX);
        s.Ball(new(0, 0.036f, 0.615f), new(0.012f, 0.014f, 0.020f), glow, 8, 5);
        return gun;
    }

    /// <summary>A fat revolving drum and a short wide barrel.</summary>
    public static Gun Burr()
    {
        var gun = new Gun { Muzzle = new(0, 0.100f, 0.50f), ForeGrip = new(0, 0.045f, 0.30f) };
        var s = gun.Sculpt;
        Paint moss = new(Color.Hex("5E7F3A"), 0.3f), leather = new(Color.Hex("6B4528"), 0.2f), glow = Paint.Glow("B6FF5A");
        gun.PistolGrip(leather, Dark, 0.040f);
        s.Slab(leather, 0.046f, 0.010f, (-0.05f, 0.062f), (-0.22f, 0.005f), (-0.28f, 0.010f),
            (-0.28f, 0.105f), (-0.08f, 0.128f), (-0.02f, 0.130f), (-0.02f, 0.060f));
        s.Within(new Vector3(0, 0.098f, 0), Vector3.Zero, () =>
        {
            // The drum spans z from -0.01 to 0.175, and the chambers reach 0.185, so their tips
            // show at its front.
            s.Barrel(moss, 12, (0.070f, -0.01f), (0.092f, 0.01f), (0.092f, 0.155f), (0.070f, 0.175f));
            for (var i = 0; i < 6; i++)
            {
                // 1.0472 radians are 60 degrees. A chamber reaches 0.062 + 0.024 = 0.086 from the
                // axis, which keeps it inside the drum's 0.092.
                var (sin, cos) = MathF.SinCos(i * 1.0472f);
                // The lambda reads the loop variable itself, so it relies on Within running it
                // before i moves on. Chambers 0 and 3, at the top and the bottom, glow.
                s.Within(new Vector3(sin * 0.062f, cos * 0.062f, 0), Vector3.Zero,
                    () => s.Barrel(i % 3 == 0 ? glow : Dark, 10, (0.024f, 0.0f), (0.024f, 0.168f), (0.012f, 0.185f)));
                // Spikes, as on a burr.
                s.Within(new Vector3(sin * 0.090f, cos * 0.090f, 0.08f), new Vector3(0, 0, -i * 60), () =>
                    s.Lathe(leather, 5, (0.013f, 0), (0.001f, 0.034f)));
            }
            s.Barrel(Steel, 14, (0.046f, 0.17f), (0.050f, 0.18f), (0.050f, 0.44f),
                (0.060f, 0.45f), (0.060f, 0.49f), (0.052f, 0.50f), (0.040f, 0.50f), (0.038f, 0.44f));
            s.Barrel(moss, 14, (0.053f, 0.24f), (0.056f, 0.25f), (0.056f, 0.36f), (0.053f, 0.37f));
        });
        // The rail starts at y = 0.190, the top of the drum: 0.098 + 0.092.
        s.Slab(Dark, 0.022f, 0.004f, (0.02f, 0.190f), (0.03f, 0.212f), (0.16f, 0.212f), (0.17f, 0.190f));
        return gun;
    }

    /// <summary>Arms of coral and a glowing string.</summary>
    public static Gun Reef()
    {
        var gun = new Gun { Muzzle = new(0, 0.105f, 0.50f), ForeGrip = new(0, 0.050f, 0.27f) };
        var s = gun.Sculpt;
        Paint coral = new(Color.Hex("FF6A55"), 0.45f), blue = new(Color.Hex("2C6FA6"), 0.35f),
            glow = Paint.Glow("8CF6FF"), shell = new(Color.Hex("FFE3D0"), 0.4f);
        gun.PistolGrip(blue, Dark, 0.036f);
        s.Slab(blue, 0.044f, 0.010f, (-0.05f, 0.060f), (-0.22f, 0.015f), (-0.27f, 0.020f),
            (-0.27f, 0.105f), (-0.10f, 0.115f), (0.36f, 0.100f), (0.42f, 0.085f),
            (0.40f, 0.055f), (0.10f, 0.046f));
        s.Slab(shell, 0.024f, 0.004f, (-0.10f, 0.108f), (-0.10f, 0.120f), (0.44f, 0.112f), (0.44f, 0.095f));
        // Only the half at positive x is described. The arm and the string both have an end at x =
        // 0, so the mirrored halves join there.
        s.BothSides(() =>
        {
            s.Tube(coral, 0.024f, 0.007f,
                [new(0.0f, 0.085f, 0.38f), new(0.075f, 0.090f, 0.405f), new(0.155f, 0.098f, 0.385f), new(0.230f, 0.104f, 0.315f),
                new(0.275f, 0.110f, 0.235f)], 8, 0.8f, Vector3.UnitY);
            s.Tube(coral, 0.011f, 0.003f, [new(0.100f, 0.095f, 0.400f), new(0.130f, 0.115f, 0.440f), new(0.135f, 0.130f, 0.475f)], 6);
            s.Tube(coral, 0.010f, 0.003f, [new(0.190f, 0.100f, 0.355f), new(0.235f, 0.120f, 0.385f), new(0.245f, 0.135f, 0.415f)], 6);
            // The string starts at the arm's tip and ends at z = 0.02, right behind the bolt's
            // shaft, so changing the arm's last point means changing this one too.
            s.Tube(glow, 0.0035f, 0.0035f, [new(0.273f, 0.110f, 0.238f), new(0.13f, 0.114f, 0.13f), new(0.0f, 0.118f, 0.02f)], 5);
        });
        // The shaft's underside, at 0.124 - 0.007 = 0.117, sinks into the pale rail, whose top
        // slopes from 0.120 to 0.112. The tip ends at the muzzle's z of 0.50.
        s.Within(new Vector3(0, 0.124f, 0), Vector3.Zero, () =>
            s.Barrel(shell, 8, (0.007f, 0.02f), (0.007f, 0.42f), (0.017f, 0.43f), (0.001f, 0.50f)));
        s.Ball(new(0, 0.094f, 0.42f), new(0.030f, 0.026f, 0.026f), shell, 10, 6);
        return gun;
    }

    /// <summary>Three barrels on the arm of a walker, 1.4 metres.</summary>
    public static Gun Atlas(bool nightRun)
    {
        // The origin is on the axis between the three barrels, and there is no pistol grip. Shells
        // leave at x = 0.20, outside the body's side at 0.17.
        var gun = new Gun { Muzzle = new(0, 0, 1.15f), ShellExit = new(0.20f, 0, 0.2f), ForeGrip = new(0, 0.1f, 0.4f) };
        var s = gun.Sculpt;
        // nightRun changes paints only, so both variants share their shape and sockets. The dark
        // variant's paint leaves out Paint.CampMark.
        Paint red = nightRun ? new(Color.Hex("1B2029"), 0.5f) : new(Color.Hex("D92B34"), 0.4f, Paint.CampMark),
            white = nightRun ? new(Color.Hex("3A4252"), 0.4f) : new(Color.Hex("F4F5F7"), 0.4f);
        var glow = Paint.Glow(nightRun ? "35E4FF" : "5AB8FF");
        s.Box(new(0, 0.02f, 0.05f), new(0.34f, 0.34f, 0.55f), red, 0.05f);
        s.Box(new(0, 0.19f, 0.03f), new(0.20f, 0.08f, 0.40f), white, 0.025f);
        s.BothSides(() => s.Box(new(0.175f, 0.02f, 0.08f), new(0.03f, 0.10f, 0.34f), glow, 0.008f));
        s.Barrel(white, 14, (0.12f, 0.28f), (0.155f, 0.31f), (0.155f, 0.44f), (0.13f, 0.48f));
        for (var i = 0; i < 3; i++)
        {
            // 2.0944 radians are 120 degrees, with the first barrel on top. The centres are about
            // 0.147 apart and the muzzle rings 0.112 wide, so the barrels don't touch.
            var (sin, cos) = MathF.SinCos(i * 2.0944f);
            s.Within(new Vector3(sin * 0.085f, cos * 0.085f, 0), Vector3.Zero, () =>
            {
                s.Barrel(Steel, 10, (0.044f, 0.44f), (0.046f, 0.45f), (0.046f, 1.10f),
                    (0.056f, 1.11f), (0.056f, 1.14f), (0.046f, 1.15f), (0.034f, 1.15f),
                    (0.032f, 1.08f));
                // The glowing disc sits at the bottom of the bore, which the barrel's profile ends
                // at z = 1.08.
                s.Barrel(glow, 8, (0.030f, 1.07f), (0.028f, 1.085f));
            });
        }
        // The barrels reach 0.085 + 0.046 = 0.131 from the axis, so bands with a radius of 0.142
        // enclose all three.
        foreach (var z in (ReadOnlySpan<float>)[0.66f, 0.95f])
            s.Barrel(red, 14, (0.13f, z - 0.03f), (0.142f, z - 0.025f), (0.142f, z + 0.025f), (0.13f, z + 0.03f));
        return gun;
    }
}
