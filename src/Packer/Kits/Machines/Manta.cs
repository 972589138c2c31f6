/*
 * Builds the manta boss: a skeleton, a mesh and clips that share its bone names. Make spans the
 * wings as two nets over a table of ribs and bends them with a skin blended along the wing bones,
 * then adds the rigid pieces and the tail. Moves drives the bones through MachineClips, with Beat
 * as the common wing stroke and Hang for the wings in death. The clip names have to match
 * BossStates in MachineKit.
 */
using Packer.Characters;

namespace Packer.Machines;

/// <summary>Manta: a machine ray, five metres from wing to wing, that hovers over the basin.</summary>
internal static class Manta
{
    /// <summary>
    /// Height of the middle plane above the root. Bones and shapes are written relative to it and
    /// rise together, but the drops in Moves are fixed numbers: -1.15 in Attack_1 leaves the body
    /// at 0.55.
    /// </summary>
    private const float Height = 1.7f;

    public static Skeleton MakeBones()
    {
        var s = new Skeleton();
        s.Bone("root", null, Vector3.Zero);
        s.Bone("body", "root", new(0, Height, 0));
        // A wing is a chain, so turns add up outwards: wing_2 and wing_3 are carried along by
        // whatever wing_1 does.
        s.BonePair("wing_1", "body", new(0.55f, Height, 0));
        s.BonePair("wing_2", "wing_1", new(1.25f, Height, -0.1f));
        s.BonePair("wing_3", "wing_2", new(1.9f, Height, -0.25f));
        s.BonePair("horn", "body", new(0.42f, Height, 1.25f));
        s.Bone("tail_1", "body", new(0, Height, -1.2f));
        s.Bone("tail_2", "tail_1", new(0, Height, -1.9f));
        s.Bone("tail_3", "tail_2", new(0, Height, -2.6f));
        s.Hook("Shoot", "body", new(0, Height - 0.15f, 1.5f));
        s.Hook("Dummy_Chest", "body", new(0, Height, 0.6f));
        s.Hook("Dummy_Head", "root", new(0, Height + 1.2f, 0));
        s.Hook("Dummy_Bottom", "root", Vector3.Zero);
        s.Hook("Dummy_Shadow", "root", Vector3.Zero);
        return s;
    }

