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
        if (cast.DashLength > 0) return;
        var skill = cast.Skill;
        var projectile = room.Tables.ProjectileOf(skill);
        if (projectile != null && skill.Aim == SkillTargetType.Target_ProjectileDir)
        {
            room.Shots.Launch(caster, cast, projectile);
            return;
        }

        var delayMs = skill.EffectDelay + (room.Tables.SkillLooks.GetValueOrDefault(skill.SkillPerformanceId)?.DelayTime ?? 0);
        if (skill.TargetRange == 0) cast.Point = caster.Position;
        if (projectile != null)
        {
            cast.Point = room.Field.Lob(caster.Position, cast.Point);
            delayMs += (int)(1000 * caster.Position.DistanceTo(cast.Point) / projectile.Speed);
        }
        pending.Add(new(cast, room.NowMs + delayMs, Act: 0));
    }

    /// <summary>A skill's projectile has hit something or reached its range.</summary>
    public void EndFlight(Cast cast, Vector2 place, Fighter? victim, MapObject? obstacle)
    {
        cast.Point = place;
        if (victim != null) StrikeOnce(cast, victim);
        if (cast.Skill.TargetArea > 0) Land(cast);
        else if (obstacle != null) room.Triggers.Damage(obstacle, DamageOf(cast), cast.Origin.Actor);
    }

    public void StrikeOnce(Cast cast, Fighter target)
    {
        if (cast.Struck.Contains(target)) return;
        cast.Struck.Add(target);
        foreach (var effect in cast.Effects)
            if (Reaches(effect, cast, target)) room.Effects.Apply(effect, target, cast.Origin);
    }

    /// <summary>Applies a cast's effects now.</summary>
    public void Land(Cast cast)
    {
        cast.Origin.Place = cast.Point;
        foreach (var effect in cast.Effects)
            if (effect.IsPlacement) Place(cast, effect);
            else if (effect.Kind == SkillEffectType.Investigate) Scout(cast, effect);
            else if (BurnsGround(cast, effect)) Burn(cast, effect, act: 1);
            else Spread(cast, effect);

        if (cast.Skill.Aim != SkillTargetType.Target_Sector && cast.Skill.TargetArea > 0 && DamageOf(cast) is > 0 and var damage)
            room.Triggers.DamageWithin(cast.Point, cast.Skill.TargetArea, damage, cast.Origin.Actor);
    }

    public void Step()
    {
        for (var i = 0; i < pending.Count; i++)
        {
            var (cast, atMs, act) = pending[i];
            if (atMs > room.NowMs) continue;
            pending.RemoveAt(i--);
            if (cast.Origin.Actor?.Life == LifeState.Gone) continue;
            if (act == 0) Land(cast);
            else Burn(cast, cast.Effects.First(effect => BurnsGround(cast, effect)), act);
        }
    }

    public void Clear() => pending.Clear();

    /// <summary>Ground that an enemy's throw has set on fire, or is about to.</summary>
    public bool Threatens(Vector2 place, Fighter fighter)
    {
        foreach (var (cast, _, act) in pending)
            if (act > 0 && cast.Camp != fighter.Camp && cast.Covers(place, fighter.Radius)) return true;
        return false;
    }

    private static float DamageOf(Cast cast) => cast.Effects.Where(effect => effect.IsDamage).Sum(effect => effect.EffectBase);

    private static bool Reaches(SkillEffectVo effect, Cast cast, Fighter target) =>
        target.IsAlive && (cast.Camp == 0 || (target.Camp == cast.Camp ? !effect.IsForEnemies : !effect.IsForFriends));

    /// <summary>A fighter's damage over time in an area stays on the ground instead of on its victims.</summary>
    private static bool BurnsGround(Cast cast, SkillEffectVo effect) =>
        effect.Kind == SkillEffectType.MultiDamage && cast.Slot != null && cast.Skill.Aim == SkillTargetType.Target_Area;

    private void Burn(Cast cast, SkillEffectVo effect, int act)
    {
        foreach (var target in room.Fighters)
            if (Reaches(effect, cast, target) && IsInArea(cast, target)) room.Effects.Act(effect, target, cast.Origin);
        if (act < effect.EffectActtimes) pending.Add(new(cast, room.NowMs + effect.ActIntervalMs, act + 1));
    }

    private void Spread(Cast cast, SkillEffectVo effect)
    {
        var hasArea = cast.Skill.TargetArea > 0 || cast.Skill.Aim == SkillTargetType.Target_Sector;
        foreach (var target in room.Fighters)
            if (Reaches(effect, cast, target) && (hasArea ? IsInArea(cast, target) : target == cast.Receiver)
                && !cast.Struck.Contains(target))
                room.Effects.Apply(effect, target, cast.Origin);
    }

    private bool IsInArea(Cast cast, Fighter target) => cast.Covers(target.Position, target.Radius)
        && room.Field.IsExposed(cast.Skill.Aim == SkillTargetType.Target_Sector ? cast.From : cast.Point, target.Position);

    /// <summary>The buff reveals enemies on its carrier's mini map, so it goes to the caster's whole camp.</summary>
    private void Scout(Cast cast, SkillEffectVo effect)
    {
        foreach (var friend in room.Fighters)
            if (friend.IsPlayer && friend.IsAlive && friend.Camp == cast.Camp) room.Effects.Apply(effect, friend, cast.Origin);
    }

    private void Place(Cast cast, SkillEffectVo effect)
    {
        if (cast.Origin.Actor is not { } owner) return;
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

    /// <param name="Act">0 for the landing; from 2 on, the later acts of burning ground.</param>
    private readonly record struct Impact(Cast Cast, int AtMs, int Act);
}
