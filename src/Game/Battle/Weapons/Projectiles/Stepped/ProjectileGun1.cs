/*
 * Stepped shots that leave casting, moving and the end of flight to Step in the base class, and
 * add a mesh and a trail. The trail's length is chosen once, when Init calls the virtual
 * CalcTrailSpawnLength, which ProjectileRifle answers with a measuring cast.
 */
using Vyr.Battle.Actors;

namespace Vyr.Battle.Weapons;

/// <summary>A stepped shot with a growing mesh and a trail that has to fade before the shot is retired.</summary>
public class ProjectileGun1 : ProjectileGun
{
    private ProjectileTrail? bulletTrail;
    private bool useTrail;

    protected override void WhenCreated() => bulletTrail = Object.GetInChildren<ProjectileTrail>();

    public override void Init(Agent? actor, Vector3 pos, Vector3 dir, ProjectileSettings projectileSettings, float flyTime, bool emitLight)
    {
        base.Init(actor, pos, dir, projectileSettings, flyTime, emitLight);
        useTrail = bulletTrail != null && WantsTrail();
        // An override runs here before the rest of its own class's Init, so it can rely only on
        // what WhenCreated and the base Init have set.
        if (useTrail)
            bulletTrail!.Spawn(CalcTrailSpawnLength(pos, dir, settings.attackRange));
    }

    public override void Advance()
    {
        if (hitted)
            return;
        GrowMesh();
        Step();
    }

    public override bool IsFinished()
    {
        if (!useTrail)
            return hitted;
        // Both must be over, the trail and the flight: a trail that vanishes early is despawned,
        // but the shot stays until hitted is set.
        if (bulletTrail!.IsVisible())
            return false;
        bulletTrail.Despawn();
        return hitted;
    }

    public virtual float CalcTrailSpawnLength(Vector3 pos, Vector3 dir, float maxDistance) => 0;
}

/// <summary>Its trail points ahead, as far as the first obstacle, and a bullet line shows while it flies.</summary>
public sealed class ProjectileRifle : ProjectileGun1
{
    private BulletLine? bulletLine;

    protected override void WhenCreated()
    {
        base.WhenCreated();
        bulletLine = Object.GetInChildren<BulletLine>(includeInactive: true);
    }

    public override void Init(Agent? actor, Vector3 pos, Vector3 dir, ProjectileSettings projectileSettings, float flyTime, bool emitLight)
    {
        base.Init(actor, pos, dir, projectileSettings, flyTime, emitLight);
        bulletLine?.SetActive(true);
    }

    public override void Advance()
    {
        base.Advance();
        // Tested after the base call, because that step may just have ended the flight.
        if (hitted)
            bulletLine?.SetActive(false);
    }

    /// <summary>
    /// With realHit false nobody is notified and hitted stays unset. An obstacle at 12 gives -12; a
    /// clear path with a range of 50 gives -50.
    /// </summary>
    public override float CalcTrailSpawnLength(Vector3 pos, Vector3 dir, float maxDistance) =>
        -Raycast(pos, dir, maxDistance, out _, realHit: false);
}
