/*
 * Builds the Atlas walker in two forms: a Figure with its hatch closed, and a finished model that
 * waits, kneeling and open. Both go through the private Make, which hangs rigid armour blocks on
 * single bones through small local helpers that move the origin to the joint. Waiting calls it for
 * a fine and a coarse sculpt, turns them into one model, and then overwrites the node transforms
 * with a moment of the "Reborn" clip. The mesh itself stays in the bind pose, so the skeleton
 * alone does the kneeling.
 */
namespace Packer.Characters;

/// <summary>Atlas, the walker that Juno calls: a cockpit on legs, twice as tall as she is, a gun for its right arm.</summary>
internal static class Walker
{
    /// <summary>
    /// Shared by the proportions and by the clips made in Waiting. The two must agree, or the
    /// positions in the clip would not fit this skeleton.
    /// </summary>
    public const float Scale = 1.8f;

    public static Physique Shape { get; } = new()
    {
        Scale = Scale,
        HipHeight = 0.93f,
        Torso = 0.56f,
        Neck = 0.05f,
        HeadSize = 0.16f,
        Shoulders = 0.345f,
        Hips = 0.165f,
        UpperArm = 0.33f,
        Forearm = 0.33f,
        HandSize = 1.2f,
    };

    public static Figure Make(bool nightRun, bool coarse) => Make(nightRun, coarse, isOpen: false);

