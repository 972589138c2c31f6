/*
 * Runs the idle, switch and reload states of the local player's weapon layer, together with the
 * rules they share with aiming. A stick event in idle asks the input logic for an aim, and each
 * state's Transform decides which state a request leads to. Switch and reload answer nearly every
 * request with themselves until they are marked finished or cancelled, so that mark must come
 * before the request for WeaponIdle. OnEnter and OnExit hand the matching actions to the agent.
 * Marks live in the state object and outlast a visit unless they are cleared.
 */
using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Skills;
using Vyr.Tables;
using static Vyr.Controls.E_PlayerStateId;

namespace Vyr.Controls;

/// <summary>The weapon layer. Blocks are not counted: the end of any buff that forbids attacking frees the layer.</summary>
public abstract class BaseWeaponState(E_PlayerStateId current) : LayerState(current, idle: WeaponIdle, afterDeath: WeaponIdle)
{
    public override E_StateType StateType => E_StateType.WeaponRelated;
    public override E_PlayerStateId StateMask => WeaponRelatedMask;

    public override void OnSkillEffectActive(ComponentPlayerOwner role, SkillEffectData skillEffect)
    {
        var isInterrupted = StateId switch
        {
            Aim or SniperAim => skillEffect.Interrupts(E_InterruptActionType.BaseAttack),
            Reload => skillEffect.Interrupts(E_InterruptActionType.Reload),
            _ => IsAimPending(role) && skillEffect.Interrupts(E_InterruptActionType.BaseAttack),
        };
        if (isInterrupted)
            Cancel(role);
        // A block alone does not cut short a running switch or reload: their Transform answers
        // with the state itself before the base class looks at the block.
        if (skillEffect.Forbids(E_InterruptActionType.BaseAttack))
            LogicOf(role).SetStateLayerBlock(StateType, true);
    }

    public override void OnSkillEffectRemove(ComponentPlayerOwner role, SkillEffectData skillEffect)
    {
        if (skillEffect.Forbids(E_InterruptActionType.BaseAttack))
            LogicOf(role).SetStateLayerBlock(StateType, false);
    }

    protected static bool IsAimPending(ComponentPlayerOwner role) => LogicOf(role).IsPending(Aim) || LogicOf(role).IsPending(SniperAim);

    protected void Cancel(ComponentPlayerOwner role)
    {
        // Reload lets a request through only once it is cancelled or finished, so this precedes
        // the commit.
        isCancel = true;
        LogicOf(role).CommitStates(WeaponIdle);
    }

    /// <summary>The direction that the state was entered with; straight ahead for a stick that was not dragged.</summary>
    protected Vector3 EntryDirection(ComponentPlayerOwner role)
    {
        // The fallback is stored in Data, so later calls in the same visit return the same
        // direction even if the fighter has turned since.
        if (Data is not Vector3 dir || IsZero(dir))
            Data = dir = role.Owner.Forward;
        return dir;
    }
}

public sealed class PlayerStateWeaponIdle : BaseWeaponState
{
    public PlayerStateWeaponIdle() : base(WeaponIdle) => Reaches(Aim, Reload, Switch, SniperAim);

    public override E_PlayerStateId Transform(ComponentPlayerOwner role, E_PlayerStateId stage, object? param) =>
        LogicOf(role).CheckAbilityCanBeBreaked(stage) ? base.Transform(role, stage, param) : StateId;

    /// <summary>
    /// A stick that was already held while aiming was impossible starts the aim with its next move
    /// report.
    /// </summary>
    public override void OnRightJoystickMove(ComponentPlayerOwner role, Vector3 dir) => OnRightJoystickStart(role, dir);

    public override void OnRightJoystickStart(ComponentPlayerOwner role, Vector3 dir)
    {
        var fighter = FighterOf(role);
        if (fighter.CheckForbidden(E_InterruptActionType.BaseAttack) || fighter.GetGunInfo() is not { } gun)
            return;
        var aim = gun.WeaponType == WeaponType.Lens ? SniperAim : Aim;
        if (LogicOf(role).CheckAbilityCanBeBreaked(aim))
            LogicOf(role).CommitStates(aim, dir);
    }

