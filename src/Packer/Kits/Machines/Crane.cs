/*
 * Builds the crane boss as a skeleton, a painted mesh and a list of clips that have to agree with
 * one another. Make sculpts shapes in model space and binds them to bones by name, while Moves
 * hands the same skeleton to MachineClips, which turns joint curves into tracks. Both start from a
 * fresh MakeBones, so a bone that is renamed or moved must be followed up in the skins, the joint
 * names and the repeated coordinates. The clip names have to match the states in MachineKit's
 * BossStates.
 */
using Packer.Characters;

namespace Packer.Machines;

/// <summary>The Old Harbour Crane: four legs, a furnace for a belly, a hook for an arm. Six metres.</summary>
internal static class Crane
{
    private static readonly Paint Dark = new(Color.Hex("23272E"), 0.35f), Steel = Paint.Metal("6E7A88");
    private static readonly Paint Yellow = new(Color.Hex("F2B02A"), 0.3f), Rust = new(Color.Hex("8E4A2E"), 0.25f);
    private static readonly Paint Fire = Paint.Glow("FF8A2A");

    /// <summary>
    /// Suffixes that MachineClips puts after leg_, knee_ and foot_ to find bones, so they must
    /// match the pairs made in MakeBones.
    /// </summary>
    private static readonly string[] Legs = ["front_R", "front_L", "back_R", "back_L"];
    /// <summary>
    /// Rest positions of the front right leg in model space, used for bones and mesh alike; the
    /// back legs negate Z. The two segments measure about 0.97 and 1.71, so a hip can be at most
    /// 2.68 from its foot. The knee's offset from the midpoint of hip and foot, (0.275, 0.65,
    /// 0.25), is what MachineClips passes to Limb.Reach as the side.
    /// </summary>
    private static readonly Vector3 Hip = new(0.85f, 2.35f, 0.75f), Knee = new(1.50f, 1.95f, 1.35f), Foot = new(1.60f, 0.25f, 1.45f);

    /// <summary>
    /// Positions are in model space, not relative to the parent: MachineClips subtracts the
    /// parent's position to get the rest offset.
    /// </summary>
    public static Skeleton MakeBones()
    {
        var s = new Skeleton();
        s.Bone("root", null, Vector3.Zero);
        s.Bone("body", "root", new(0, 2.5f, 0));
        foreach (var (name, front) in ((string, int)[])[("front", 1), ("back", -1)])
        {
            s.BonePair("leg_" + name, "body", Hip with { Z = Hip.Z * front });
            s.BonePair("knee_" + name, "leg_" + name, Knee with { Z = Knee.Z * front });
            s.BonePair("foot_" + name, "knee_" + name, Foot with { Z = Foot.Z * front });
        }
        s.Bone("belly", "body", new(0, 2.05f, 0.2f));
        s.Bone("door", "belly", new(0, 2.15f, 1.02f));
        s.Bone("cabin", "body", new(0, 3.2f, 0));
        s.Bone("boom", "cabin", new(0, 4.3f, 0.45f));
        s.Bone("tip", "boom", new(0, 5.6f, 2.4f));
        s.Bone("hook", "tip", new(0, 4.2f, 2.4f));
        // Hangs on the belly and not on the door, so the shooting point doesn't swing away when
        // the door opens.
        s.Hook("Shoot", "belly", new(0, 2.05f, 1.25f));
        s.Hook("rightHandHook", "hook", new(0, 3.7f, 2.4f));
        s.Hook("Dummy_Chest", "body", new(0, 2.6f, 0.9f));
        // Tied to the root, for which MachineClips writes no track, so this point keeps its height
        // while the body sinks, leans or falls.
        s.Hook("Dummy_Head", "root", new(0, 6.3f, 0));
        s.Hook("Dummy_Bottom", "root", Vector3.Zero);
        s.Hook("Dummy_Shadow", "root", Vector3.Zero);
        return s;
    }

