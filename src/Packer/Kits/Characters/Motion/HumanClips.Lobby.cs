/*
 * Builds the clips a hero plays outside the fight, all on top of the loose stance Relaxed. Pose
 * adds breath and sway to it for the idle clip, Leisure leads from it into the hero's gesture and
 * back, and Win takes from it whatever its own keys don't name. Gesture picks two postures by
 * temper.ShowOff, and Leisure swings between them.
 */
namespace Packer.Characters;

// Clips for the lobby and the result: idling, showing off, winning.
internal sealed partial class HumanClips
{
    /// <summary>Weight on one leg, the chest open.</summary>
    private Posture Relaxed
    {
        get
        {
            // Take reads Blade to place a free hand, so the stance must be complete before the
            // call; a Blade of 6 puts that hand at Z 0.208. The hips drop by only 0.6 of
            // temper.Low, which leaves the knees straighter than in Stand.
            var posture = Take(Stand with
            {
                Hips = new(0.025f, -temper.Low * 0.6f, 0),
                HipsTurn = new(0, 10, 3),
                Chest = new(temper.Hunch - 1, -4, -2),
                Blade = 6,
                Head = new(0, 0, 2),
                RightFoot = new Vector3(0.02f, 0, -0.04f) * temper.Wide * scale,
                RightFootTurn = new(0, 24, 0),
                LeftFoot = new Vector3(-0.06f, 0, 0.09f) * temper.Wide * scale,
                LeftFootTurn = new(0, -16, 0),
            }, hold.ReadyPlace, hold.ReadyTurn);
            return posture with { Gun = posture.Gun + new Vector3(0, 0.03f, 0) };
        }
    }

    private Posture Pose(float part)
    {
        // Two breaths and one sway both fit a whole number of times into a part from 0 to 1, so
        // the clip closes on itself.
        var posture = Breathe(Relaxed, part * 2);
        var shift = MathF.Sin(part * MathF.Tau);
        // The head follows the sway 0.8 radians late, about an eighth of the cycle.
        return posture with
        {
            Hips = posture.Hips + new Vector3(shift * 0.012f, 0, 0),
            Chest = posture.Chest + new Vector3(0, shift * 2, -shift),
            Head = posture.Head + new Vector3(0, MathF.Sin(part * MathF.Tau - 0.8f) * 7, 0),
        };
    }

    private AnimationClip Leisure()
    {
        var calm = Relaxed;
        // The gun rests upright at the shoulder, the left hand is free for the gesture.
        var proud = calm with
        {
            LeftOnGun = 0,
            Gun = new(0.24f, 0.05f, 0.20f),
            GunTurn = new(-72, 10, 0),
            LeftHand = new(-0.27f, -0.13f, 0.02f),
            LeftHandTurn = new(40, 60, 0),
            Chest = new(-5, 0, 0)
        };
        // Starts from calm again, not from proud, so that the gun stays where the stance holds it
        // and doesn't go up to the shoulder.
        if (hold.IsOneHanded || hold == Hold.Hip)
            proud = calm with
            {
                LeftOnGun = 0,
                LeftHand = new(-0.30f, -0.10f, 0.06f),
                LeftHandTurn = new(40, 40, 0),
                Chest = new(-5, 0, 0),
            };
        var (first, second) = Gesture(proud);
        // The gesture goes through first and second twice, 0.35 s apart. Passing proud on both
        // sides keeps the gun's move out of the gesture.
        return maker.Make(hold.Prefix + "_UI_Leisure", 3.0f, false,
            new Timeline((0, calm), (0.35f, proud), (0.85f, first), (1.20f, second), (1.55f, first), (1.90f, second), (2.35f, proud),
                (3.0f, calm)).At);
    }

