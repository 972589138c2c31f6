/*
 * Turns one skeleton, its gait, its temper and its gun holds into a list of animation clips. Make
 * is the way in: it builds one instance for the clips shared by all guns and then one for each
 * hold, as the maker carries that hold's grip. Postures are layered: Stand places hips and feet,
 * Ready and Aim add chest and head, and Take places the gun and the left hand. Breathe, Run,
 * AimRun and Turn then vary them with time, and the maker makes a clip from the resulting
 * function.
 */
namespace Packer.Characters;

/// <summary>The clips of one hero. Those of a gun family begin with its prefix; the others serve every gun.</summary>
internal sealed partial class HumanClips
{
    // Degrees from straight ahead.
    private static readonly (string Name, float Heading)[] Strafes =
        [("F", 0), ("FR", 45), ("R", 90), ("BR", 135), ("B", 180), ("BL", 225), ("L", 270), ("FL", 315)];

    private readonly Hold hold;
    private readonly Gait gait;
    private readonly Temper temper;
    private readonly ClipMaker maker;
    /// <summary>
    /// 1 for a body whose hips are 0.98 up before bones.Scale is applied; hips at 0.882 give 0.9.
    /// Foot places are multiplied by it, so that the stride fits the legs.
    /// </summary>
    private readonly float scale;

    private HumanClips(Skeleton bones, Hold hold, Gait gait, Temper temper)
    {
        this.hold = hold;
        this.gait = gait with { BallOfFoot = (bones["toe_R"] - bones["foot_R"]) / bones.Scale };
        this.temper = temper;
        // Positions are authored for a body 1.85 m tall.
        scale = bones["hips"].Y / 0.98f / bones.Scale;
        maker = new(bones, new(bones) { ForeGrip = hold.ForeGrip, ForeGripTurn = hold.ForeGripTurn });
    }

    /// <summary>All clips of a hero with these families of guns.</summary>
    public static List<AnimationClip> Make(Skeleton bones, Hold[] holds, Gait gait, Temper temper)
    {
        // Needs at least one hold: the shared clips take their postures from the first one, so the
        // order of the holds changes how they look.
        List<AnimationClip> clips = [.. new HumanClips(bones, holds[0], gait, temper).Common()];
        foreach (var hold in holds)
            clips.AddRange(new HumanClips(bones, hold, gait, temper).Family());
        return clips;
    }

    private IEnumerable<AnimationClip> Family()
    {
        string prefix = hold.Prefix;
        yield return maker.Make(prefix + "_Idle", 3.2f, true, time => Breathe(Ready, time / 3.2f));
        yield return maker.Make(prefix + "_Aim_Idle", 2.4f, true, time => Breathe(Aim, time / 2.4f));
        yield return maker.Make(prefix + "_Run", gait.Cycle, true, time => Run(time / gait.Cycle), wind: new(0, 0, -Gait.Speed));
        foreach (var (name, heading) in Strafes)
        {
            // Cloth on the back must not be blown into it.
            var wind = Mathx.Euler(0, heading, 0).Rotate(new(0, 0, -Gait.Speed));
            // The side wind is cut to 0.4, and Z never rises above -1.5. With a Speed of 5,
            // running back would give a Z of 5, which becomes -1.5, while running ahead keeps -5.
            wind = new(wind.X * 0.4f, 0, Math.Min(wind.Z, -1.5f));
            yield return maker.Make($"{prefix}_Aim_Run_{name}", gait.Cycle, true, time => AimRun(time / gait.Cycle, heading), wind: wind);
        }
        yield return Turn("L180", -180);
        yield return Turn("L90", -90);
        yield return Turn("R90", 90);
        yield return Turn("R180", 180);
        yield return Fire("_Attack_1", loops: false);
        yield return Fire("_Attack_2", loops: true);
        yield return Reload();
        yield return Change();
        yield return Roll();
        yield return maker.Make(prefix + "_UI_Idle", 4.4f, true, time => Pose(time / 4.4f));
        yield return Leisure();
        yield return Win();
    }

    private IEnumerable<AnimationClip> Common() =>
    [
        .. Casts(), Slide(), Dash(), Hop(), Charge(), Death(), Reborn(), Hurt(),
        BombWork("C4_Put", 0), BombWork("C4_Dig", 1),
    ];

