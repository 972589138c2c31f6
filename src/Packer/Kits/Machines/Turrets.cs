/*
 * Builds two small shooters, a turret and a drone, with a skeleton, a mesh and clips apiece, while
 * Hooks gives both the same set of attachment points. The chain runs from base through
 * dummyRotation to gun: MachineClips writes no track for dummyRotation, so clips can move base and
 * gun without undoing the aim in between. Shapes are bound to bones by name, and the clip names
 * have to match TurretStates in MachineKit.
 */
using Packer.Characters;

namespace Packer.Machines;

/// <summary>Cog's turret and the scrap drone. Their heads turn by code at the node "dummyRotation", which no clip touches.</summary>
internal static class Turrets
{
    private static readonly Paint Dark = new(Color.Hex("262B33"), 0.4f), Steel = Paint.Metal("97A2AF");

    public static Skeleton TurretBones()
    {
        var s = new Skeleton();
        s.Bone("root", null, Vector3.Zero);
        s.Bone("base", "root", new(0, 0.55f, 0));
        s.Bone("dummyRotation", "base", new(0, 0.80f, 0));
        s.Bone("gun", "dummyRotation", new(0, 0.92f, 0));
        s.BonePair("barrel", "gun", new(0.095f, 0.92f, 0.12f));
        // The muzzle lies midway between the barrels, level with their ends at z = 0.62, so one
        // point serves both.
        Hooks(s, new(0, 0.92f, 0.62f), new(0.20f, 0.94f, 0.05f), 1.2f);
        return s;
    }

    /// <summary>
    /// brass changes colours only; bones and shapes are the same, so TurretMoves fits both looks.
    /// </summary>
    public static ModelData Turret(bool brass)
    {
        Paint body = brass ? new(Color.Hex("1F8F96"), 0.4f) : new(Color.Hex("E0982A"), 0.35f), trim = brass ? Paint.Metal("D8A04A") : Steel,
            glow = Paint.Glow(brass ? "7FF2FF" : "FFC861");
        var bones = TurretBones();
        var s = new Sculpt { Skin = Skin.To("base") };
        // Three legs that splay, each with a pad and a brace.
        for (var i = 0; i < 3; i++)
        {
            // Legs stand at 60, 180 and 300 degrees, so one points straight back and two point
            // forward.
            s.Within(Vector3.Zero, new Vector3(0, i * 120 + 60, 0), () =>
            {
                s.Tube(body, 0.040f, 0.028f, [new(0, 0.56f, 0.05f), new(0, 0.40f, 0.24f), new(0, 0.05f, 0.44f)], 8);
                s.Tube(trim, 0.016f, 0.016f, [new(0, 0.28f, 0.03f), new(0, 0.27f, 0.30f)], 6);
                s.Within(new Vector3(0, 0, 0.45f), Vector3.Zero, () => s.Lathe(Dark, 10, (0.085f, 0), (0.080f, 0.025f), (0.040f, 0.05f)));
            });
        }
        s.Lathe(i => i == 2 ? trim : Dark, 16, (0.06f, 0.22f), (0.075f, 0.24f), (0.075f, 0.50f), (0.14f, 0.54f), (0.15f, 0.60f),
            (0.12f, 0.66f), (0.09f, 0.67f), (0.09f, 0.76f));
        s.Skin = Skin.To("dummyRotation");
        // The ring reaches down to 0.74 and the column of the base up to 0.76, so the overlap
        // hides the seam; being round, it can turn without showing a gap.
        s.Lathe(trim, 18, (0.13f, 0.74f), (0.15f, 0.76f), (0.15f, 0.80f), (0.12f, 0.82f));
        // Cheeks beside the gun box, whose sides are at x = 0.20. They follow dummyRotation, so
        // they turn with the aim but don't tilt with the gun.
        s.BothSides(() => s.Box(new(0.225f, 0.87f, 0), new(0.05f, 0.20f, 0.16f), Dark, 0.015f));
        s.Skin = Skin.To("gun");
        s.Box(new(0, 0.92f, 0), new(0.40f, 0.24f, 0.50f), body with { Mark = Paint.CampMark }, 0.045f, 0.9f);
        s.Box(new(0, 0.93f, 0.235f), new(0.10f, 0.07f, 0.05f), Dark, 0.015f);
        s.Within(new Vector3(0, 0.93f, 0.255f), Vector3.Zero, () => s.Barrel(glow, 12, (0.026f, 0), (0.026f, 0.012f), (0.016f, 0.018f)));
        s.Box(new(0, 1.05f, -0.03f), new(0.12f, 0.04f, 0.30f), brass ? "D8A04A" : "E9E4D8", 0.012f);
        s.Within(new Vector3(-0.05f, 0.90f, -0.30f), new Vector3(0, 90, 0), () =>
            s.Barrel(trim, 14, (0.07f, -0.12f), (0.085f, -0.11f), (0.085f, 0.11f), (0.07f, 0.12f)));
        s.Tube(Dark, 0.008f, 0.004f, [new(-0.10f, 1.02f, -0.10f), new(-0.12f, 1.22f, -0.14f)], 6);
        s.Ball(new(-0.12f, 1.225f, -0.14f), new Vector3(0.014f), glow, 8, 5);
        s.Skin = Skin.To("barrel_R");
        s.BothSides(() => s.Within(new Vector3(0.095f, 0.92f, 0), Vector3.Zero, () =>
        {
            s.Barrel(Dark, 12, (0.038f, 0.12f), (0.044f, 0.14f), (0.044f, 0.26f), (0.030f, 0.28f));
            s.Barrel(Steel, 10, (0.024f, 0.26f), (0.024f, 0.54f), (0.034f, 0.55f), (0.034f, 0.61f), (0.026f, 0.62f), (0.016f, 0.62f),
                (0.015f, 0.56f));
        }));
        return bones.MakeModel(s);
    }

