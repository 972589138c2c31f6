/*
 * A grenade that moves in AfterFrame, where each new position is computed from the launch point
 * and the total flight time instead of being added up frame by frame. The path between the old and
 * new positions is searched for an impact. isArmed ties the parts together: Init sets it, Explode
 * and Deinit clear it, and once it is false the grenade stands still and counts as finished.
 */
using Vyr.Battle.Actors;

namespace Vyr.Battle.Weapons;

/// <summary>A ballistic grenade that explodes on its first impact, or when its fuse has burnt down.</summary>
public sealed class ProjectileGrenade : Projectile
{
    private const float FuseSeconds = 5;

    // Within this distance of the thrower it does not go off.
    private const float ArmingDistance = 1.5f;
    private const float SpinDegreesPerSecond = 343.7747f;

    public Vector3 explosionOffset;

    private float flightTime;
    private Vector3 flyVelocity, spawnPosition;
    private bool isArmed;

    public GrenadeData? bombInfo { get; private set; }

    public override void Init(Agent? actor, Vector3 pos, Vector3 dir, ProjectileSettings projectileSettings, float flyTime, bool emitLight)
    {
        base.Init(actor, pos, dir, projectileSettings, flyTime, emitLight);
        // Taken at launch, so a later change of the thrower's current bomb does not replace it;
        // null if the thrower is not an AgentHuman or lacks the data.
        bombInfo = (actor as AgentHuman)?.logicalData?.owner?.CurrentBombInfo;
        spawnPosition = pos;
        flyVelocity = Mathx.Normalize(dir) * settings.speed;
        flightTime = 0;
        isArmed = true;
    }

    public override bool IsFinished() => !isArmed;

    public override void Deinit() => isArmed = false;

    public void Explode()
    {
        isArmed = false;
        CastAt(settings.effectPerformance, Position);
        DamageManager.Instance?.HandleExplode(this);
    }

    protected override void AfterFrame()
    {
        if (!isArmed)
            return;
        flightTime += Clock.FrameTime;
        var next = MathLib.ComputeParabolaEnd(spawnPosition, flyVelocity, Physics.Gravity, flightTime);
        // Must come before Position changes, since the search starts from the old position.
        var impact = FindImpact(next);
        Position = impact ?? next;
        Object.Rotation *= Mathx.AngleAxis(SpinDegreesPerSecond * Clock.FrameTime, Vector3.One);
        if (impact != null || flightTime >= FuseSeconds)
            Explode();
    }

    private Vector3? FindImpact(Vector3 next)
    {
        // Measured in a straight line from the launch point at the start of the step: at 1.4 units
        // the whole step ignores impacts, though the fuse can still set the grenade off.
        if (Vector3.Distance(Position, spawnPosition) <= ArmingDistance)
            return null;
        foreach (var hit in ShotCast.AllAlongRay(Position, next - Position, Vector3.Distance(Position, next), rayCastMask))
            if (ShotCast.IsOpponentOrScenery<Agent>(hit.Object, Owner) && !BelongsToOwner(hit.Object))
                return hit.Point;
        return null;
    }

    /// <summary>
    /// Climbs the parents until it meets the owner's object or runs out; without an owner the
    /// answer is false.
    /// </summary>
    private bool BelongsToOwner(SceneObject? node) => node != null && (node == Owner?.Object || BelongsToOwner(node.Parent));
}