    // Stances

    /// <summary>Feet apart, knees soft, the left foot in front.</summary>
    private Posture Stand => new()
    {
        Hips = new(0, -temper.Low, 0),
        HipsTurn = new(2 + temper.Hunch * 0.4f, 18, 0),
        RightFoot = new(0.045f * temper.Wide * scale, 0, -0.10f * temper.Wide * scale),
        RightFootTurn = new(0, 38, 0),
        LeftFoot = new(-0.035f * temper.Wide * scale, 0, 0.12f * temper.Wide * scale),
        LeftFootTurn = new(0, -4, 0),
    };

    private Posture Ready => Take(Stand with
    {
        Chest = new(5 + temper.Hunch, 0, 0),
        Blade = hold.IsPair ? 4 : 14,
        Head = new(2, 4, 0),
    }, hold.ReadyPlace, hold.ReadyTurn);

    /// <summary>
    /// The gun is pitched by minus AimLean, which cancels the lean of the chest and keeps the
    /// barrel level: with a Hunch of 4 the chest leans 8 and the gun turns -8.
    /// </summary>
    private Posture Aim => Take(Stand with
    {
        Hips = new(0, -temper.Low - 0.025f, 0.01f),
        Chest = new(AimLean, 0, 0),
        Blade = hold.Blade,
        Head = new(4, 0, hold.HeadTilt),
        RightElbow = hold.Elbow,
        LeftElbow = hold.IsPair ? hold.Elbow : 0,
    }, hold.AimPlace, new(-AimLean, 0, 0));

    private float AimLean => 6 + temper.Hunch * 0.5f;

    /// <summary>Places the gun; the left hand holds it, mirrors it or stays free, by the family.</summary>
    private Posture Take(Posture posture, Vector3 place, Vector3 turn)
    {
        posture = posture with { Gun = place, GunTurn = turn, LeftOnGun = 1 };
        // Mirroring negates X of the place but Y and Z of the turn, as pitch is the same on both
        // sides: a turn of (10, 20, 5) becomes (10, -20, -5).
        if (hold.IsPair)
            return posture with { LeftOnGun = 0, LeftHand = place with { X = -place.X }, LeftHandTurn = new(turn.X, -turn.Y, -turn.Z) };
        if (!hold.IsOneHanded)
            return posture;
        // The free hand starts from ReadyPlace whatever place was passed in, so it doesn't follow
        // the gun into the aim. Blade shifts it along Z, 14 giving 0.272, and so must be set
        // before the call.
        var freeHand = hold.ReadyPlace with { X = -hold.ReadyPlace.X, Z = 0.16f + posture.Blade * 0.008f };
        return posture with { LeftOnGun = 0, LeftHand = freeHand, LeftHandTurn = new(50, 10, 0) };
    }

    /// <summary>
    /// The chest goes first and the rise of gun and head follows 0.9 radians late. The gun's pitch
    /// runs against the chest's by the same 0.9 degrees, which steadies the barrel. To loop, a clip
    /// must cover a whole number of parts.
    /// </summary>
    private static Posture Breathe(Posture posture, float part)
    {
        float wave = MathF.Sin(part * MathF.Tau), late = MathF.Sin(part * MathF.Tau - 0.9f);
        return posture with
        {
            Hips = posture.Hips + new Vector3(wave * 0.004f, -late * 0.005f, 0),
            Chest = posture.Chest + new Vector3(-wave * 0.9f, 0, 0),
            Head = posture.Head + new Vector3(late * 0.8f, 0, 0),
            Gun = posture.Gun + new Vector3(0, late * 0.006f, 0),
            GunTurn = posture.GunTurn + new Vector3(wave * 0.9f, 0, 0),
            LeftHand = posture.LeftHand + new Vector3(0, late * 0.006f, 0),
        };
    }

    // Running

