namespace Vyr.Battle.Actors;

/// <summary>A walker: its upper body is a turret that always follows the aim, and its legs come after by quarter turns.</summary>
public sealed class MechaSimActor : SimActor
{
    public override void EnableAim(bool _enable)
    {
        base.EnableAim(_enable);
        if (!_enable)
            Object.Rotation = curAimRotation;
    }

    public override void UpdateAiming()
    {
        if (!AimsOnTheSpot)
            return;
        if (Mathx.Angle(curAimRotation, Object.Rotation) <= ComfortableTwist)
            isTwistOverLimit = false;
        else
            TurnInPlace(90 * SideOf(Forward, curAimDir), curAimRotation);
    }

    public override void UpdateRotation()
    {
        if (IsDisplace)
            return;
        if (IsAiming)
        {
            TurnAim(TargetRotation(), sensitivity: 1);
            TwistUpperBody();
            DoWeaponAction(m_PendingWeaponAction);
        }
        else if (moving)
        {
            TurnRunner(TargetRotation());
        }
    }
}
