/*
 * Builds the clips that throw the whole body about: rolling, dying, getting up again, flinching
 * and charging. Death and Reborn run through keyed postures, while Roll and Charge compute one for
 * each sampled time, Roll from a ball that Tuck spins and Charge from the running cycle. Hurt
 * stands apart: it makes no posture but adds small turns to three bones, timed by Shock.
 */
namespace Packer.Characters;

// Rolls, falls and recoveries of the whole body.
internal sealed partial class HumanClips
{
    private const float RollLength = 0.48f;

    /// <summary>Over the shoulder and up again; the game moves the fighter meanwhile.</summary>
    private AnimationClip Roll()
    {
        var crouch = Ready with
        {
            Hips = new(0, -0.42f * scale, 0.05f),
            Chest = new(48, 0, 0),
            Head = new(30, 0, 0),
            RightFootTurn = new(20, 20, 0),
            RightToe = 20,
        };
        return maker.Make(hold.Prefix + "_Roll_Front", RollLength, false, time =>
        {
            var part = time / RollLength;
            // One full turn between parts 0.06 and 0.88, about 0.03 to 0.42 s, so the body is
            // upright again before the clip ends.
            var turn = 360 * Gait.Ease(part, 0.06f, 0.88f);
            var tucked = Gait.Ease(part, 0, 0.16f) * (1 - Gait.Ease(part, 0.78f, 1));
            var ball = Tuck(crouch, turn);
            // The base changes at part 0.5, which doesn't show because tucked is 1 from 0.16 to
            // 0.78 and hides it. Stretching either ramp across the middle would make the body
            // jump.
            return Posture.Mix(part < 0.5f ? Ready : Ready with { Hips = new(0, -0.16f, 0) }, ball, tucked) with
            {
                // Angles must not be mixed: a full turn would unwind.
                HipsTurn = ball.HipsTurn,
                Chest = ball.Chest,
                Head = ball.Head,
                RightFootTurn = ball.RightFootTurn,
                LeftFootTurn = ball.LeftFootTurn,
            };
        });

        Posture Tuck(Posture posture, float turn)
        {
            var center = new Vector3(0, 0.44f, 0.02f) * scale;
            var spin = Mathx.Euler(turn, 0, 0);
            // The body is curled tightest upside down: 0 at either end of the turn and 1 at 180
            // degrees, where the chest stands at 180 + 30 + 45 = 255.
            var curl = MathF.Sin(Math.Clamp(turn / 360, 0, 1) * MathF.PI);
            Vector3 At(float x, float y, float z) => center + spin.Rotate(new Vector3(x, y, z) * scale);
            // At gives places above the ground, while hips and feet are offsets from rest, so
            // their rest places are subtracted. Dividing 0.085 by scale cancels the factor that
            // follows and keeps that height the same for every body. At scale 1 and a turn of 180
            // the hips come to Y 0.42, an offset of -0.56.
            return posture with
            {
                Hips = At(0, 0.02f, -0.13f) - new Vector3(0, 0.98f, 0) * scale,
                HipsTurn = new(turn + 20 * curl, 0, 0),
                Chest = new(turn + 30 + 45 * curl, 0, 0),
                Head = new(turn + 20 + 70 * curl, 0, 0),
                RightFoot = At(0.11f, -0.30f, 0.10f) - new Vector3(0.11f, 0.085f / scale, -0.025f) * scale,
                RightFootTurn = new(turn + 25 * curl, 10, 0),
                LeftFoot = At(-0.11f, -0.30f, 0.16f) - new Vector3(-0.11f, 0.085f / scale, -0.025f) * scale,
                LeftFootTurn = new(turn + 25 * curl, -6, 0),
                RightToe = 0,
            };
        }
    }

