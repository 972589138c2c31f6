using Vyr.App;
using Vyr.Battle.Actors;
using Vyr.Rendering;

namespace Vyr.Battle.Weapons;

/// <summary>
/// A flying shot on a pooled object. The manager advances it every physics step; it plays effects and sends "OnProjectileHit" to what it
/// strikes.
/// </summary>
public abstract class Projectile : Component
{
    protected const int SolidLayers = ~(CollisionUtil.IgnoreRaycast | CollisionUtil.BulletPenetrate);

    protected readonly RaycastHits caster = new();

    /// <summary>For the kinds that cast with a mask of their own instead of the launch record's.</summary>
    protected int rayCastMask = SolidLayers;

    public ProjectileSettings settings { get; } = new();

    public Agent? Owner { get => field.OrNull(); set; }
    public Vector3 HitPoint { get; set; }
    public Vector3 HitNormal { get; set; }
    public float HitDistance { get; set; }

    /// <summary>What a predicted shot is going to strike.</summary>
    public SceneObject? HitTransofrm { get => field.OrNull(); set; }

    /// <summary>The planned flight of a predicted shot.</summary>
    public float FlyDistance { get; set; }

    public Vector3 FlyTargetPoint { get; set; }

    /// <summary>A receiver of the hit message sets it to let the projectile fly on.</summary>
    public bool IgnoreThisHit { get; set; }

    public bool SpawnHitEffects { get; set; }
    public bool ForceStop { get; set; }

    public float ShakeAmplitude => settings.shakeAmplitude;
    public float ShakeDuration => settings.shakeDuration;

    public virtual Vector3 Position { get => Object.Position; set => Object.Position = value; }
    public Vector3 Direction { get => Object.Forward; set => Object.Rotation = Mathx.LookRotation(value); }

    /// <summary>Starts a flight; it must reset whatever the last one left behind.</summary>
    public virtual void Init(Agent? actor, Vector3 pos, Vector3 dir, ProjectileSettings projectileSettings, float flyTime, bool emitLight)
    {
        Owner = actor;
        settings.Copy(projectileSettings);
        Position = pos;
        Direction = dir;
        IgnoreThisHit = false;
        SpawnHitEffects = true;
        ForceStop = false;
    }

    public virtual void PhysicalCast(Vector3 from, Vector3 dir, float hitDistance, int mask) =>
        ShotCast.Sweep(caster, from, dir, hitDistance, settings.projectileWidth, mask);

    public virtual void PhysicalCastAll(Vector3 from, Vector3 dir, float hitDistance) =>
        PhysicalCast(from, dir, hitDistance, Physics.AllLayers);

    /// <summary>Ends a flight early, when the manager is reset.</summary>
    public virtual void Deinit() { }

    /// <summary>One physics step.</summary>
    public virtual void Advance() { }

    public virtual bool IsFinished() => false;

    public void spawnPassThroughEffect(RayHit hit) => new ShotEffects(settings, Owner).ShowPass(hit.Object, hit.Point);

    internal void Notify(SceneObject struck) => struck.OrNull()?.Send("OnProjectileHit", this);

    /// <summary>Notifies the struck object; false when a receiver lets the shot through.</summary>
    protected bool Strike(SceneObject struck)
    {
        Notify(struck);
        var isIgnored = IgnoreThisHit;
        IgnoreThisHit = false;
        return !isIgnored;
    }

    /// <summary>The hit of a stepped shot, with its impact effect; false when the shot flies on.</summary>
    protected bool ReportHit(in RayHit hit)
    {
        HitPoint = hit.Point;
        HitDistance = hit.Distance;
        if (!Strike(hit.Object))
            return false;
        if (SpawnHitEffects)
            ShowHit(hit);
        return true;
    }

    protected void ShowHit(in RayHit hit) => BattleFXMgr.Instance?.RaycastHit(
        hit.Object, hit.Point, hit.Normal, ShakeAmplitude, ShakeDuration, settings.projectileType, settings.hitPerformance);

    protected void CastAt(int performanceId, Vector3 point) =>
        PrefabHelper.instance.CastPerformanceEffect(performanceId, point, Owner is { IsOwner: true });

    /// <summary>
    /// Plans the whole flight with one cast from <paramref name="origin"/>, and lists what the shot passes on the way, nearest first.
    /// </summary>
    protected void Predicate(Vector3 origin, float range, List<RayHit> passThroughHits)
    {
        PhysicalCastAll(origin, Direction, range);
        RayHit? stop = null;
        ProjectileManager.Instance?.ProjectileCollisionDetect(
            Owner, this, caster, settings.skillTargetCamp, settings.projectilePass, out stop, passThroughHits);
        HitTransofrm = stop?.Object;
        HitNormal = stop?.Normal ?? -Direction;
        HitDistance = FlyDistance = stop?.Distance ?? range;
        HitPoint = FlyTargetPoint = stop?.Point ?? Position + Direction * range;
    }

    /// <summary>Takes the nearest passed hit off the list once the shot has come that far.</summary>
    protected static bool TakePassedHit(List<RayHit> passThroughHits, float flown, out RayHit hit)
    {
        const float lead = 0.1f;
        var isReached = passThroughHits.Count > 0 && passThroughHits[0].Distance < flown + lead;
        hit = isReached ? passThroughHits[0] : default;
        if (isReached)
            passThroughHits.RemoveAt(0);
        return isReached;
    }

    /// <summary>The end of a skill's predicted shot: its performance here, and the hit on what it was going to strike.</summary>
    protected void Arrive()
    {
        CastAt(settings.effectPerformance, Position);
        if (HitTransofrm is not { } struck)
            return;
        Notify(struck);
        ShowPlannedImpact(struck);
    }

    protected void ShowPlannedImpact(SceneObject struck) => new ShotEffects(settings, Owner).ShowImpact(struck, HitPoint, HitNormal);

    /// <summary>On the lowest graphics quality half of the bullets go without a trail.</summary>
    protected static bool WantsTrail() => GameSettings.GraphicsQuality > E_GraphicsQuality.Simple || Rand.Value < 0.5f;

    /// <summary>A bullet's mesh grows to its length as it leaves the muzzle.</summary>
    protected void GrowMesh()
    {
        const float growthPerSecond = 8;
        Object.LocalScale = new(1, 1, Math.Min(1, Object.LocalScale.Z + growthPerSecond * Clock.FrameTime));
    }
}
