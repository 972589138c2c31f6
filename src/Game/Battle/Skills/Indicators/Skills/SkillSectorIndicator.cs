namespace Vyr.Battle.Skills;

/// <summary>A sector, for skills that sweep a cone.</summary>
public sealed class SkillSectorIndicator : SkillIndicator
{
    private FanOrArc m_SectorArc => field ??= Get<FanOrArc>()!;

    public override void Init(IndicatorSetting aim)
    {
        base.Init(aim);
        m_SectorArc.SetRange(aim.targetRange, aim.targetAngle > 0 ? aim.targetAngle : m_SectorArc.angle);
    }

    public override void Detect()
    {
        FollowCaster();
        Show(true);
        ShowTargetIndicator();
    }
}