    /// <summary>Thrown back, the knees buckle, and the body lands on its back.</summary>
    private AnimationClip Death()
    {
        var start = Ready;
        float s = scale;
        // Each posture builds on the one before, so what it leaves out carries on: the left hand
        // lets go of the gun here and stays free to the end.
        var hit = start with
        {
            Hips = new(0, -0.05f, -0.06f),
            HipsTurn = new(-8, 24, 0),
            Chest = new(-20, 14, 4),
            Head = new(-28, 0, 6),
            LeftOnGun = 0,
            LeftHand = new(-0.42f, 0.16f, 0.14f),
            LeftHandTurn = new(-30, -50, 0),
            Gun = new(0.40f, 0.06f, 0.12f),
            GunTurn = new(-10, 50, 20),
            LeftFoot = start.LeftFoot + new Vector3(0, 0.05f, -0.04f),
        };
        var buckle = hit with
        {
            Hips = new Vector3(0, -0.48f, -0.30f) * s,
            HipsTurn = new(-30, 14, 0),
            Chest = new(-34, 8, 2),
            Head = new(-12, 0, 8),
            LeftFoot = new Vector3(-0.05f, 0.01f, 0.22f) * s,
            RightFoot = new Vector3(0.07f, 0, 0.06f) * s,
            LeftHand = new(-0.46f, -0.05f, 0.02f),
            Gun = new(0.46f, -0.10f, 0.0f),
            GunTurn = new(20, 62, 20),
        };
        // Seen from above, a body that lies straight looks like one that stands. So it ends askew and crumpled.
        var flat = buckle with
        {
            Hips = new Vector3(-0.16f, -0.835f, -0.36f) * s,
            HipsTurn = new(-84, 48, 0),
            Chest = new(-88, 72, 0),
            Head = new(-80, 104, 0),
            Blade = 0,
            LeftFoot = new Vector3(0.26f, 0.00f, 0.46f) * s,
            LeftFootTurn = new(-58, 10, 0),
            RightFoot = new Vector3(0.22f, 0.00f, -0.16f) * s,
            RightFootTurn = new(-10, 110, 0),
            LeftHand = new(-0.40f, 0.66f, -0.04f),
            LeftHandTurn = new(-84, -30, 0),
            Gun = new(0.36f, -0.24f, -0.02f),
            GunTurn = new(70, 30, 0),
        };
        var bounce = flat with { Chest = new(-80, 70, 0), Head = new(-66, 96, 0), Hips = flat.Hips + new Vector3(0, 0.02f, 0) };
        // After a rebound of 0.02 the body lies still for the last 0.12 s.
        var fall = new Timeline((0, start), (0.09f, hit), (0.32f, buckle), (0.54f, flat), (0.64f, bounce), (0.78f, flat), (0.9f, flat));
        return maker.Make("Death", 0.9f, false, fall.At);
    }

    /// <summary>Lands on one knee, looks up, stands.</summary>
    private AnimationClip Reborn()
    {
        float s = scale;
        var knee = Kneel with { Chest = new(34, 0, 0), Head = new(40, 0, 0) };
        var deep = knee with { Hips = knee.Hips + new Vector3(0, -0.04f * s, 0), Chest = new(42, 0, 0) };
        var lookUp = knee with { Chest = new(20, 0, 0), Head = new(-4, 0, 0) };
        // Begins on the knee, with no way down from standing. Ready is keyed twice, so the last
        // 0.14 s are still.
        return maker.Make("Reborn", 1.0f, false, new Timeline((0, knee), (0.16f, deep), (0.42f, lookUp), (0.86f, Ready), (1, Ready)).At);
    }

    /// <summary>On the right knee.</summary>
    private Posture Kneel => Ready with
    {
        Hips = new Vector3(0, -0.46f, -0.02f) * scale,
        HipsTurn = new(6, 6, 0),
        LeftFoot = new Vector3(-0.03f, 0, 0.27f) * scale,
        LeftFootTurn = new(0, -6, 0),
        RightFoot = new Vector3(0.03f, 0.055f, -0.36f) * scale,
        RightFootTurn = new(56, 6, 0),
        RightToe = 52,
    };

    /// <summary>
    /// The pitch starts in the spine, 0.02 s later in the chest and 0.05 s later in the head, so
    /// the blow travels upward; the head nods against the other two.
    /// </summary>
    private static AnimationClip Hurt() => ClipMaker.MakeAdditive("Hurt", 0.34f,
        ("spine", time => Mathx.Euler(-7 * Shock(time), 6 * Shock(time), 0)),
        ("chest", time => Mathx.Euler(-8 * Shock(time - 0.02f), 9 * Shock(time - 0.02f), 3 * Shock(time))),
        ("head", time => Mathx.Euler(12 * Shock(time - 0.05f), -8 * Shock(time - 0.04f), 0)));

    /// <summary>
    /// Climbs to 1 in 0.05 s, then decays as a square until 0.31 s: at 0.18 s half the fall is over
    /// and 0.25 is left. Times up to 0 give 0, which lets callers delay it by subtracting.
    /// </summary>
    private static float Shock(float time) =>
        time <= 0 ? 0 : Math.Min(time / 0.05f, 1) * MathF.Pow(Math.Clamp(1 - (time - 0.05f) / 0.26f, 0, 1), 2);

    /// <summary>A run with the left shoulder first.</summary>
    private AnimationClip Charge()
    {
        // The steps are faster, but a whole running cycle still fits the shorter length, so the
        // loop closes. A Cycle of 0.6 gives 0.51 s.
        var length = gait.Cycle * 0.85f;
        return maker.Make("Charge", length, true, time =>
        {
            var run = Run(time / length);
            // Hips and legs keep the motion of Run; chest, head and hands are fixed and lose its
            // swing.
            return run with
            {
                Hips = run.Hips + new Vector3(0, -0.06f, 0),
                Chest = new(30, 20, 0),
                Blade = 42,
                Head = new(10, 0, 10),
                LeftOnGun = 0,
                LeftHand = new(-0.02f, 0.18f, 0.26f),
                LeftHandTurn = new(-50, 70, 0),
                Gun = new(0.28f, -0.06f, 0.02f),
                GunTurn = new(30, -10, 0),
            };
        }, wind: new(0, 0, -Gait.Speed * 1.5f));
    }
}
