/*
 * Models the shoulder guns as stacks of coloured solids, one method for each gun. A method creates
 * a Gun with its Muzzle point, adds shapes to the gun's own Sculpt, partly directly and partly
 * through Gun helpers such as PistolGrip, Barrel and Ring, and returns the Gun. Z runs forward to
 * the muzzle, y is up and x is across, with the grip near the origin. Slab outlines are (z, y)
 * pairs given a width in x, while Sculpt.Barrel profiles are (radius, z) pairs turned about the z
 * axis. Muzzle is typed in separately from the shapes, so lengthening a barrel means moving it as
 * well.
 */
namespace Packer.Guns;

/// <summary>Guns that go to the shoulder: rifles, sniper rifles and shotguns.</summary>
internal static class Rifles
{
    /// <summary>
    /// These shades differ from the pair of the same names in SmallGuns, so changing them leaves
    /// the one-handed guns as they are.
    /// </summary>
    private static readonly Paint Dark = new(Color.Hex("242A34"), 0.4f), Steel = Paint.Metal("8C97A5");

    /// <summary>Long, its barrel split into two rails with light between them.</summary>
    public static Gun Rail()
    {
        // The muzzle lies between the two rails in height and 0.02 beyond their tips at z 0.78.
        var gun = new Gun { Muzzle = new(0, 0.095f, 0.80f) };
        var s = gun.Sculpt;
        Paint white = new(Color.Hex("EEF3F8"), 0.5f), blue = Paint.Glow("4FC3FF");
        gun.PistolGrip(Dark, Dark);
        s.Slab(white, 0.052f, 0.010f, (-0.06f, 0.055f), (-0.30f, 0.010f), (-0.32f, 0.030f),
            (-0.32f, 0.115f), (-0.18f, 0.125f), (-0.10f, 0.145f), (0.20f, 0.145f),
            (0.26f, 0.125f), (0.26f, 0.060f), (0.10f, 0.045f));
        s.Slab(Dark, 0.058f, 0.006f, (-0.325f, 0.005f), (-0.345f, 0.010f), (-0.345f, 0.122f), (-0.325f, 0.120f));
        // Wider than the body, 0.060 against 0.052, so one slab shows as a panel on both flanks,
        // 0.004 proud on each.
        s.Slab(Dark, 0.060f, 0.006f, (-0.26f, 0.050f), (-0.26f, 0.090f), (-0.14f, 0.100f), (-0.14f, 0.072f));
        s.Slab(white, 0.036f, 0.008f, (0.22f, 0.112f), (0.22f, 0.142f), (0.70f, 0.138f), (0.78f, 0.120f), (0.78f, 0.108f));
        s.Slab(white, 0.036f, 0.008f, (0.22f, 0.056f), (0.22f, 0.082f), (0.78f, 0.084f), (0.74f, 0.064f), (0.50f, 0.052f));
        // The light fills y 0.088 to 0.106. The lower rail's top is at 0.082 to 0.084 and the
        // upper rail's underside at 0.112 to 0.108, so a dark slit remains above and below it.
        s.Box(new(0, 0.097f, 0.48f), new(0.014f, 0.018f, 0.54f), blue, 0.004f);
        // Each clamp spans y 0.050 to 0.146, enough to wrap both rails, and is 0.046 wide against
        // their 0.036. The offsets from z make it lean slightly.
        foreach (var z in (ReadOnlySpan<float>)[0.36f, 0.50f, 0.64f])
            s.Slab(Dark, 0.046f, 0.005f, (z - 0.016f, 0.050f), (z - 0.022f, 0.146f), (z + 0.010f, 0.146f), (z + 0.016f, 0.050f));
        s.Slab(Dark, 0.040f, 0.008f, (0.13f, 0.052f), (0.115f, -0.045f), (0.165f, -0.050f), (0.185f, 0.052f));
        s.Box(new(0, 0.163f, 0.04f), new(0.026f, 0.034f, 0.13f), Dark, 0.008f);
        s.Box(new(0, 0.168f, 0.107f), new(0.018f, 0.018f, 0.006f), blue, 0.002f);
        s.BothSides(() => s.Box(new(0.027f, 0.108f, 0.06f), new(0.006f, 0.010f, 0.20f), blue, 0.002f));
        return gun;
    }