    /// <summary>The two postures between which the hero's gesture swings.</summary>
    private (Posture First, Posture Second) Gesture(Posture proud)
    {
        // Changes only the left hand and elbow of proud, so a gesture keeps the gun's place unless
        // it names its own, as bow does.
        Posture Hand(Vector3 place, Vector3 turn, float elbow = 0) =>
            proud with { LeftHand = place, LeftHandTurn = turn, LeftElbow = elbow };

        var bow = Hand(new(-0.02f, 0.10f, 0.20f), new(0, 80, 0)) with { Gun = new(0.42f, 0.02f, -0.02f), GunTurn = new(10, 60, 0) };
        var prowl = Hand(new(-0.10f, -0.06f, 0.40f), new(30, 20, 0)) with { Hips = new(0, -0.26f, 0) };
        var lowProwl = Hand(new(-0.10f, -0.10f, 0.40f), new(30, 20, 0)) with { Hips = new(0, -0.28f, 0.02f) };
        // Any ShowOff without its own arm gets the prowl, in which chest and head turn to opposite
        // sides and swap sides between the two postures.
        return temper.ShowOff switch
        {
            ShowOff.Salute => (
                Hand(new(-0.13f, 0.52f, 0.14f), new(-40, 64, 0), 40) with { Head = new(-3, 0, 0) },
                Hand(new(-0.24f, 0.50f, 0.34f), new(-30, 20, 0), 30) with { Head = new(4, -6, 0) }),
            ShowOff.Flex => (
                Hand(new(-0.46f, 0.44f, 0.04f), new(-80, 60, 0), 50) with { Chest = new(-8, 12, 4), Head = new(0, -24, 0) },
                Hand(new(-0.40f, 0.40f, 0.10f), new(-90, 80, 0), 50) with { Chest = new(-10, 16, 4), Head = new(2, -28, 0) }),
            ShowOff.Bow => (
                bow with { Chest = new(34, 0, 0), Head = new(40, 0, 0) },
                bow with { Chest = new(38, 0, 0), Head = new(12, 0, 0) }),
            ShowOff.Wave => (
                Hand(new(-0.34f, 0.54f, 0.12f), new(-84, -14, 0), 30) with { Head = new(-2, -6, 6) },
                Hand(new(-0.24f, 0.56f, 0.14f), new(-84, 22, 0), 30) with { Head = new(-2, -4, -4) }),
            ShowOff.Point => (
                Hand(new(-0.12f, 0.27f, 0.54f), new(-4, 6, 0)) with { Chest = new(4, 18, 0), Head = new(4, -6, -6) },
                Hand(new(-0.12f, 0.36f, 0.50f), new(-30, 6, 0)) with { Chest = new(-4, 14, 0), Head = new(-6, -6, 0) }),
            _ => (
                prowl with { Chest = new(30, -20, 0), Head = new(8, 30, 0) },
                lowProwl with { Chest = new(32, 24, 0), Head = new(8, -34, 0) }),
        };
    }

    /// <summary>A jump with the fist up, then again.</summary>
    private AnimationClip Win()
    {
        var calm = Relaxed;
        // Base of the other three keys, which share its gun place and free left hand.
        var low = calm with
        {
            Hips = new(0, -0.14f, 0),
            Chest = new(16, 0, 0),
            LeftOnGun = 0,
            LeftHand = new(-0.24f, -0.06f, 0.18f),
            LeftHandTurn = new(20, 10, 0),
            Gun = new(0.24f, 0.04f, 0.18f),
            GunTurn = new(-60, 10, 0)
        };
        // The feet are raised along with the hips; left where they stood, they would tie the jump
        // to the ground.
        var high = low with
        {
            Hips = new(0, 0.13f, 0),
            Chest = new(-12, 0, 0),
            Head = new(-16, 0, 0),
            LeftHand = new(-0.25f, 0.76f, 0.06f),
            LeftHandTurn = new(-88, 0, 0),
            RightFoot = calm.RightFoot + new Vector3(0, 0.13f, -0.06f),
            RightFootTurn = new(40, 20, 0),
            LeftFoot = calm.LeftFoot + new Vector3(0, 0.10f, 0),
            LeftFootTurn = new(28, -10, 0),
        };
        var fist = low with
        {
            Hips = new(0, -0.04f, 0),
            Chest = new(-4, 0, 0),
            LeftHand = new(-0.26f, 0.50f, 0.16f),
            LeftHandTurn = new(-80, 0, 0),
        };
        var pump = low with
        {
            Hips = new(0.02f, -0.05f, 0),
            Chest = new(-2, 8, 0),
            LeftHand = new(-0.27f, 0.58f, 0.12f),
            LeftHandTurn = new(-86, 0, 0),
        };
        // The second cheer keeps the feet on the ground: fist and pump only raise the arm and the
        // hips. The first and last keys are both low, since the clip loops.
        return maker.Make(hold.Prefix + "_UI_Win", 1.6f, true,
            new Timeline((0, low), (0.26f, high), (0.50f, low), (0.80f, fist), (1.15f, pump), (1.6f, low)).At);
    }
}
