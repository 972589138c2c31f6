using static Vyr.Battle.Actors.E_MovementActionID;

namespace Vyr.Battle.Actors;

/// <summary>The steps from which the variants build their turning.</summary>
public partial class SimActor
{
    /// <summary>Degrees that the upper body twists before the feet follow.</summary>
    protected const float ComfortableTwist = 55;

    /// <summary>The damped turns of remote fighters and dodges cover this share of the way in a second.</summary>
    public float aimRotateDamping = 10;

    /// <summary>Degrees that the aim may leave the goal of a turn in place before the turn is given up.</summary>
    public float maxTwistAngle = 180;

    // Degrees per second by the angle that is left: aiming on the spot, running, and aiming on the run.
    public Curve aimRotateSpeedCurve = Curve.Constant(720);
    public Curve moveRotateSpeedCurve = Curve.Constant(720);
    public Curve aimMoveRotateSpeedCurve = Curve.Constant(720);

    /// <summary>A turn in place was given up; the whole body turns until it has caught up with the aim.</summary>
    protected bool isTwistOverLimit;

    /// <summary>Where the body faces after the running turn in place.</summary>
    protected Quaternion nextAimRotation = Quaternion.Identity;

    /// <summary>The aim turns by the speed curves instead of the damping.</summary>
    public bool IsUseRotationCurve { get; set; }

    protected bool AimsOnTheSpot => IsAiming && curMoveSpeed <= 0;

    public void AnimState_FinishTurnning() => animator.SetBool(AnimationIDs.TURNNING, false);

    /// <summary>+1 when the second direction lies to the right of the first, or in line with it; otherwise −1.</summary>
    protected static float SideOf(Vector3 from, Vector3 to) => Vector3.Cross(from, to).Y < 0 ? -1 : 1;

    /// <summary>Has the animator step round by a signed angle, unless a turn is under way already.</summary>
    /// <param name="aim">When this strays too far from the goal of a running turn, the turn is given up.</param>
    protected void TurnInPlace(float realAngle, Quaternion aim)
    {
        if (animator.GetBool(AnimationIDs.TURNNING))
        {
            if (Mathx.Angle(aim, nextAimRotation) <= maxTwistAngle)
                return;
            AnimState_FinishTurnning();
            isTwistOverLimit = true;
        }
        if (isTwistOverLimit)
            return;
        animator.SetBool(AnimationIDs.TURNNING, true);
        animator.SetFloat(AnimationIDs.TURN_ANGLE, realAngle);
        nextAimRotation = Object.Rotation * Mathx.Euler(0, realAngle, 0);
    }

    /// <summary>Where the fighter wants to face: along its aim, or else the way it goes.</summary>
    protected Quaternion TargetRotation()
    {
        if (GetCurrentMoveAction() is not (run_aiming or idle_aiming))
        {
            var way = Utils.IsTooSmall(destVelocity) ? Vector3.Zero : Mathx.Normalize(velocity);
            return Mathx.LookRotation(way == Vector3.Zero ? Forward : way);
        }
        var isSingleShot = GetCurrentWeaponAction() == E_WeaponActionID.firing_rifle && !Utils.IsTooSmall(fireDir);
        return Mathx.LookRotation(isSingleShot ? fireDir : logicCharacter?.DestAimDir ?? Vector3.Zero);
    }

    /// <summary>A runner turns its whole body with the aim; on the spot only the aim turns.</summary>
    protected void TurnAim(Quaternion target, float sensitivity)
    {
        var speeds = moving ? aimMoveRotateSpeedCurve : aimRotateSpeedCurve;
        var aim = IsUseRotationCurve ? TurnBy(speeds, sensitivity, curAimRotation, target) : Damp(curAimRotation, target);
        if (moving)
            Face(aim);
        else
            curAimRotation = aim;
    }

    protected void TurnRunner(Quaternion target) => Face(TurnBy(moveRotateSpeedCurve, 1, Object.Rotation, target));

    /// <summary>Turns the posed upper body from where the feet face to where the fighter aims.</summary>
    protected void TwistUpperBody()
    {
        var twist = Utils.AngleAroundAxis(Forward, curAimDir, Mathx.Up);
        upperBody?.Rotation = Mathx.Euler(0, twist, 0) * upperBody.Rotation;
    }

    protected void Face(Quaternion rotation)
    {
        Object.Rotation = rotation;
        curAimRotation = rotation;
    }

    protected Quaternion Damp(Quaternion from, Quaternion to) => Mathx.Slerp(from, to, aimRotateDamping * Clock.SmoothFrameTime);

    private static Quaternion TurnBy(Curve speeds, float factor, Quaternion from, Quaternion to) =>
        Mathx.RotateTowards(from, to, speeds.Evaluate(Mathx.Angle(from, to)) * factor * Clock.FrameTime);
}