    public static ModelData Make()
    {
        var bones = MakeBones();
        // The Skin in force decides which bone the next shapes follow, so it is set before them;
        // moving a shape past a Skin line ties it to another joint.
        var s = new Sculpt { Skin = Skin.To("body") };
        s.Box(new(0, 2.62f, 0), new(2.0f, 0.50f, 1.9f), Yellow, 0.09f, 0.92f);
        s.Box(new(0, 2.36f, 0), new(1.7f, 0.16f, 1.6f), Dark, 0.04f);
        for (var i = -2; i <= 2; i++)
            s.Within(new Vector3(i * 0.36f, 2.62f, 0.955f), new Vector3(0, 0, 32), () =>
                s.Box(Vector3.Zero, new(0.13f, 0.46f, 0.04f), Dark, 0.01f));

        Leg(s, "front", 1);
        Leg(s, "back", -1);

        s.Skin = Skin.To("belly");
        s.Within(new Vector3(0, 2.05f, 0.2f), Vector3.Zero, () =>
        {
            // A boiler that lies along the way, hoops and rivets on it, fire in its mouth.
            s.Barrel(Rust, 20, (0.42f, -0.95f), (0.62f, -0.84f), (0.70f, -0.55f), (0.70f, 0.60f), (0.64f, 0.78f), (0.50f, 0.80f),
                (0.46f, 0.62f));
            // The fire lies in the recess made by the boiler's last point: it peaks at z = 0.75,
            // behind the rim at 0.80. Ending at radius 0.001 closes the dome to all but a point.
            s.Barrel(Fire, 18, (0.47f, 0.60f), (0.45f, 0.68f), (0.20f, 0.74f), (0.001f, 0.75f));
            foreach (var z in (ReadOnlySpan<float>)[-0.45f, 0, 0.45f])
                s.Barrel(Steel, 20, (0.70f, z - 0.06f), (0.735f, z - 0.05f), (0.735f, z + 0.05f), (0.70f, z + 0.06f));
            for (var i = 0; i < 12; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
                s.Ball(new(sin * 0.60f, cos * 0.60f, 0.79f), new Vector3(0.045f), Steel, 6, 4);
            }
            s.BothSides(() => s.Box(new(0.66f, 0.06f, 0.22f), new(0.12f, 0.20f, 0.28f), Fire, 0.03f));
        });
        s.Skin = Skin.To("door");
        s.Within(new Vector3(0, 2.05f, 1.05f), Vector3.Zero, () =>
        {
            // Bars shorten with the square of i to make the grate round: 0.92 in the middle, then
            // 0.86, then 0.68 at the edges.
            for (var i = -2; i <= 2; i++)
                s.Box(new(i * 0.17f, 0, 0), new(0.055f, 0.92f - 0.06f * i * i, 0.06f), Dark, 0.015f);
            s.Box(new(0, 0.12f, 0), new(0.80f, 0.06f, 0.05f), Dark, 0.015f);
            s.Box(new(0, -0.18f, 0), new(0.76f, 0.06f, 0.05f), Dark, 0.015f);
        });

        s.Skin = Skin.To("cabin");
        s.Lathe(Dark, 20, (0.62f, 2.82f), (0.70f, 2.88f), (0.70f, 3.02f), (0.60f, 3.06f));
        s.Box(new(0, 3.62f, -0.10f), new(1.35f, 1.15f, 1.35f), Yellow, 0.10f, 0.86f);
        s.Box(new(0, 3.80f, 0.52f), new(0.86f, 0.42f, 0.14f), Dark, 0.05f);
        s.BothSides(() =>
        {
            // Two eyes under a heavy brow.
            s.Within(new Vector3(0.24f, 3.80f, 0.60f), new Vector3(0, 0, -10), () =>
                s.Box(Vector3.Zero, new(0.26f, 0.13f, 0.05f), Fire, 0.02f));
            s.Box(new(0.60f, 3.55f, -0.10f), new(0.16f, 0.60f, 0.80f), Rust, 0.05f);
            // Only X and Z are shifted, so the profile heights are model heights: the funnels
            // start inside the cabin at 3.7 and leave through its roof at about 4.2. The last
            // points turn inward and down, which leaves the mouth hollow.
            s.Within(new Vector3(0.38f, 0, -0.62f), Vector3.Zero, () =>
                s.Lathe(Dark, 12, (0.12f, 3.7f), (0.13f, 3.72f), (0.11f, 4.75f), (0.15f, 4.80f), (0.15f, 4.92f),
                    (0.12f, 4.92f), (0.10f, 4.75f)));
        });
        s.Box(new(0, 4.08f, 0.56f), new(1.06f, 0.14f, 0.26f), Rust, 0.04f);
        s.Box(new(0, 3.35f, -1.02f), new(1.20f, 0.62f, 0.42f), Steel, 0.08f);

        // The boom: two chords and what holds them together.
        s.Skin = Skin.To("boom");
        // The same points as the bones boom and tip in MakeBones; change them together, or the
        // boom will turn about a point off its mesh.
        Vector3 foot = new(0, 4.3f, 0.45f), tip = new(0, 5.6f, 2.4f);
        s.BothSides(() =>
        {
            s.Tube(Yellow, 0.09f, 0.06f, [foot + new Vector3(0.30f, 0, 0), tip + new Vector3(0.12f, 0, 0)], 6);
            s.Tube(Yellow, 0.07f, 0.05f, [foot + new Vector3(0.30f, 0.40f, -0.20f), tip + new Vector3(0.12f, 0.12f, -0.06f)], 6);
            for (var i = 0; i < 6; i++)
            {
                Vector3 On(float t, float up) =>
                    Vector3.Lerp(foot + new Vector3(0.30f, up * 0.40f, -up * 0.20f), tip + new Vector3(0.12f, up * 0.12f, -up * 0.06f), t);
                // Neighbouring struts share an end, which makes the zigzag: i = 0 runs from the
                // lower chord at 0 to the upper at 1/6, i = 1 from there back to the lower at 2/6.
                s.Tube(Dark, 0.028f, 0.028f, [On(i / 6f, i % 2), On((i + 1) / 6f, 1 - i % 2)], 5);
            }
        });
        // A barrel lies along Z; the quarter turn about Y lays it along X, the axis on which the
        // boom pitches.
        s.Within(foot, new Vector3(0, 90, 0), () => s.Barrel(Dark, 14, (0.20f, -0.42f), (0.24f, -0.40f), (0.24f, 0.40f), (0.20f, 0.42f)));
        s.Skin = Skin.To("tip");
        s.Within(tip, new Vector3(0, 90, 0), () => s.Barrel(Steel, 14, (0.18f, -0.16f), (0.22f, -0.14f), (0.22f, 0.14f), (0.18f, 0.16f)));
        s.Tube(Dark, 0.030f, 0.030f, [tip + new Vector3(0, -0.1f, 0), tip + new Vector3(0, -0.8f, 0), tip + new Vector3(0, -1.4f, 0)], 6);
        s.Skin = Skin.To("hook");
        s.Within(new Vector3(0, 4.15f, 2.4f), Vector3.Zero, () =>
        {
            s.Box(new(0, 0, 0), new(0.36f, 0.34f, 0.24f), Rust, 0.06f);
            s.Box(new(0, 0, 0), new(0.38f, 0.08f, 0.26f), Yellow, 0.02f);
            s.Tube(Steel, 0.10f, 0.03f, [new(0, -0.15f, 0), new(0, -0.42f, 0.02f), new(0, -0.68f, 0.16f), new(0, -0.74f, -0.10f),
                new(0, -0.60f, -0.30f), new(0, -0.40f, -0.34f)], 10, 1, Vector3.UnitX);
        });
        return bones.MakeModel(s);
    }

