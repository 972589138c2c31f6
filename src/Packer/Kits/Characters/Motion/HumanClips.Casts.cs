/*
 * Turns a handful of key postures into the animation clips for skills and for work on a bomb.
 * Casts derives each posture from a stance such as Ready, Aim or Kneel by changing a few values,
 * and Cast hands the timed keys to a Timeline, which the clip maker samples. The skill clips play
 * once, end in the ready stance and carry one OnCast event. BombWork has no keys: it computes its
 * posture from the time, and loops.
 */
namespace Packer.Characters;

// Skills. Each clip's release event comes early enough for the quickest skill that uses the clip.
internal sealed partial class HumanClips
{
    /// <summary>The gun is held aside, the left hand is free.</summary>
    private Posture OneHand => Ready with
    {
        LeftOnGun = 0,
        Gun = hold.IsOneHanded ? hold.ReadyPlace : new(0.25f, -0.04f, 0.14f),
        GunTurn = new(32, 8, 0),
        LeftHand = new(-0.22f, 0.00f, 0.20f),
        LeftHandTurn = new(20, 10, 0)
    };

    /// <summary>
    /// An iterator: a clip is baked only when the caller asks for the next one, and enumerating
    /// again bakes them again. In each call the last key's time equals the clip's length; keep the
    /// two in step.
    /// </summary>
    private IEnumerable<AnimationClip> Casts()
    {
        var ready = Ready;
        // LeftOnGun is 0 here, so postures built on this one can place the left hand themselves.
        // One built on another stance has to clear it, as placed does.
        var free = OneHand;

        // A fist to the chest.
        var fist = free with
        {
            Chest = new(-3, 6, 0),
            Head = new(10, 0, 0),
            LeftHand = new(-0.02f, 0.17f, 0.19f),
            LeftHandTurn = new(-20, 80, 10),
            LeftElbow = 20,
        };
        var proud = fist with { Chest = new(-6, 4, 0), Head = new(-4, 0, 0) };
        // The release at 0.12 falls just before the fist arrives at 0.13. After that only chest
        // and head move, lifting the chin.
        yield return Cast("Cast_Self", 0.50f, 0.12f, (0, ready), (0.13f, fist), (0.24f, proud), (0.50f, ready));

        // Drawn back to the ribs, then the open hand pushes forward.
        var drawn = free with
        {
            Chest = new(2, -20, 0),
            Head = new(2, 6, 0),
            LeftHand = new(-0.24f, 0.06f, 0.06f),
            LeftHandTurn = new(-20, 10, 0),
            Hips = ready.Hips + new Vector3(0, -0.03f, -0.03f)
        };
        var pushed = free with
        {
            Chest = new(10, 24, 0),
            Head = new(4, -4, 0),
            LeftHand = new(-0.10f, 0.25f, 0.54f),
            LeftHandTurn = new(-58, 10, 0),
            Hips = ready.Hips + new Vector3(0, -0.06f, 0.07f)
        };
        // Pushed appears at 0.25 and again at 0.42 so that the arm stays out for 0.17 seconds
        // before it returns.
        yield return Cast("Cast_Aim", 0.72f, 0.24f, (0, ready), (0.14f, drawn), (0.25f, pushed), (0.42f, pushed), (0.72f, ready));

        // A heavy shot from the gun itself: braced low, then thrown back.
        var braced = Aim with { Hips = Aim.Hips + new Vector3(0, -0.10f, 0.03f) };
        // Hips and Gun are offsets from the braced stance, while Chest, Head and GunTurn replace
        // its values. Against Aim the hips end up 0.07 lower and 0.14 further back.
        var kicked = braced with
        {
            Hips = braced.Hips + new Vector3(0, 0.03f, -0.17f),
            Chest = new(-14, 8, 0),
            Head = new(-8, 0, 0),
            Gun = braced.Gun + new Vector3(0, 0.04f, -0.08f),
            GunTurn = new(-16, 0, 6),
        };
        // Starts from Aim, not ready, since the gun itself fires. Braced is held until 0.25, so
        // the release at 0.24 comes before the body is thrown back, which peaks at 0.32.
        yield return Cast("Cast_Shot", 0.75f, 0.24f,
            (0, Aim), (0.12f, braced), (0.25f, braced), (0.32f, kicked), (0.54f, Aim), (0.75f, ready));

        // Overarm.
        var windUp = free with
        {
            Chest = new(-12, -34, 6),
            Head = new(0, 16, 0),
            LeftHand = new(-0.34f, 0.42f, -0.10f),
            LeftHandTurn = new(-70, -20, 0),
            Hips = ready.Hips + new Vector3(0, -0.03f, -0.06f),
            LeftElbow = 30
        };
        var thrown = free with
        {
            Chest = new(22, 26, 0),
            Head = new(-8, -8, 0),
            LeftHand = new(0.04f, 0.16f, 0.50f),
            LeftHandTurn = new(40, 26, 0),
            Hips = ready.Hips + new Vector3(0, -0.05f, 0.08f)
        };
        // The extra key at 0.23 keeps the hand at a height of 0.42, where a straight path from
        // windUp to thrown would already have it near 0.28. That makes the throw go over the
        // shoulder.
        yield return Cast("Cast_Throw", 0.70f, 0.20f, (0, ready), (0.13f, windUp),
            (0.23f, thrown with { LeftHand = new(-0.14f, 0.42f, 0.42f), Chest = new(10, 12, 0) }), (0.32f, thrown), (0.70f, ready));

        // Down on a knee, the hand to the ground.
        var placed = Kneel with
        {
            Chest = new(48, 14, 0),
            Head = new(38, 0, 0),
            LeftOnGun = 0,
            LeftHand = new(-0.08f, -0.34f, 0.44f),
            LeftHandTurn = new(70, 10, 0),
            Gun = free.Gun,
            GunTurn = free.GunTurn
        };
        yield return Cast("Cast_Place", 0.85f, 0.26f,
            (0, ready), (0.26f, placed), (0.46f, placed with { Chest = new(44, 10, 0) }), (0.85f, ready));

        // A short jump, both fists to the ground.
        var jump = free with
        {
            Hips = new(0, 0.20f, 0.02f),
            Chest = new(-20, 0, 0),
            Head = new(6, 0, 0),
            Gun = new(0.20f, 0.52f, 0.02f),
            GunTurn = new(-100, 0, 0),
            LeftHand = new(-0.20f, 0.52f, 0.02f),
            LeftHandTurn = new(-100, 0, 0),
            RightFoot = ready.RightFoot + new Vector3(0, 0.28f, -0.08f),
            LeftFoot = ready.LeftFoot + new Vector3(0, 0.24f, 0),
            RightFootTurn = new(36, 20, 0),
            LeftFootTurn = new(30, 0, 0),
        };
        // The feet come from free again, which puts them back on the ground after the jump. The
        // hips' drop is absolute rather than added to the ready stance, so it is multiplied by
        // scale to suit the body's size.
        var strike = free with
        {
            Hips = new Vector3(0, -0.40f, -0.06f) * scale,
            Chest = new(62, 0, 0),
            Head = new(30, 0, 0),
            Gun = new(0.15f, -0.16f, 0.44f),
            GunTurn = new(40, 0, 0),
            LeftHand = new(-0.15f, -0.16f, 0.44f),
            LeftHandTurn = new(40, 0, 0)
        };
        // The release coincides with the strike at 0.30. The hips then sink another 4 cm until
        // 0.36 and come back by 0.56, which gives the blow weight.
        yield return Cast("Cast_Slam", 0.95f, 0.30f, (0, ready), (0.17f, jump), (0.30f, strike),
            (0.36f, strike with { Hips = strike.Hips + new Vector3(0, -0.04f, 0) }), (0.56f, strike), (0.95f, ready));

        // Both arms from the left to the right.
        var coiled = free with
        {
            Chest = new(8, -46, 0),
            Head = new(2, -10, 0),
            Gun = new(-0.06f, 0.12f, 0.30f),
            GunTurn = new(0, -70, 0),
            LeftHand = new(-0.40f, 0.10f, 0.16f),
            LeftHandTurn = new(0, -70, 0)
        };
        var swept = free with
        {
            Chest = new(6, 48, 0),
            Head = new(2, 12, 0),
            Gun = new(0.46f, 0.18f, 0.20f),
            GunTurn = new(0, 70, 0),
            LeftHand = new(0.02f, 0.20f, 0.44f),
            LeftHandTurn = new(0, 50, 0),
            Hips = ready.Hips + new Vector3(0, -0.05f, 0.02f)
        };
        // The chest turns through 94 degrees between 0.13 and 0.28, and the release at 0.21 falls
        // about halfway through.
        yield return Cast("Cast_Sweep", 0.72f, 0.21f, (0, ready), (0.13f, coiled), (0.28f, swept), (0.40f, swept), (0.72f, ready));

        // An arm to the sky.
        var called = free with
        {
            Hips = ready.Hips + new Vector3(0, 0.02f, 0),
            Chest = new(-10, 6, 0),
            Head = new(-34, 0, 0),
            LeftHand = new(-0.22f, 0.74f, 0.08f),
            LeftHandTurn = new(-84, 0, 0)
        };
        // The first key borrows drawn from Cast_Aim with another hand position, so a change to
        // drawn alters both clips.
        yield return Cast("Cast_Call", 1.0f, 0.28f,
            (0, ready), (0.10f, drawn with { LeftHand = new(-0.22f, 0.04f, 0.16f) }), (0.28f, called),
            (0.58f, called with { Chest = new(-12, 2, 0) }), (1.0f, ready));
    }