    public static List<AnimationClip> TurretMoves()
    {
        // No legs are passed: the turret's legs have no bones, they belong to the base and tip
        // over with it in Death.
        var clips = new MachineClips(TurretBones());
        // Fire loops every 0.2 s with the barrels half a cycle apart: the right one is furthest
        // back at 0.05 s, the left at 0.15 s. The left starts at -0.05 because the loop cuts
        // through its return, and its keys at 0 and 0.2 s must stay equal or it will jump. OnFire
        // comes once per loop, at 0.02 s, just as the right barrel starts back.
        return
        [
            clips.Make("Idle", 3, true, [new("gun", Swing.Wave(new(2.5f, 0, 0), 3))]),
            clips.Make("Fire", 0.2f, true,
            [
                new("barrel_R", Move: Swing.Of((0, default), (0.02f, default), (0.05f, new(0, 0, -0.08f)), (0.17f, default))),
                new("barrel_L", Move: Swing.Of((0, new(0, 0, -0.05f)), (0.06f, default), (0.12f, default), (0.15f, new(0, 0, -0.08f)),
                    (0.2f, new(0, 0, -0.05f)))),
                new("gun", Swing.Of((0, default), (0.05f, new(-1.5f, 0, 0)), (0.2f, default))),
            ], [new(0.02f, "OnFire")]),
            clips.Make("Death", 0.9f, false,
            [
                new("base", Swing.Of((0, default), (0.12f, new(-10, 0, 8)), (0.5f, new(16, 0, -14)), (0.62f, new(12, 0, -11)),
                    (0.9f, new(13, 0, -12))),
                    Swing.Of((0, default), (0.5f, new(0.04f, -0.20f, 0)), (0.9f, new(0.04f, -0.20f, 0)))),
                new("gun", Swing.Of((0, default), (0.4f, new(34, 0, 0)), (0.55f, new(28, 0, 0)), (0.9f, new(31, 0, 0)))),
            ]),
            clips.Make("Reborn", 0.8f, false,
            [
                new("base", Move: Swing.Of((0, new(0, -0.42f, 0)), (0.4f, new(0, 0.03f, 0)), (0.55f, default), (0.8f, default))),
                new("gun", Swing.Of((0, new(50, 0, 0)), (0.35f, new(50, 0, 0)), (0.65f, new(-5, 0, 0)), (0.8f, default))),
            ]),
        ];
    }