    /// <summary>
    /// Being open changes three things: the coat's colour, unless nightRun sets it, the seat inside
    /// the cockpit, and the angle of the hatch.
    /// </summary>
    private static Figure Make(bool nightRun, bool coarse, bool isOpen)
    {
        // Red would make an empty one look like an enemy's.
        Paint coat = nightRun ? new(Color.Hex("20252F"), 0.55f) : new(Color.Hex(isOpen ? "F0A024" : "D92B34"), 0.45f),
            white = nightRun ? new(Color.Hex("3F4758"), 0.5f) : new(Color.Hex("F1F3F6"), 0.45f);
        Paint dark = new(Color.Hex("2A303A"), 0.5f), steel = Paint.Metal("8B95A3");
        Paint glass = new(Color.Hex(nightRun ? "0E3A4A" : "1E3358"), 1);
        var glow = Paint.Glow(nightRun ? "35E4FF" : "5AB8FF");
        var f = new Figure(Shape, coarse);
        var s = f.Sculpt;

        // Hides the figure's own way of placing things: the bone both moves the shapes and is
        // their origin, so coordinates in the callback are offsets from the joint, along the
        // model's axes.
        void On(string bone, Action build) => f.On(bone, () => s.Within(f.Bones[bone], Vector3.Zero, build));
        // Takes the right bone's name, and the callback describes the right side only.
        void OnBoth(string bone, Action build) => f.OnBoth(bone, () => s.Within(f.Bones[bone], Vector3.Zero, build));
        // Along the arm: z to the hand, x outwards.
        void OnArm(string bone, Action build) =>
            f.OnBoth(bone, () => s.Within(f.Bones[bone], Mathx.LookRotation(Physique.ArmWay, Vector3.UnitZ), build));
        // Draws at the current origin, so call it inside one of the helpers above. A barrel runs
        // along z; the quarter turn lays it along x, the axis of the hinge. The steel pin sticks
        // out 0.015 at both ends: a joint 0.26 wide has a pin 0.29 long.
        void Joint(float radius, float width, Paint paint) => s.Within(Vector3.Zero, new Vector3(0, 90, 0), () =>
        {
            s.Barrel(paint, 14, (radius * 0.85f, -width / 2), (radius, -width / 2 + 0.02f), (radius, width / 2 - 0.02f),
                (radius * 0.85f, width / 2));
            s.Barrel(steel, 10, (radius * 0.5f, -width / 2 - 0.015f), (radius * 0.5f, width / 2 + 0.015f));
        });

        On("hips", () =>
        {
            s.Box(new(0, 0.02f, 0), new(0.46f, 0.26f, 0.40f), dark, 0.05f);
            s.Box(new(0, 0.00f, 0.16f), new(0.26f, 0.34f, 0.16f), coat, 0.04f, 1.25f);
            s.Box(new(0, 0.03f, -0.18f), new(0.34f, 0.24f, 0.14f), white, 0.04f);
        });
        On("spine", () =>
            s.Lathe(i => i % 2 == 0 ? dark : steel, 16, (0.15f, -0.12f), (0.19f, -0.09f), (0.19f, -0.04f), (0.16f, -0.02f), (0.20f, 0.01f),
                (0.20f, 0.06f), (0.17f, 0.08f), (0.21f, 0.12f), (0.21f, 0.18f)));
        On("upperBody", () =>
        {
            // The cockpit: a wedge of armour around a pane.
            s.Box(new(0, 0.34f, 0.02f), new(0.80f, 0.62f, 0.66f), coat, 0.11f, 1.12f);
            // The seat is modelled only here, as the closed hatch would cover it.
            if (isOpen)
            {
                // The hatch is up, the seat is free.
                s.Box(new(0, 0.32f, 0.30f), new(0.46f, 0.48f, 0.14f), dark, 0.04f);
                s.Box(new(0, 0.16f, 0.36f), new(0.30f, 0.10f, 0.10f), coat.Dark(), 0.03f);
                s.Box(new(0, 0.36f, 0.355f), new(0.28f, 0.32f, 0.05f), coat.Dark(), 0.02f);
            }
            var hinge = new Vector3(0, 0.66f, 0.30f);
            // Moving to the hinge, turning, and moving back by -hinge rotates the hatch about the
            // hinge while its boxes keep cockpit coordinates. With a turn of 0 the two moves
            // cancel out, and the hatch sits where its numbers say.
            s.Within(hinge, new Vector3(isOpen ? -78 : 0, 0, 0), () => s.Within(-hinge, Vector3.Zero, () =>
            {
                s.Box(new(0, 0.30f, 0.30f), new(0.50f, 0.56f, 0.24f), white, 0.07f, 1.1f, -0.06f);
                s.Box(new(0, 0.40f, 0.39f), new(0.38f, 0.30f, 0.12f), glass, 0.05f, 1.1f, -0.05f);
            }));
            s.Box(new(0, 0.215f, 0.425f), new(0.30f, 0.035f, 0.03f), glow, 0.01f);
            s.Box(new(0, 0.08f, 0.22f), new(0.40f, 0.16f, 0.30f), dark, 0.05f);
            s.BothSides(() =>
            {
                s.Box(new(0.33f, 0.46f, 0.24f), new(0.16f, 0.26f, 0.22f), white, 0.04f);
                s.Within(new Vector3(0.33f, 0.50f, 0.35f), Vector3.Zero, () =>
                    s.Barrel(glow, 12, (0.050f, -0.02f), (0.050f, 0.012f), (0.036f, 0.022f)));
                s.Box(new(0.35f, 0.20f, 0.10f), new(0.12f, 0.20f, 0.40f), dark, 0.04f);
                // Engines on the back, with the big light.
                s.Within(new Vector3(0.21f, 0.36f, -0.44f), new Vector3(24, 180, 0), () =>
                {
                    // The profile goes out to 0.27 and then back in to 0.16, which makes a hollow
                    // nozzle. The half turn around y points that end backwards.
                    s.Barrel(white, 16, (0.13f, -0.16f), (0.17f, -0.12f), (0.18f, 0.08f), (0.16f, 0.14f), (0.19f, 0.26f), (0.17f, 0.27f),
                        (0.13f, 0.16f));
                    // Ends at 0.215, short of the nozzle's rim at 0.27, so the light sits inside
                    // it.
                    s.Barrel(glow, 16, (0.135f, 0.15f), (0.130f, 0.185f), (0.06f, 0.21f), (0.001f, 0.215f));
                    // Slightly wider than the hull, whose radius is at most 0.18 along this
                    // stretch, so the band shows on top.
                    s.Barrel(coat, 16, (0.185f, -0.06f), (0.192f, -0.05f), (0.192f, 0.02f), (0.185f, 0.03f));
                });
                s.Within(new Vector3(0.24f, 0.64f, -0.30f), new Vector3(0, 12, -14),
                    () => s.Slab(coat, 0.04f, 0.012f, (0.14f, 0), (0.02f, 0.20f), (-0.20f, 0.34f), (-0.12f, 0.10f), (-0.12f, 0)));
            });
            s.Box(new(0, 0.42f, -0.38f), new(0.20f, 0.50f, 0.18f), dark, 0.05f);
            s.Box(new(0, 0.56f, -0.475f), new(0.16f, 0.16f, 0.02f), Paint.Camp(nightRun ? "3F4758" : "F1F3F6"), 0.01f);
        });
        On("head", () =>
        {
            s.Box(new(0, 0.02f, -0.02f), new(0.30f, 0.17f, 0.32f), white, 0.05f, 0.8f);
            s.Box(new(0, 0.03f, 0.13f), new(0.24f, 0.07f, 0.06f), dark, 0.02f);
            s.Box(new(0, 0.03f, 0.155f), new(0.18f, 0.034f, 0.03f), glow, 0.008f);
            s.BothSides(() => s.Within(new Vector3(0.15f, 0.06f, -0.06f), new Vector3(0, 8, -20),
                () => s.Slab(coat, 0.024f, 0.008f, (0.05f, 0), (0.02f, 0.10f), (-0.12f, 0.22f), (-0.06f, 0))));
        });

        // The shoulder plate is placed from the arm bone but moved by the clavicle, so it stays
        // put when the arm swings. The local helper uses one bone for both and would not do here.
        f.OnBoth("clavicle_R", () => s.Within(f.Bones["arm_R"] + new Vector3(0.06f, 0.12f, 0), new Vector3(0, 0, -12), () =>
        {
            s.Box(Vector3.Zero, new(0.46f, 0.30f, 0.52f), coat, 0.08f, 0.84f);
            s.Box(new(0.03f, -0.12f, 0), new(0.48f, 0.07f, 0.54f), Paint.Camp(nightRun ? "35E4FF" : "F1F3F6"), 0.02f);
            s.Box(new(0, 0.13f, 0), new(0.20f, 0.07f, 0.30f), white, 0.025f);
        }));
        // In these two arm callbacks z is the distance from the joint towards the hand, so the
        // blocks begin a little beyond the Joint at the origin.
        OnArm("arm_R", () =>
        {
            Joint(0.15f, 0.26f, dark);
            s.Box(new(0, 0, 0.28f), new(0.20f, 0.22f, 0.40f), white, 0.05f);
            s.Tube(steel, 0.026f, 0.026f, [new(0.06f, -0.13f, 0.05f), new(0.06f, -0.14f, 0.50f)], 8);
        });
        OnArm("forearm_R", () =>
        {
            Joint(0.125f, 0.26f, dark);
            s.Box(new(0.02f, 0, 0.30f), new(0.27f, 0.30f, 0.46f), coat, 0.06f);
            s.Box(new(0.14f, 0, 0.30f), new(0.07f, 0.20f, 0.36f), white, 0.025f);
            s.Box(new(0, 0, 0.54f), new(0.20f, 0.22f, 0.08f), dark, 0.03f);
        });
        // Three claws and a thumb; on the right the gun takes their place.
        f.On("hand_L", () => s.Within(f.Bones["hand_L"], Mathx.LookRotation(Sculpt.Mirror(Physique.ArmWay), Vector3.UnitZ), () =>
        {
            s.Box(new(0, 0, 0.08f), new(0.15f, 0.22f, 0.18f), dark, 0.04f);
            // i spreads the claws along y, at -0.085, 0 and 0.085.
            for (var i = -1; i <= 1; i++)
            {
                s.Tube(white, 0.042f, 0.036f, [new(-0.01f, i * 0.085f, 0.14f), new(-0.03f, i * 0.09f, 0.27f),
                    new(0.06f, i * 0.085f, 0.35f)], 8, 0.9f, Vector3.UnitY);
                // The steel tip starts just inside the end of the white finger, at z 0.34 against
                // 0.35, so that no gap shows at the bend.
                s.Tube(steel, 0.034f, 0.008f, [new(0.05f, i * 0.085f, 0.34f), new(0.16f, i * 0.07f, 0.33f)], 6);
            }
            s.Tube(steel, 0.042f, 0.012f, [new(0.06f, 0.06f, 0.10f), new(0.15f, 0.10f, 0.18f), new(0.18f, 0.06f, 0.27f)], 8);
        }));

        // The legs hang down, so here lengths run along negative y and no turned frame is needed.
        OnBoth("thigh_R", () =>
        {
            Joint(0.16f, 0.26f, dark);
            s.Box(new(0.01f, -0.36f, 0.01f), new(0.25f, 0.58f, 0.30f), white, 0.06f, 1.12f);
            s.Box(new(0.05f, -0.34f, 0.11f), new(0.24f, 0.46f, 0.16f), coat, 0.05f, 1.1f);
            s.Tube(steel, 0.028f, 0.028f, [new(0, -0.14f, -0.20f), new(0, -0.68f, -0.17f)], 8);
        });
        OnBoth("shin_R", () =>
        {
            Joint(0.145f, 0.29f, dark);
            s.Box(new(0, -0.02f, 0.14f), new(0.22f, 0.26f, 0.12f), white, 0.045f);
            s.Box(new(0, -0.38f, -0.02f), new(0.31f, 0.58f, 0.36f), coat, 0.07f, 0.88f);
            s.Box(new(0, -0.38f, 0.16f), new(0.20f, 0.50f, 0.08f), white, 0.03f, 0.9f);
            // The half turn around y faces the nozzle backwards and the 65 degrees tilt it. As on
            // the back, the glow ends at 0.070, behind the rim at 0.11.
            s.Within(new Vector3(0, -0.30f, -0.22f), new Vector3(65, 180, 0), () =>
            {
                s.Barrel(dark, 12, (0.07f, -0.05f), (0.085f, 0.02f), (0.095f, 0.11f), (0.075f, 0.11f), (0.06f, 0.05f));
                s.Barrel(glow, 12, (0.065f, 0.04f), (0.060f, 0.070f));
            });
        });
        OnBoth("foot_R", () =>
        {
            Joint(0.085f, 0.24f, steel);
            s.Box(new(0, -0.075f, 0.08f), new(0.30f, 0.14f, 0.44f), dark, 0.035f, 0.85f);
            s.Box(new(0, -0.05f, -0.16f), new(0.18f, 0.12f, 0.16f), white, 0.035f, 0.8f);
        });
        // The toes hang on their own bone so that the foot can bend. Two blocks 0.15 wide, centred
        // 0.085 off the middle, leave a slit of 0.02 between them.
        f.OnBoth("toe_R", () => s.Within(f.Bones["toe_R"], Vector3.Zero, () =>
        {
            s.Box(new(0.085f, 0.018f, 0.12f), new(0.15f, 0.115f, 0.26f), white, 0.035f, 0.8f, -0.02f);
            s.Box(new(-0.085f, 0.018f, 0.12f), new(0.15f, 0.115f, 0.26f), white, 0.035f, 0.8f, -0.02f);
        }));
        return f;
    }