    /// <summary>
    /// The release is in seconds from the start and isn't derived from the keys, so moving the keys
    /// means checking it too.
    /// </summary>
    private AnimationClip Cast(string name, float length, float release, params (float, Posture)[] keys) =>
        maker.Make(name, length, false, new Timeline(keys).At, [new(release, "OnCast")]);

    /// <summary>Kneels over the bomb and works on it, or cuts its wires.</summary>
    private AnimationClip BombWork(string name, int way) => maker.Make(name, 1.2f, true, time =>
    {
        // The waves make one and two whole turns in 1.2 seconds, so the posture at the end equals
        // the one at the start and the loop has no jump. A new length has to be changed in all
        // three places.
        float first = MathF.Sin(time / 1.2f * MathF.Tau), second = MathF.Sin(time / 1.2f * 2 * MathF.Tau + 1);
        // The sign of way reverses the right side's push and twist. At 0.3 seconds first is 1 and
        // second about -0.84, so Gun is at X 0.13 and its roll is 24 times way.
        return Kneel with
        {
            Chest = new(50 + first * 2, 6, 0),
            Head = new(46 + second * 2, first * 4, 0),
            Blade = 0,
            LeftOnGun = 0,
            Gun = new Vector3(0.10f, -0.27f, 0.36f) + new Vector3(first * 0.03f, second * 0.025f, way * second * 0.02f),
            GunTurn = new(50 + second * 12, -24, way * first * 24),
            LeftHand = new Vector3(-0.10f, -0.27f, 0.36f) + new Vector3(second * 0.012f, -first * 0.03f, 0),
            LeftHandTurn = new(50, 24, 0),
        };
    });
}
