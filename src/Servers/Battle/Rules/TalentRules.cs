using Vyr.Battle;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>Passive effects: traits, health regeneration, and the talents of battle levels and choices.</summary>
internal sealed class TalentRules(Room room)
{
    /// <summary>How far a trait for friends reaches.</summary>
    private const float AuraRadius = 4;

    private const int RegenIntervalMs = 1000;

    private readonly BattleTables tables = room.Tables;

    private readonly SkillEffectVo cooldownStep = room.Tables.Effect(room.Tables.Settings.CooldownEffect, 1);
    private readonly EffectOrigin cooldownOrigin = EffectOrigin.OfTalent(room.Tables.Talents[room.Tables.Settings.CooldownTalent], null);

    /// <summary>The source for healing that has no other.</summary>
    public EffectOrigin RegenOrigin { get; } = EffectOrigin.OfTalent(room.Tables.Talents[room.Tables.Settings.RegenTalent], null);
    public SkillEffectVo RegenEffect { get; } = room.Tables.EffectsOf(room.Tables.Talents[room.Tables.Settings.RegenTalent], 1)[0];

    public void Step(Fighter fighter)
    {
        if (!fighter.IsPlayer)
            return;
        HastenCooldowns(fighter);
        if (!fighter.IsAlive)
            return;
        var unhurtMs = room.NowMs - fighter.LastHurtMs;
        if (unhurtMs >= tables.Settings.RegenDelayMs && room.NowMs >= fighter.NextRegenMs && !fighter.Body.IsMecha)
        {
            fighter.NextRegenMs = room.NowMs + RegenIntervalMs;
            room.Combat.Heal(fighter, tables.Settings.RegenPerSecond, RegenEffect, RegenOrigin);
        }

        foreach (var trait in fighter.Body.Traits)
            if (trait.Occasion == TraitOccasion.LowHealth)
                HoldWhileLow(fighter, trait);
            else if (trait.Occasion == TraitOccasion.Unhurt && unhurtMs >= trait.Parameter)
                Trigger(fighter, trait);
    }

    public void On(TraitOccasion occasion, Fighter fighter)
    {
        foreach (var trait in fighter.Body.Traits)
            if (trait.Occasion == occasion)
                Trigger(fighter, trait);
    }

    public void OnEffectEnded(Fighter fighter, SkillEffectType kind)
    {
        foreach (var trait in fighter.Body.Traits)
            if (trait.Occasion == TraitOccasion.EffectEnded && trait.Parameter == (int)kind)
                Trigger(fighter, trait);
    }

    public void OnHit(Fighter attacker, Fighter victim)
    {
        foreach (var trait in attacker.Body.Traits)
            if (trait.Occasion == TraitOccasion.HitAfflicted && EffectRules.Find(victim, (SkillEffectType)trait.Parameter) != null
                && BuffOf(attacker, trait) == null)
                Trigger(attacker, trait);
    }

    /// <summary>The growth row of the lowest level that the fighter has reached without choosing.</summary>
    public FightHeroGrowVo? OpenChoice(Fighter fighter)
    {
        for (var level = 1; level <= fighter.Result.BattleLevel; level++)
            if (IsOpen(fighter, level))
                return tables.Growth[(HeroOf(fighter), level)];
        return null;
    }

    /// <param name="index">1 or 2.</param>
    /// <returns>False if that choice was never open. A second press may come before the news of the first.</returns>
    public bool Choose(Fighter fighter, int level, int index)
    {
        if (fighter.TalentChoices.Exists(choice => choice.Level == level))
            return true;
        if (index is not (1 or 2) || level > fighter.Result.BattleLevel || !IsOpen(fighter, level))
            return false;
        fighter.TalentChoices.Add((level, index));
        room.Send(new OutChoiceGrowAltTalent { playerId = fighter.Id, expLv = (byte)level, talentIndex = (byte)index });
        ApplyGrowth(fighter);
        return true;
    }

    /// <summary>Brings the lasting buffs and the skill level up to the fighter's battle level and choices.</summary>
    /// <param name="isAnnounced">False if the clients will find the buffs in a record of the fighter.</param>
    public void ApplyGrowth(Fighter fighter, bool isAnnounced = true)
    {
        if (!fighter.IsAlive)
            return;
        fighter.Body.GrownCooldownShare = 1;
        foreach (var (effect, origin) in Grown(fighter))
        {
            if (effect.Kind == SkillEffectType.EffectReborn && fighter.ThisLife.WasReborn)
                continue;
            if (effect.Kind == SkillEffectType.CDTimeReduce)
                fighter.Body.GrownCooldownShare *= 1 + effect.EffectBase / 100;
            else if (effect.Kind == SkillEffectType.SkillLevel)
                RaiseSkills(fighter, effect, origin, isAnnounced);
            else if (!fighter.Buffs.Exists(buff => buff.Effect == effect))
                room.Effects.Start(effect, fighter, origin, isAnnounced);
        }
    }

    /// <summary>A fighter's record has no room for the level of its skills.</summary>
    public void Describe(Fighter fighter, RoomConnection client)
    {
        foreach (var (effect, origin) in Grown(fighter))
            if (effect.Kind == SkillEffectType.SkillLevel)
                client.Send(room.Effects.Describe(effect, fighter, origin, fighter.Body.SkillLevel));
    }