    /// <summary>
    /// Builds a right and left leg at once. The name picks the bones, and front is 1 or -1 and
    /// flips Z as in MakeBones, so that mesh and joints meet.
    /// </summary>
    private static void Leg(Sculpt s, string name, int front)
    {
        Vector3 hip = Hip with { Z = Hip.Z * front }, knee = Knee with { Z = Knee.Z * front }, foot = Foot with { Z = Foot.Z * front };
        // Only the _R bone is named; BothSides is relied on to bind the mirrored copy to its _L
        // partner.
        s.Skin = Skin.To($"leg_{name}_R");
        s.BothSides(() =>
        {
            s.Within(hip, new Vector3(0, 45 * front, 0), () =>
                s.Barrel(Dark, 12, (0.26f, -0.24f), (0.30f, -0.20f), (0.30f, 0.20f), (0.26f, 0.24f)));
            s.Tube(Yellow, 0.20f, 0.16f, [hip, knee], 8);
            s.Ball(knee, new Vector3(0.24f), Rust, 10, 7);
        });
        s.Skin = Skin.To($"knee_{name}_R");
        s.BothSides(() =>
        {
            s.Tube(Steel, 0.15f, 0.19f, [knee, foot + new Vector3(0, 0.12f, 0)], 8);
            s.Tube(Yellow, 0.205f, 0.205f, [Vector3.Lerp(knee, foot, 0.45f), Vector3.Lerp(knee, foot, 0.60f)], 8);
        });
        s.Skin = Skin.To($"foot_{name}_R");
        s.BothSides(() => s.Within(foot, new Vector3(0, 45 * front, 0), () =>
        {
            // The sole comes out at 0.25 - 0.12 - 0.13 = 0, level with the root.
            s.Box(new(0, -0.12f, 0), new(0.56f, 0.26f, 0.62f), Dark, 0.05f, 0.7f);
            s.Box(new(0, 0.03f, 0), new(0.34f, 0.16f, 0.36f), Yellow, 0.04f, 0.8f);
        }));
    }

