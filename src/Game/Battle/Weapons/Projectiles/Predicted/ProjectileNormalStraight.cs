using Vyr.Battle.Actors;

namespace Vyr.Battle.Weapons;

/// <summary>A rocket or a skill's bolt: it flies straight to the end that was planned at launch, and casts its performance there.</summary>
public sealed class ProjectileNormalStraight : Projectile
{
    private readonly List<RayHit> m_PassThroughHits = [];
    private bool hitted;
    private float m_InitTimer, m_FlyDistance;

    public override void Init(Agent? actor, Vector3 pos, Vector3 dir, ProjectileSettings projectileSettings, float flyTime, bool emitLight)
    {
        base.Init(actor, pos, dir, projectileSettings, flyTime, emitLight);
        m_FlyDistance = 0;
        hitted = false;
        Predicate(pos, settings.launchDistance, m_PassThroughHits);
        m_InitTimer = Clock.LevelTime;
    }

    public override void Advance()
    {
        if (hitted)
            return;
        var elapsed = Clock.LevelTime - m_InitTimer;
        hitted = elapsed >= settings.FlightTime(HitDistance);
        // The last step ends at the hit, so that the explosion doesn't fall short by a step's length.
        var distance = hitted ? HitDistance : elapsed * settings.speed;
        Position += Direction * (distance - m_FlyDistance);
        m_FlyDistance = distance;
        while (TakePassedHit(m_PassThroughHits, distance, out var hit))
        {
            spawnPassThroughEffect(hit);
            // Offline battles have no server to report what a piercing skill has passed.
            Notify(hit.Object);
            if (!hitted)
                break;
        }
        if (hitted)
            Arrive();
    }

    public override bool IsFinished() => hitted;
}