    /// <summary>Short, a round drum under the barrel.</summary>
    public static Gun Pulse()
    {
        var gun = new Gun { Muzzle = new(0, 0.095f, 0.52f) };
        var s = gun.Sculpt;
        Paint cream = new(Color.Hex("FFF0D2"), 0.4f), orange = new(Color.Hex("FF7A1E"), 0.4f), glow = Paint.Glow("2FE6D6");
        gun.PistolGrip(Dark, Dark);
        s.Slab(cream, 0.058f, 0.012f, (-0.05f, 0.055f), (-0.24f, 0.030f), (-0.26f, 0.045f),
            (-0.26f, 0.120f), (-0.06f, 0.145f), (0.22f, 0.145f), (0.30f, 0.120f),
            (0.30f, 0.070f), (0.10f, 0.050f));
        s.Slab(orange, 0.062f, 0.005f, (-0.02f, 0.108f), (0.20f, 0.108f), (0.23f, 0.122f), (-0.02f, 0.122f));
        s.Slab(Dark, 0.064f, 0.006f, (-0.262f, 0.025f), (-0.285f, 0.030f), (-0.285f, 0.126f), (-0.262f, 0.124f));
        // The quarter turn about y swings the barrel axis from z to x, so the drum lies across the
        // gun. Its centre at y 0.030 and radius of 0.066 make it hang down to -0.036.
        s.Within(new Vector3(0, 0.030f, 0.165f), new Vector3(0, 90, 0), () =>
        {
            s.Barrel(orange, 16, (0.056f, -0.036f), (0.066f, -0.028f), (0.066f, 0.028f), (0.056f, 0.036f));
            // Each inner disc is narrower but longer than the one around it, with half lengths of
            // 0.036, 0.038 and 0.042, so it pokes out of both faces instead of being buried.
            s.Barrel(glow, 12, (0.030f, -0.038f), (0.030f, 0.038f));
            s.Barrel(Dark, 12, (0.018f, -0.042f), (0.018f, 0.042f));
        });
        gun.Barrel(Dark, 0.095f, 0.28f, 0.52f, 0.019f);
        // The ring radii, 0.030, 0.026 and 0.022, all exceed the barrel's 0.019; a smaller one
        // would vanish inside it.
        gun.Ring(cream, 0.095f, 0.36f, 0.030f, 0.09f);
        gun.Ring(orange, 0.095f, 0.46f, 0.026f, 0.03f);
        gun.Ring(glow, 0.095f, 0.42f, 0.022f, 0.03f);
        // The outline climbs to 0.178 and then doubles back at 0.162, leaving an open window above
        // the body's top at 0.145. Point order matters here, because the shape is concave.
        s.Slab(Dark, 0.020f, 0.005f, (-0.02f, 0.145f), (0.0f, 0.178f), (0.13f, 0.178f),
            (0.15f, 0.145f), (0.12f, 0.145f), (0.11f, 0.162f), (0.02f, 0.162f),
            (0.01f, 0.145f));
        return gun;
    }

    /// <summary>Very long and thin, a large scope.</summary>
    public static Gun Longsight()
    {
        var gun = new Gun { Muzzle = new(0, 0.092f, 1.08f) };
        var s = gun.Sculpt;
        Paint body = new(Color.Hex("4B3A78"), 0.4f), silver = Paint.Metal("DDE4EE"), lens = Paint.Glow("C79BFF");
        gun.PistolGrip(Dark, silver);
        s.Slab(body, 0.046f, 0.010f, (-0.05f, 0.058f), (-0.16f, 0.052f), (-0.30f, 0.000f),
            (-0.34f, 0.005f), (-0.34f, 0.110f), (-0.20f, 0.112f), (-0.12f, 0.118f),
            (0.34f, 0.112f), (0.40f, 0.100f), (0.40f, 0.070f), (0.12f, 0.050f));
        s.Slab(silver, 0.050f, 0.005f, (-0.345f, 0.000f), (-0.365f, 0.004f), (-0.365f, 0.116f), (-0.345f, 0.114f));
        s.Slab(silver, 0.050f, 0.004f, (-0.28f, 0.112f), (-0.27f, 0.132f), (-0.16f, 0.132f), (-0.15f, 0.112f));
        gun.Barrel(silver, 0.092f, 0.38f, 1.02f, 0.0125f);
        // Centred on z 1.03 and 0.10 long, this covers the barrel's end at 1.02 and reaches 1.08,
        // which is where Muzzle sits.
        gun.Ring(Dark, 0.092f, 1.03f, 0.022f, 0.10f);
        gun.Ring(body, 0.092f, 0.60f, 0.018f, 0.05f);
        gun.Ring(body, 0.092f, 0.84f, 0.018f, 0.03f);
        gun.Scope(Dark, lens, 0.178f, 0.06f, 0.34f, 0.036f);
        s.Slab(Dark, 0.030f, 0.006f, (0.09f, 0.052f), (0.085f, -0.015f), (0.145f, -0.015f), (0.15f, 0.055f));
        s.BothSides(() =>
            s.Tube(Dark, 0.007f, 0.005f, [new(0.012f, 0.070f, 0.42f), new(0.020f, 0.045f, 0.50f), new(0.026f, 0.050f, 0.66f)], 6));
        s.Tube(silver, 0.006f, 0.006f, [new(0.020f, 0.100f, 0.01f), new(0.055f, 0.088f, 0.0f)], 6);
        // The knob's centre is about 0.0055 from the end of the tube, well within its radius of
        // 0.011, so they join. Handle and knob stay outside BothSides because they belong on the
        // +x side alone.
        s.Ball(new(0.060f, 0.086f, -0.001f), new Vector3(0.011f), silver, 8, 5);
        return gun;
    }

