/*
 * Compares the local fighter's directions with the last recorded ones after a frame, and sends a
 * change once its interval has passed; displacement is sent on time alone. HandleAction's
 * immediate sends stamp the same angles and times, so a direction just sent is not repeated here.
 * Nothing runs while fighter is null.
 */
using Vyr.Battle.Flow;
using Vyr.Protocol;

namespace Vyr.Battle.Net;

/// <summary>Directions and dashes, sent a few times a second whatever the frame rate.</summary>
public sealed partial class ComponentNetworkAction
{
    private const uint AimIntervalMs = 350, SniperAimIntervalMs = 150, DisplaceIntervalMs = 50, SkillMoveIntervalMs = 100;
    private const float AimDeadZoneDegrees = 2;
    private const int SkillMoveStepDegrees = 10;

    private readonly InWeaponMove aimTurn = new();

    private uint aimIntervalMs;
    private uint lastMoveCheck, lastAimCheck, lastDisplaceCheck, lastSkillMoveCheck;
    private ushort lastMoveAngle;
    private Vector3 lastAimDir;

    /// <summary>0 while no skill moves the fighter.</summary>
    private ushort lastSkillMoveAngle;

    private static uint Now => RakNetManager.currentTime;

    protected override void AfterFrame()
    {
        if (fighter == null)
            return;
        // IsDue restarts the interval when it answers true, so it stands last in these conditions:
        // a fighter at rest uses up no interval.
        if (fighter.IsMoving && IsDue(ref lastMoveCheck, RakNetManager.MoveDirSendFrequency))
            CheckMoveDirection(AngleOf(fighter.MoveDir));
        if (fighter.IsAiming && IsDue(ref lastAimCheck, aimIntervalMs))
            CheckAimDirection(fighter.AimatDir);
        if (fighter.CurrentCast is not { } cast)
            return;
        if (fighter.IsDisplace && IsDue(ref lastDisplaceCheck, DisplaceIntervalMs))
            Send(cast.SkillOwner?.CreateInCastNext(null, cast.StartDir));
        if (fighter.IsActionSkill && cast.IsMoving && IsDue(ref lastSkillMoveCheck, SkillMoveIntervalMs))
        {
            // Integer division rounds down to a step: 47 gives 40, 359 gives 350.
            var angle = (ushort)(AngleOf(cast.ActionMoveDir) / SkillMoveStepDegrees * SkillMoveStepDegrees);
            if (angle != lastSkillMoveAngle)
                SendSkillMove(angle);
        }
    }

    private void CheckMoveDirection(ushort angle)
    {
        // Without a battle the angle stays unrecorded, so the next due check tries again.
        if (angle == lastMoveAngle || BattleDataMgr.instance is not { } battle)
            return;
        lastMoveAngle = angle;
        SendMove(angle, ++battle.changeStateIndex, Owner.Position);
    }

    private void CheckAimDirection(Vector3 dir)
    {
        // Measured from the last recorded direction, so a slow turn adds up: at one degree a
        // check, the third passes with 3.
        if (Mathx.Angle(dir, lastAimDir) <= AimDeadZoneDegrees)
            return;
        lastAimDir = dir;
        aimTurn.angle = AngleOf(dir);
        if (Owner.WeaponComponent?.RightHandWeapon != null)
            Send(aimTurn);
    }

    private void SendSkillMove(ushort angle)
    {
        lastSkillMoveAngle = angle;
        lastSkillMoveCheck = Now;
        SendMove(angle, MoveIndex, Owner.Position);
    }

    private static bool IsDue(ref uint lastCheck, uint intervalMs)
    {
        // Unsigned subtraction survives the clock's wrap: from 4294967290 to 10 is 16 ms. Exactly
        // the interval is not yet due.
        if (Now - lastCheck <= intervalMs)
            return false;
        lastCheck = Now;
        return true;
    }
}
