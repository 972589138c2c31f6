using System.Runtime.InteropServices;
using Vyr.Battle;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>Flies bullets and the straight projectiles of skills, sweeping each along its way once a tick.</summary>
internal sealed class ShotRules(Room room)
{
    /// <summary>Targets count this much wider, and more with distance, because angles travel as whole degrees.</summary>
    private const float HitMargin = 0.15f, HitMarginPerMetre = 0.01f;

    /// <summary>Damage is full up to this share of the range, and falls to the same share at its end.</summary>
    private const float FalloffShare = 0.5f;

    /// <summary>A client's smoothing keeps remote models 150 ms behind, and a shot takes a frame and a tick to get here.</summary>
    private const int ModelLagMs = 200;

    private const float CritFactor = 1.5f;

    /// <summary>In a projectile's collision list: it stops at fighters instead of piercing them.</summary>
    private const char StopsAtFighters = '4';

    private readonly List<Shot> shots = [];
    private readonly List<BulletHit> hits = [];

    public void Fire(Fighter shooter, Gun gun, Vector2 origin, Vector2 direction, float damage)
    {
        var shot = NewShot(shooter, origin, direction, gun.Reach, gun.BulletSpeed, gun.Model.Projectile.ProjectWidth);
        shots.Add(shot with { Gun = gun, Damage = damage });
    }

    public void Launch(Fighter caster, Cast cast, ProjectileVo projectile)
    {
        var shot = NewShot(caster, caster.Position, cast.Direction, cast.Skill.TargetRange, projectile.Speed, cast.Skill.TargetWidth);
        shots.Add(shot with { Cast = cast, Pierces = !projectile.CollisionType.Contains(StopsAtFighters) });
    }

    /// <summary>A hit without a flight, as a turret's.</summary>
    public void HitAtOnce(Fighter shooter, Gun gun, Fighter victim) =>
        AddHit(shooter, gun, victim, gun[E_GunParamID.Dam] * Room.Share(room.Brawl?.AtkDmgCoefficient));

    public void Clear()
    {
        shots.Clear();
        hits.Clear();
    }

    public void Step()
    {
        var flying = 0;
        var all = CollectionsMarshal.AsSpan(shots);
        foreach (ref var shot in all)
            if (shot.Shooter.Life != LifeState.Gone && Fly(ref shot))
                all[flying++] = shot;
        CollectionsMarshal.SetCount(shots, flying);

        foreach (var (shooter, gun, victim, damage) in hits)
        {
            var isCrit = room.Random.NextSingle() * 100 < shooter.Body[E_CharacterParmID.Crit] + gun[E_GunParamID.Crit];
            room.Combat.Shoot(shooter, gun, victim, isCrit ? damage * CritFactor : damage, isCrit);
        }
        hits.Clear();
    }

    private Shot NewShot(Fighter shooter, Vector2 origin, Vector2 direction, float range, float speed, float width) => new()
    {
        Shooter = shooter,
        Origin = origin,
        Direction = direction,
        Range = range,
        Length = room.Field.WallDistance(origin, direction, range),
        Speed = speed,
        HalfWidth = width / 2,
        RewindTicks = RewindTicksOf(shooter),
    };

    /// <summary>
    /// Lag compensation. A client extrapolates the others over the way down, so what counts is its shot's way up, and how far its models
    /// trail. Bots see the room itself.
    /// </summary>
    private static int RewindTicksOf(Fighter shooter) => shooter.Client is { } client
        ? Math.Min((ModelLagMs + client.RoundTripMs / 2) / RoomHost.TickMs, Fighter.MaxRewindTicks)
        : 0;

