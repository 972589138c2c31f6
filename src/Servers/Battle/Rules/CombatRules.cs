/*
 * Turns shots, strikes and healing into health changes, notices and statistics. Shoot and Strike
 * both pass through Wound, which applies defence and shield and answers null when nothing may
 * happen. They then send the hit and only after that call Settle, so clients hear of a hit before
 * what it leads to. Settle decides whether a body without health means leaving a mecha, a feigned
 * death or Kill. Apart from hasFirstBlood, the state changed here lives on the fighters.
 */
using Vyr.Battle;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>Damage, healing and death, with the statistics that follow from them.</summary>
internal sealed class CombatRules(Room room)
{
    /// <summary>Damage is divided by 1 + defence × this.</summary>
    private const float DefenceFactor = 0.006f;

    private const int AssistWindowMs = 8000;
    /// <summary>
    /// Counted from the previous kill, so a chain can outlast the window: kills at 0, 7000 and
    /// 14000 ms make three.
    /// </summary>
    private const int MultiKillWindowMs = 8000;

    /// <summary>
    /// Set by the first credited kill and not cleared here, so one instance grants first blood
    /// once.
    /// </summary>
    private bool hasFirstBlood;

    public void Shoot(Fighter shooter, Gun gun, Fighter victim, float damage, bool isCrit)
    {
        if (Wound(victim, shooter, damage, gun[E_GunParamID.ArmorPass]) is not { } wound)
            return;
        // A shooter that isn't a player has its damage booked as skill damage of its principal.
        if (shooter.IsPlayer)
            shooter.Result.GunDamage[gun.Model.RowId] = shooter.Result.GunDamage.GetValueOrDefault(gun.Model.RowId) + wound.Dealt;
        else
            shooter.Principal.Result.SkillDamage += wound.Dealt;
        if (room.Audience.Count > 0)
            room.Send(DescribeHit(shooter, victim, wound.Shown, isCrit));
        Settle(victim, shooter, SERVER_OBJECT_TYPE.Gun, gun.Model.RowId);
    }

    public void Strike(Fighter victim, float damage, SkillEffectVo effect, EffectOrigin origin)
    {
        // A hit whose actor is gone still lands, but then has no attacker to credit.
        var attacker = origin.Actor is { Life: not LifeState.Gone } actor ? actor : null;
        var isGrenade = origin.Cause == SERVER_OBJECT_TYPE.Bomb;
        if (!isGrenade)
            damage *= Room.Share(room.Brawl?.SkillDmgCoefficient);
        if (Wound(victim, attacker, damage, armourPiercing: 0) is not { } wound)
            return;

        if (attacker != null && attacker.Camp != victim.Camp)
        {
            if (isGrenade)
                attacker.Result.GrenadeDamage += wound.Dealt;
            else
                attacker.Result.SkillDamage += wound.Dealt;
        }
        room.Effects.Announce(effect, victim, origin, victim.Body.ShownHealth, wound.Shown);
        // Clients that don't know the origin get a plain hit instead of the effect. Without an
        // attacker the victim stands in as the shooter.
        foreach (var client in room.Audience)
            if (!client.Knows(origin))
                client.Send(DescribeHit(attacker ?? victim, victim, wound.Shown, isCrit: false));
        Settle(victim, attacker, origin.Cause, origin.CauseId);
    }

    public void Heal(Fighter patient, float amount, SkillEffectVo effect, EffectOrigin origin)
    {
        var body = patient.Body;
        // Capped at the health that is missing: with 950 of 1000, a heal of 80 restores, shows and
        // credits 50. At full health the result is 0 and no notice goes out.
        var healed = Math.Min((int)MathF.Round(amount * Room.Share(room.Brawl?.RecoveryCoefficient)), body.MaxHealth - body.Health);
        if (!patient.IsAlive || healed <= 0)
            return;
        body.Health += healed;
        if (origin.Actor?.Camp == patient.Camp)
            origin.Actor.Result.Healing += healed;

        room.Effects.Announce(effect, patient, origin, body.ShownHealth, healed);
        // Clients that don't know the origin are shown the same amount as the talents'
        // regeneration.
        foreach (var client in room.Audience)
            if (!client.Knows(origin))
                client.Send(room.Effects.Describe(room.Talents.RegenEffect, patient, room.Talents.RegenOrigin, body.ShownHealth, healed));
    }

    /// <param name="killer">Null for an expired turret, or a hazard without an owner.</param>
    public void Kill(Fighter victim, Fighter? killer, SERVER_OBJECT_TYPE cause, int causeId)
    {
        room.Respawns.Fall(victim);
        victim.Life = LifeState.Dead;
        // Nobody is credited for a death by one's own side or for destroying a summoned fighter. A
        // summoned killer passes the credit to its principal.
        var credited = killer != null && killer.Camp != victim.Camp && victim.Summoner == null ? killer.Principal : null;
        // Must be read before Credit, which sets the flag.
        var isFirstBlood = credited != null && !hasFirstBlood;
        if (credited != null)
            Credit(credited);
        room.Send(new OutPlayerDie
        {
            playerId = victim.Id,
            ownerId = killer?.Id ?? 0,
            itemType = (byte)cause,
            itemId = (uint)causeId,
            isFirstBlood = (byte)(isFirstBlood ? 1 : 0),
            mulKillTimes = (byte)Math.Min(credited?.MultiKills ?? 0, byte.MaxValue),
        });
        // Summoned fighters stop here: no death count, assists, respawn or word to the mode.
        if (victim.Summoner != null)
        {
            room.Turrets.OnDestroyed(victim);
            return;
        }

        victim.Result.Deaths++;
        CreditAssists(victim, credited);
        room.Respawns.Schedule(victim);
        room.Mode.OnDeath(victim, credited);
        if (credited != null)
            room.Talents.On(TraitOccasion.Kill, credited);
    }

