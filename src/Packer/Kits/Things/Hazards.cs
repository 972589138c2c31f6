using Packer.Characters;
using Packer.Machines;

namespace Packer.Things;

/// <summary>Hazards: drums, mines, traps.</summary>
internal static class Hazards
{
    private static readonly Paint Dark = new(Color.Hex("262B33"), 0.4f), Steel = Paint.Metal("8C97A5"),
        Red = new(Color.Hex("C93A2C"), 0.4f), Fire = Paint.Glow("FF8A2A");

    public static void Drum(Sculpt s)
    {
        s.Lathe(i => i is 2 or 6 ? Red.Dark(0.8f) : i == 4 ? "F6EBD2" : Red, 18, (0.28f, 0),
            (0.30f, 0.02f), (0.30f, 0.28f), (0.315f, 0.30f), (0.30f, 0.32f),
            (0.30f, 0.58f), (0.315f, 0.60f), (0.30f, 0.62f), (0.30f, 0.88f), (0.28f, 0.90f), (0.27f, 0.87f));
        s.Lathe(Dark, 10, (0.05f, 0.86f), (0.05f, 0.90f));
        foreach (var side in (ReadOnlySpan<float>)[0, 180])
            s.Within(new Vector3(0, 0.45f, 0), new Vector3(0, side + 90, 0),
                () => s.Within(new Vector3(0.300f, 0, 0), Vector3.Zero, () =>
                    s.Slab(Fire, 0.014f, 0.003f, (-0.055f, -0.085f), (-0.075f, -0.015f), (-0.04f, 0.03f),
                (-0.035f, 0.09f), (0.012f, 0.05f), (0.022f, 0.01f), (0.045f, 0.035f), (0.072f, -0.02f), (0.05f, -0.085f))));
    }

    public static void BurstDrum(Sculpt s)
    {
        Paint burnt = new(Color.Hex("4A2A24"), 0.15f);
        s.Lathe(i => i == 2 ? Dark : i < 5 ? burnt : Fire, 18, (0.30f, 0), (0.32f, 0.02f),
            (0.32f, 0.22f), (0.335f, 0.24f), (0.33f, 0.30f), (0.28f, 0.28f),
            (0.24f, 0.10f));
        // The side, torn into tongues.
        for (var i = 0; i < 9; i++)
        {
            s.Within(Vector3.Zero, new Vector3(0, i * 40, 0), () =>
            {
                var out1 = 0.36f + i % 3 * 0.05f;
                s.Tube(i % 2 == 0 ? burnt : Red.Dark(0.6f), 0.095f, 0.010f, [new(0, 0.26f, 0.325f), new(0.02f, 0.40f + i % 4 * 0.04f, out1),
                    new(0.05f, 0.48f + i % 4 * 0.05f, out1 + 0.13f)], 6, 0.16f);
            });
        }
        s.Ball(new(0, 0.20f, 0), new(0.19f, 0.14f, 0.19f), Fire, 12, 8);
        s.Within(new Vector3(0.55f, 0.02f, 0.25f), new Vector3(6, 30, 4), () =>
            s.Lathe(burnt, 16, (0.27f, 0), (0.28f, 0.015f), (0.26f, 0.03f)));
    }

    public static void Crate(Sculpt s)
    {
        Paint wood = new(Color.Hex("B9834A"), 0.1f), plank = new(Color.Hex("9A6A38"), 0.1f);
        s.Box(new(0, 0.5f, 0), new(0.90f, 0.90f, 0.90f), wood, 0.02f);
        for (var side = 0; side < 4; side++)
        {
            s.Within(new Vector3(0, 0.5f, 0), new Vector3(0, side * 90, 0), () =>
            {
                s.BothSides(() => s.Box(new(0.44f, 0, 0.46f), new(0.12f, 1.0f, 0.07f), plank, 0.014f));
                s.Box(new(0, 0.44f, 0.46f), new(0.78f, 0.12f, 0.06f), plank, 0.014f);
                s.Box(new(0, -0.44f, 0.46f), new(0.78f, 0.12f, 0.06f), plank, 0.014f);
                s.Within(new Vector3(0, 0, 0.455f), new Vector3(0, 0, side % 2 == 0 ? 45 : -45),
                    () => s.Box(Vector3.Zero, new(0.11f, 1.10f, 0.045f), plank.Dark(1.12f), 0.012f));
            });
        }
        for (var i = -1; i <= 1; i++)
            s.Box(new(i * 0.30f, 0.965f, 0), new(0.27f, 0.05f, 0.94f), i == 0 ? wood : wood.Dark(0.92f), 0.012f);
    }

