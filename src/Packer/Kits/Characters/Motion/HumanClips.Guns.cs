/*
 * Builds the firing, reloading and gun-changing clips of one gun family from its hold. Fire
 * computes a posture for each sampled time: it adds the Kick envelope to Aim and then, for a
 * single gun, lets Pump or Bolt add the loading motion. Reload and Change run through keyed
 * postures instead, and each returns to the stance it began with, Aim or Ready.
 */
namespace Packer.Characters;

// Clips of the arms layer. It plays over any movement, so these postures keep the chest of the aiming stance.
internal sealed partial class HumanClips
{
    private AnimationClip Fire(string name, bool loops)
    {
        var recoil = hold.Recoil;
        // The looped clip lasts exactly one Loop, which sets the rate of fire. The single shot
        // gets at least 0.4 s, so even with a Loop of 0.1 the recoil has time to fade.
        var length = loops ? recoil.Loop : Math.Max(recoil.Loop, 0.4f);
        // A shot follows the muzzle of the last pose, so the recoil starts only at the next sample.
        const float first = 0.02f, later = 0.014f;
        var second = length / 2 + first;
        // Looped pairs fire in turn, half a cycle apart: with a Loop of 0.2 the right gun fires at
        // 0.02 and the left at 0.12. In the single shot they fire 0.01 s apart and share one kick.
        ClipEvent[] events = hold.IsPair && loops ? [new(first, "OnRightFire"), new(second, "OnLeftFire")]
            : hold.IsPair ? [new(first, "OnRightFire"), new(first + 0.01f, "OnLeftFire")] : [new(first, "OnFire")];
        return maker.Make(hold.Prefix + name, length, loops, time =>
        {
            var span = loops && hold.IsPair ? length / 2 : length;
            // Until the left gun fires in this cycle, the time counts from its shot in the cycle
            // before, hence the added length. Without it the left recoil would be cut off at the
            // seam of the loop.
            var sinceSecond = (time < second ? time + length : time) - second - later;
            var right = Kick(time - first - later, span);
            var left = loops ? Kick(sinceSecond, span) : right;
            var posture = Aim;
            // Negative X turns lift the muzzle. Flinch takes the stronger kick of a pair, as both
            // guns push the same body.
            posture = posture with
            {
                Gun = posture.Gun + new Vector3(0, recoil.Up * 0.002f * right, -recoil.Back * right),
                GunTurn = posture.GunTurn + new Vector3(-recoil.Up * right, 0, recoil.Up * 0.3f * right),
                Head = posture.Head + new Vector3(-recoil.Back * 60 * right, 0, 0),
                Flinch = recoil.Back * 130 * Math.Max(right, hold.IsPair ? left : 0),
            };
            if (hold.IsPair)
            {
                return posture with
                {
                    LeftHand = posture.LeftHand + new Vector3(0, recoil.Up * 0.002f * left, -recoil.Back * left),
                    LeftHandTurn = posture.LeftHandTurn + new Vector3(-recoil.Up * left, 0, 0),
                };
            }
            return hold.Loading switch
            {
                Loading.Pump => Pump(posture, time / length),
                Loading.Bolt => Bolt(posture, time / length),
                _ => posture,
            };
        }, events);
    }

    // The recoil envelope: a sharp rise and a slow decay, over before the next shot.
    private static float Kick(float since, float span)
    {
        if (since <= 0)
            return 0;
        // Rise and fall together end at least 0.02 s before the span does: for a span of 0.1 the
        // rise is 0.03 and the fall 0.05, so the kick is gone at 0.08. The span must exceed about
        // 0.029 s, or fall is no longer positive.
        var rise = Math.Min(0.035f, span * 0.3f);
        var fall = Math.Min(span - rise - 0.02f, 0.30f);
        return since < rise ? since / rise : MathF.Pow(Math.Clamp(1 - (since - rise) / fall, 0, 1), 2);
    }

    /// <summary>The left hand draws the fore-end back and pushes it forward again.</summary>
    private static Posture Pump(Posture posture, float part)
    {
        // The tilt starts before the pull and ends after it, so the gun is already turned when the
        // hand moves. Both are 0 at the ends of the clip, which lets it loop; the pull peaks at
        // part 0.65.
        float pull = Arc(part, 0.42f, 0.88f), tilt = Arc(part, 0.35f, 0.95f);
        return posture with
        {
            GunTurn = posture.GunTurn + new Vector3(-6 * tilt, 5 * tilt, -10 * tilt),
            Gun = posture.Gun + new Vector3(0, -0.03f * tilt, 0.03f * pull),
            LeftSlide = -0.085f * pull,
        };
    }

