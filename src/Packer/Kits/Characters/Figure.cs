/*
 * Turns a Physique into a skeleton, lofted surfaces for torso, neck, head, right arm and right
 * leg, and the skins that bind geometry to bones. The constructor prepares these but models
 * nothing; hero code then calls the outfit methods, which add geometry to the one Sculpt. On sets
 * the current skin of that Sculpt while a callback runs, and OnBoth also repeats the callback for
 * the other side. A finished figure is read through Bones and Sculpt.
 */
namespace Packer.Characters;

/// <summary>
/// Builds a humanoid: the lofted surfaces that clothes and armour are laid onto, and the skin weights that move them.
/// </summary>
public sealed partial class Figure
{
    /// <summary>
    /// The order matters: the skeleton comes first, the lofts read joint positions from it, and the
    /// skins read those joints again. The coarse flag only goes to Sculpt, so bones and lofts are
    /// the same at both levels of detail.
    /// </summary>
    public Figure(Physique shape, bool coarse)
    {
        Sculpt = new() { IsCoarse = coarse };
        Shape = shape;
        Bones = shape.MakeSkeleton();
        // Height as a share of the torso, counted from the hips: with HipHeight 0.97 and Torso
        // 0.495, Up(0.30) is 1.1185. Negative shares reach below the hips.
        float Up(float part) => shape.HipHeight + shape.Torso * part;
        // Shoulder width relative to 0.195, which counts as 1; a hero with 0.172 gets about 0.88.
        float chest = shape.ChestGirth, waist = shape.WaistGirth, hip = shape.HipGirth, wide = shape.Shoulders / 0.195f;

        // The position of a ring in this list is the number that outfits use for it, as in
        // Torso.Part(2.1f, 2.36f). Inserting or removing one shifts every piece above it. The last
        // two rings ignore the girths, so the collar stays the same size on a broad hero and a
        // slim one.
        Torso = new(
            new(Up(-0.17f), 0.050f * hip, 0.040f * hip, 0.070f * hip),
            new(Up(-0.08f), 0.150f * hip, 0.082f * hip, 0.120f * hip, 2.2f),
            new(Up(0.08f), 0.158f * hip, 0.098f * hip, 0.115f * hip, 2.3f),
            new(Up(0.30f), 0.126f * waist, 0.090f * waist, 0.085f * waist, 2.2f),
            new(Up(0.52f), 0.152f * chest, 0.114f * chest, 0.100f * chest, 2.3f),
            new(Up(0.74f), 0.186f * chest * (0.5f + wide / 2), 0.132f * chest, 0.122f * chest, 2.5f),
            new(Up(0.89f), 0.188f * wide, 0.108f * chest, 0.118f * chest, 2.5f),
            new(Up(0.98f), 0.138f * wide, 0.080f * chest, 0.100f * chest, 2.2f, -0.008f),
            new(Up(1.04f), 0.078f, 0.062f, 0.074f, 2, -0.016f),
            new(Up(1.10f), 0.060f, 0.055f, 0.062f, 2, -0.018f));
        var neck = Bones["neck"];
        var head = Bones["head"];
        Neck = new(
            Ring.Round(neck + new Vector3(0, -0.03f, 0), 0.062f),
            Ring.Round(Vector3.Lerp(neck, head, 0.5f), 0.056f),
            Ring.Round(head + new Vector3(0, 0.04f, 0), 0.058f));

        // Limbs run upwards, so that turns around them mean the same as on the torso.
        Vector3 shoulder = Bones["arm_R"], elbow = Bones["forearm_R"], wrist = Bones["hand_R"];
        var arm = shape.ArmGirth;
        // The last ring lies 0.045 behind the shoulder joint, against the direction of the arm, so
        // the sleeve starts inside the torso and leaves no gap.
        Arm = new(
            Ring.Round(wrist, 0.033f * arm),
            new(Vector3.Lerp(elbow, wrist, 0.70f), 0.040f * arm, 0.039f * arm, 0.039f * arm),
            new(Vector3.Lerp(elbow, wrist, 0.28f), 0.051f * arm, 0.050f * arm, 0.049f * arm),
            new(elbow, 0.044f * arm, 0.045f * arm, 0.047f * arm),
            new(Vector3.Lerp(shoulder, elbow, 0.55f), 0.053f * arm, 0.058f * arm, 0.054f * arm),
            new(Vector3.Lerp(shoulder, elbow, 0.13f), 0.072f * arm, 0.072f * arm, 0.072f * arm),
            new(shoulder - Physique.ArmWay * 0.045f, 0.056f * arm, 0.062f * arm, 0.066f * arm));

        Vector3 thigh = Bones["thigh_R"], knee = Bones["shin_R"], ankle = Bones["foot_R"];
        var leg = shape.LegGirth;
        // The two last rings rise above the thigh joint and move inwards, so that the top of the
        // leg ends inside the torso.
        Leg = new(
            new(ankle + new Vector3(0, 0.01f, 0), 0.042f * leg, 0.044f * leg, 0.046f * leg),
            new(Vector3.Lerp(knee, ankle, 0.72f), 0.046f * leg, 0.045f * leg, 0.054f * leg),
            new(Vector3.Lerp(knee, ankle, 0.32f), 0.058f * leg, 0.052f * leg, 0.074f * leg),
            new(knee, 0.056f * leg, 0.060f * leg, 0.058f * leg),
            new(Vector3.Lerp(thigh, knee, 0.60f), 0.072f * leg, 0.078f * leg, 0.072f * leg),
            new(Vector3.Lerp(thigh, knee, 0.18f), 0.090f * leg, 0.092f * leg, 0.096f * leg),
            new(thigh + new Vector3(-0.012f, 0.045f, 0), 0.086f * leg, 0.092f * leg, 0.100f * leg),
            new(thigh + new Vector3(-0.020f, 0.115f, 0), 0.066f * leg, 0.070f * leg, 0.085f * leg));

        var size = shape.HeadSize;
        // The head bone lies slightly below the chin; a tenth of the neck length separates them.
        Vector3 chin = head + new Vector3(0, shape.Neck * 0.1f, 0);
        Head = new(
            Face(0.00f, 0.105f, 0.300f, 0.020f), Face(0.06f, 0.185f, 0.345f, 0.130f), Face(0.18f, 0.250f, 0.355f, 0.270f),
            Face(0.34f, 0.290f, 0.355f, 0.380f), Face(0.50f, 0.306f, 0.350f, 0.425f), Face(0.66f, 0.312f, 0.365f, 0.440f),
            Face(0.82f, 0.285f, 0.320f, 0.405f), Face(0.94f, 0.195f, 0.215f, 0.285f), Face(1.00f, 0.060f, 0.070f, 0.090f));

        // Builds one ring of the head from shares of its size, with "up" from 0 at the chin to 1
        // at the crown. For a head of 0.245 the eye ring is 0.306 * 0.245, about 0.075 wide.
        // Within the constructor this hides the Face method that paints the features.
        Ring Face(float up, float width, float front, float back) =>
            new(chin + new Vector3(0, up * size, 0.012f), width * size, front * size, back * size, 2.15f);

        TorsoSkin = Skin.Along(0.07f, Joint("hips"), Joint("spine"), Joint("upperBody"), Joint("chest"), Joint("neck"), Joint("head"));
        ArmSkin = Skin.Along(0.05f, Joint("clavicle_R"), Joint("arm_R"), Joint("forearm_R"), Joint("hand_R"));
        // The hips get a point 0.2 straight above the thigh instead of their own position, so the
        // chain stays in line with the leg.
        LegSkin = Skin.Along(0.06f, ("hips", thigh + new Vector3(0, 0.2f, 0)), Joint("thigh_R"), Joint("shin_R"), Joint("foot_R"));
        FootSkin = Skin.Along(0.02f, Joint("foot_R"), Joint("toe_R"));
    }