    public static ModelData Make()
    {
        Paint teal = new(Color.Hex("1C5560"), 0.6f), dark = new(Color.Hex("12303A"), 0.5f), pale = new(Color.Hex("CFE6E8"), 0.5f);
        Paint white = Paint.Glow("E6FBFF"), amber = Paint.Glow("FFB03A");
        var bones = MakeBones();
        // The points come from the skeleton, so the blend follows the wing bones when they are
        // moved. Only the right wing is named, as BothSides makes the left.
        var wings = Skin.Along(0.25f, ("body", new Vector3(0, Height, 0)), ("wing_1_R", bones["wing_1_R"]), ("wing_2_R", bones["wing_2_R"]),
            ("wing_3_R", bones["wing_3_R"]));
        var s = new Sculpt { Skin = wings };

        // One half from the middle to the tip: thick in front, sharp behind.
        (float X, float Front, float Back, float Thick)[] ribs = [(0, 1.35f, -1.25f, 0.46f), (0.35f, 1.38f, -1.20f, 0.42f),
            (0.75f, 1.05f, -1.05f, 0.30f), (1.25f, 0.66f, -0.92f, 0.20f), (1.75f, 0.28f, -0.86f, 0.13f), (2.2f, -0.16f, -0.90f, 0.07f),
            (2.55f, -0.62f, -1.02f, 0.02f)];
        const int rows = 10;
        s.BothSides(() =>
        {
            // Grids of 7 ribs by 11 points, with j running from the back edge to the front. The
            // under grid is filled from the tip inwards, so i counts from the other end in its
            // paint.
            Vector3[,] top = new Vector3[ribs.Length, rows + 1], under = new Vector3[ribs.Length, rows + 1];
            for (var i = 0; i < ribs.Length; i++)
            {
                var (x, front, back, thick) = ribs[i];
                for (var j = 0; j <= rows; j++)
                {
                    var t = j / (float)rows;
                    // The power 1.5 moves the thickest place forward, from t = 0.5 to about 0.63.
                    // At t = 1 the sine of MathF.PI comes out a hair below zero, and a negative
                    // base with the power 0.8 gives NaN, hence the Max. On rib 0 at t = 0.5 the
                    // arch is about 0.92, so the top is at 1.7 + 0.46 * 0.92 = 2.12. At both edges
                    // the arch is 0, where top and underside share their points.
                    var arch = MathF.Pow(Math.Max(MathF.Sin(MathF.PI * MathF.Pow(t, 1.5f)), 0), 0.8f);
                    var z = back + (front - back) * t;
                    top[i, j] = new(x, Height + thick * arch, z);
                    // Seen from below right and left change places.
                    under[ribs.Length - 1 - i, j] = new(x, Height - thick * 0.55f * arch, z);
                }
            }
            s.Net(top, (i, j) => (i + j) % 7 == 3 ? dark : i > 3 && j is 1 or 2 ? dark : teal);
            s.NewGroup();
            s.Net(under, (i, _) => i % 2 == 0 ? pale : pale.Dark(0.9f));
            s.NewGroup();
            // Lights under the leading edge, and plates along the back.
            for (var i = 1; i < 5; i++)
            {
                // Rib 0 is left out, as a ball on the mirror plane would coincide with its own
                // copy.
                var (x, front, back, thick) = ribs[i];
                s.Ball(new(x, Height - thick * 0.42f, front * 0.55f + back * 0.45f), new(0.13f, 0.05f, 0.22f), white, 10, 6);
                s.Ball(new(x, Height + thick * 0.80f, front * 0.72f + back * 0.28f), new(0.10f, 0.06f, 0.30f), dark, 8, 6);
            }
        });
        s.Skin = Skin.To("body");
        // Plates step back by 0.42 and sink by 0.0225 * i * i to follow the falling back: 0 for
        // the first, 0.36 for the fifth.
        for (var i = 0; i < 5; i++)
            s.Within(new Vector3(0, Height + 0.40f - 0.045f * i * i * 0.5f, 0.75f - i * 0.42f), new Vector3(-8, 0, 0),
                () => s.Slab(i % 2 == 0 ? teal : dark, 0.16f, 0.03f, (0.24f, 0), (0.05f, 0.10f), (-0.22f, 0.24f), (-0.16f, 0)));
        s.Within(new Vector3(0, Height - 0.02f, 1.24f), Vector3.Zero, () =>
        {
            // The mouth: a slot with a cannon behind it.
            s.Box(Vector3.Zero, new(0.66f, 0.20f, 0.26f), dark, 0.07f);
            s.Barrel(amber, 14, (0.085f, 0.08f), (0.085f, 0.15f), (0.05f, 0.17f));
        });
        s.BothSides(() =>
        {
            s.Ball(new(0.50f, Height + 0.12f, 1.10f), new(0.07f, 0.06f, 0.13f), amber, 10, 6);
            // The half turn points the barrel's open end at the tail; the white glow ends at 0.17,
            // inside the rim at 0.20.
            s.Within(new Vector3(0.34f, Height + 0.18f, -1.05f), new Vector3(0, 180, 0), () =>
            {
                s.Barrel(dark, 14, (0.12f, -0.25f), (0.17f, -0.12f), (0.17f, 0.10f), (0.13f, 0.20f), (0.10f, 0.14f));
                s.Barrel(white, 14, (0.11f, 0.12f), (0.10f, 0.15f), (0.001f, 0.17f));
            });
        });
        s.Skin = Skin.To("horn_R");
        s.BothSides(() =>
            s.Tube(teal, 0.13f, 0.03f, [new(0.42f, Height, 1.15f), new(0.46f, Height - 0.04f, 1.50f), new(0.36f, Height - 0.14f, 1.82f),
                new(0.22f, Height - 0.18f, 1.95f)], 8, 0.7f, Vector3.UnitY));
        s.Skin = Skin.Along(0.2f, ("body", new(0, Height, -0.6f)), ("tail_1", bones["tail_1"]), ("tail_2", bones["tail_2"]),
            ("tail_3", bones["tail_3"]));
        s.Tube(dark, 0.11f, 0.02f, [.. Enumerable.Range(0, 10).Select(i => new Vector3(0, Height, -1.05f - i * 0.25f))], 8, 1,
            Vector3.UnitY);
        s.Skin = Skin.To("tail_3");
        s.Within(new Vector3(0, Height, -3.25f), Vector3.Zero, () =>
            s.Slab(amber, 0.03f, 0.008f, (0.16f, 0), (-0.02f, 0.09f), (-0.32f, 0), (-0.02f, -0.09f)));
        return bones.MakeModel(s);
    }

