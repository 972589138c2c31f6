namespace Vyr.Battle.Skills;

/// <summary>For skills that land on a point: a ring of their range around the caster, and their area with a spinning centre.</summary>
public sealed class IndicatorBomb : SkillIndicator
{
    private const float RingHeight = 0.2f;

    public DiscOrTorus throwRange = null!;
    public DiscOrTorus explosionRange = null!;
    public DiscOrTorus explosionCenter = null!;

    /// <summary>Shows the flight of a skill that is thrown; optional.</summary>
    public Parabola? throwPath;

    /// <summary>Metres between the centre disc and the area's ring.</summary>
    public float centerAdjust;

    /// <summary>Seconds over which the spin follows <see cref="palstanceCurve"/>.</summary>
    public float palstanceChangeDuration;

    /// <summary>Radians per second, from 0 to 1 of that time.</summary>
    public Curve? palstanceCurve;

    private float rotateRadian;
    private float startTimer;

    public override void Init(IndicatorSetting aim)
    {
        base.Init(aim);
        rotateRadian = Rand.Cosmetic.Range(0, MathF.Tau);
        startTimer = Clock.LevelTime;
        throwRange.SetRange(aim.targetRange);
        explosionRange.SetRange(aim.targetArea);
        explosionCenter.SetRange(explosionRange.GetInnerRadious() - centerAdjust);
        explosionCenter.SetRotation(rotateRadian);
        throwPath?.Spawn(aim);
        throwPath?.Object.SetActive(aim.isThrown);
    }

    public override void Detect()
    {
        var landing = (setting.agent.Position + setting.direction * setting.targetRange) with { Y = RingHeight };
        explosionRange.SetPosition(landing);
        explosionCenter.SetPosition(landing);
        Show(true);
        throwRange.SetPosition(setting.agent.Position + Mathx.Up * RingHeight);
        if (setting.isThrown)
            throwPath?.Detect();
    }

    protected override void AfterFrame()
    {
        if (palstanceChangeDuration <= 0 || palstanceCurve == null)
            return;
        rotateRadian += palstanceCurve.Evaluate(Math.Min((Clock.LevelTime - startTimer) / palstanceChangeDuration, 1)) * Clock.FrameTime;
        explosionCenter.SetRotation(rotateRadian);
    }
}
