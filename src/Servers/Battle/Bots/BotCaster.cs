using Vyr.Battle;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>
/// Chooses a bot's skills by what their effects do, not by hero: damage in reach, help for the hurt, traps on the enemy's way.
/// </summary>
internal sealed class BotCaster(Room room, Fighter self, BotGunner gunner, BotSkill skill)
{
    /// <summary>The least time between two skills.</summary>
    private const int PauseMs = 900;

    private const int GrenadePauseMs = 6000;
    private const float HurtShare = 0.65f;
    private const float MinThrowDistance = 4;

    /// <summary>It throws a ready grenade at one in this many thinking steps.</summary>
    private const int GrenadeOdds = 8;

    /// <summary>How long after a hit it counts as under fire.</summary>
    private const int UnderFireMs = 1000;

    /// <summary>Below this share of its health it turns invisible to flee.</summary>
    private const float FleeShare = 0.4f;

    private int nextCastAtMs;
    private int nextGrenadeAtMs;

    public void Think(Sighting? target)
    {
        if (self.Cast != null || self.Body.IsMecha && !skill.UsesMechaSkills)
            return;
        var isOpenToAttack = target is { IsInSight: true } && !target.Enemy.Is(Condition.Invincible);
        var foe = isOpenToAttack && room.NowMs - target!.FirstSeenMs >= skill.SkillDelayMs ? target : null;
        foreach (var slot in self.Body.Skills)
        {
            var step = slot.IsInCombo(room.NowMs) ? slot.NextStep : 0;
            var isReady = step > 0 || IsRested(slot) && room.NowMs >= nextCastAtMs;
            if (isReady && Choose(slot, foe, target) is { } point && Cast(slot, point, step))
                return;
        }

        if (!skill.UsesSupplies || room.NowMs < nextGrenadeAtMs || self.GrenadeInHand is not { ItemCount: > 0 } grenade)
            return;
        if (foe == null || self.Position.DistanceTo(foe.Position) < MinThrowDistance || room.Random.Next(GrenadeOdds) > 0)
            return;
        if (Choose(grenade, foe, target) is { } landing && Cast(grenade, landing, step: 0))
            nextGrenadeAtMs = room.NowMs + GrenadePauseMs;
    }

    /// <summary>Rolls towards a place, if a dodge is ready.</summary>
    /// <param name="keepsAttacks">A charge that hurts enemies waits until it can hit one.</param>
    public void Dodge(Vector2 place, bool keepsAttacks = false)
    {
        foreach (var slot in self.Body.Skills)
        {
            var isFitting = Has(slot, SkillEffectType.Displacement) && !(keepsAttacks && Has(slot, SkillEffectType.Damage));
            if (isFitting && self.Cast == null && room.NowMs >= nextCastAtMs && slot.IsReady(room.NowMs))
                Cast(slot, place, step: 0);
        }
    }

    /// <summary>Where bots pause between their bursts, their skills pause as long, or they would decide the battle.</summary>
    private bool IsRested(SkillSlot slot) => slot.IsReady(room.NowMs - (int)(slot.Row.CdTime * gunner.RestShare));

    private bool Cast(SkillSlot slot, Vector2 point, int step)
    {
        var direction = point == self.Position ? self.Facing : self.Position.DirectionTo(point);
        if (!room.Casts.Begin(self, slot, Ground.Direction(direction.Degrees()), point, step))
            return false;
        nextCastAtMs = room.NowMs + PauseMs;
        return true;
    }

    private bool Has(SkillSlot slot, SkillEffectType kind)
    {
        foreach (var effect in room.Tables.EffectsOf(slot.Row))
            if (effect.Kind == kind)
                return true;
        return false;
    }

    /// <returns>The point to cast at; null if the skill is of no use now.</returns>
    private Vector2? Choose(SkillSlot slot, Sighting? foe, Sighting? target)
    {
        var row = slot.Row;
        var effect = room.Tables.EffectsOf(row)[0];
        if (effect.IsHealing || effect.Kind == SkillEffectType.SetupTrap && effect.IsForFriends)
            return HurtFriendWithin(row.TargetRange);
        if (effect.Kind == SkillEffectType.Investigate)
            return target is { IsInSight: false } ? target.Position : null;
        if (foe == null)
            return null;

        var distance = self.Position.DistanceTo(foe.Position) - foe.Enemy.Radius;
        var isUnderFire = room.NowMs - self.LastHurtMs < UnderFireMs;
        var wantsStealth = distance > gunner.PreferredDistance * 1.5f || self.Body.HealthShare < FleeShare;
        var isFair = gunner.CanEngage(foe) || foe.Enemy.Client == null;
        return effect.Kind switch
        {
            SkillEffectType.Displacement => Has(slot, SkillEffectType.Damage) && distance < effect.EffectBase - 1
                && room.Field.CanWalkStraight(self.Position, foe.Position, self.Radius) ? foe.Position : null,
            SkillEffectType.Shield => isUnderFire ? self.Position : null,
            SkillEffectType.Invisible => wantsStealth ? self.Position : null,
            SkillEffectType.SummonNpc or SkillEffectType.GenerateTrigger => self.Position.Towards(foe.Position, 2),
            SkillEffectType.SetupTrap when row.Aim == SkillTargetType.Target_Pos => self.Position.Towards(foe.Position, distance - 1),
            _ when row.TargetRange == 0 => gunner.CanEngage(foe) ? self.Position : null,
            _ => isFair && distance <= row.TargetRange * 0.95f ? PointOn(foe, row) : null,
        };
    }

    private Vector2 PointOn(Sighting foe, SkillVo row)
    {
        var speed = room.Tables.ProjectileOf(row)?.Speed ?? float.MaxValue;
        return self.Position + gunner.AimAt(foe, speed) * self.Position.DistanceTo(foe.ExpectedAt(room.NowMs + 300));
    }

    private Vector2? HurtFriendWithin(float range)
    {
        Fighter? worst = null;
        foreach (var friend in room.Fighters)
            if (friend.Camp == self.Camp && friend.IsAlive && friend.IsPlayer
                && friend.Body.HealthShare < (worst?.Body.HealthShare ?? HurtShare)
                && friend.Position.DistanceTo(self.Position) <= range)
                worst = friend;
        return worst?.Position + worst?.Velocity * 0.3f;
    }
}
