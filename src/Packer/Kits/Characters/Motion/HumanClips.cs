namespace Packer;

/// <summary>The clips of one person with one family of guns.</summary>
internal sealed class HumanClips
{
    private readonly Hold _hold;
    private readonly Gait _gait;
    private readonly ClipMaker _maker;

    public HumanClips(Physique shape, Hold hold, Gait gait)
    {
        var bones = shape.MakeSkeleton();
        _hold = hold;
        _gait = gait;
        _maker = new(new(bones) { ForeGrip = hold.ForeGrip });
    }

    public IEnumerable<AnimationClip> Make()
    {
        yield return _maker.Make(_hold.Prefix + "_Idle", 3.2f, true, time => Breathe(Ready, time / 3.2f));
        yield return _maker.Make(_hold.Prefix + "_Aim_Idle", 2.4f, true, time => Breathe(Aim, time / 2.4f));
        yield return _maker.Make(_hold.Prefix + "_Run", _gait.Cycle, true, time => Run(time / _gait.Cycle));
        (string Name, float Heading)[] ways = [("F", 0), ("FR", 45), ("R", 90), ("BR", 135), ("B", 180), ("BL", 225), ("L", 270), ("FL", 315)];
        foreach (var (name, heading) in ways)
            yield return _maker.Make($"{_hold.Prefix}_Aim_Run_{name}", _gait.Cycle, true, time => AimRun(time / _gait.Cycle, heading));
    }

    /// <summary>Feet apart, knees soft, the left foot in front.</summary>
    private Posture Stand => new()
    {
        Hips = new(0, -0.035f, 0),
        HipsTurn = new(2, 18, 0),
        RightFoot = new(0.045f, 0, -0.10f),
        RightFootTurn = new(0, 38, 0),
        LeftFoot = new(-0.035f, 0, 0.12f),
        LeftFootTurn = new(0, -4, 0),
        LeftOnGun = 1,
    };

    private Posture Ready => Stand with { Chest = new(5, 0, 0), Blade = 14, Head = new(2, 4, 0), Gun = _hold.ReadyPlace, GunTurn = _hold.ReadyTurn };

    private Posture Aim => Stand with
    {
        Hips = new(0, -0.06f, 0.01f),
        Chest = new(6, 0, 0),
        Blade = _hold.Blade,
        Head = new(4, 0, -9),
        Gun = _hold.AimPlace,
        GunTurn = new(-6, 0, 0),
        RightElbow = 28,
    };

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
        };
    }

    private Posture Run(float part)
    {
        var posture = _gait.Legs(part, 0);
        float step = MathF.Cos((part + 0.06f) * MathF.Tau), beat = MathF.Cos(part * 2 * MathF.Tau);
        return posture with
        {
            Chest = new(_gait.Lean + beat * 1.5f, step * 9, -step * 2),
            Head = new(4 - beat, step * 2, 0),
            Blade = 8,
            Gun = _hold.RunPlace + new Vector3(step * 0.03f, beat * 0.012f, 0),
            GunTurn = _hold.RunTurn + new Vector3(beat * 3, step * 6, 0),
            LeftOnGun = 1,
        };
    }

    private Posture AimRun(float part, float heading)
    {
        var posture = _gait.Legs(part, heading);
        var beat = MathF.Cos((part - 0.05f) * 2 * MathF.Tau);
        return Aim with
        {
            Hips = posture.Hips + new Vector3(0, -0.02f, 0),
            HipsTurn = posture.HipsTurn + new Vector3(2, 12, 0),
            RightFoot = posture.RightFoot,
            RightFootTurn = posture.RightFootTurn,
            RightToe = posture.RightToe,
            LeftFoot = posture.LeftFoot,
            LeftFootTurn = posture.LeftFootTurn,
            LeftToe = posture.LeftToe,
            Gun = _hold.AimPlace + new Vector3(0, beat * 0.006f, 0),
        };
    }
}
