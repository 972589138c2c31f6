/*
 * Sorts each effect by kind: some act at once, the rest become buffs through Start, which Step
 * then ticks and expires. Start and Remove keep the buff list and the fighter's attributes in line
 * by calling Change after each alteration of the list. Ticks of damage and healing go through Act
 * to the room's combat rules, which may call back into End when a shield breaks. Code that walks
 * the buffs must therefore expect the list to shrink during an act.
 */
using Vyr.Battle;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>Applies one effect to one fighter: at once, or as a buff that is timed here.</summary>
internal sealed class EffectRules(Room room)
{
    /// <summary>A pull leaves its victims this far from its centre.</summary>
    private const float PullGap = 0.6f;

    public void Apply(SkillEffectVo effect, Fighter target, EffectOrigin origin)
    {
        if (!target.IsAlive || IsImmune(target, effect, origin))
            return;
        switch (effect.Kind)
        {
            case SkillEffectType.Damage or SkillEffectType.ItemDamage or SkillEffectType.Heal or SkillEffectType.ItemHeal:
                Act(effect, target, origin);
                break;
            case SkillEffectType.MultiDamage or SkillEffectType.MultiHeal:
                // The first act happens at once; the buff only holds the remaining ones.
                if (effect.EffectActtimes > 1)
                    Start(effect, target, origin);
                Act(effect, target, origin);
                break;
            case SkillEffectType.MagazineReload:
                Announce(effect, target, origin);
                room.Guns.Refill(target);
                break;
            case SkillEffectType.PickupItem:
                // For this kind the effect's base is the id of the item to give.
                room.Supplies.Give(target, (int)effect.EffectBase, 1);
                break;
            case SkillEffectType.AttractiveForce:
                Pull(effect, target, origin);
                break;
            case SkillEffectType.Displacement or SkillEffectType.SkillLevel or SkillEffectType.CDTimeReduce:
                break; // the cast's phases and the talents see to these
            default:
                Start(effect, target, origin);
                break;
        }
    }

    /// <summary>Applies one tick of an effect's damage or healing.</summary>
    public void Act(SkillEffectVo effect, Fighter target, EffectOrigin origin)
    {
        // A percentage is of the target's maximum health and ignores the origin's power: 10 on a
        // body of 2000 gives 200.
        var amount = effect.IsPercentage ? effect.EffectBase / 100 * target.Body.MaxHealth : effect.EffectBase * origin.Power;
        if (effect.IsHealing)
            room.Combat.Heal(target, amount, effect, origin);
        else
            room.Combat.Strike(target, amount, effect, origin);
    }

    /// <summary>Tells the clients that know the source of a one-off effect.</summary>
    public void Announce(SkillEffectVo effect, Fighter target, EffectOrigin origin, params ReadOnlySpan<int> values)
    {
        foreach (var client in room.Audience)
            if (client.Knows(origin))
                client.Send(Describe(effect, target, origin, values));
    }

    /// <summary>
    /// What the values mean depends on the effect: shown health and amount for damage and healing,
    /// x and y in hundredths for a pull.
    /// </summary>
    public OutEffected Describe(SkillEffectVo effect, Fighter target, EffectOrigin origin, params ReadOnlySpan<int> values)
    {
        var notice = new OutEffected
        {
            effectId = (uint)effect.EffectId,
            sourceType = (byte)origin.Source,
            sourceId = origin.SourceId,
            unitId = target.Id,
            unitType = (ushort)SERVER_OBJECT_TYPE.Player,
        };
        notice.effects.AddRange(values);
        return notice;
    }

