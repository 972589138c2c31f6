namespace Packer.Characters;

/// <summary>A run cycle. A planted foot moves back exactly as fast as the runner moves forward, so that it doesn't slide.</summary>
public sealed record Gait
{
    /// <summary>Metres per second at which clips play at normal speed.</summary>
    public const float Speed = 5;

    /// <summary>The share of the ground's speed that a foot keeps as it lifts and lands. At 1 it swings far out at both ends.</summary>
    private const float FollowThrough = 0.45f;

    /// <summary>Metres from the middle to an ankle at rest.</summary>
    private const float AnkleOut = 0.11f;

    /// <summary>From the ankle to the joint of the toes, over which the foot rolls.</summary>
    public Vector3 BallOfFoot { get; init; } = new(0, -0.06f, 0.12f);

    /// <summary>The runner's size as a multiple of a person's.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>Seconds for two steps.</summary>
    public float Cycle { get; init; } = 0.56f;

    /// <summary>The share of the cycle for which a foot is planted.</summary>
    public float Contact { get; init; } = 0.27f;
    public float Lift { get; init; } = 0.26f;
    public float Bounce { get; init; } = 0.035f;
    public float Lean { get; init; } = 12;
    public float Sway { get; init; } = 9;
    public float Width { get; init; } = 0.55f;
    public float Crouch { get; init; } = 0.05f;

    /// <summary>Legs and hips at a phase of the cycle (0 to 1), running to a side (degrees from straight ahead).</summary>
    public Posture Legs(float part, float heading)
    {
        var way = Mathx.Euler(0, heading, 0).Rotate(Vector3.UnitZ);
        var posture = default(Posture);
        (posture.RightFoot, posture.RightFootTurn, posture.RightToe) = Foot(part, 1);
        (posture.LeftFoot, posture.LeftFootTurn, posture.LeftToe) = Foot(part + 0.5f, -1);

        // The body is lowest in the middle of a contact and highest between two.
        var beat = MathF.Cos((part - Contact / 2) * 2 * MathF.Tau);
        posture.Hips = new Vector3(MathF.Sin((part + 0.25f - Contact / 2) * MathF.Tau) * 0.018f, -Crouch - beat * Bounce, 0) + way * 0.02f;
        var turn = MathF.Cos((part + 0.06f) * MathF.Tau) * Sway * way.Z;
        posture.HipsTurn = new(Lean * 0.5f * way.Z, -turn, MathF.Sin((part + 0.25f - Contact / 2) * MathF.Tau) * 4 - way.X * Lean * 0.4f);
        return posture;

        (Vector3, Vector3, float) Foot(float at, int side)
        {
            at -= MathF.Floor(at);
            var stride = Speed / Scale * Cycle * Contact;
            // Feet come in under the body; a sidestep must not make them cross.
            var inwards = -side * 0.098f * (1 - Width) * Math.Abs(way.Z);
            var apart = side * 0.05f * Math.Abs(way.X);
            float along, lift = 0, pitch;
            if (at < Contact)
            {
                var t = at / Contact;
                along = stride * (0.46f - t);
                pitch = Ease(t, 0.45f, 1) * 40 - (1 - Ease(t, 0, 0.2f)) * 10;
            }
            else
            {
                // Leaves the ground going back, is quick in the middle, and comes down already going back.
                var t = (at - Contact) / (1 - Contact);
                var drift = -stride / Contact * (1 - Contact) * FollowThrough;
                along = Hermite(-0.54f * stride, 0.46f * stride, drift, drift, t);
                lift = Lift * MathF.Pow(MathF.Sin(MathF.PI * MathF.Pow(t, 0.85f)), 1.3f) * (way.Z > -0.3f ? 1 : 0.6f);
                pitch = 40 * (1 - Ease(t, 0.05f, 0.65f)) + 34 * MathF.Sin(MathF.PI * Math.Min(t * 1.5f, 1)) - 10 * Ease(t, 0.6f, 1);
            }
            pitch *= Math.Max(Math.Abs(way.Z), 0.4f) * (way.Z >= -0.3f ? 1 : 0.5f);

            // The foot rolls over its ball, which stays where it is, and the toes stay flat as long as they carry.
            var roll = Mathx.Euler(Math.Max(pitch, 0), 0, 0);
            var offset = BallOfFoot - roll.Rotate(BallOfFoot);
            var toe = Math.Max(pitch, 0) * (at < Contact ? 1 : 1 - Ease((at - Contact) / (1 - Contact), 0, 0.25f));
            return (way * along + offset + new Vector3(inwards + apart, lift, 0), new(pitch, side * 4, 0), toe);
        }
    }

    /// <summary>
    /// The same for a runner whose chest keeps facing ahead. The hips turn towards the way, or away from it when backing off,
    /// so that the legs swing forward and back instead of out to the side.
    /// </summary>
    public Posture Strafe(float part, float heading)
    {
        var side = Mathx.DeltaAngle(0, heading);
        var pelvis = Math.Abs(side) <= 90 ? side * 0.72f : Mathx.DeltaAngle(180, heading) * 0.8f;
        var legs = Legs(part, side - pelvis);
        var turn = Mathx.Euler(0, pelvis, 0);
        var yaw = new Vector3(0, pelvis, 0);
        // Feet are given from their places at rest, which go round with the hips.
        Vector3 Foot(Vector3 offset, float x) => turn.Rotate(offset + new Vector3(x, 0, 0)) - new Vector3(x, 0, 0);
        return legs with
        {
            Hips = turn.Rotate(legs.Hips),
            HipsTurn = legs.HipsTurn + yaw,
            RightFoot = Foot(legs.RightFoot, AnkleOut),
            RightFootTurn = legs.RightFootTurn + yaw,
            LeftFoot = Foot(legs.LeftFoot, -AnkleOut),
            LeftFootTurn = legs.LeftFootTurn + yaw,
        };
    }

    internal static float Ease(float t, float from, float to)
    {
        t = Math.Clamp((t - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }

    internal static float Hermite(float a, float b, float slopeA, float slopeB, float t)
    {
        float t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * a + (t3 - 2 * t2 + t) * slopeA + (3 * t2 - 2 * t3) * b + (t3 - t2) * slopeB;
    }
}
