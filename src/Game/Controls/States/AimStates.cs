using Vyr.Battle.Actors;
using Vyr.Battle.Weapons;
using static Vyr.Controls.E_PlayerStateId;

namespace Vyr.Controls;

/// <summary>Aiming with either kind of gun: any cast breaks it off.</summary>
public abstract class AimingState(E_PlayerStateId current) : BaseWeaponState(current)
{
    public override E_PlayerStateId Transform(ComponentPlayerOwner role, E_PlayerStateId stage, object? param)
    {
        if (stage != AbilityAction || !PlayerInputLogic.CheckAbilityCanBreak(StateId, param))
            return base.Transform(role, stage, param);
        isCancel = true;
        return WeaponIdle;
    }
}

/// <summary>An ordinary gun, which fires while the stick is in its firing range. The weapon component follows the direction.</summary>
public sealed class PlayerStateAim : AimingState
{
    public PlayerStateAim() : base(Aim) => Reaches(Switch, Reload, WeaponIdle);

    public override void OnEnter(ComponentPlayerOwner role)
    {
        var dir = EntryDirection(role);
        FighterOf(role).DestAimDir = dir;
        var action = AgentActionFactory.Create<AgentActionAim>();
        action.Dir = dir;
        action.Angle = Agent.AngleOf(dir);
        action.Position = role.Owner.Position + dir;
        role.Owner.ActionAdd(action);
    }

    public override void OnExit(ComponentPlayerOwner role)
    {
        role.Owner.ActionAdd<AgentActionAimLeave>();
        role.Owner.ActionAdd<AgentActionAutoFireLeave>();
    }

    /// <summary>The stick may have entered its firing range before this state began: during a reload, for example.</summary>
    public override void OnRightJoystickMove(ComponentPlayerOwner role, Vector3 dir)
    {
        if (PlayerInputAdapter.GetInstance().GetAutoFireStatus(out var fireDir))
            LogicOf(role).StartAutoFire(fireDir);
    }

    public override void OnRightJoystickStop(ComponentPlayerOwner role, Vector3 dir) => LogicOf(role).CommitStates(WeaponIdle, dir);
}

/// <summary>A scoped gun, which fires one shot when the stick is released.</summary>
public sealed class PlayerStateSniperAim : AimingState
{
    public PlayerStateSniperAim() : base(SniperAim)
    {
        Reaches(Aim, Switch, Fire, WeaponIdle);
        reachables[AbilityAction] = WeaponIdle;
    }

    public override void OnEnter(ComponentPlayerOwner role)
    {
        // A cast marks the state even while it is only pending, and then no exit clears the mark.
        isCancel = false;
        var dir = EntryDirection(role);
        var action = AgentActionFactory.Create<AgentActionSniperAim>();
        action.Dir = dir;
        action.Angle = Agent.AngleOf(dir);
        action.Position = role.Owner.Position + dir;
        role.Owner.ActionAdd(action);
    }

    public override void OnExit(ComponentPlayerOwner role)
    {
        // Only a shot keeps the scope up; its own end takes it down.
        if (isCancel || !LogicOf(role).IsPending(Fire))
        {
            var dir = EntryDirection(role);
            var action = AgentActionFactory.Create<AgentActionSniperAimLeave>();
            action.Dir = dir;
            action.Angle = Agent.AngleOf(dir);
            action.Position = role.Owner.Position + dir;
            role.Owner.ActionAdd(action);
        }
        isCancel = false;
    }

    public override void OnRightJoystickMove(ComponentPlayerOwner role, Vector3 dir)
    {
        if (!IsZero(dir))
            FighterOf(role).DestAimDir = dir;
    }

    public override void OnRightJoystickStop(ComponentPlayerOwner role, Vector3 dir)
    {
        if (isCancel || IsZero(dir))
            Cancel(role);
        else
            LogicOf(role).CommitStates(Fire, dir);
    }
}

/// <summary>One scoped shot, and the time until the gun can fire the next.</summary>
public sealed class PlayerStateFire : TimedWeaponState
{
    public PlayerStateFire() : base(Fire) => Reaches(WeaponIdle);

    public override E_PlayerStateId Transform(ComponentPlayerOwner role, E_PlayerStateId stage, object? param) =>
        stage == AbilityAction ? WeaponIdle : base.Transform(role, stage, param);

    public override void OnEnter(ComponentPlayerOwner role)
    {
        isCancel = false;
        StartTimer(role, (uint)(FighterOf(role).CurrentFireSpeed * 1000));
        var action = AgentActionFactory.Create<AgentActionFire>();
        action.Dir = EntryDirection(role);
        action.Position = role.Owner.Position + action.Dir;
        role.Owner.ActionAdd(action);
    }

    public override void OnExit(ComponentPlayerOwner role)
    {
        base.OnExit(role);
        if (!isCancel)
            (role.Owner.WeaponComponent as ComponentWeaponsOwner)?.FireDueShot();
        role.Owner.ActionAdd<AgentActionFireLeave>();
        role.Owner.ActionAdd<AgentActionSniperAimLeave>();
        LogicOf(role).CheckAutoReloadOrMelee(EntryDirection(role));
    }
}
