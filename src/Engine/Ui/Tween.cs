namespace Engine;

public enum TweenLoop { Once, Loop, PingPong }
public enum TweenEase { Linear, In, Out, InOut, OutBack, OutBounce }

/// <summary>Animates one value of its object between two ends. It is enabled only while it plays.</summary>
public abstract class Tween : Component
{
    /// <summary>The group of the tweens that widgets start for their own feedback.</summary>
    internal const int OwnGroup = -1;

    private readonly List<Action> once = [];
    private float factor, waited;
    private bool started;

    [Authored] public float Duration { get; set; } = 0.2f;
    [Authored] public float Delay { get; set; }
    [Authored] public TweenEase Ease { get; set; } = TweenEase.InOut;

    /// <summary>An easing curve over 0 to 1, which replaces <see cref="Ease"/>.</summary>
    [Authored] public Curve? Curve { get; set; }
    [Authored] public TweenLoop Loop { get; set; }

    /// <summary><see cref="PlayTween"/> plays the tweens of one group together.</summary>
    [Authored] public int Group { get; set; }

    /// <summary>On by default, so that the UI animates while the game is paused.</summary>
    [Authored] public bool IgnoresTimeScale { get; set; } = true;

    /// <summary>Raised on reaching either end; never by a looping tween.</summary>
    public Signal Finished { get; } = new();

    public bool IsForward { get; private set; } = true;

    /// <summary>The progress before easing, 0 to 1.</summary>
    public float Factor
    {
        get => factor;
        set
        {
            factor = Math.Clamp(value, 0, 1);
            Sample();
        }
    }

    /// <summary>Adds a one-shot callback for the next finish.</summary>
    public Tween Then(Action call)
    {
        once.Add(call);
        return this;
    }

    internal void Forget(Action call) => once.Remove(call);

    /// <summary>Replaces all finish callbacks with this one; null clears them.</summary>
    public void SetFinished(Action? call)
    {
        once.Clear();
        Finished.Clear();
        if (call != null)
            Finished.Add(call);
    }

    public void PlayForward() => Play(true);
    public void PlayReverse() => Play(false);

    public void Play(bool forward)
    {
        IsForward = forward;
        started = true;
        // Enabled even if it is at that end already, so that the finish callbacks still run.
        Enabled = true;
        Sample();
    }

    public void PlayToggle() => Play(factor < 0.5f || !IsForward && factor < 1);

    /// <summary>Rewinds to the start of the current direction, including the delay.</summary>
    public void ResetToBeginning()
    {
        factor = IsForward ? 0 : 1;
        waited = 0;
        started = false;
        Sample();
    }

    /// <summary>Plays forward from the start.</summary>
    public void Restart()
    {
        IsForward = true;
        ResetToBeginning();
        PlayForward();
    }

    protected abstract void Apply(float fraction);

    private void Sample() => Apply(Curve?.Evaluate(factor) ?? Eased(factor, Ease));

    protected internal override void EachFrame()
    {
        var seconds = IgnoresTimeScale ? Clock.RealFrameTime : Clock.FrameTime;
        // Show the start value, even if a delay follows.
        if (!started)
        {
            started = true;
            Sample();
        }
        if (waited < Delay)
        {
            waited += seconds;
            if (waited < Delay)
                return;
            seconds = waited - Delay;
        }
        var step = Duration > 0 ? seconds / Duration : 1;
        factor += IsForward ? step : -step;
        if (factor is > 0 and < 1)
        {
            Sample();
            return;
        }
        switch (Loop)
        {
            case TweenLoop.Loop:
                factor -= MathF.Floor(factor);
                Sample();
                return;
            case TweenLoop.PingPong:
                factor = factor >= 1 ? 2 - Math.Min(factor, 2) : -Math.Max(factor, -1);
                IsForward = !IsForward;
                Sample();
                return;
        }
        factor = Math.Clamp(factor, 0, 1);
        Sample();
        Finish();
    }

    private void Finish()
    {
        waited = 0;
        // Disable before notifying: a listener may restart the tween.
        Enabled = false;
        var calls = once.ToArray();
        once.Clear();
        foreach (var call in calls)
        {
            try
            {
                call();
            }
            catch (Exception error)
            {
                Lifecycle.Report(error, this);
            }
        }
        Finished.Raise();
    }

    public static float Eased(float t, TweenEase ease)
    {
        switch (ease)
        {
            case TweenEase.In: return 1 - MathF.Cos(t * MathF.PI / 2);
            case TweenEase.Out: return MathF.Sin(t * MathF.PI / 2);
            case TweenEase.InOut: return (1 - MathF.Cos(t * MathF.PI)) / 2;
            case TweenEase.OutBack:
                var back = t - 1;
                return 1 + back * back * (2.70158f * back + 1.70158f);
            case TweenEase.OutBounce:
                const float n = 7.5625f;
                return t < 1 / 2.75f ? n * t * t
                    : t < 2 / 2.75f ? n * (t -= 1.5f / 2.75f) * t + 0.75f
                    : t < 2.5f / 2.75f ? n * (t -= 2.25f / 2.75f) * t + 0.9375f
                    : n * (t -= 2.625f / 2.75f) * t + 0.984375f;
            default: return t;
        }
    }

    /// <summary>Gets or adds the object's tween of a type and group, and restarts it.</summary>
    protected static T Begin<T>(SceneObject o, float seconds, int group) where T : Tween, new()
    {
        T? tween = null;
        foreach (var c in o.Components)
        {
            if (c is T candidate && candidate.Group == group && !candidate.IsDying)
                tween = candidate;
        }
        if (tween == null)
        {
            tween = o.Add<T>();
            tween.Group = group;
        }
        tween.Duration = seconds;
        tween.Delay = 0;
        tween.Loop = TweenLoop.Once;
        tween.IsForward = true;
        tween.factor = 0;
        tween.waited = 0;
        tween.started = true;
        tween.once.Clear();
        tween.Enabled = true;
        return tween;
    }
}