    private static OutShooted DescribeHit(Fighter shooter, Fighter victim, int damage, bool isCrit) => new()
    {
        actPlayerId = shooter.Id,
        playerId = victim.Id,
        dam = (uint)damage,
        hp = (uint)victim.Body.ShownHealth,
        isCrit = (byte)(isCrit ? 1 : 0),
    };

    /// <summary>Takes a hit through defence and shield. Null if the victim can't be hurt.</summary>
    /// <returns>The number that clients show, and the part of it that there was health or shield for.</returns>
    private (int Shown, int Dealt)? Wound(Fighter victim, Fighter? attacker, float damage, float armourPiercing)
    {
        if (!victim.IsAlive || victim.Is(Condition.Invincible))
            return null;
        // Piercing is a percentage of defence. With defence 100, piercing 50 and damage 130,
        // defence counts as 50, the divisor is 1.3 and the total 100. The total is at least 1,
        // however small the damage.
        var defence = victim.Body[E_CharacterParmID.Def] * Math.Max(1 - armourPiercing / 100, 0);
        var total = Math.Max((int)MathF.Round(damage / (1 + Math.Max(defence, 0) * DefenceFactor)), 1);
        var absorbed = Math.Min(total, victim.Shield);
        if (absorbed > 0)
        {
            victim.Shield -= absorbed;
            room.Send(new OutShieldReduceDam { playerId = victim.Id, dam = (ushort)absorbed });
            if (victim.Shield == 0)
                room.Effects.End(victim, SkillEffectType.Shield);
        }

        // Capping keeps health from falling below zero and overkill out of the statistics. A total
        // of 100 against shield 30 and health 50 absorbs 30 and takes 50, so it shows 100 but
        // deals 80.
        var lost = Math.Min(total - absorbed, victim.Body.Health);
        var dealt = absorbed + lost;
        victim.Body.Health -= lost;
        victim.LastHurtMs = room.NowMs;
        victim.Result.DamageTaken += dealt;
        victim.ThisLife.DamageTaken += dealt;
        if (attacker != null && attacker.Camp != victim.Camp)
        {
            attacker.LastAttackMs = room.NowMs;
            attacker.Principal.ThisLife.Damage += dealt;
            // Overwrites the time of an earlier hit, so the assist window runs from the latest
            // one.
            victim.ThisLife.Attackers[attacker.Principal] = room.NowMs;
            victim.Brain?.NoticeHit(attacker);
            room.Talents.OnHit(attacker, victim);
        }
        return (total, dealt);
    }

    private void Settle(Fighter victim, Fighter? attacker, SERVER_OBJECT_TYPE cause, int causeId)
    {
        if (victim.Body.Health > 0)
            return;
        // The order matters: a driver only loses the mecha, and a rebirth buff is looked for
        // before death becomes final.
        if (victim.Driver != null)
            room.Mechas.Leave(victim);
        else if (EffectRules.Find(victim, SkillEffectType.EffectReborn) is { } rebirth)
            room.Respawns.FeignDeath(victim, rebirth.Effect);
        else
            Kill(victim, attacker, cause, causeId);
    }

    private void Credit(Fighter killer)
    {
        killer.MultiKills = room.NowMs - killer.LastKillMs <= MultiKillWindowMs ? killer.MultiKills + 1 : 1;
        killer.LastKillMs = room.NowMs;
        killer.ThisLife.Kills++;
        killer.Result.Kills++;
        killer.Result.BestStreak = Math.Max(killer.Result.BestStreak, killer.ThisLife.Kills);
        // Reads the flag before the next line sets it; the other way round, nobody would draw
        // first blood.
        killer.Result.DrewFirstBlood |= !hasFirstBlood;
        hasFirstBlood = true;
    }

    private void CreditAssists(Fighter victim, Fighter? killer)
    {
        var record = new OutAssistRecord { dierId = victim.Id };
        foreach (var (helper, hitAtMs) in victim.ThisLife.Attackers)
        {
            // The credited killer gets no assist for its own kill. A hit exactly as old as the
            // window still counts.
            if (helper == killer || !helper.IsPlayer || helper.Life == LifeState.Gone || room.NowMs - hitAtMs > AssistWindowMs)
                continue;
            helper.Result.Assists++;
            record.assisterIds.Add(helper.Id);
        }
        if (record.assisterIds.Count > 0)
            room.Send(record);
    }
}
