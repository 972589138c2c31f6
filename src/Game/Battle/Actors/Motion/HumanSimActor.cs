using Vyr.App;

namespace Vyr.Battle.Actors;

/// <summary>A person: on the spot the upper body follows the aim, and the feet step round by quarter and half turns.</summary>
public class HumanSimActor : SimActor
{
    // Degrees off the aim from which a half turn is nearer than a quarter turn.
    private const float HalfTurnAngle = 135;

    public override void UpdateAiming()
    {
        if (!AimsOnTheSpot)
            return;
        var angle = Mathx.Angle(aimDir, Forward);
        if (angle <= ComfortableTwist)
            isTwistOverLimit = false;
        else
            TurnInPlace((angle <= HalfTurnAngle ? 90 : 180) * SideOf(Forward, aimDir), Mathx.LookRotation(aimDir));
    }

    public override void UpdateRotation()
    {
        if (IsDisplace || !(IsAiming || moving))
            return;
        var target = TargetRotation();
        if (!IsAiming)
        {
            TurnRunner(target);
            return;
        }
        TurnAim(target, SystemSettings.instance.curSensitivityVolume);
        if (isTwistOverLimit)
        {
            Face(Damp(Object.Rotation, target));
            nextAimRotation = curAimRotation;
        }
        else
        {
            FollowAim();
        }
        if (m_IsNeedToFire && Mathx.Angle(curAimRotation, target) < ReadyFireBetweenAngle)
            DoWeaponAction(m_PendingWeaponAction);
    }

    protected virtual void FollowAim() => TwistUpperBody();
}