    public static void Mine(Sculpt s)
    {
        s.Lathe(i =>
            i == 3 ? Steel : Dark, 18, (0.26f, 0), (0.27f, 0.02f), (0.24f, 0.06f), (0.17f, 0.075f), (0.16f, 0.095f), (0.08f, 0.10f));
        s.Lathe(Paint.Glow("FF4A3A"), 12, (0.065f, 0.09f), (0.062f, 0.115f), (0.035f, 0.130f));
        for (var i = 0; i < 3; i++)
            s.Within(Vector3.Zero, new Vector3(0, i * 120, 0), () =>
                s.Box(new(0, 0.03f, 0.25f), new(0.09f, 0.045f, 0.09f), new Paint(Color.Hex("F0B62A"), 0.3f),
                0.012f));
    }

    public static void Vent(Sculpt s)
    {
        s.Box(new(0, 0.025f, 0), new(1.5f, 0.05f, 1.5f), Steel, 0.015f);
        s.Box(new(0, 0.032f, 0), new(1.26f, 0.05f, 1.26f), new Paint(Color.Hex("3A1712"), 0), 0.005f);
        s.Box(new(0, 0.030f, 0), new(0.9f, 0.062f, 0.9f), Fire, 0.01f);
        for (var i = -4; i <= 4; i++)
            s.Box(new(i * 0.14f, 0.066f, 0), new(0.05f, 0.035f, 1.28f), Dark, 0.008f);
        s.Box(new(0, 0.058f, 0), new(1.28f, 0.03f, 0.07f), Dark, 0.008f);
        foreach (var x in (ReadOnlySpan<float>)[-0.68f, 0.68f])
        {
            foreach (var z in (ReadOnlySpan<float>)[-0.68f, 0.68f])
                s.Within(new Vector3(x, 0.05f, z), Vector3.Zero, () => s.Lathe(Dark, 8, (0.035f, 0), (0.03f, 0.02f)));
        }
    }

    public static void GasTank(Sculpt s)
    {
        Paint yellow = new(Color.Hex("F0B62A"), 0.45f);
        s.BothSides(() =>
        {
            s.Tube(Dark, 0.022f, 0.022f,
                [new(0.26f, 0, 0.20f), new(0.26f, 0.95f, 0.20f), new(0.26f, 0.95f, -0.20f), new(0.26f, 0, -0.20f)], 6);
            s.Box(new(0.26f, 0.02f, 0), new(0.07f, 0.04f, 0.50f), Dark, 0.01f);
        });
        s.Box(new(0, 0.10f, 0), new(0.52f, 0.05f, 0.40f), Dark, 0.012f);
        s.Lathe(i => i == 4 ? Dark : yellow, 16, (0.12f, 0.13f), (0.19f, 0.16f),
            (0.21f, 0.22f), (0.21f, 0.50f), (0.213f, 0.51f), (0.213f, 0.59f), (0.21f, 0.60f),
            (0.21f, 0.88f), (0.17f, 0.99f), (0.08f, 1.05f), (0.05f, 1.06f), (0.05f, 1.12f));
        s.Within(new Vector3(0, 1.15f, 0), new Vector3(90, 0, 0), () => s.Lathe(Red, 10, (0.075f, -0.012f), (0.080f, 0), (0.075f, 0.012f)));
        s.Tube(Steel, 0.012f, 0.012f, [new(0, 1.10f, 0.04f), new(0, 1.08f, 0.12f), new(0, 0.98f, 0.16f)], 6, 1, Vector3.UnitX);
    }

    /// <summary>Two jaws on hinges, open at rest. The second look is a giant clam.</summary>
    public static Skeleton TrapBones()
    {
        var s = new Skeleton();
        s.Bone("root", null, Vector3.Zero);
        s.Bone("base", "root", new(0, 0.02f, 0));
        s.Bone("jaw_front", "base", new(0, 0.05f, 0));
        s.Bone("jaw_back", "base", new(0, 0.05f, 0));
        return s;
    }