    /// <summary>Starts a buff. One without a time lasts until it is ended.</summary>
    /// <param name="isAnnounced">False if the clients will find it in a record of the fighter.</param>
    public void Start(SkillEffectVo effect, Fighter target, EffectOrigin origin, bool isAnnounced = true)
    {
        // Clients keep one shield, which the end of any shield buff takes away.
        var isShield = effect.Kind == SkillEffectType.Shield;
        // Compares with what is left of the present shield: with 300 left, a new one of 250 is
        // dropped; with 200 left, it replaces the old.
        if (isShield && target.Shield > effect.EffectBase)
            return;
        for (var i = target.Buffs.Count - 1; i >= 0; i--)
        {
            var running = target.Buffs[i].Effect;
            // A shield replaces a shield of any effect id. Other buffs replace only their own id,
            // and only if EffectCanmuti is positive; otherwise both run side by side.
            if (isShield ? running.Kind != effect.Kind : running.EffectId != effect.EffectId || effect.EffectCanmuti <= 0)
                continue;
            if (!isShield && running.Lv > effect.Lv)
                return;
            // Remove rather than End, so the talents don't take a replacement for an ended effect.
            Remove(target, target.Buffs[i]);
        }

        // The gun in hand is kept with the buff, so that removal undoes the change on that same
        // gun after a switch. Of 3 acts, 2 are left, because Apply does the first itself.
        var buff = new Buff(room.NewId(), effect, origin)
        {
            EndsAtMs = effect.EffectTime > 0 ? room.NowMs + effect.EffectTime : int.MaxValue,
            Gun = target.Body.Gun,
            ActsLeft = effect.EffectActtimes - 1,
            NextActAtMs = room.NowMs + effect.ActIntervalMs,
        };
        target.Buffs.Add(buff);
        Change(target, buff, sign: 1);
        if (isAnnounced && buff.IsShown)
            foreach (var client in room.Audience)
                client.Send(buff.Describe(target, client));
        Interrupt(target, room.Tables.RestraintOf(effect));
    }

    /// <summary>A client that finds a shield among a fighter's buffs takes it for a whole one.</summary>
    public void DescribeShield(Fighter fighter, RoomConnection client)
    {
        if (Find(fighter, SkillEffectType.Shield) is not { } buff)
            return;
        var assumed = client.Knows(buff.Origin) ? buff.Effect : room.Tables.Effect(buff.Effect.EffectId, 1);
        // If the client assumes 500 and 350 are left, it is told of 150 absorbed. If it assumes
        // less than is left, nothing is sent.
        var spent = (int)assumed.EffectBase - fighter.Shield;
        if (spent > 0)
            client.Send(new OutShieldReduceDam { playerId = fighter.Id, dam = (ushort)spent });
    }

    /// <summary>
    /// Unlike a bare Remove, this also tells the talents.
    /// </summary>
    public void End(Fighter fighter, Buff buff)
    {
        Remove(fighter, buff);
        room.Talents.OnEffectEnded(fighter, buff.Effect.Kind);
    }

    /// <summary>
    /// Ends only the oldest buff of the kind, and does nothing if there is none.
    /// </summary>
    public void End(Fighter fighter, SkillEffectType kind)
    {
        if (Find(fighter, kind) is { } buff)
            End(fighter, buff);
    }

    /// <summary>
    /// Doesn't tell the talents. A fighter that had health keeps at least 1 whatever the removals
    /// take; one at zero isn't raised.
    /// </summary>
    public void EndAll(Fighter fighter)
    {
        var health = fighter.Body.Health;
        while (fighter.Buffs.Count > 0)
            Remove(fighter, fighter.Buffs[^1]);
        if (health > 0)
            fighter.Body.Health = Math.Max(fighter.Body.Health, 1);
    }

    public static Buff? Find(Fighter fighter, SkillEffectType kind)
    {
        foreach (var buff in fighter.Buffs)
            if (buff.Effect.Kind == kind)
                return buff;
        return null;
    }

    /// <summary>
    /// Walks backwards and pulls the index in after each turn: if an act at index 4 leaves two
    /// buffs, the next index is 1. Expiry is tested before acting, so a tick due at the moment the
    /// buff ends is not done.
    /// </summary>
    public void Step(Fighter fighter)
    {
        // An act may end any number of buffs, by breaking a shield or by killing.
        for (var i = fighter.Buffs.Count - 1; i >= 0; i = Math.Min(i, fighter.Buffs.Count) - 1)
        {
            var buff = fighter.Buffs[i];
            if (room.NowMs >= buff.EndsAtMs)
            {
                End(fighter, buff);
            }
            else if (buff.ActsLeft > 0 && !buff.IsShown && room.NowMs >= buff.NextActAtMs)
            {
                // Counted before the act, which may remove this buff. The next time is reckoned
                // from the due time, not from now, so a late step doesn't shift the rhythm.
                buff.ActsLeft--;
                buff.NextActAtMs += buff.Effect.ActIntervalMs;
                // Once the actor is gone the tick is used up without effect; an origin that has no
                // actor still acts.
                if (buff.Origin.Actor?.Life != LifeState.Gone)
                    Act(buff.Effect, fighter, buff.Origin);
            }
        }
    }