    public static List<AnimationClip> Moves()
    {
        // Passing Legs makes MachineClips solve the leg, knee and foot bones itself. A joint named
        // after a leg then shifts the foot's target, its Turn is ignored, and the feet hold their
        // place while the body moves.
        var clips = new MachineClips(MakeBones(), Legs);
        // Opposite legs lift together.
        IEnumerable<MachineClips.Joint> Steps(float length, float height, int times) => Legs.Select(leg =>
        {
            // The negative half of the wave is cut to zero below, so a foot stands for half of the
            // period. With length 1.5 and times 2 the period is 0.75 s: front_R and back_L are up
            // from 0 to 0.375 s, the other two from 0.375 to 0.75 s.
            var lift = Swing.Wave(new(0, height, 0), length, leg is "front_R" or "back_L" ? 0 : 0.5f, times);
            return new MachineClips.Joint("leg_" + leg, Move: time => Vector3.Max(lift(time), Vector3.Zero));
        });

        // The three turns differ only in name and yaw, so their steps stay in time when the
        // controller blends them. The last yaw key is at 1.35 s, which leaves 0.15 s of the clip
        // after the turn is done.
        AnimationClip Turn(string name, float degrees) => clips.Make(name, 1.5f, false,
            [.. Steps(1.5f, 0.45f, 2), new("body", Swing.Wave(new(1.5f, 0, 2), 1.5f, 0, 2), Swing.Wave(new(0, 0.05f, 0), 1.5f, 0, 4)),
                new("hook", Swing.Wave(new(8, 0, 10), 1.5f, 0.2f))],
            yaw: Curve.EaseInOut(0, 0, 1.35f, degrees));

        // Key times within a clip belong together: in Attack_1 OnCast fires at 0.55 s, when the
        // body is lowest and the boom is 0.01 s short of its 52 degrees; in Attack_3 it fires at
        // 0.36 s, the top of the first hop. Idle uses whole waves, so its last pose equals its
        // first and the loop has no jump. In Show_1 the body starts 9 up, so the feet can't reach
        // their ground targets until it has come down.
        return
        [
            clips.Make("Idle", 2, true,
            [
                new("body", Swing.Wave(new(0.7f, 0, 0.5f), 2), Swing.Wave(new(0, 0.035f, 0), 2)),
                new("belly", Swing.Wave(new(1, 0, 0), 2, 0.2f)),
                new("cabin", Swing.Wave(new(0, 4, 0), 2, 0.1f)), new("hook", Swing.Wave(new(5, 0, 3), 2, 0.3f)),
            ]),
            Turn("Turn_Left", -180), Turn("Turn_None", 0), Turn("Turn_Right", 180),
            // The hook goes up and comes down before the feet.
            clips.Make("Attack_1", 1.7f, false,
            [
                new("body", Swing.Of((0, default), (0.35f, new(-7, 0, 0)), (0.55f, new(11, 0, 0)), (0.7f, new(8, 0, 0)), (1.7f, default)),
                    Swing.Of((0, default), (0.55f, new(0, -0.25f, 0.15f)), (1.7f, default))),
                new("boom", Swing.Of((0, default), (0.36f, new(-42, 0, 0)), (0.56f, new(52, 0, 0)), (0.66f, new(46, 0, 0)),
                    (1.1f, new(46, 0, 0)), (1.7f, default))),
                new("hook", Swing.Of((0, default), (0.40f, new(60, 0, 0)), (0.62f, new(-30, 0, 0)), (1.1f, new(-20, 0, 0)),
                    (1.7f, default))),
            ], [new(0.55f, "OnCast")]),
            // The furnace opens and whips round with the fire of fx_boss_sweep, then cools down.
            clips.Make("Attack_2", 2.3f, false,
            [
                new("door", Swing.Of((0, default), (0.3f, new(-95, 0, 0)), (1.4f, new(-95, 0, 0)), (1.8f, default))),
                new("body", Swing.Of((0, default), (0.3f, new(8, -44, 0)), (0.65f, new(8, 46, 0)), (1.3f, new(4, 38, 0)), (2.3f, default)),
                    Swing.Of((0, default), (0.3f, new(0, -0.30f, 0)), (1.3f, new(0, -0.30f, 0)), (2.3f, default))),
                new("belly", Swing.Wave(new(2, 0, 2), 2.3f, 0, 9)),
                new("hook", Swing.Of((0, default), (0.5f, new(0, 0, -36)), (0.9f, new(0, 0, 40)), (1.6f, new(0, 0, -14)), (2.3f, default))),
            ], [new(0.35f, "OnCast")]),
            // Both funnels throw fire into the air.
            clips.Make("Attack_3", 2.0f, false,
            [
                new("body", Swing.Of((0, default), (0.3f, new(-12, 0, 0)), (1.3f, new(-12, 0, 0)), (2, default)),
                    Swing.Of((0, default), (0.2f, new(0, -0.3f, 0)), (0.36f, new(0, 0.15f, 0)), (0.6f, new(0, -0.2f, 0)),
                        (0.76f, new(0, 0.15f, 0)), (1.0f, new(0, -0.2f, 0)), (1.16f, new(0, 0.12f, 0)), (2, default))),
                new("boom", Swing.Of((0, default), (0.3f, new(-30, 0, 0)), (1.4f, new(-30, 0, 0)), (2, default))),
                new("hook", Swing.Wave(new(25, 0, 0), 2, 0.1f, 3)),
            ], [new(0.36f, "OnCast")]),
            clips.Make("Warn_1", 1.5f, false,
            [
                new("body", Swing.Of((0, default), (1.1f, new(-9, 0, 0)), (1.5f, new(-10, 0, 0))),
                    Swing.Of((0, default), (1.2f, new(0, -0.30f, -0.20f)), (1.5f, new(0, -0.32f, -0.2f)))),
                new("boom", Swing.Of((0, default), (1.2f, new(-30, 0, 0)), (1.5f, new(-32, 0, 0)))),
                new("belly", Swing.Wave(new(2.5f, 0, 2.5f), 1.5f, 0, 10)),
                new("door", Swing.Wave(new(-8, 0, 0), 1.5f, 0, 7)),
            ]),
            // Falls from above and rises.
            clips.Make("Show_1", 3.2f, false,
            [
                new("body", Swing.Of((0, new(20, 0, 0)), (0.7f, new(20, 0, 0)), (0.9f, new(26, 0, 0)), (2.0f, new(-10, 0, 0)),
                    (2.6f, new(-10, 0, 0)), (3.2f, default)),
                    Swing.Of((0, new(0, 9, 0)), (0.45f, new(0, -1.0f, 0)), (1.2f, new(0, -1.0f, 0)), (2.0f, new(0, 0.1f, 0)),
                        (3.2f, default))),
                new("boom", Swing.Of((0, new(40, 0, 0)), (1.2f, new(40, 0, 0)), (2.0f, new(-36, 0, 0)), (2.6f, new(-36, 0, 0)),
                    (3.2f, default))),
                new("hook", Swing.Wave(new(20, 0, 10), 3.2f, 0, 3)),
                new("door", Swing.Of((0, default), (1.9f, default), (2.1f, new(-90, 0, 0)), (2.7f, new(-90, 0, 0)), (3.2f, default))),
            ]),
            clips.Make("Death", 2.4f, false,
            [
                new("body", Swing.Of((0, default), (0.4f, new(-12, 0, 8)), (1.2f, new(14, 0, -12)), (1.4f, new(10, 0, -9)),
                    (2.4f, new(12, 0, -10))),
                    Swing.Of((0, default), (0.4f, new(0, 0.1f, 0)), (1.2f, new(0.1f, -1.35f, 0)), (1.35f, new(0.1f, -1.25f, 0)),
                        (1.6f, new(0.1f, -1.36f, 0)), (2.4f, new(0.1f, -1.36f, 0)))),
                Slip("front_R", 0.9f, 0.8f), Slip("front_L", -0.9f, 0.8f), Slip("back_R", 0.9f, -0.8f), Slip("back_L", -0.9f, -0.8f),
                new("boom", Swing.Of((0, default), (0.5f, new(-30, 0, 0)), (1.5f, new(58, 0, 0)), (1.65f, new(52, 0, 0)),
                    (2.4f, new(56, 0, 0)))),
                new("door", Swing.Of((0, default), (1.3f, new(-100, 0, 0)), (2.4f, new(-92, 0, 0)))),
            ]),
        ];

        // A leg slides away from under the body.
        static MachineClips.Joint Slip(string leg, float x, float z) => new("leg_" + leg,
            Move: Swing.Of((0, default), (0.5f, default), (1.2f, new(x, 0, z)), (2.4f, new(x, 0, z))));
    }
}