    public static ModelData Trap(bool clam)
    {
        var s = new Sculpt { Skin = Skin.To("base") };
        Paint bone = clam ? new(Color.Hex("FF8A73"), 0.5f) : Steel, edge = clam ? new(Color.Hex("FFE3D0"), 0.6f) : Paint.Metal("C9D2DC");
        s.Lathe(clam ? new Paint(Color.Hex("2C6FA6"), 0.3f) : new Paint(Color.Hex("6B4528"), 0.2f),
            14, (0.13f, 0), (0.14f, 0.02f), (0.11f, 0.05f));
        s.Ball(new(0, 0.06f, 0), new(0.06f, 0.035f, 0.06f), Paint.Glow(clam ? "8CF6FF" : "B6FF5A"), 10, 6);
        foreach (var (name, yaw) in ((string, float)[])[("jaw_front", 0), ("jaw_back", 180)])
        {
            s.Skin = Skin.To(name);
            s.Within(new Vector3(0, 0.05f, 0), new Vector3(0, yaw, 0), () =>
            {
                for (var i = 0; i <= 8; i++)
                {
                    // Teeth along a half ring, or the ribs of a shell.
                    var turn = -80 + i * 20f;
                    s.Within(Vector3.Zero, new Vector3(0, turn, 0), () =>
                    {
                        if (clam)
                            s.Tube(i % 2 == 0 ? bone : bone.Dark(0.88f), 0.030f, 0.070f,
                                [new(0, 0.0f, 0.06f), new(0, -0.015f, 0.20f), new(0, 0.02f, 0.32f)], 7, 0.35f,
                                Vector3.UnitY);
                        else
                            s.Tube(Dark, 0.03f, 0.03f, [new(-0.055f, 0, 0.285f), new(0.055f, 0, 0.285f)], 5);
                        s.Within(new Vector3(0, 0.01f, clam ? 0.32f : 0.285f), new Vector3(-12, 0, 0),
                            () => s.Lathe(edge, 5, (clam ? 0.022f : 0.035f, 0), (0.001f, clam ? 0.06f : 0.13f)));
                    });
                }
            });
        }
        return TrapBones().MakeModel(s);
    }

    public static List<AnimationClip> TrapMoves()
    {
        var clips = new MachineClips(TrapBones());
        var shut =
            Swing.Of((0, default), (0.08f, new(-88, 0, 0)), (0.13f, new(-80, 0, 0)), (0.18f, new(-86, 0, 0)), (0.5f, new(-86, 0, 0)));
        return
        [
            clips.Make("Idle", 2, true, [new("jaw_front", Swing.Wave(new(-2, 0, 0), 2)), new("jaw_back", Swing.Wave(new(2, 0, 0), 2))]),
            clips.Make("Act", 0.5f, false, [new("jaw_front", shut), new("jaw_back", time => -shut(time)),
                new("base", Move: Swing.Of((0, default), (0.08f, new(0, 0.06f, 0)), (0.2f, default), (0.5f, default)))]),
            clips.Make("Dead", 0.6f, false, [new("jaw_front", shut), new("jaw_back", time => -shut(time)),
                new("base", Move: Swing.Of((0, default), (0.3f, default), (0.6f, new(0, -0.5f, 0))))]),
        ];
    }

    /// <summary>A practice target: a board on a pole that falls over.</summary>
    public static Skeleton TargetBones()
    {
        var s = new Skeleton();
        s.Bone("root", null, Vector3.Zero);
        s.Bone("base", "root", new(0, 0.12f, 0));
        return s;
    }

    public static ModelData Target()
    {
        var s = new Sculpt { Skin = Skin.To("root") };
        s.Lathe(Dark, 14, (0.30f, 0), (0.30f, 0.05f), (0.12f, 0.10f), (0.08f, 0.13f));
        s.Skin = Skin.To("base");
        s.Lathe(Steel, 8, (0.05f, 0.10f), (0.05f, 1.3f));
        // The board leans back, so that the camera above sees it round.
        s.Within(new Vector3(0, 1.4f, 0.1f), new Vector3(-35, 0, 0), () =>
        {
            Paint white = new(Color.Hex("F6F1E4"), 0.3f);
            for (var i = 0; i < 4; i++)
            {
                var radius = 0.66f - i * 0.15f;
                var front = 0.02f + i * 0.010f;
                s.Barrel(i % 2 == 0 ? Red : white, 24, (radius, -0.03f), (radius, front), (radius - 0.01f, front + 0.006f));
            }
            s.Barrel(Paint.Glow("FFD24A"), 12, (0.08f, 0), (0.08f, 0.068f));
        });
        return TargetBones().MakeModel(s);
    }

    public static List<AnimationClip> TargetMoves()
    {
        var clips = new MachineClips(TargetBones());
        var hit = Swing.Of((0, default), (0.05f, new(-14, 0, 0)), (0.14f, new(9, 0, 0)), (0.24f, new(-5, 0, 0)), (0.34f, default));
        return
        [
            clips.Make("Idle", 2, true, []),
            clips.Make("Act", 0.34f, false, [new("base", hit)]),
            clips.Make("Dead", 0.7f, false,
                [new("base", Swing.Of((0, default), (0.32f, new(-90, 0, 0)), (0.42f, new(-80, 0, 0)), (0.52f, new(-90, 0, 0)),
                (0.7f, new(-90, 0, 0))))]),
        ];
    }
}
