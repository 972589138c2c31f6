using Vyr.Battle.Actors;

namespace Vyr.Battle.Weapons;

/// <summary>A projectile that the steering components of its object fly; it explodes when their proximity trigger fires.</summary>
public abstract class GuidedProjectile : Projectile
{
    // A missile may circle its destination for ever.
    private const float MaxFlightSeconds = 10;
    private const float TriggerDistance = 1;

    protected MissileController motor = null!;
    protected DummyNavGuidance nav = null!;

    private OnDistanceToTarget? proximity;
    private bool m_IsFinished;
    private float flightTime;

    public override void Init(Agent? actor, Vector3 pos, Vector3 dir, ProjectileSettings projectileSettings, float flyTime, bool emitLight)
    {
        base.Init(actor, pos, dir, projectileSettings, flyTime, emitLight);
        m_IsFinished = false;
        flightTime = 0;

        motor = Object.GetOrAdd<MissileController>();
        motor.Reset();
        motor.MaxRotation = 100;
        motor.Force = 10;
        motor.MaxMoveSpeed = settings.speed;

        nav = Object.GetOrAdd<DummyNavGuidance>();
        nav.Reset();
        nav.AccelerationForce = 30;
        nav.DestPos = Utils.NewY(pos + Mathx.Normalize(dir) * settings.launchDistance, 0);

        if (!proximity.IsAlive())
        {
            proximity = Object.GetOrAdd<OnDistanceToTarget>();
            proximity.Fired += onTrigger;
        }
        proximity.Distance = TriggerDistance;
        proximity.DestPos = nav.DestPos;
    }

    public override void Advance()
    {
        flightTime += Clock.FrameTime;
        if (flightTime >= MaxFlightSeconds)
            onTrigger(this, EventArgs.Empty);
    }

    public override bool IsFinished() => m_IsFinished;

    /// <summary>The trigger fires every frame until the manager's next step retires the projectile; only the first time counts.</summary>
    public void onTrigger(object? sender, EventArgs e)
    {
        if (m_IsFinished)
            return;
        m_IsFinished = true;
        CastAt(settings.effectPerformance, Position);
    }
}

/// <summary>Is kicked up and sideways at launch, then homes on its destination on the ground.</summary>
public sealed class ProjectileMissile : GuidedProjectile
{
    private const float UnguidedSeconds = 0.5f;

    public override void Init(Agent? actor, Vector3 pos, Vector3 dir, ProjectileSettings projectileSettings, float flyTime, bool emitLight)
    {
        base.Init(actor, pos, dir, projectileSettings, flyTime, emitLight);
        nav.Delay = UnguidedSeconds;
        nav.MaxSpeed = 20;
        // The kick comes when the component starts, so one left over from a short flight would give none.
        SceneObject.DestroyNow(Get<Disperse>());
        var kick = Object.Add<Disperse>();
        kick.Delay = UnguidedSeconds;
        kick.Duration = 0;
        kick.RotationSpeed = 10;
        kick.ConsiderController = false;
    }
}

/// <summary>Homes on the first target of its skill from the start.</summary>
public sealed class ProjectileTargetTracer : GuidedProjectile
{
    public override void Init(Agent? actor, Vector3 pos, Vector3 dir, ProjectileSettings projectileSettings, float flyTime, bool emitLight)
    {
        base.Init(actor, pos, dir, projectileSettings, flyTime, emitLight);
        nav.Delay = 0;
        nav.MaxSpeed = 30;
        if (settings.targets is [var first, ..])
            motor.Target = first.model.OrNull()?.Get<Agent>()?.Object;
    }
}
