using Vyr.Battle.Actors;

namespace Vyr.Battle.Skills;

/// <summary>For skills with a single target: a line locks an enemy, who stays locked within the sector and the range ring.</summary>
public sealed class SkillTargetIndicator : SkillIndicator
{
    /// <summary>Metres above the caster's feet at which the locking ray starts.</summary>
    private const float RayHeight = 1;

    public Arrow SelectLine = null!;
    public FanOrArc SelectSector = null!;
    public DiscOrTorus OutterTorus = null!;

    /// <summary>The target wears the crosshair.</summary>
    private bool isFocusTarget;

    /// <summary>The template's width, for a skill without a projectile.</summary>
    private float? plainWidth;

    public Agent? Target { get; private set; }

    public override void Init(IndicatorSetting aim)
    {
        base.Init(aim);
        Target = null;
        plainWidth ??= SelectLine.width;
        SelectLine.SetRange(aim.projectWidth > 0 ? aim.projectWidth : plainWidth.Value, aim.targetRange);
        OutterTorus.SetRange(aim.targetRange);
        SelectSector.SetRadius(aim.targetRange);
    }

    public override void Detect()
    {
        FollowCaster();
        if ((setting.agent as AgentHuman)?.TargetLockComponent is not { } targetLock)
            return;
        var locked = Target;
        var origin = setting.agent.Position + Mathx.Up * RayHeight;
        targetLock.LockTargetIgnoreCollision(ref locked, origin, setting.direction, setting.targetRange, SelectSector.angle / 2, 0);

        locked?.Highlight(true);
        if (!isFocusTarget)
            locked?.SetTargetIndicator(true);
        isFocusTarget = locked != null;
        if (Target.OrNull() is { } former && former != locked)
        {
            former.Highlight(false);
            former.SetTargetIndicator(false);
        }
        Target = locked;
        Show(true);
    }

    protected override void WhenDisabled()
    {
        if (isFocusTarget)
            Target.OrNull()?.SetTargetIndicator(false);
        isFocusTarget = false;
    }
}
