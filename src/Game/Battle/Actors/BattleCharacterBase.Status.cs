/*
 * Turns each agent action into the flags and values that describe the fighter, such as IsAiming,
 * MoveDir and CurrentCast. UpdateStatus picks one case by the action's type, and an action without
 * a matching case changes nothing. Finish, cancel, death and rebirth end a skill through the same
 * EndSkill. A pickup goes through PickUp, which changes the owner's stock before CountGrenades
 * reads it back.
 */
using Vyr.Battle.Flow;
using Vyr.Battle.Weapons;

namespace Vyr.Battle.Actors;

/// <summary>How actions change the fighter's state, before any listener sees them.</summary>
public partial class BattleCharacterBase
{
    public override void UpdateStatus(AgentAction action)
    {
        switch (action)
        {
            case AgentActionAim:
                IsAiming = true;
                FireReduceRatio = FireDeceleration;
                break;
            case AgentActionSniperAim aim:
                IsAiming = true;
                DestAimDir = aim.Dir;
                FireReduceRatio = FireDeceleration;
                break;
            case AgentActionAimLeave or AgentActionSniperAimLeave:
                IsAiming = false;
                FireReduceRatio = 1;
                break;
            case AgentActionFire or AgentActionAutoFire:
                IsFiring = true;
                break;
            case AgentActionFireLeave or AgentActionAutoFireLeave:
                IsFiring = false;
                break;
            case AgentActionStopMoving:
                IsMoving = false;
                MoveDir = default;
                break;
            case AgentActionMove move:
                IsMoving = true;
                MoveDir = move.Dir;
                break;
            case AgentActionMoveto walk:
                // The flag runs against its name: a new target clears it, and death sets it.
                IsMoveto = false;
                TargetPos = walk.targetPos;
                break;
            case AgentActionPickup { PickupItem: { } item }:
                PickUp(item);
                break;
            case AgentActionReload:
                IsReloading = true;
                break;
            case AgentActionReloadLeave:
                IsReloading = false;
                break;
            case AgentActionDeath or AgentActionFakeDeath:
                // The |= lets a fake death stop everything below without marking the fighter dead,
                // and keeps IsDead true if it was set already.
                IsDead |= action is AgentActionDeath;
                IsAiming = IsFiring = IsMoving = IsRolling = false;
                IsMoveto = true;
                EndSkill();
                break;
            case AgentActionReborn:
                IsDead = false;
                StopActivity();
                EndSkill();
                break;
            case AgentActionResetStatus:
                // A remote fighter replays its queued inputs after the reset has arrived, and they may have set it going again.
                StopActivity();
                break;
            case AgentActionAbilityStart start:
                IsActionSkill = true;
                CurrentCast = start.CurrentSkillAction;
                break;
            // The pattern needs the whole chain to be non-null, so a cast without a skill owner
            // simply doesn't match and IsRolling stays as it was.
            case AgentActionAbilityActive { CurrentSkillAction.SkillOwner.IsDisplaceSkill: true }:
                IsRolling = true;
                break;
            case AgentActionAbilityFinish or AgentActionAbilityCancel:
                // Tested before EndSkill drops the cast; a skill that doesn't displace leaves
                // IsRolling alone.
                if (CurrentActionSkill is { IsDisplaceSkill: true })
                    IsRolling = false;
                EndSkill();
                break;
            case AgentActionIOChoiceTalent:
                updateIOChoiceRelatedTalents(BattleDataMgr.instance?.IOChoiceTalentDic);
                break;
        }
    }

    private void EndSkill()
    {
        IsActionSkill = false;
        CurrentCast = null;
    }

    private void PickUp(ItemData item)
    {
        // Only a grenade with a config row counts, and only for a fighter with an owner, since the
        // stock is kept there.
        if (owner == null || item.configData is not { ItemType: (int)ItemType.Grenade } grenade)
            return;
        owner.AddBombRemained(grenade.Id, (int)item.amount);
        CountGrenades();
    }

    /// <summary>
    /// Counts the owner's current bomb, which need not be the kind just picked up. The clamp
    /// precedes the cast because an unchecked cast of -1 to uint would give 4294967295; no owner or
    /// no bomb gives 0.
    /// </summary>
    private void CountGrenades() => BombRemain = (uint)Math.Max(owner?.CurrentBombInfo?.remained ?? 0, 0);
}
