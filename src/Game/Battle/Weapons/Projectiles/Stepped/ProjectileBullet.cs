/*
 * Two bullets that move in steps and cast a ray over each step before taking it, so whatever lies
 * between two positions is still tested. Init resets the flight state, Advance moves and looks for
 * a hit until hitted is set, and IsFinished decides whether a trail keeps the bullet around after
 * that. Both classes share the filter IsTarget and the limit MaxFlightSeconds.
 */
using Vyr.Battle.Actors;

namespace Vyr.Battle.Weapons;

/// <summary>A stepped shot that stops at the first enemy or obstacle, and lives for a second at most.</summary>
public sealed class ProjectileBullet : ProjectileGun
{
    internal const float MaxFlightSeconds = 1;

    private MeshRenderer? bulletRenderer;
    private BeamTrail? beamTrail;
    private BulletFlash1? bulletSplash;
    private bool useTrail;
    private float elapseTime;

    protected override void WhenCreated()
    {
        rayCastMask = ~CollisionUtil.IgnoreRaycast;
        bulletRenderer = Get<MeshRenderer>();
        beamTrail = Object.GetInChildren<BeamTrail>();
        bulletSplash = Object.GetInChildren<BulletFlash1>();
    }

    public override void Init(Agent? actor, Vector3 pos, Vector3 dir, ProjectileSettings projectileSettings, float flyTime, bool emitLight)
    {
        base.Init(actor, pos, dir, projectileSettings, flyTime, emitLight);
        Object.LocalScale = Vector3.One;
        useTrail = beamTrail != null && WantsTrail();
        if (useTrail)
            beamTrail!.Spawn();
        bulletRenderer?.Enabled = true;
        bulletSplash?.Init();
        elapseTime = 0;
    }

    public override void Advance()
    {
        if (hitted)
            return;
        elapseTime += Clock.FrameTime;
        GrowMesh();
        var distance = settings.speed * Clock.FrameTime;
        // The hits lie in the scratch buffer of ShotCast, so code added to this loop must not call
        // AllAlongRay while hits are still to be read.
        foreach (var hit in ShotCast.AllAlongRay(Position, Direction, distance, rayCastMask))
        {
            if (!IsTarget(hit, Owner) || !ReportHit(hit))
                continue;
            // Shortens the step, so that position, trail, splash and range all count the real
            // travel: at speed 100 and a 0.02 s frame the step is 2, but a hit at 0.5 moves the
            // bullet by 0.5.
            distance = hit.Distance;
            hitted = true;
            bulletRenderer?.Enabled = false;
            break;
        }
        Position += Direction * distance;
        if (useTrail)
            beamTrail!.UpdateLength(distance);
        bulletSplash?.Flash(distance);
        flyDistance += distance;
        // Tested after the move, so with a range of 10 and steps of 4 the flight ends at 12.
        hitted |= flyDistance >= settings.attackRange;
    }

    public override bool IsFinished()
    {
        // With a trail its visibility decides, not hitted. elapseTime stops growing once hitted is
        // set, so waiting for the trail does not use up the time limit.
        var isOver = elapseTime > MaxFlightSeconds || (useTrail ? !beamTrail!.IsVisible() : hitted);
        // The query has a side effect: the poll that returns true also despawns the trail.
        if (isOver && useTrail)
            beamTrail!.Despawn();
        return isOver;
    }

    internal static bool IsTarget(in RayHit hit, Agent? shooter) =>
        ShotCast.IsOpponentOrScenery<Agent>(hit.Object, shooter) && ShotCast.StopsBullets(hit.Object);
}

/// <summary>A bullet without a range limit, with a particle splash and a world-space trail.</summary>
public sealed class ProjectileBullet1 : Projectile
{
    private Renderer? projectRenderer;
    private BeamTrail1? bulletTrail;
    private ParticleSystem? bulletSplash;
    private float elapseTime;
    private bool useTrail, hitted;

    protected override void WhenCreated()
    {
        rayCastMask = CollisionUtil.RaycastProjectile;
        projectRenderer = Get<Renderer>();
        bulletTrail = Object.GetInChildren<BeamTrail1>();
        bulletSplash = Object.GetInChildren<ParticleSystem>();
    }

    public override void Init(Agent? actor, Vector3 pos, Vector3 dir, ProjectileSettings projectileSettings, float flyTime, bool emitLight)
    {
        base.Init(actor, pos, dir, projectileSettings, flyTime, emitLight);
        Object.LocalScale = new(1, 1, 0);
        useTrail = bulletTrail != null && WantsTrail();
        if (useTrail)
            bulletTrail!.Init(pos);
        projectRenderer?.Enabled = true;
        bulletSplash?.Play();
        bulletSplash?.Emit(1);
        elapseTime = 0;
        hitted = false;
    }

    public override void Advance()
    {
        if (hitted)
            return;
        elapseTime += Clock.FrameTime;
        GrowMesh();
        var distance = settings.speed * Clock.FrameTime;
        var next = Position + Direction * distance;
        foreach (var hit in ShotCast.AllAlongRay(Position, Direction, distance, rayCastMask))
        {
            if (!ProjectileBullet.IsTarget(hit, Owner))
                continue;
            // ReportHit runs with the bullet already at the struck point. If it returns false,
            // next still holds the end of the full step, and the remaining hits are unaffected
            // because the ray was cast before the move.
            Position = hit.Point;
            if (!ReportHit(hit))
                continue;
            next = hit.Point;
            hitted = true;
            projectRenderer?.Enabled = false;
            bulletSplash?.Stop();
            break;
        }
        Position = next;
        if (useTrail)
            bulletTrail!.UpdatePos(next);
    }

    /// <summary>
    /// No distance is counted here, so a miss is bounded by time: at speed 100 the bullet gets just
    /// past 100 units, unless its trail vanishes earlier.
    /// </summary>
    public override bool IsFinished() => elapseTime > ProjectileBullet.MaxFlightSeconds || (useTrail ? !bulletTrail!.IsVisible() : hitted);
}
