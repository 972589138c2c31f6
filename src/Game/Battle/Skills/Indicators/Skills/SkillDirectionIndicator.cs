namespace Vyr.Battle.Skills;

/// <summary>An arrow, for skills that go in a straight line: shots and dashes.</summary>
public sealed class SkillDirectionIndicator : SkillIndicator
{
    private Arrow m_Arrow => field ??= Get<Arrow>()!;

    /// <summary>The template's width, for a skill without a projectile.</summary>
    private float? plainWidth;

    public override void Init(IndicatorSetting aim)
    {
        base.Init(aim);
        plainWidth ??= m_Arrow.width;
        m_Arrow.SetRange(aim.projectWidth > 0 ? aim.projectWidth : plainWidth.Value, aim.targetRange);
    }

    public override void Detect()
    {
        FollowCaster();
        Show(true);
        ShowTargetIndicator();
    }
}