    public static List<AnimationClip> Moves()
    {
        // No legs are given, so Turn and Move go straight to the named bones without the foot
        // solver.
        var clips = new MachineClips(MakeBones());
        // A beat runs out from the body to the tips and back into the tail.
        (string Bone, float Size, float Delay)[] wings = [("wing_1", 1, 0), ("wing_2", 1.2f, 0.12f), ("wing_3", 1.6f, 0.24f)];
        // The delay is a share of the period, so the lag shrinks in faster beats: wing_3 trails
        // wing_1 by 0.24 * 2 = 0.48 s in Idle, but by 0.24 * 0.75 = 0.18 s in a turn. Keep times
        // whole, or the looping Idle will jump at its seam. Beat names no body joint: MachineClips
        // takes the first joint of a name, so one here would hide the body joint that the clips
        // add after it.
        MachineClips.Joint[] Beat(float size, float length, float times = 1) =>
        [
            .. wings.SelectMany(wing => (MachineClips.Joint[])
            [
                new(wing.Bone + "_R", Swing.Wave(new(0, 0, size * wing.Size), length, wing.Delay, times)),
                new(wing.Bone + "_L", Swing.Wave(new(0, 0, -size * wing.Size), length, wing.Delay, times)),
            ]),
            new("tail_1", Swing.Wave(new(size * 0.5f, 0, 0), length, 0.2f, times)),
            new("tail_2", Swing.Wave(new(size * 0.7f, 0, 0), length, 0.35f, times)),
            new("tail_3", Swing.Wave(new(size, 0, 0), length, 0.5f, times)),
        ];
        // The body banks by a twelfth of the turn: -15 degrees of roll for 180, 15 for -180, none
        // for Turn_None.
        AnimationClip Turn(string name, float degrees) => clips.Make(name, 1.5f, false,
            [.. Beat(14, 1.5f, 2), new("body", Swing.Of((0, default), (0.7f, new(4, 0, -degrees / 12)), (1.5f, default)))],
            yaw: Curve.EaseInOut(0, 0, 1.35f, degrees));

        // Lengths and OnCast times equal those of the crane's attacks, and the key poses are set
        // to them: in Attack_1 the body is at its lowest at 0.55 s. Delayed waves don't start from
        // rest; wing_3_R opens Idle at 16 * sin(-0.24 * tau), close to -16 degrees.
        return
        [
            clips.Make("Idle", 2, true, [.. Beat(10, 2),
                new("body", Swing.Wave(new(1.5f, 0, 0), 2, 0.3f), Swing.Wave(new(0, 0.14f, 0), 2, 0.1f))]),
            Turn("Turn_Left", -180), Turn("Turn_None", 0), Turn("Turn_Right", 180),
            // Rises and slaps the ground with its whole body.
            clips.Make("Attack_1", 1.7f, false,
            [
                .. Beat(20, 1.7f, 2),
                new("body", Swing.Of((0, default), (0.35f, new(-26, 0, 0)), (0.56f, new(12, 0, 0)), (1.0f, new(4, 0, 0)), (1.7f, default)),
                    Swing.Of((0, default), (0.35f, new(0, 1.3f, -0.2f)), (0.55f, new(0, -1.15f, 0.4f)), (0.9f, new(0, -1.1f, 0.4f)),
                        (1.7f, default))),
            ], [new(0.55f, "OnCast")]),
            // Whips round with the fire of fx_boss_sweep.
            clips.Make("Attack_2", 2.3f, false,
            [
                .. Beat(9, 2.3f, 3),
                new("body",
                    Swing.Of((0, default), (0.3f, new(14, -44, 12)), (0.65f, new(14, 46, -16)), (1.3f, new(8, 38, -6)), (2.3f, default)),
                    Swing.Of((0, default), (0.3f, new(0, 0.35f, 0)), (1.3f, new(0, 0.35f, 0)), (2.3f, default))),
            ], [new(0.35f, "OnCast")]),
            clips.Make("Attack_3", 2.0f, false,
            [
                .. Beat(16, 2, 4),
                new("body", Swing.Of((0, default), (0.32f, new(-48, 0, 0)), (1.3f, new(-48, 0, 0)), (2, default)),
                    Swing.Of((0, default), (0.32f, new(0, 0.8f, 0)), (1.3f, new(0, 0.8f, 0)), (2, default))),
            ], [new(0.36f, "OnCast")]),
            clips.Make("Warn_1", 1.5f, false, [.. Beat(5, 1.5f, 6),
                new("body", Swing.Of((0, default), (1.2f, new(-14, 0, 0)), (1.5f, new(-15, 0, 0))),
                Swing.Of((0, default), (1.2f, new(0, 0.5f, -0.4f)), (1.5f, new(0, 0.5f, -0.4f))))]),
            // Dives in from far above and opens its wings.
            clips.Make("Show_1", 3.2f, false,
            [
                .. Beat(18, 3.2f, 3),
                new("body", Swing.Of((0, new(62, 0, 0)), (0.9f, new(50, 0, 0)), (1.5f, new(-30, 0, 0)), (2.4f, new(-16, 0, 0)),
                    (3.2f, default)),
                    Swing.Of((0, new(0, 11, -7)), (1.1f, new(0, -0.5f, 0)), (1.9f, new(0, 0.9f, 0)), (3.2f, default))),
            ]),
            clips.Make("Death", 2.4f, false,
            [
                new("body", Swing.Of((0, default), (0.5f, new(-16, 20, 26)), (1.3f, new(16, 60, -22)), (1.5f, new(8, 64, -10)),
                    (2.4f, new(9, 64, -11))),
                    Swing.Of((0, default), (0.5f, new(0, 0.6f, 0)), (1.3f, new(0, -1.25f, 0.3f)), (1.45f, new(0, -1.12f, 0.3f)),
                        (1.65f, new(0, -1.24f, 0.3f)), (2.4f, new(0, -1.24f, 0.3f)))),
                Hang("wing_1_R", 1), Hang("wing_2_R", 1.5f), Hang("wing_3_R", 1.5f), Hang("wing_1_L", -1), Hang("wing_2_L", -1.5f),
                Hang("wing_3_L", -1.5f),
            ]),
        ];

        // side holds both the mirror sign and the strength: wing_2_L with -1.5 goes to -33
        // degrees, then to 15, and comes to rest at 12.
        MachineClips.Joint Hang(string bone, float side) =>
            new(bone, Swing.Of((0, default), (0.5f, new(0, 0, side * 22)), (1.4f, new(0, 0, -side * 10)),
                (2.4f, new(0, 0, -side * 8))));
    }
}
