/*
 * Builds three dodge clips, Slide, Dash and Hop, from a few key postures each. Every clip starts
 * and ends at Ready, and Dodge turns the keys into a clip through a Timeline. Postures build on
 * Ready or OneHand by a with expression, so a field that isn't named keeps the value of its base.
 */
namespace Packer.Characters;

// The dodges other than the roll. The game moves the fighter; each clip lasts about as long as that.
internal sealed partial class HumanClips
{
    /// <summary>Feet first along the ground, one hand trailing.</summary>
    private AnimationClip Slide()
    {
        var low = OneHand with
        {
            Hips = new Vector3(0, -0.68f, -0.05f) * scale,
            HipsTurn = new(-52, 20, 0),
            Chest = new(-34, 10, 0),
            Head = new(2, 0, 0),
            RightFoot = new Vector3(0, 0.02f, 0.78f) * scale,
            RightFootTurn = new(-50, 6, 0),
            LeftFoot = new Vector3(0.02f, 0.02f, 0.22f) * scale,
            LeftFootTurn = new(0, -50, 0),
            Gun = new(0.24f, 0.08f, 0.26f),
            GunTurn = new(14, -10, 0),
            LeftHand = new(-0.42f, -0.10f, -0.24f),
            LeftHandTurn = new(70, -40, 0),
        };
        var rising = Ready with { Hips = new Vector3(0, -0.28f, 0.08f) * scale, Chest = new(26, 0, 0) };
        // The low posture is keyed twice, so the body holds it from 0.09 to 0.30 s instead of
        // drifting toward the next key.
        return Dodge("Slide", (0, Ready), (0.09f, low), (0.30f, low), (0.42f, rising), (0.52f, Ready));
    }

    /// <summary>One long, low stride with both arms swept back.</summary>
    private AnimationClip Dash()
    {
        var stretched = Swept with
        {
            Hips = new Vector3(0, -0.22f, 0.10f) * scale,
            HipsTurn = new(44, 0, 0),
            Chest = new(58, 0, 0),
            Head = new(8, 0, 0),
            RightFoot = new Vector3(0, 0.30f, -0.62f) * scale,
            RightFootTurn = new(80, 0, 0),
            LeftFoot = new Vector3(0.03f, 0.16f, 0.10f) * scale,
            LeftFootTurn = new(30, 0, 0),
        };
        return Dodge("Dash", (0, Ready), (0.05f, stretched), (0.22f, stretched), (0.32f, Landing), (0.4f, Ready));
    }

    /// <summary>Off the ground, legs trailing, and down into the knees.</summary>
    private AnimationClip Hop()
    {
        // The feet are set from the same height as the hips, so the legs stay folded alike at each
        // height: at 0.6 the right foot is at 0.80 and the left at 0.94.
        Posture Aloft(float height) => Swept with
        {
            Hips = new(0, height, 0.05f),
            HipsTurn = new(26, 0, 0),
            Chest = new(28, 0, 0),
            Head = new(-2, 0, 0),
            RightFoot = new(0.03f, height + 0.20f, -0.42f),
            RightFootTurn = new(70, 6, 0),
            LeftFoot = new(-0.02f, height + 0.34f, -0.16f),
            LeftFootTurn = new(55, -6, 0),
        };
        return Dodge("Hop", (0, Ready), (0.09f, Aloft(0.35f)), (0.24f, Aloft(0.6f)), (0.41f, Landing), (0.52f, Ready));
    }

    /// <summary>
    /// Needs at least one key, with the latest last, since the time of the last key becomes the
    /// length.
    /// </summary>
    private AnimationClip Dodge(string name, params (float Time, Posture)[] keys) =>
        maker.Make(name, keys[^1].Time, false, new Timeline(keys).At, wind: new(0, 0, -Gait.Speed * 2));

    private Posture Swept => OneHand with
    {
        Blade = 0,
        Gun = new(0.40f, -0.20f, -0.16f),
        GunTurn = new(100, 10, 0),
        LeftHand = new(-0.40f, -0.20f, -0.16f),
        LeftHandTurn = new(100, -10, 0),
    };

    /// <summary>
    /// Replaces the hips offset of Ready rather than adding to it, so the depth is 0.24 times scale
    /// whatever the temper.
    /// </summary>
    private Posture Landing => Ready with { Hips = new Vector3(0, -0.24f, 0) * scale, Chest = new(24, 0, 0) };
}