    /// <summary>Spawn protection blocks every hostile effect. Bosses and turrets take damage, healing and shields only.</summary>
    private static bool IsImmune(Fighter target, SkillEffectVo effect, EffectOrigin origin)
    {
        // Only effects from casts are stopped here; damage from other sources is refused later,
        // when combat finds the victim invincible.
        if (target.Is(Condition.Invincible) && origin.Source == EffectSource.Cast && !effect.IsForFriends)
            return true;
        return !target.IsPlayer && !effect.IsDamage && !effect.IsHealing && effect.Kind != SkillEffectType.Shield;
    }

    private void Remove(Fighter fighter, Buff buff)
    {
        // The buff must leave the list first, because Change rebuilds the fighter's state from
        // what the list still holds.
        fighter.Buffs.Remove(buff);
        Change(fighter, buff, sign: -1);
        if (buff.IsShown && room.Audience.Count > 0)
            room.Send(new OutBuffDeActive { id = buff.Id });
    }

    private void Change(Fighter fighter, Buff buff, int sign)
    {
        var effect = buff.Effect;
        AttributeEffects.Apply(effect, fighter.Body, buff.Gun, sign);
        if (effect.Kind == SkillEffectType.Shield)
            fighter.Shield = sign > 0 ? (int)effect.EffectBase : 0;
        // Records how far this level's bonus differs from level 1: a base of 500 against 300 adds
        // 200, and removal takes the same 200 off.
        if (effect.Kind == SkillEffectType.MaxHpUp && fighter.Body.IsRobot)
            fighter.Body.UnlistedHealth += sign * (int)(effect.EffectBase - room.Tables.Effect(effect.EffectId, 1).EffectBase);

        // Rebuilt from all running buffs instead of clearing the ended one's flags, since another
        // buff may still impose the same condition or ban.
        fighter.Condition = Condition.None;
        fighter.ForbiddenActions = 0;
        foreach (var running in fighter.Buffs)
        {
            fighter.ForbiddenActions |= room.Tables.RestraintOf(running.Effect).Forbidden;
            fighter.Condition |= running.Effect.Kind switch
            {
                SkillEffectType.Invincible => Condition.Invincible,
                SkillEffectType.Invisible => Condition.Invisible,
                SkillEffectType.Blind => Condition.Blind,
                SkillEffectType.Investigate => Condition.Scouting,
                _ => Condition.None,
            };
        }
    }

    private void Interrupt(Fighter fighter, Restraint restraint)
    {
        if (restraint.Interrupts(E_InterruptActionType.BaseAction))
            room.Movement.Stop(fighter);
        if (restraint.Interrupts(E_InterruptActionType.BaseAttack))
            room.Guns.Lower(fighter);
        if (restraint.Interrupts(E_InterruptActionType.Reload))
            room.Guns.CancelReload(fighter);
        if (fighter.Cast is { } cast && restraint.Interrupts(cast.ActionType))
            room.Casts.Cancel(fighter);
    }

    private void Pull(SkillEffectVo effect, Fighter target, EffectOrigin origin)
    {
        // Never pushes away and never exceeds the effect's base. With base 3, a target 5 away
        // moves 3, one 2 away moves 1.4, and one within the gap stays put.
        var distance = Math.Clamp(target.Position.DistanceTo(origin.Place) - PullGap, 0, effect.EffectBase);
        Interrupt(target, room.Tables.RestraintOf(effect));
        room.Movement.Place(target, room.Field.Slide(target.Position, target.Position.DirectionTo(origin.Place) * distance, target.Radius));
        // Sent after the move, so clients get the place where the slide ended, not the one aimed
        // for.
        Announce(effect, target, origin, (int)(target.Position.X * 100), (int)(target.Position.Y * 100));
    }
}