    /// <summary>A white stock with a hole, a round scope, a fluted barrel.</summary>
    public static Gun Owl()
    {
        var gun = new Gun { Muzzle = new(0, 0.092f, 0.96f) };
        var s = gun.Sculpt;
        Paint white = new(Color.Hex("F6F3EA"), 0.35f), gold = Paint.Metal("E8C878"), lens = Paint.Glow("FFD36B");
        gun.PistolGrip(white, gold);
        s.Slab(white, 0.046f, 0.010f, (-0.05f, 0.062f), (-0.14f, 0.078f), (-0.25f, 0.078f),
            (-0.36f, 0.078f), (-0.36f, 0.120f), (-0.05f, 0.122f), (0.36f, 0.118f),
            (0.42f, 0.100f), (0.42f, 0.068f), (0.12f, 0.048f));
        // Together with the slab above, this outline encloses the hole in the stock. Its upper
        // edge falls from 0.062 at z -0.22 to 0.012 at z -0.33, while the other slab's underside
        // stays at 0.078, so the gap widens from 0.016 to 0.066 towards the butt.
        s.Slab(white, 0.042f, 0.010f, (-0.36f, 0.120f), (-0.38f, 0.118f), (-0.38f, -0.020f),
            (-0.34f, -0.020f), (-0.20f, 0.040f), (-0.06f, 0.062f), (-0.08f, 0.080f),
            (-0.22f, 0.062f), (-0.33f, 0.012f), (-0.345f, 0.020f));
        // Six thin rods, 60 degrees apart (1.0472 radians), make the fluted barrel. On a circle of
        // radius 0.012 neighbours are also 0.012 apart, less than their diameter of 0.015, so they
        // merge with grooves between them. The bundle's outer radius is 0.0195, which the rings of
        // 0.024 enclose.
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 1.0472f);
            // The callback reads the loop's shared i, so the alternating colours rely on Within
            // running it before the loop moves on.
            s.Within(new Vector3(sin * 0.012f, 0.092f + cos * 0.012f, 0), Vector3.Zero, () =>
                s.Barrel(i % 2 == 0 ? Steel : gold, 6, (0.0075f, 0.40f), (0.0075f, 0.86f)));
        }
        gun.Ring(Dark, 0.092f, 0.90f, 0.024f, 0.12f);
        gun.Ring(gold, 0.092f, 0.62f, 0.024f, 0.02f);
        // Coordinates in this block are relative to the scope's centre, so moving this one vector
        // carries the eye, tufts and foot along.
        s.Within(new Vector3(0, 0.185f, 0.06f), Vector3.Zero, () =>
        {
            // One round eye with two small tufts.
            s.Barrel(white, 16, (0.034f, -0.07f), (0.050f, -0.05f), (0.056f, 0.03f), (0.056f, 0.06f), (0.048f, 0.068f), (0.044f, 0.055f));
            // The radius shrinks to 0.0005 at z 0.065, which all but closes the lens into a dome.
            // The dark pupil after it ends at 0.067, just ahead of the dome.
            s.Barrel(lens, 16, (0.044f, 0.048f), (0.042f, 0.060f), (0.020f, 0.064f), (0.0005f, 0.065f));
            s.Barrel(Dark, 12, (0.016f, 0.060f), (0.016f, 0.067f));
            s.BothSides(() => s.Within(new Vector3(0.034f, 0.036f, 0.02f), new Vector3(0, 0, -38),
                () => s.Slab(gold, 0.012f, 0.003f, (-0.03f, 0), (0.02f, 0), (-0.02f, 0.050f))));
            // In gun space the foot spans y 0.110 to 0.140, biting into both the body's top near
            // 0.121 and the scope's underside at 0.129.
            s.Box(new(0, -0.060f, 0), new(0.020f, 0.030f, 0.08f), Dark, 0.004f);
        });
        s.Slab(Dark, 0.030f, 0.006f, (0.09f, 0.050f), (0.085f, -0.015f), (0.145f, -0.015f), (0.15f, 0.052f));
        return gun;
    }

    /// <summary>Short, two thick barrels, a pump.</summary>
    public static Gun Breaker()
    {
        var gun = new Gun { Muzzle = new(0, 0.100f, 0.56f) };
        var s = gun.Sculpt;
        Paint ochre = new(Color.Hex("E39A2C"), 0.35f), wood = new(Color.Hex("6A4426"), 0.3f);
        gun.PistolGrip(wood, Steel, 0.038f);
        s.Slab(
            Steel, 0.070f, 0.010f, (-0.06f, 0.052f), (-0.08f, 0.090f), (-0.04f, 0.140f), (0.16f, 0.140f), (0.18f, 0.120f), (0.18f, 0.050f));
        s.Slab(wood, 0.050f, 0.012f, (-0.06f, 0.060f), (-0.24f, 0.000f), (-0.29f, 0.005f),
            (-0.29f, 0.105f), (-0.20f, 0.112f), (-0.06f, 0.125f));
        s.Slab(Dark, 0.056f, 0.006f, (-0.290f, 0.000f), (-0.312f, 0.004f), (-0.312f, 0.110f), (-0.290f, 0.108f));
        // With centres at x 0.030 either way and a radius of 0.031, the barrels overlap by 0.002
        // in the middle. The last profile points turn inward and back to z 0.52, hollowing each
        // mouth 0.04 deep. Muzzle lies between the two, at x 0.
        s.BothSides(() => s.Within(new Vector3(0.030f, 0.106f, 0), Vector3.Zero,
            () =>
                s.Barrel(Steel, 12, (0.030f, 0.16f), (0.031f, 0.165f), (0.031f, 0.55f),
                    (0.027f, 0.56f), (0.022f, 0.56f), (0.020f, 0.52f))));
        s.Box(new(0, 0.105f, 0.50f), new(0.130f, 0.075f, 0.035f), ochre, 0.012f);
        s.Box(new(0, 0.056f, 0.29f), new(0.078f, 0.052f, 0.17f), ochre, 0.016f);
        // The ribs sit at z 0.235, 0.271, 0.307 and 0.343, within the pump's 0.205 to 0.375, and
        // stand 0.003 proud of its sides.
        for (var i = 0; i < 4; i++)
            s.Box(new(0, 0.054f, 0.235f + i * 0.036f), new(0.084f, 0.058f, 0.012f), Dark, 0.006f);
        s.Box(new(0, 0.144f, 0.08f), new(0.030f, 0.012f, 0.14f), Dark, 0.003f);
        return gun;
    }

    /// <summary>A brass drum and a flared mouth.</summary>
    public static Gun Rivet()
    {
        var gun = new Gun { Muzzle = new(0, 0.100f, 0.54f) };
        var s = gun.Sculpt;
        Paint brass = Paint.Metal("D8A04A"), teal = new(Color.Hex("1F8F96"), 0.4f), glow = Paint.Glow("7FF2FF");
        gun.PistolGrip(teal, brass, 0.038f);
        s.Slab(teal, 0.052f, 0.012f, (-0.04f, 0.060f), (-0.22f, 0.010f), (-0.28f, 0.012f),
            (-0.28f, 0.110f), (-0.18f, 0.118f), (-0.04f, 0.140f), (0.04f, 0.140f),
            (0.04f, 0.055f));
        s.Within(new Vector3(0, 0.098f, 0), Vector3.Zero, () =>
        {
            s.Barrel(brass, 16, (0.055f, 0.02f), (0.074f, 0.035f), (0.074f, 0.175f), (0.055f, 0.190f));
            for (var i = 0; i < 6; i++)
            {
                // The added 0.52 is about half of the 60-degree step, so the top of the drum falls
                // between two chambers. The studs below use the same angle and so line up with
                // them.
                var (sin, cos) = MathF.SinCos(i * 1.0472f + 0.52f);
                // A chamber reaches out to 0.054 + 0.017 = 0.071, inside the drum's 0.074 wall, so
                // it shows at the front, where it ends 0.004 past the drum. The colour reads the
                // shared i, so this callback too must run at once.
                s.Within(new Vector3(sin * 0.054f, cos * 0.054f, 0), Vector3.Zero, () =>
                    s.Barrel(i % 2 == 0 ? Dark : glow, 8, (0.017f, 0.05f), (0.017f, 0.194f)));
                s.Ball(new(sin * 0.074f, cos * 0.074f, 0.105f), new Vector3(0.010f), Dark, 6, 4);
            }
            // The profile flares to 0.066 at z 0.54, then returns inside to 0.030 at 0.46, which
            // makes the mouth a funnel 0.08 deep.
            s.Barrel(Steel, 14, (0.034f, 0.18f), (0.034f, 0.42f), (0.040f, 0.46f),
                (0.062f, 0.53f), (0.066f, 0.54f), (0.058f, 0.54f), (0.030f, 0.46f));
            s.Barrel(brass, 14, (0.069f, 0.522f), (0.071f, 0.536f), (0.064f, 0.544f), (0.058f, 0.535f));
            s.Barrel(teal, 14, (0.038f, 0.22f), (0.044f, 0.23f), (0.044f, 0.34f), (0.038f, 0.35f));
        });
        return gun;
    }
}