    private static int HeroOf(Fighter fighter) => (fighter.Driver ?? fighter.Body).HeroId;

    private bool IsOpen(Fighter fighter, int level) =>
        tables.Growth.TryGetValue((HeroOf(fighter), level), out var row) && row.TalentGrow1 != "0"
        && !fighter.TalentChoices.Any(choice => choice.Level == level);

    /// <summary>The effects of the talents that a fighter has grown into. A mecha has none of them.</summary>
    private IEnumerable<(SkillEffectVo Effect, EffectOrigin Origin)> Grown(Fighter fighter)
    {
        if (fighter.Result.BattleLevel == 1 || fighter.Body.IsMecha)
            return [];
        var byLevel = tables.Growth.GetValueOrDefault((0, fighter.Result.BattleLevel))?.TalentParm ?? "0";
        var chosen = fighter.TalentChoices.SelectMany(choice =>
        {
            var row = tables.Growth[(HeroOf(fighter), choice.Level)];
            return EffectsOf(choice.Index == 1 ? row.TalentGrow1 : row.TalentGrow2, EffectSource.TalentChoice);
        });
        return EffectsOf(byLevel, EffectSource.BattleLevel).Concat(chosen);

        IEnumerable<(SkillEffectVo, EffectOrigin)> EffectsOf(string cell, EffectSource source) =>
            from talent in BattleTables.Pairs(cell)
            let row = tables.Talents[talent.Id]
            from effect in tables.EffectsOf(row, talent.Amount)
            select (effect, EffectOrigin.OfTalent(row, fighter, source));
    }

    private void RaiseSkills(Fighter fighter, SkillEffectVo effect, EffectOrigin origin, bool isAnnounced)
    {
        var level = 1 + (int)effect.EffectBase;
        if (level <= fighter.Body.SkillLevel)
            return;
        fighter.Body.SkillLevel = level;
        foreach (var slot in fighter.Body.Skills)
        {
            slot.Rise(tables.Skill(slot.SkillId, level), room.NowMs);
        }
        if (isAnnounced)
            room.Effects.Announce(effect, fighter, origin, level);
    }

    /// <summary>
    /// Shorter cooldowns run faster. Clients can only move all of them at once, by an effect's row, so they hear of it in small steps.
    /// </summary>
    private void HastenCooldowns(Fighter fighter)
    {
        var body = fighter.Body;
        var share = body.CooldownShare * body.GrownCooldownShare;
        if (share == 1 || !IsAnyCoolingDown(body))
            return;
        body.OwedCooldownMs += RoomHost.TickMs * (1 / share - 1);
        if (body.OwedCooldownMs + cooldownStep.EffectBase < 0)
            return;
        body.OwedCooldownMs += cooldownStep.EffectBase;
        foreach (var slot in body.Skills)
            if (!slot.IsInCombo(room.NowMs))
                slot.FullAtMs += (int)cooldownStep.EffectBase;
        room.SendTo(fighter, room.Effects.Describe(cooldownStep, fighter, cooldownOrigin));
    }

    private bool IsAnyCoolingDown(Body body)
    {
        foreach (var slot in body.Skills)
            if (slot.FullAtMs > room.NowMs)
                return true;
        return false;
    }

    private static Buff? BuffOf(Fighter fighter, Trait trait)
    {
        foreach (var buff in fighter.Buffs)
            if (buff.Origin.Source == EffectSource.Talent && buff.Origin.SourceId == trait.Row.TalentId)
                return buff;
        return null;
    }

    private void HoldWhileLow(Fighter fighter, Trait trait)
    {
        var isLow = fighter.Body.HealthShare * 100 < trait.Parameter;
        var buff = BuffOf(fighter, trait);
        if (isLow && buff == null)
            Trigger(fighter, trait);
        else if (!isLow && buff != null)
            room.Effects.End(fighter, buff);
    }

    private void Trigger(Fighter fighter, Trait trait)
    {
        if (!fighter.IsAlive || !room.IsFighting || room.NowMs < trait.ReadyAtMs)
            return;
        var effects = tables.EffectsOf(trait.Row, 1);
        if (effects[0].IsHealing && !IsAnyReceiverHurt(fighter, trait) || room.Random.Next(100) >= trait.ChancePercent)
            return;

        trait.ReadyAtMs = room.NowMs + trait.CooldownMs;
        room.Send(new OutTriggerTalent { playerId = fighter.Id, talentId = (uint)trait.Row.TalentId });
        var origin = EffectOrigin.OfTalent(trait.Row, fighter);
        foreach (var receiver in room.Fighters)
            if (Receives(receiver, fighter, trait))
                foreach (var effect in effects)
                    room.Effects.Apply(effect, receiver, origin);
    }

    private bool IsAnyReceiverHurt(Fighter owner, Trait trait)
    {
        foreach (var receiver in room.Fighters)
            if (Receives(receiver, owner, trait) && receiver.Body.Health < receiver.Body.MaxHealth)
                return true;
        return false;
    }

    private static bool Receives(Fighter receiver, Fighter owner, Trait trait) => receiver == owner
        || trait.Row.TargetCamp == (int)E_SkillTargetCamp.Friend && receiver.Camp == owner.Camp && receiver.IsAlive && receiver.IsPlayer
        && receiver.Position.DistanceTo(owner.Position) <= AuraRadius;
}