    /// <summary>The right hand lets the gun rest in the left one and works the bolt, which moves the whole gun a little.</summary>
    private static Posture Bolt(Posture posture, float part)
    {
        // Opening peaks at part 0.50 and closing at about 0.70; they overlap so that the gun goes
        // back and forward without a stop. The tilt spans both.
        float open = Arc(part, 0.34f, 0.66f), close = Arc(part, 0.55f, 0.86f), tilt = Arc(part, 0.28f, 0.92f);
        return posture with
        {
            Gun = posture.Gun + new Vector3(0.01f * tilt, -0.05f * tilt, -0.045f * open + 0.02f * close),
            GunTurn = posture.GunTurn + new Vector3(-9 * tilt, 6 * tilt, -22 * tilt),
            Head = posture.Head + new Vector3(6 * tilt, 4 * tilt, 8 * tilt),
        };
    }

    private AnimationClip Reload()
    {
        var aim = Aim;
        // Gun up before the chest, tilted to the left so that the eyes see it.
        var open = aim with { Head = new(16, 6, -4), Gun = new(0.13f, 0.10f, 0.27f), GunTurn = new(-34, -28, -26), RightElbow = 12 };
        var belt = open with { LeftOnGun = 0, LeftHand = new(-0.17f, -0.22f, 0.10f), LeftHandTurn = new(60, 30, 20) };
        // The left hand is freed here, and pulled, below and slap inherit that by building on
        // well.
        var well = open with { LeftOnGun = 0, LeftHand = new(0.05f, 0.02f, 0.34f), LeftHandTurn = new(-30, 30, 20) };
        Timeline line;
        float length;
        switch (hold.Loading)
        {
            case Loading.Pair:
                length = 1.3f;
                // Both go down to the belt and come up full.
                var low = aim with
                {
                    Head = new(14, 0, 0),
                    Gun = new(0.23f, -0.16f, 0.06f),
                    GunTurn = new(62, -20, 0),
                    LeftHand = new(-0.23f, -0.16f, 0.06f),
                    LeftHandTurn = new(62, 20, 0)
                };
                var toss = aim with
                {
                    Gun = new(0.20f, 0.16f, 0.32f),
                    GunTurn = new(-48, 16, 0),
                    LeftHand = new(-0.20f, 0.16f, 0.32f),
                    LeftHandTurn = new(-48, -16, 0),
                };
                var loaded = low with { Gun = new(0.23f, -0.19f, 0.04f), LeftHand = new(-0.23f, -0.19f, 0.04f) };
                line = new((0, aim), (0.22f, toss), (0.55f, low), (0.78f, loaded), (1.06f, toss), (length, aim));
                break;
            case Loading.None:
                length = 1;
                var call = aim with
                {
                    Head = new(-10, 0, 0),
                    Gun = new(0.30f, 0.42f, 0.16f),
                    GunTurn = new(-80, 0, 0),
                    LeftHand = new(-0.30f, 0.42f, 0.16f),
                    LeftHandTurn = new(-80, 0, 0)
                };
                line = new((0, aim), (0.4f, call), (0.62f, call), (length, aim));
                break;
            // Every other kind of Loading comes here, Pump and Bolt included. The keys are
            // fractions of the length, so a Drum runs through the same motion more slowly: the
            // hand reaches the belt at 1.14 s instead of 0.94.
            default:
                length = hold.Loading == Loading.Drum ? 2.2f : 1.8f;
                var slap = well with
                {
                    Gun = open.Gun + new Vector3(0, 0.025f, 0),
                    GunTurn = open.GunTurn + new Vector3(-6, 0, 4),
                    LeftHand = well.LeftHand + new Vector3(0, 0.03f, 0)
                };
                var pulled = well with { LeftHand = well.LeftHand + new Vector3(-0.04f, -0.10f, 0) };
                var below = well with { LeftHand = well.LeftHand + new Vector3(0, -0.05f, 0) };
                line = new((0, aim), (length * 0.16f, open), (length * 0.30f, well), (length * 0.38f, pulled), (length * 0.52f, belt),
                    (length * 0.68f, below), (length * 0.74f, slap), (length * 0.84f, open), (length, aim));
                break;
        }
        return maker.Make(hold.Prefix + "_Reload", length, false, line.At);
    }

    /// <summary>The old gun goes down to the side, the new one comes up from there.</summary>
    private AnimationClip Change()
    {
        var ready = Ready;
        var down = ready with
        {
            Head = new(10, 8, 0),
            LeftOnGun = 0,
            LeftHand = new(-0.16f, 0.02f, 0.22f),
            LeftHandTurn = new(30, 30, 0),
            Gun = new(0.26f, -0.20f, -0.02f),
            GunTurn = new(75, 20, 0)
        };
        // The gun stays down from 0.22 to 0.30 s, which separates the way down from the way up.
        return maker.Make(hold.Prefix + "_Change", 0.55f, false, new Timeline((0, ready), (0.22f, down), (0.30f, down), (0.55f, ready)).At);
    }
}
