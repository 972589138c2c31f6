using Vyr.Battle.Actors;

namespace Vyr.Battle.Weapons;

/// <summary>A shot that casts ahead in every step. It flies through all fighters, notifying enemies, and stops at scenery.</summary>
public class ProjectileGun : Projectile
{
    protected float flyDistance;

    /// <summary>The flight has ended.</summary>
    protected bool hitted;

    public override void Init(Agent? actor, Vector3 pos, Vector3 dir, ProjectileSettings projectileSettings, float flyTime, bool emitLight)
    {
        base.Init(actor, pos, dir, projectileSettings, flyTime, emitLight);
        flyDistance = 0;
        hitted = false;
    }

    /// <summary>
    /// Returns the distance to the first obstacle, at most <paramref name="maxDistance"/>. Without a real hit it only measures.
    /// </summary>
    public float Raycast(Vector3 from, Vector3 dir, float maxDistance, out Vector3 hitPoint, bool realHit)
    {
        PhysicalCast(from, dir, maxDistance, settings.colliderMask);
        for (var i = 0; i < caster.Count; i++)
        {
            var hit = caster[i];
            if (hit.Object.GetInParents<AgentHuman>() is { } fighter)
            {
                if (realHit && fighter.IsAlive && fighter.IsEnemy(Owner))
                    Notify(fighter.Object);
                continue;
            }
            if (hit.IsTrigger || !ShotCast.StopsBullets(hit.Object) || (realHit && !ReportHit(hit)))
                continue;
            hitted |= realHit;
            hitPoint = HitPoint = hit.Point;
            return HitDistance = hit.Distance;
        }
        hitPoint = from + dir * maxDistance;
        return maxDistance;
    }

    protected void Step()
    {
        flyDistance += Raycast(Position, Direction, settings.speed * Clock.FrameTime, out var reached, realHit: true);
        Position = reached;
        hitted |= flyDistance >= settings.attackRange || settings.speed <= 0;
    }
}

/// <summary>A stepped shot with a plain streak behind it.</summary>
public class ProjectileCheap : ProjectileGun
{
    /// <summary>Seconds that it lingers after its flight.</summary>
    public float hitResidual = -1;

    protected BulletTrail? bulletTrail;

    private float finishTicker;

    protected override void WhenCreated() => bulletTrail = Object.GetInChildren<BulletTrail>(includeInactive: true);

    public override void Init(Agent? actor, Vector3 pos, Vector3 dir, ProjectileSettings projectileSettings, float flyTime, bool emitLight)
    {
        base.Init(actor, pos, dir, projectileSettings, flyTime, emitLight);
        bulletTrail?.Init(pos, settings);
        finishTicker = hitResidual;
    }

    public override void Advance()
    {
        if (hitted)
        {
            finishTicker -= Clock.FrameTime;
            return;
        }
        Step();
        bulletTrail?.UpdateLength(Position, flyDistance);
    }

    public override bool IsFinished() => hitted && finishTicker < 0;
}

/// <summary>Its streak stays anchored at the shooter's muzzle.</summary>
public sealed class ProjectileSniper : ProjectileCheap
{
    protected override void AfterFrame()
    {
        if ((Owner as AgentHuman)?.WeaponComponent?.GetCurrentGun() is { } gun)
            bulletTrail?.UpdatePositions(gun.ShootPos, Position);
    }
}