    /// <summary>A touch shorter than a physics step must not leave the fighter aiming.</summary>
    public override void OnRightJoystickStop(ComponentPlayerOwner role, Vector3 dir)
    {
        if (IsAimPending(role))
            LogicOf(role).CommitStates(WeaponIdle);
    }
}

/// <summary>A state that only death can end before its time is over.</summary>
public abstract class TimedWeaponState(E_PlayerStateId current) : BaseWeaponState(current)
{
    private bool finished;
    private uint finishTime;

    public override E_PlayerStateId Transform(ComponentPlayerOwner role, E_PlayerStateId stage, object? param) =>
        stage == Dead || finished ? base.Transform(role, stage, param) : StateId;

    public override void Update(ComponentPlayerOwner role)
    {
        // The signed difference survives the clock's wrap. Started at 4294967290 for 10 ms,
        // finishTime is 4; at 4294967295 the difference is -5 and the state goes on, at 4 it is 0
        // and the state ends.
        if (finished || (int)(Now(role) - finishTime) < 0)
            return;
        // Set before the commit, because Transform refuses WeaponIdle until then; it also keeps
        // later steps from committing again.
        finished = true;
        LogicOf(role).CommitStates(WeaponIdle);
    }

    protected void StartTimer(ComponentPlayerOwner role, uint milliseconds)
    {
        finished = false;
        finishTime = Now(role) + milliseconds;
    }

    /// <summary>The state is asked again while it is only pending, and must not answer from its last visit.</summary>
    public override void OnExit(ComponentPlayerOwner role) => finished = false;
}

public sealed class PlayerStateSwitch : TimedWeaponState
{
    public PlayerStateSwitch() : base(Switch) => Reaches(WeaponIdle, Aim, SniperAim);

    public override void OnEnter(ComponentPlayerOwner role)
    {
        // Started ahead of the checks below, so a switch without a matching gun still ends on time
        // instead of using the last visit's finishTime.
        StartTimer(role, GlobalVarCfgMgr.GUN_SWITCH_TIME);
        if (Data is not int effectId || FighterOf(role).EquippedWeapons is not { } weapons)
            return;
        if (weapons.GetGunByEffectID(effectId) is not { } gun)
            return;
        weapons.CurrentGunEffectId = effectId;
        var action = AgentActionFactory.Create<AgentActionSwitchGun>();
        action.Id = gun.Id;
        action.GunEffectId = effectId;
        role.Owner.ActionAdd(action);
    }

    public override void OnExit(ComponentPlayerOwner role)
    {
        base.OnExit(role);
        role.Owner.ActionAdd<AgentActionSwitchLeave>();
    }
}

/// <summary>Has no time of its own: it lasts until the room server reports the reload done or failed.</summary>
public sealed class PlayerStateReload : BaseWeaponState
{
    private bool finished;

    public PlayerStateReload() : base(Reload)
    {
        Reaches(WeaponIdle);
        // ReloadInterrupt is only a request: it ends the reload and leads to idle.
        reachables[ReloadInterrupt] = WeaponIdle;
    }

    public override E_PlayerStateId Transform(ComponentPlayerOwner role, E_PlayerStateId stage, object? param)
    {
        // Asking has a side effect: WeaponIdle is refused during a reload, but after one
        // ReloadInterrupt it is accepted too.
        if (stage == ReloadInterrupt && !isCancel)
            finished = true;
        return isCancel || finished || stage == Dead ? base.Transform(role, stage, param) : StateId;
    }

    public override void OnEnter(ComponentPlayerOwner role)
    {
        finished = isCancel = false;
        role.Owner.ActionAdd<AgentActionReload>();
    }

    public override void OnExit(ComponentPlayerOwner role)
    {
        // A mark that stayed would let a released stick drop every later automatic reload.
        finished = isCancel = false;
        role.Owner.ActionAdd<AgentActionReloadLeave>();
        // A stick held through the reload resumes aiming from here, with its present direction.
        if (PlayerInputAdapter.GetInstance().GetFireBtnStatus(out var dir))
            LogicOf(role).PrepareToAim(dir);
    }
}
