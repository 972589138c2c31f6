/*
 * Applies the room's messages to the fighter. HandleInputs sets flags, health, position and
 * ammunition, or raises an action through ActionAdd, and then passes the input to the base class.
 * OnDamage and OnHeal leave the health alone and pack their numbers into actions for the
 * listeners. Fall and StandUp hold the steps that several inputs share, and ThrowGrenade keeps the
 * grenade count in step with item casts.
 */
using Vyr.Battle.Flow;
using Vyr.Battle.Skills;
using Vyr.Battle.Weapons;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Battle.Actors;

/// <summary>What the room server decides about the fighter. The client works out no damage, no healing and no death.</summary>
public partial class BattleCharacterBase
{
    /// <summary>Applies the input first, so that listeners see the resulting state.</summary>
    public override void HandleInputs(ServerCharacterInput input)
    {
        switch (input.actionId)
        {
            case CHARACTER_ACTION.ACTION_STAND: IsMoving = false; break;
            case CHARACTER_ACTION.ACTION_PUTDOWN: IsAiming = false; break;
            case CHARACTER_ACTION.ACTION_FIREUP: IsFiring = false; break;
            case CHARACTER_ACTION.ACTION_RELOAD: IsReloading = true; break;
            case CHARACTER_ACTION.ACTION_RELOADFAILED: IsReloading = false; break;
            case CHARACTER_ACTION.ACTION_RELOADDONE:
                IsReloading = false;
                EquippedWeapons?.RefullMagzine();
                // Copied after the refill, so the count and the trigger that the property raises
                // show the refilled magazine.
                if (GetGunInfo() is { } gun)
                    BulletsRemain = (uint)gun.BulletsRemain;
                break;
            case CHARACTER_ACTION.ACTION_DIE:
                IsDead = true;
                Fall();
                break;
            // The same collapse as a death, but IsDead is left as it was, so CanDamage doesn't
            // refuse hits because of it.
            case CHARACTER_ACTION.ACTION_FAKEDEATH:
                Fall();
                break;
            case CHARACTER_ACTION.ACTION_RESETSTATUS:
                StandUp(CHp);
                // A position of exactly zero counts as none sent, and the fighter stays where it
                // is.
                if (input.pos != default)
                    position = input.pos;
                refillMagzineBox();
                resetDefaultItems();
                resetSkillStatus();
                break;
            case CHARACTER_ACTION.ACTION_REBORN:
                // Data that isn't an int means full health. The health setter clamps the rest: 500
                // sent to a fighter with a CHp of 300 gives 300. Unlike a status reset, a rebirth
                // keeps items and skill states.
                StandUp(input.data as int? ?? CHp);
                if (!Utils.IsTooSmall(input.pos))
                    position = input.pos;
                refillMagzineBox();
                break;
            // If the data has another type, the case doesn't match and the input only goes on to
            // the base class. The same holds for the other cases with a condition.
            case CHARACTER_ACTION.ACTION_PICKUP when input.data is ItemData item:
                var pickup = AgentActionFactory.Create<AgentActionPickup>();
                pickup.PickupItem = item;
                ActionAdd(pickup);
                break;
            case CHARACTER_ACTION.ACTION_EXP_UPDATE when input.data is OutPlayerExpChange change:
                Grow(change);
                break;
            case CHARACTER_ACTION.ACTION_IOTALENTSEL:
                ActionAdd(AgentActionFactory.Create<AgentActionIOChoiceTalent>());
                break;
            case CHARACTER_ACTION.ACTION_RIDEMECHA:
                IsDead = false;
                StopActivity();
                // StopActivity clears the aiming flag but not the slowdown that came with it, so
                // the speed factors need their own reset.
                RestoreMoveSpeed();
                setComboSkillOver();

                // The cancel of a running cast is still queued in the model, which is about to be recycled.
                CurrentCast?.IsMoving = false;
                IsRolling = IsDisplace = false;
                EndSkill();
                break;
            case CHARACTER_ACTION.ACTION_DISCARDMECHA:
                ActionAdd(AgentActionFactory.Create<AgentActionDiscardMecha>());
                break;
            // The pattern also proves that SkillOwner isn't null, which ThrowGrenade relies on.
            case CHARACTER_ACTION.ACTION_ABILITYACTIVE when input.data is SkillActionData { SkillOwner.IsItemSkill: true } cast:
                ThrowGrenade(cast);
                break;
        }
        base.HandleInputs(input);
    }

