using Vyr.Battle.Flow;

namespace Vyr.Rendering;

/// <summary>
/// Plays a pooled particle effect and returns it to its pool: after its return time, or else when its particles are done.
/// </summary>
public class PoolableParticleRecycle : EccentricLODFilter
{
    /// <summary>Set by the caller that starts the effect. With an empty path it never returns to a pool.</summary>
    [NotAuthored] public string path = "";

    /// <summary>False holds <see cref="OriginRotation"/> while the parent turns.</summary>
    public bool isFollowParentRot;

    [NotAuthored] public Quaternion OriginRotation = Quaternion.Identity;

    public bool isAutoRecyle = true;

    protected ParticleSystem[] emitters = [];

    private float returnTime_;
    private bool isDestroyed_;

    // A deadline in game time, not a routine: hits start many effects a second, and routines allocate.
    private double? returnAt;

    // Real time of StartToPlay; null until the effect is started in its present use.
    private double? startTime;
    private bool isBehind;

    /// <summary>Seconds from being switched on until the effect returns, whatever its particles do; 0 leaves it to them.</summary>
    public virtual float ReturnTime
    {
        get => returnTime_;
        set
        {
            if (returnTime_ == value)
                return;
            returnTime_ = value;
            StartTimer();
        }
    }

    /// <summary>Tells the present use from earlier ones; see <see cref="PlayingEffect"/>.</summary>
    internal int FinishedUses { get; private set; }

    protected override void WhenCreated()
    {
        base.WhenCreated();
        emitters = [.. Object.GetAllInChildren<ParticleSystem>()];
        OriginRotation = Object.Rotation;
    }

    protected override void WhenEnabled()
    {
        StartTimer();
        isDestroyed_ = false;
        // The emitters below restart when they are enabled, which is after this call; so catching up waits for the frame update.
        isBehind = startTime != null;
    }

    protected override void WhenDestroyed()
    {
        base.WhenDestroyed();
        emitters = [];
    }

    protected override void EachFrame()
    {
        if (isBehind && startTime is { } started)
            Simulate((float)(Clock.PreciseRealTime - started));
        isBehind = false;
        var isOver = returnAt is { } deadline ? Clock.PreciseGameTime >= deadline : isAutoRecyle && Emitters.AreDone(emitters);
        if (isOver && !isDestroyed_)
            DestroyOrReturnPool();
    }

    protected override void AfterFrame()
    {
        if (Object.Parent != null && !isFollowParentRot)
            Object.Rotation = OriginRotation;
    }

    public virtual bool StartToPlay()
    {
        startTime = Clock.PreciseRealTime;
        isBehind = false;
        Emitters.Play(emitters);
        return true;
    }

    public virtual void DestroyOrReturnPool()
    {
        Emitters.Stop(emitters);
        Object.SetParent(null, keepWorld: false);
        Utils.ResetTransformation(Object);
        var wasReturned = isDestroyed_;
        EndUse();
        if (!wasReturned && path.Length > 0)
            BattleDataMgr.instance?.cache?.ReturnWithPath(path, Object);
    }

    /// <summary>Shows the one-shot emitters as they look <paramref name="t"/> seconds after their start.</summary>
    public void Simulate(float t)
    {
        if (emitters.Length == 0)
            emitters = [.. Object.GetAllInChildren<ParticleSystem>(includeInactive: true)];
        foreach (var emitter in emitters)
            if (emitter.IsAlive() && emitter is { IsLooping: false, Object.ActiveInTree: true })
                emitter.Time = t;
    }

    /// <summary>Forgets the timing of this use, for an effect that goes back to its pool.</summary>
    internal void EndUse()
    {
        returnTime_ = 0;
        returnAt = null;
        startTime = null;
        isDestroyed_ = true;
        FinishedUses++;
    }

    private void StartTimer()
    {
        if (ReturnTime > 0)
            returnAt = Clock.PreciseGameTime + ReturnTime;
    }
}
