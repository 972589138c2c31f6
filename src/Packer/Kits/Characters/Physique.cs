/*
 * Holds the measures of a body and derives its skeleton from them. MakeSkeleton places each bone
 * after its parent, from the hips up to the head and out to hands and feet, and then adds named
 * hooks. Positions are those of the rest pose in model space, with the ground at y 0 and the right
 * side at positive x. IkSolver looks up these bone names, so both must change together.
 */
namespace Packer.Characters;

/// <summary>The proportions of a body, in metres, and how full its parts are.</summary>
public sealed record Physique
{
    public float HipHeight { get; init; } = 0.98f;
    public float Torso { get; init; } = 0.54f;
    public float Neck { get; init; } = 0.07f;
    public float HeadSize { get; init; } = 0.25f;
    public float Shoulders { get; init; } = 0.195f;
    public float Hips { get; init; } = 0.098f;
    public float UpperArm { get; init; } = 0.30f;
    public float Forearm { get; init; } = 0.265f;

    /// <summary>
    /// Girths and sizes are factors on a normal body, not metres.
    /// </summary>
    public float ChestGirth { get; init; } = 1;
    public float WaistGirth { get; init; } = 1;
    public float HipGirth { get; init; } = 1;
    public float ArmGirth { get; init; } = 1;
    public float LegGirth { get; init; } = 1;
    public float HandSize { get; init; } = 1;
    public float FootSize { get; init; } = 1;

    /// <summary>Scales the whole body: mechas are built like people, only larger.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>Degrees below the horizontal at which the arms are modelled.</summary>
    public const float ArmDrop = 50;

    /// <summary>
    /// By default 0.98 + 0.54 + 0.07 + 0.25 = 1.84 m; Scale is not included.
    /// </summary>
    public float Height => HipHeight + Torso + Neck + HeadSize;

    /// <summary>Along the right arm, from shoulder to hand.</summary>
    public static Vector3 ArmWay { get; } = new(MathF.Cos(ArmDrop * Mathx.Deg2Rad), -MathF.Sin(ArmDrop * Mathx.Deg2Rad), 0);

    /// <summary>
    /// The bones that every humanoid has. Game code and clips know them by name.
    /// </summary>
    public Skeleton MakeSkeleton()
    {
        // The positions below are entered without Scale, which is handed to the skeleton alone.
        var s = new Skeleton { Scale = Scale };
        // Ratio to the default hip height: 1.02 gives 1.041 and lifts the thigh from 0.94 to
        // 0.978. The ankle stays at 0.085, so longer legs do not raise the feet.
        var leg = HipHeight / 0.98f;
        var torso = Torso / 0.54f;
        float Up(float part) => HipHeight + Torso * part;

        s.Bone("root", null, Vector3.Zero);
        s.Bone("hips", "root", new(0, HipHeight, 0));
        s.Bone("spine", "hips", new(0, Up(0.22f), 0));
        s.Bone("upperBody", "spine", new(0, Up(0.44f), -0.005f));
        s.Bone("chest", "upperBody", new(0, Up(0.68f), -0.01f));
        s.Bone("neck", "chest", new(0, Up(1), -0.025f));
        s.Bone("head", "neck", new(0, Up(1) + Neck * 0.9f, -0.005f));

        var shoulder = new Vector3(Shoulders, Up(0.92f), -0.015f);
        // At 50 degrees below the horizontal ArmWay is about (0.643, -0.766, 0); by default x and
        // y are 0.388 and 1.247 at the elbow, 0.558 and 1.044 at the wrist.
        var elbow = shoulder + ArmWay * UpperArm;
        var wrist = elbow + ArmWay * Forearm;
        s.BonePair("clavicle", "chest", new(0.035f, Up(0.93f), -0.01f));
        s.BonePair("arm", "clavicle", shoulder);
        s.BonePair("forearm", "arm", elbow);
        s.BonePair("hand", "forearm", wrist);

        s.BonePair("thigh", "hips", new(Hips, 0.94f * leg, 0));
        // The knee lies a little in front of hip and ankle, which agrees with the forward rest
        // side that Leg passes to Bend.
        s.BonePair("shin", "thigh", new(Hips * 1.08f, 0.51f * leg, 0.008f));
        s.BonePair("foot", "shin", new(Hips * 1.12f, 0.085f, -0.025f));
        s.BonePair("toe", "foot", new(Hips * 1.16f, 0.025f, 0.095f * FootSize));

        // A gun in hand points along the forearm, with its top towards the thumb.
        var grip = ArmWay * 0.085f * HandSize + new Vector3(-ArmWay.Y, ArmWay.X, 0) * -0.022f * HandSize;
        s.Hook("rightHandHook", "hand_R", wrist + grip, Mathx.LookRotation(ArmWay, Vector3.UnitZ));
        // UnitZ has no sideways part, so only the position and the direction need mirroring.
        s.Hook("leftHandHook", "hand_L", Sculpt.Mirror(wrist + grip), Mathx.LookRotation(Sculpt.Mirror(ArmWay), Vector3.UnitZ));

        s.Hook("Dummy_R_Foot", "foot_R", new(Hips * 1.12f, 0, -0.025f));
        s.Hook("Dummy_L_Foot", "foot_L", new(-Hips * 1.12f, 0, -0.025f));
        s.Hook("Dummy_R_Clavice", "clavicle_R", shoulder + new Vector3(0, 0.09f, 0));
        s.Hook("Dummy_L_Clavice", "clavicle_L", Sculpt.Mirror(shoulder) + new Vector3(0, 0.09f, 0));
        s.Hook("Dummy_R_Crotch", "thigh_R", new(Hips, 0.94f * leg, 0));
        s.Hook("Dummy_L_Crotch", "thigh_L", new(-Hips, 0.94f * leg, 0));
        s.Hook("Dummy_Chest", "chest", new(0, Up(0.75f), 0.12f * torso));
        s.Hook("Dummy_Head", "head", new(0, Height + 0.06f, 0));
        s.Hook("Dummy_Bottom", "root", Vector3.Zero);
        s.Hook("Dummy_Shadow", "root", Vector3.Zero);
        s.Hook("Dummy_Back", "chest", new(0, Up(0.75f), -0.17f));
        // Hung on upperBody rather than chest, these points are not thrown back by Flinch.
        s.Hook("Dummy_Shoot_R", "upperBody", new(Shoulders + 0.35f, Up(1.05f), 0.15f));
        s.Hook("Dummy_Shoot_L", "upperBody", new(-Shoulders - 0.35f, Up(1.05f), 0.15f));
        return s;
    }
}
