/*
 * Turns weapon and mecha commands into state requests or agent actions. Switching and reloading go
 * through CommitStates, so the weapon layer decides and changes when it is next updated. Auto fire
 * and leaving a mecha add an action directly, with no change of state.
 */
using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Weapons;
using static Vyr.Controls.E_PlayerStateId;

namespace Vyr.Controls;

// The commands for gun and mecha.
public partial class PlayerInputLogic
{
    /// <summary>The aim stick shows its cancel mark.</summary>
    private bool m_AimingCancel;

    public void ChangeWeapon(int gunEffectId)
    {
        // A switch in progress refuses another, but one that is still pending takes the newer gun
        // id, because TransformStage replaces the data of an equal pending state.
        if (Fighter.EquippedWeapons is not { CurrentGunEffectId: > 0 } weapons || CheckState(Switch))
            return;
        if (weapons.GetGunByEffectID(gunEffectId) is { } gun && gun != weapons.CurrentGunInfo)
            CommitStates(Switch, gunEffectId);
    }

    public void Reload()
    {
        if (Fighter is { IsReloading: false, EquippedWeapons.IsBulletsFull: false })
            CommitStates(E_PlayerStateId.Reload);
    }

    public void CheckAutoReloadOrMelee(Vector3 dir)
    {
        if (Fighter.EquippedWeapons is { IsOutOfBullets: true })
            Reload();
    }

    public void CheckAutoReloadOrMelee(WeaponGun? gun) => CheckAutoReloadOrMelee(HumanAgent.Forward);

    /// <summary>Fighters have no melee attack.</summary>
    public void AutoMeleeAttack(Vector3 dir) { }

    public void StartAutoFire(Vector3 dir)
    {
        // A pending Aim is not enough. PlayerStateAim calls this again on stick moves, which makes
        // up for a start that came too early.
        if (!CheckState(Aim) || Fighter.IsFiring)
            return;
        var action = AgentActionFactory.Create<AgentActionAutoFire>();
        action.Dir = dir;
        HumanAgent.ActionAdd(action);
    }

    public void StopAutoFire(Vector3 dir)
    {
        if (CheckState(Aim) && Fighter.IsFiring)
            HumanAgent.ActionAdd<AgentActionAutoFireLeave>();
    }

    public void CancelAiming(bool status) => m_AimingCancel = status;

    /// <summary>Only the release asks for the mark: the stick may show it before the scope is up.</summary>
    public void StopAiming(Vector3 dir)
    {
        if (m_AimingCancel)
            SetStateCancel(SniperAim, true);
        // One release uses up the mark. The cancel flag must be set before the states are
        // notified, since SniperAim reads it there to choose between cancel and shot.
        m_AimingCancel = false;
        NotifyStates(dir, static (state, role, dir) => state.OnRightJoystickStop(role, dir));
    }

    public void rideMecha(int triggerId)
    {
        // Reset applies the idle states at once, so the exits of a cast or an aim add their
        // actions before the ride request.
        Reset(OwnerController);
        var action = AgentActionFactory.Create<AgentActionRequestRideMecha>();
        action.TriggerId = (uint)triggerId;
        HumanAgent.ActionAdd(action);
    }

    public void discardMecha()
    {
        if (Fighter.HeroType == E_HeroType.Mecha && !Fighter.CheckHasBuffByEffectType(SkillEffectType.Stun))
            HumanAgent.ActionAdd<AgentActionRequestDiscardMecha>();
    }
}