    public static Skeleton DroneBones()
    {
        var s = new Skeleton();
        s.Bone("root", null, Vector3.Zero);
        s.Bone("base", "root", new(0, 0.30f, 0));
        for (var i = 0; i < 3; i++)
        {
            // Uses the same angles as the mesh in Drone, so bones and legs line up. For i = 1 way
            // is (0, 0, -1), which puts the leg at (0, 0.30, -0.10) and the wheel at (0, 0.055,
            // -0.27).
            var way = Mathx.Euler(0, i * 120 + 60, 0).Rotate(Vector3.UnitZ);
            s.Bone($"leg_{i}", "base", way * 0.10f + new Vector3(0, 0.30f, 0));
            s.Bone($"wheel_{i}", $"leg_{i}", way * 0.27f + new Vector3(0, 0.055f, 0));
        }
        s.Bone("dummyRotation", "base", new(0, 0.36f, 0));
        s.Bone("gun", "dummyRotation", new(0, 0.44f, 0));
        // The muzzle matches the end of the side barrel in Drone: x = 0.10, y = 0.44 - 0.02, z =
        // 0.30.
        Hooks(s, new(0.10f, 0.42f, 0.30f), new(0.16f, 0.44f, 0.05f), 0.7f);
        return s;
    }

    public static ModelData Drone()
    {
        Paint rust = new(Color.Hex("A8552E"), 0.2f), yellow = new(Color.Hex("F0B62A"), 0.3f), glow = Paint.Glow("FF5A3A");
        var bones = DroneBones();
        var s = new Sculpt { Skin = Skin.To("base") };
        s.Lathe(i => i == 2 ? yellow : rust, 12, (0.06f, 0.23f), (0.11f, 0.25f), (0.13f, 0.29f), (0.13f, 0.32f), (0.09f, 0.35f));
        for (var i = 0; i < 3; i++)
        {
            // A for loop has one i for all its passes, so the lambda gets a copy that stays with
            // this leg.
            var leg = i;
            s.Within(Vector3.Zero, new Vector3(0, i * 120 + 60, 0), () =>
            {
                // Skin is set inside the lambda and outlasts it: after the loop it is still
                // wheel_2, so it must be set again before the gun.
                s.Skin = Skin.To($"leg_{leg}");
                s.Tube(Steel, 0.024f, 0.018f, [new(0, 0.30f, 0.09f), new(0, 0.33f, 0.20f), new(0, 0.20f, 0.27f), new(0, 0.06f, 0.27f)], 7);
                s.Ball(new(0, 0.325f, 0.205f), new Vector3(0.034f), yellow, 8, 6);
                s.Skin = Skin.To($"wheel_{leg}");
                s.Ball(new(0, 0.052f, 0.27f), new Vector3(0.052f), Dark, 10, 7);
            });
        }
        s.Skin = Skin.To("gun");
        // An old can with one eye.
        s.Within(new Vector3(0, 0.44f, 0), Vector3.Zero, () =>
        {
            s.Barrel(rust, 12, (0.10f, -0.13f), (0.125f, -0.11f), (0.125f, 0.10f), (0.105f, 0.12f));
            s.Barrel(yellow, 12, (0.130f, -0.03f), (0.132f, -0.025f), (0.132f, 0.025f), (0.130f, 0.03f));
            s.Barrel(Dark, 12, (0.07f, 0.10f), (0.075f, 0.15f), (0.062f, 0.16f));
            s.Barrel(glow, 12, (0.058f, 0.13f), (0.052f, 0.150f), (0.02f, 0.160f), (0.001f, 0.161f));
            s.Within(new Vector3(0.10f, -0.02f, 0), Vector3.Zero, () =>
                s.Barrel(Steel, 8, (0.030f, -0.04f), (0.030f, 0.12f), (0.018f, 0.14f), (0.018f, 0.30f),
                    (0.010f, 0.30f)));
            s.Within(new Vector3(-0.07f, 0.11f, -0.05f), new Vector3(-14, 0, 18), () => s.Lathe(Steel, 6, (0.008f, 0), (0.004f, 0.16f)));
            s.Box(new(0.03f, 0.125f, -0.02f), new(0.09f, 0.012f, 0.09f), Paint.Camp("F0B62A"), 0.003f);
        });
        return bones.MakeModel(s);
    }