    public Physique Shape { get; }
    public Skeleton Bones { get; }
    public Sculpt Sculpt { get; }

    /// <summary>Rings 0 crotch, 2 belt, 3 waist, 5 chest, 6 shoulders, 7 their upper edge, 9 neck.</summary>
    public Loft Torso { get; }
    public Loft Neck { get; }

    /// <summary>Rings 0 chin, 3 nose, 4 eyes, 5 brow, 8 crown.</summary>
    public Loft Head { get; }

    /// <summary>The right arm: rings 0 wrist, 3 elbow, 6 shoulder.</summary>
    public Loft Arm { get; }

    /// <summary>The right leg: rings 0 ankle, 3 knee, 6 hip, 7 its end below the belt.</summary>
    public Loft Leg { get; }

    public Skin TorsoSkin { get; }
    public Skin ArmSkin { get; }
    public Skin LegSkin { get; }
    public Skin FootSkin { get; }
    /// <summary>
    /// Needs only the name of the bone, so it can be set before the constructor has made the
    /// skeleton.
    /// </summary>
    public Skin HeadSkin { get; } = Skin.To("head");

    /// <summary>
    /// Reads Bones, so it works only after the skeleton has been made.
    /// </summary>
    private (string, Vector3) Joint(string bone) => (bone, Bones[bone]);

    /// <summary>Everything that the callback models gets these skin weights.</summary>
    public void On(Skin skin, Action build)
    {
        // The previous skin is put back afterwards, so calls can be nested: a piece built inside
        // another callback does not change the weights of what follows it.
        var outer = Sculpt.Skin;
        Sculpt.Skin = skin;
        build();
        Sculpt.Skin = outer;
    }

    public void On(string bone, Action build) => On(Skin.To(bone), build);

    /// <summary>The same on both arms or legs.</summary>
    public void OnBoth(Skin skin, Action build) => On(skin, () => Sculpt.BothSides(build));

    /// <summary>
    /// Takes the bone of the right side, since the callback models that side.
    /// </summary>
    public void OnBoth(string rightBone, Action build) => OnBoth(Skin.To(rightBone), build);
}