    /// <returns>False when its flight is over.</returns>
    private bool Fly(ref Shot shot)
    {
        var from = shot.Origin + shot.Direction * shot.Flown;
        var step = Math.Min(shot.Speed * Room.TickSeconds, shot.Length - shot.Flown);
        var isLastStep = step >= shot.Length - shot.Flown;
        var obstacle = room.Triggers.FirstInTheWay(from, shot.Direction, ref step);
        var victim = FirstVictim(shot, from, ref step);
        shot.Flown += step;
        if (victim == null && obstacle == null && !isLastStep)
            return true;

        // Just before the surface, so that a blast is on the near side of the wall.
        var end = shot.Origin + shot.Direction * Math.Max(shot.Flown - 0.05f, 0);
        if (shot.Cast is { } cast)
            room.Impacts.EndFlight(cast, end, victim, victim == null ? obstacle : null);
        else if (shot.Gun!.Model.BlastRadius > 0)
            Burst(shot, end, victim);
        else if (victim != null)
            AddHit(shot.Shooter, shot.Gun, victim, DamageAtEnd(shot));
        else if (obstacle != null)
            room.Triggers.Damage(obstacle, DamageAtEnd(shot), shot.Shooter);
        return false;
    }

    /// <summary>Shortens the step to the first enemy on it. A piercing shot strikes them all and goes on.</summary>
    private Fighter? FirstVictim(in Shot shot, Vector2 from, ref float step)
    {
        Fighter? first = null;
        foreach (var target in room.Fighters)
        {
            if (!target.IsAlive || target.Camp == shot.Shooter.Camp)
                continue;
            var center = target.PositionAgo(shot.RewindTicks);
            var radius = target.Radius + shot.HalfWidth + HitMargin + HitMarginPerMetre * center.DistanceTo(shot.Origin);
            var distance = Ground.RaycastCircle(from, shot.Direction, center, radius);

            // The widened circle may reach through a thin wall, but the body doesn't.
            if (distance > step || !room.Field.IsExposed(from + shot.Direction * distance, center))
                continue;
            if (shot.Pierces)
            {
                room.Impacts.StrikeOnce(shot.Cast!, target);
                continue;
            }
            first = target;
            step = distance;
        }
        return first;
    }

    private static float DamageAtEnd(in Shot shot) =>
        shot.Gun!.IsScoped ? shot.Damage : shot.Damage * Math.Min(1 + FalloffShare - shot.Flown / shot.Range, 1);

    private void Burst(in Shot shot, Vector2 center, Fighter? struck)
    {
        var model = shot.Gun!.Model;
        var damage = DamageAtEnd(shot);
        foreach (var target in room.Fighters)
        {
            if (!target.IsAlive || target.Camp == shot.Shooter.Camp)
                continue;
            var distance = target == struck ? 0 : Math.Max(center.DistanceTo(target.Position) - target.Radius, 0);
            if (target == struck || distance <= model.BlastRadius && room.Field.IsExposed(center, target.Position))
                AddHit(shot.Shooter, shot.Gun, target, damage * float.Lerp(1, model.BlastEdgeShare, distance / model.BlastRadius));
        }
        room.Triggers.DamageWithin(center, model.BlastRadius, damage, shot.Shooter);
    }

    /// <summary>Pellets that arrive together make one hit.</summary>
    private void AddHit(Fighter shooter, Gun gun, Fighter victim, float damage)
    {
        foreach (ref var hit in CollectionsMarshal.AsSpan(hits))
        {
            if (hit.Gun != gun || hit.Victim != victim)
                continue;
            hit.Damage += damage;
            return;
        }
        hits.Add(new(shooter, gun, victim, damage));
    }

    private record struct BulletHit(Fighter Shooter, Gun Gun, Fighter Victim, float Damage);

    private struct Shot
    {
        public Fighter Shooter;
        public Vector2 Origin;
        public Vector2 Direction;
        public float Range;

        /// <summary>The range, or less before a wall.</summary>
        public float Length;
        public float Flown;
        public float Speed;
        public float HalfWidth;
        public int RewindTicks;

        // A bullet has a gun, a skill's projectile a cast.
        public Gun? Gun;
        public float Damage;
        public Cast? Cast;
        public bool Pierces;
    }
}