    public static List<AnimationClip> DroneMoves()
    {
        // The drone's leg bones have no knee or foot bones to go with them, so no legs are passed
        // and they turn like plain joints.
        var clips = new MachineClips(DroneBones());
        // Phases lie a third of a period apart, 0.3 s in the Idle of 0.9 s, so the legs rock in
        // turn. The divisor must stay a float: in whole numbers i / 3 is 0 for 0, 1 and 2.
        MachineClips.Joint Leg(int i, float size, float length) => new($"leg_{i}", Swing.Wave(new(size, 0, size), length, i / 3f));
        return
        [
            clips.Make("Idle", 0.9f, true, [new("base", Swing.Wave(new(2, 0, 3), 0.9f), Swing.Wave(new(0, 0.010f, 0), 0.9f, 0, 2)),
                new("gun", Swing.Wave(new(0, 7, 0), 0.9f, 0.2f)), Leg(0, 3, 0.9f), Leg(1, 3, 0.9f), Leg(2, 3, 0.9f)]),
            clips.Make("Fire", 0.2f, true, [new("gun", Swing.Of((0, default), (0.05f, new(-6, 0, 0)), (0.2f, default)),
                Swing.Of((0, default), (0.05f, new(0, 0, -0.03f)), (0.2f, default)))], [new(0.02f, "OnFire")]),
            clips.Make("Death", 0.8f, false,
            [
                new("base", Swing.Of((0, default), (0.15f, new(0, 0, 20)), (0.45f, new(20, 40, -70)), (0.8f, new(20, 46, -80))),
                    Swing.Of((0, default), (0.15f, new(0, 0.12f, 0)), (0.45f, new(0, -0.17f, 0)), (0.8f, new(0, -0.17f, 0)))),
                new("leg_0", Swing.Of((0, default), (0.4f, new(-30, 0, 0)), (0.8f, new(-24, 0, 0)))),
                    new("leg_1", Swing.Of((0, default), (0.4f, new(20, 0, 30)), (0.8f, new(20, 0, 24)))),
            ]),
            clips.Make("Reborn", 0.6f, false, [new("base", Swing.Of((0, new(0, -90, 0)), (0.5f, default), (0.6f, default)),
                Swing.Of((0, new(0, -0.16f, 0)), (0.35f, new(0, 0.04f, 0)), (0.6f, default)))]),
        ];
    }

    /// <summary>
    /// top is a rough height: the turret's 1.2 puts the chest at 0.72 and the head at 1.35, the
    /// drone's 0.7 gives 0.42 and 0.85. The muzzle moves with the gun, while the head point hangs
    /// on the root and so doesn't fall with the machine in Death.
    /// </summary>
    private static void Hooks(Skeleton s, Vector3 muzzle, Vector3 shell, float top)
    {
        s.Hook("Shoot", "gun", muzzle);
        // This hook alone gets a rotation, as a shell needs a way to fly: towards +X, upwards and
        // slightly back.
        s.Hook("Shell", "gun", shell, Mathx.LookRotation(new(1, 0.5f, -0.2f)));
        s.Hook("Dummy_Chest", "base", new(0, top * 0.6f, 0));
        s.Hook("Dummy_Head", "root", new(0, top + 0.15f, 0));
        s.Hook("Dummy_Bottom", "root", Vector3.Zero);
        s.Hook("Dummy_Shadow", "root", Vector3.Zero);
    }
}