    /// <summary>Empty, on one knee, its hatch open: the pose is in the model itself.</summary>
    public static ModelData Waiting(bool nightRun)
    {
        // Both sculpts are made open, or the hatch would shut when the coarse LOD takes over. The
        // coarse one gives only its shapes; bones come from the first figure, which works because
        // both are built from the same Shape.
        var figure = Make(nightRun, coarse: false, isOpen: true);
        var model = figure.Bones.MakeModel(figure.Sculpt, Make(nightRun, coarse: true, isOpen: true).Sculpt);
        // The clip is looked up by name and has to exist, as its length is read right after.
        var clip = HumanClips.Make(figure.Bones, [Hold.Cannon], new() { Scale = Scale }, new()).Find(clip => clip.Name == "Reborn")!;
        // The pose is taken 42 percent into the clip, at 0.84 for a length of 2, for example. It
        // depends on how that clip is timed, so check this model after changing the clip.
        var time = clip.Length * 0.42f;
        for (var i = 0; i < model.Nodes.Count; i++)
        {
            // Nodes are matched to tracks by name; one without a track keeps its bind pose.
            if (Array.Find(clip.Tracks, track => track.Node == model.Nodes[i].Name) is not { } track)
                continue;
            // The track's rotation replaces the node's, as both are relative to the parent. The
            // position changes only if the track has positions, so other bones keep their length.
            // MakeModel has already stored the inverse bind pose, which this loop leaves alone;
            // that difference is what bends the mesh into the pose.
            model.Nodes[i] = model.Nodes[i] with
            {
                Rotation = track.Rotations.At(time),
                Position = track.Positions.IsEmpty ? model.Nodes[i].Position : track.Positions.At(time),
            };
        }
        return model;
    }
}