    private Posture Run(float part)
    {
        // step swings once in a cycle and beat twice, once for each footfall.
        float step = MathF.Cos((part + 0.06f) * MathF.Tau), beat = MathF.Cos(part * 2 * MathF.Tau);
        var posture = Take(gait.Legs(part, 0) with
        {
            Chest = new(gait.Lean + temper.Hunch * 0.7f + beat * 1.5f, step * 9, -step * 2),
            Head = new(4 - beat, step * 2, 0),
            Blade = hold.IsPair ? 0 : 8,
        }, hold.RunPlace + new Vector3(step * 0.03f, beat * 0.012f, 0), hold.RunTurn + new Vector3(beat * 3, step * 6, 0));
        // Only a gun held in both hands keeps the place given to Take above; for the others it is
        // replaced below.
        if (!hold.IsPair && !hold.IsOneHanded)
            return posture;
        // Free arms swing against the legs.
        var swing = step * 0.16f;
        // The hand that goes forward also rises by half its travel, and both move inward. At step
        // 1 the gun goes back 0.16 and pitches 25.6 degrees, while the left hand goes forward 0.16
        // and up 0.08.
        return posture with
        {
            Gun = hold.RunPlace + new Vector3(-Math.Abs(swing) * 0.25f, -Math.Min(swing, 0) * 0.5f, -swing),
            GunTurn = hold.RunTurn + new Vector3(swing * 160, 0, 0),
            LeftHand = Sculpt.Mirror(hold.RunPlace) + new Vector3(Math.Abs(swing) * 0.25f, Math.Max(swing, 0) * 0.5f, swing),
            LeftHandTurn = new Vector3(hold.RunTurn.X, -hold.RunTurn.Y, 0) - new Vector3(swing * 160, 0, 0),
        };
    }

    /// <summary>
    /// Legs and hips come from the strafing gait, chest and arms from Aim, so that the clips of the
    /// arms layer fit on top.
    /// </summary>
    private Posture AimRun(float part, float heading)
    {
        var legs = gait.Strafe(part, heading);
        var beat = MathF.Cos((part - 0.05f) * 2 * MathF.Tau);
        return Aim with
        {
            Hips = legs.Hips + new Vector3(0, -0.02f, 0),
            HipsTurn = legs.HipsTurn + new Vector3(2, 6, 0),
            RightFoot = legs.RightFoot,
            RightFootTurn = legs.RightFootTurn,
            RightToe = legs.RightToe,
            LeftFoot = legs.LeftFoot,
            LeftFootTurn = legs.LeftFootTurn,
            LeftToe = legs.LeftToe,
            Gun = Aim.Gun + new Vector3(0, beat * 0.006f, 0),
        };
    }

    /// <summary>Two small steps; root motion turns the body meanwhile.</summary>
    private AnimationClip Turn(string name, float degrees)
    {
        // The yaw is over at 0.85 of the length, 0.306 s for a half turn, just before the second
        // foot lands at 0.92.
        var length = Math.Abs(degrees) > 100 ? 0.36f : 0.30f;
        return maker.Make($"{hold.Prefix}_Turn_{name}", length, false, time =>
        {
            // first and second are the lifts of the two feet, overlapping between 0.4 and 0.55.
            // The foot on the side of the turn steps first, the right one for a positive angle.
            // Both are 0 at the ends, so the clip begins and ends in Aim.
            float part = time / length, first = Arc(part, 0, 0.55f), second = Arc(part, 0.4f, 0.92f), way = Math.Sign(degrees);
            var posture = Aim;
            return posture with
            {
                Hips = posture.Hips + new Vector3(way * (first - second) * 0.02f, -0.012f * (first + second), 0),
                HipsTurn = posture.HipsTurn + new Vector3(0, way * 14 * MathF.Sin(part * MathF.PI), 0),
                RightFoot = posture.RightFoot + new Vector3(0, 0.10f * (way > 0 ? first : second), 0),
                RightFootTurn = posture.RightFootTurn + new Vector3(18 * (way > 0 ? first : second), 0, 0),
                LeftFoot = posture.LeftFoot + new Vector3(0, 0.10f * (way > 0 ? second : first), 0),
                LeftFootTurn = posture.LeftFootTurn + new Vector3(18 * (way > 0 ? second : first), 0, 0),
            };
        }, yaw: Curve.EaseInOut(0, 0, length * 0.85f, degrees));
    }

    /// <summary>Half a sine wave between two times; 0 outside them.</summary>
    private static float Arc(float t, float from, float to) => t <= from || t >= to ? 0 : MathF.Sin((t - from) / (to - from) * MathF.PI);
}