    /// <summary>Shows a hit; the caller writes the health. Hitting the local camp exposes an attacker in a hide zone.</summary>
    public override void OnDamage(
        BaseObject? inflictor, BaseObject? attacker, int damage, Vector3 dir, string damageDefName, float damageScale, int location)
    {
        if (!CanDamage() || damage < 1)
            return;
        if (attacker != null)
        {
            if (!IsEnemy && attacker.agent.IsAlive())
            {
                attacker.agent.IsExposed = true;
                attacker.agent.LastExposedTime = Clock.RealTime;
            }
            attacker.DamageFeedback(this, inflictor, damage);
            // Replaces the given direction with the level one from this body to the attacker's
            // model: an attacker at (5, 2, 0) and a body at (1, 0, 0) give (4, 0, 0). The length
            // is the distance, not 1.
            if (attacker is Character && attacker.model.IsAlive() && AgentHumanCtrl.IsAlive())
                dir = Utils.NewY(attacker.model.Position, 0) - Utils.NewY(AgentHumanCtrl.Position, 0);
        }
        // Fill in the fields before ActionAdd, which raises the action to its listeners at once.
        var injury = AgentActionFactory.Create<AgentActionInjury>();
        injury.damage = damage;
        injury.isCrit = damageScale > 1;
        injury.dir = dir;
        injury.attacker = attacker;
        injury.inflictor = inflictor;
        injury.damageScale = damageScale;
        ActionAdd(injury);
    }

    /// <summary>
    /// Unlike OnDamage this has no guard, so an amount of 0 is raised to the listeners too.
    /// </summary>
    public void OnHeal(BaseObject? inflictor, BaseObject? caster, int healAmount, Vector3 dir, float healScale, int location)
    {
        var heal = AgentActionFactory.Create<AgentActionHeal>();
        heal.HealAmount = healAmount;
        heal.Dir = dir;
        heal.HealScale = healScale;
        ActionAdd(heal);
    }

    public void refillMagzineBox()
    {
        EquippedWeapons?.RefullMagzine();
        // The refill fills the guns without writing BulletsRemain, so the trigger has to be raised
        // here. The value passed is 0, whatever the guns hold.
        BulletsChangeTrigger.Raise(0);
    }

    /// <summary>
    /// Guns that share the effect id all get the same count; no trigger is raised.
    /// </summary>
    public void refreshEffectBullets(int gunEffectId, int bulletRemain)
    {
        foreach (var gun in EquippedWeapons?.guns ?? [])
            if (gun.GunEffectId == gunEffectId)
                gun.BulletsRemain = bulletRemain;
    }

    /// <summary>Gives the fighter the default loadout of items.</summary>
    public void resetDefaultItems()
    {
        // Cleared first, so a fighter without configured defaults ends up with no items.
        owner?.ClearAllItems();
        foreach (var item in GlobalVarCfgMgr.instance.DefaultFightItems ?? [])
        {
            // Only grenades are handed out; a default item of another type is passed over without
            // a log entry.
            if (ItemCfgMgr.instance.GetConfig(item.ItemId) is not { } row)
                Log.Write(LogLevel.ERROR, "Cannot find default battle item id {0}!", item.ItemId);
            else if (row.ItemType == (int)ItemType.Grenade)
                owner?.SetBombInfo(item.ItemId, item.ItemAmount, item.ItemAmount);
        }
    }

    private void Fall()
    {
        StopActivity();
        setComboSkillOver();
    }

    private void StandUp(int newHealth)
    {
        IsDead = false;
        StopActivity();
        // Goes through the property, so the value is clamped to CHp and the health bar follows a
        // change.
        health = newHealth;
        RestoreMoveSpeed();
    }

    private void ThrowGrenade(SkillActionData cast)
    {
        // Another kind may have come to hand since the throw began.
        if (owner?.bombs.Find(kind => kind.SkillId == cast.SkillOwner!.Id) is not { } grenade)
            return;
        // Throws are free only in a brawl whose row has an SpLimitType above 0. Without a brawl,
        // without a row or with a limit type of 0, the throw uses up a grenade.
        if (BattleDataMgr.battleRoomData is not { BrawlId: > 0 and var brawl }
            || BrawlMapCfgMgr.instance.GetConfig(brawl) is not { SpLimitType: > 0 })
        {
            // The count stops at 0: a throw with none left is logged instead of taking it below.
            if (grenade.remained < 1)
                Log.Write(LogLevel.ERROR, "{0} threw grenade {1} without having one left", fightId, grenade.BombConfigId);
            else
                grenade.remained--;
            CountGrenades();
        }
        // Set for free throws as well, since the target doesn't depend on the count.
        grenade.DestPos = cast.DestPos;
    }
}
