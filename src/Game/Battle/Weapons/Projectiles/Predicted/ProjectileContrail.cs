/*
 * Plays a gun shot whose outcome is settled at launch: Init casts once, and the planned end, the
 * passed hits and the start time drive all that follows. Advance calls Launch until the random
 * show delay is over, then Refresh, which places the visuals by elapsed time and reports passed
 * hits. When the flight time is up, EndFlight reports the remaining passes, strikes the planned
 * target and sets hitted. IsFinished still holds the object back while a shown contrail is
 * visible.
 */
using Vyr.Battle.Actors;
using Vyr.Rendering;

namespace Vyr.Battle.Weapons;

/// <summary>
/// A gun's shot: a hitscan at launch decides where it ends, then its tracer flies there on the level clock. The object stays at the muzzle.
/// </summary>
public sealed class ProjectileContrail : ProjectileGun
{
    private const float EndOvershoot = 0.01f;

    /// <summary>The visual that a thinned shot keeps.</summary>
    public E_LodShow lodShow;

    /// <summary>Seconds.</summary>
    public float LightFlashTime = 0.2f;

    private readonly List<RayHit> m_PassThroughHits = [];
    private ContrailFX? contrailFX;
    private BulletFlash? bulletFlash;
    private Light? hitLight;
    private float m_LightIntensity;
    private float initTimer, flyDuration, delayShowTime;
    private bool fullShow, showLight, isLaunched;

    public enum E_LodShow
    {
        LodShow_Invalid,
        Contrail_Based,
        Flash_Based,
    }

    private float Elapsed => Clock.LevelTime - initTimer;
    private ContrailFX? ShownContrail => fullShow || lodShow == E_LodShow.Contrail_Based ? contrailFX : null;
    /// <summary>
    /// LodShow_Invalid falls to the flash as well, so a thinned shot never shows both visuals.
    /// </summary>
    private BulletFlash? ShownFlash => fullShow || lodShow != E_LodShow.Contrail_Based ? bulletFlash : null;

    protected override void WhenCreated()
    {
        contrailFX = Object.GetInChildren<ContrailFX>(includeInactive: true);
        bulletFlash = Object.GetInChildren<BulletFlash>(includeInactive: true);
        hitLight = Object.GetInChildren<Light>(includeInactive: true);
        m_LightIntensity = hitLight?.Intensity ?? 0;
        stopLightFlashRoutine();
    }

    // Whatever a retired shot still shows would reappear with the pooled object's next launch.
    protected override void WhenDisabled() => Deinit();

    public override void Init(Agent? actor, Vector3 pos, Vector3 dir, ProjectileSettings projectileSettings, float flyTime, bool emitLight)
    {
        base.Init(actor, pos, dir, projectileSettings, flyTime, emitLight);
        // Cast from the shooter's body, or an enemy who stands closer than the muzzle would be missed.
        Predicate(Utils.NewY(Owner?.Position ?? pos, pos.Y), settings.attackRange, m_PassThroughHits);
        initTimer = Clock.LevelTime;
        // Needs the FlyDistance that Predicate has just set, which is shorter than attackRange
        // when something stops the shot.
        flyDuration = settings.FlightTime(FlyDistance);
        // The cap keeps at least half of the flight visible: a flight of 0.3 seconds allows a
        // delay of at most 0.1 to 0.15, however large spawnDelay is.
        delayShowTime = settings.spawnDelay > 0
            ? Math.Min(Rand.Cosmetic.Range(0, settings.spawnDelay), flyDuration / Rand.Cosmetic.Range(2f, 3f))
            : 0;
        showLight = emitLight && hitLight != null;
        fullShow = Owner?.Get<ComponentPlayerOwner>() != null || EffectThinning.Keeps();
        isLaunched = false;
        // Without a delay the tracer shows at once instead of a step later; otherwise Advance
        // keeps trying.
        Launch();
    }

    public override void Advance()
    {
        if (isLaunched)
            Refresh();
        else
            Launch();
    }

    /// <summary>
    /// A thinned shot without a contrail yields null here, which counts as not visible, so it
    /// finishes as soon as it has hit.
    /// </summary>
    public override bool IsFinished() => hitted && ShownContrail?.IsVisible() != true;

    public override void Deinit()
    {
        stopLightFlashRoutine();
        contrailFX.OrNull()?.Despawn();
        bulletFlash.OrNull()?.Despawn();
    }

    private void Launch()
    {
        if (delayShowTime > Elapsed)
            return;
        // A delayed tracer starts where the shot would be by now: at speed 200 and 0.05 seconds,
        // 10 units ahead of the muzzle. Its show time shrinks by the delay, so the arrival time
        // stays the same.
        var start = Position + Direction * (Elapsed * settings.speed);
        var showTime = flyDuration - delayShowTime;
        var isHostile = Owner is { LooksHostile: true };
        ShownContrail?.IsHostile = isHostile;
        ShownContrail?.Spawn(start, settings.attackRange, initTimer + delayShowTime, showTime);
        ShownFlash?.Spawn(start, showTime, isHostile);
        if (showLight)
            hitLight!.Intensity = m_LightIntensity;
        isLaunched = true;
    }

    private void Refresh()
    {
        if (hitted || Elapsed - delayShowTime >= LightFlashTime)
            stopLightFlashRoutine();
        if (hitted)
        {
            bulletFlash?.Despawn();
        }
        else if (Elapsed < flyDuration)
        {
            var distance = Elapsed * settings.speed;
            Show(Position + Direction * distance, distance, Elapsed, hasStruck: false);
            // At most one passed hit is taken each step; EndFlight drains those still listed.
            if (TakePassedHit(m_PassThroughHits, distance, out var hit))
                ReportPass(hit);
        }
        else
        {
            EndFlight();
        }
    }

    private void EndFlight()
    {
        Show(FlyTargetPoint, FlyDistance + EndOvershoot, flyDuration, hasStruck: HitTransofrm != null);
        hitted = true;
        // A fast shot arrives before each of these has had a step of its own.
        while (TakePassedHit(m_PassThroughHits, float.MaxValue, out var hit))
            ReportPass(hit);
        if (HitTransofrm is not { } struck)
        {
            // EndFlight runs only once, so a launchTime beyond the flight drops the end
            // performance. After TakeGun both are the time for the gun's full range, and a miss
            // passes this test.
            if (Elapsed >= settings.launchTime)
                CastAt(settings.projectileEndPerformance, FlyTargetPoint);
        }
        else if (Strike(struck) && SpawnHitEffects)
        {
            ShowPlannedImpact(struck);
        }
    }

    private void Show(Vector3 point, float distance, float elapsed, bool hasStruck)
    {
        ShownContrail?.UpdatePosition(point, distance, hasStruck);
        ShownFlash?.SetPosition(point, distance, elapsed);
    }

    private void ReportPass(RayHit hit)
    {
        spawnPassThroughEffect(hit);
        Notify(hit.Object);
    }

    private void stopLightFlashRoutine() => hitLight?.Intensity = 0;
}
