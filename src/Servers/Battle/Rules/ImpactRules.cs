using Vyr.Battle;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>Works out when and where a released skill lands, and which fighters its effects reach.</summary>
internal sealed class ImpactRules(Room room)
{
    private readonly List<Impact> pending = [];

    public static float PowerOf(Fighter caster) => 1 + caster.Body[E_CharacterParmID.Inte] / 100;

    public void Release(Fighter caster, Cast cast)
    {
        if (cast.DashLength > 0)
            return; // a charge strikes on its way
        var skill = cast.Skill;
        var projectile = room.Tables.ProjectileOf(skill);
        if (projectile != null && skill.Aim == SkillTargetType.Target_ProjectileDir)
        {
            room.Shots.Launch(caster, cast, projectile);
            return;
        }

        var delayMs = skill.EffectDelay + (room.Tables.SkillLooks.GetValueOrDefault(skill.SkillPerformanceId)?.DelayTime ?? 0);
        if (skill.TargetRange == 0)
            cast.Point = caster.Position;
        if (projectile != null)
        {
            cast.Point = room.Field.Lob(caster.Position, cast.Point);
            delayMs += (int)(1000 * caster.Position.DistanceTo(cast.Point) / projectile.Speed);
        }
        pending.Add(new(cast, room.NowMs + delayMs));
    }

    /// <summary>A skill's projectile has hit something or reached its range.</summary>
    public void EndFlight(Cast cast, Vector2 place, Fighter? victim, MapObject? obstacle)
    {
        cast.Point = place;
        if (victim != null)
            StrikeOnce(cast, victim);
        if (cast.Skill.TargetArea > 0)
            Land(cast);
        else if (obstacle != null)
            room.Triggers.Damage(obstacle, DamageOf(cast), cast.Origin.Actor);
    }

    public void StrikeOnce(Cast cast, Fighter target)
    {
        if (cast.Struck.Contains(target))
            return;
        cast.Struck.Add(target);
        foreach (var effect in cast.Effects)
            if (Reaches(effect, cast, target))
                room.Effects.Apply(effect, target, cast.Origin);
    }

    /// <summary>Applies a cast's effects now.</summary>
    public void Land(Cast cast)
    {
        cast.Origin.Place = cast.Point;
        foreach (var effect in cast.Effects)
            Land(cast, effect);

        var hitsThings = !cast.Skill.IsSector && cast.Skill.TargetArea > 0;
        if (hitsThings && DamageOf(cast) is > 0 and var damage)
            room.Triggers.DamageWithin(cast.Point, cast.Skill.TargetArea, damage, cast.Origin.Actor);
    }

    public void Step()
    {
        for (var i = 0; i < pending.Count; i++)
        {
            var impact = pending[i];
            if (impact.AtMs > room.NowMs)
                continue;
            pending.RemoveAt(i--);
            if (impact.Cast.Origin.Actor?.Life == LifeState.Gone)
                continue;
            if (impact.Fire is { } fire)
                Burn(impact.Cast, fire);
            else
                Land(impact.Cast);
        }
    }

    public void Clear() => pending.Clear();

    /// <summary>Ground that an enemy's throw has set on fire, or is about to.</summary>
    public bool Threatens(Vector2 place, Fighter fighter)
    {
        foreach (var (cast, _, fire) in pending)
        {
            var isEnemyFire = fire != null && cast.Camp != fighter.Camp;
            if (isEnemyFire && cast.Covers(place, fighter.Radius))
                return true;
        }
        return false;
    }

    private static float DamageOf(Cast cast) => cast.Effects.Where(effect => effect.IsDamage).Sum(effect => effect.EffectBase);

    private static bool Reaches(SkillEffectVo effect, Cast cast, Fighter target)
    {
        if (!target.IsAlive)
            return false;
        var belongsToTheMap = cast.Camp == 0;
        return belongsToTheMap || (target.Camp == cast.Camp ? !effect.IsForEnemies : !effect.IsForFriends);
    }

    /// <summary>A fighter's damage over time in an area stays on the ground instead of on its victims.</summary>
    private static bool BurnsGround(Cast cast, SkillEffectVo effect) =>
        effect.Kind == SkillEffectType.MultiDamage && cast.Slot != null && cast.Skill.Aim == SkillTargetType.Target_Area;

    private void Land(Cast cast, SkillEffectVo effect)
    {
        if (effect.IsPlacement)
            Place(cast, effect);
        else if (effect.Kind == SkillEffectType.Investigate)
            Scout(cast, effect);
        else if (BurnsGround(cast, effect))
            Burn(cast, new(effect, Act: 1));
        else
            Spread(cast, effect);
    }

    private void Burn(Cast cast, Fire fire)
    {
        var effect = fire.Effect;
        foreach (var target in room.Fighters)
            if (Reaches(effect, cast, target) && IsInArea(cast, target))
                room.Effects.Act(effect, target, cast.Origin);
        if (fire.Act < effect.EffectActtimes)
            pending.Add(new(cast, room.NowMs + effect.ActIntervalMs, fire with { Act = fire.Act + 1 }));
    }

    private void Spread(Cast cast, SkillEffectVo effect)
    {
        foreach (var target in room.Fighters)
        {
            if (!Reaches(effect, cast, target) || cast.Struck.Contains(target))
                continue;
            if (IsHit(cast, target))
                room.Effects.Apply(effect, target, cast.Origin);
        }
    }

    private bool IsHit(Cast cast, Fighter target)
    {
        var hasArea = cast.Skill.IsSector || cast.Skill.TargetArea > 0;
        return hasArea ? IsInArea(cast, target) : target == cast.Receiver;
    }

    /// <summary>Walls shield from a sector's caster, and from the middle of a circle.</summary>
    private bool IsInArea(Cast cast, Fighter target)
    {
        var source = cast.Skill.IsSector ? cast.From : cast.Point;
        return cast.Covers(target.Position, target.Radius) && room.Field.IsExposed(source, target.Position);
    }

    /// <summary>The buff reveals enemies on its carrier's mini map, so it goes to the caster's whole camp.</summary>
    private void Scout(Cast cast, SkillEffectVo effect)
    {
        foreach (var friend in room.Fighters)
            if (friend.IsPlayer && friend.IsAlive && friend.Camp == cast.Camp)
                room.Effects.Apply(effect, friend, cast.Origin);
    }

    private void Place(Cast cast, SkillEffectVo effect)
    {
        if (cast.Origin.Actor is not { } owner)
            return;
        var rowId = (int)effect.EffectBase;
        if (effect.Kind == SkillEffectType.SummonNpc)
        {
            room.Turrets.Build(owner, rowId, cast.Skill.Lv, cast.Point, cast.Direction);
            return;
        }
        if (effect.Kind == SkillEffectType.GenerateTrigger)
            rowId = room.Random.PickWeighted(room.Tables.SkillTriggers[rowId], row => row.Weight).NewTriggersId;
        room.Triggers.Put(owner, room.Tables.Triggers[rowId], cast.Skill.Lv, cast.Point, cast.Direction);
    }

    /// <param name="Fire">What goes on burning where the cast has landed; null while it is still to land.</param>
    private readonly record struct Impact(Cast Cast, int AtMs, Fire? Fire = null);

    /// <param name="Act">The next of the effect's acts, from 1.</param>
    private sealed record Fire(SkillEffectVo Effect, int Act);
}
