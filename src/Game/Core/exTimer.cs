// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr;

/// <summary>Counts down while its owner ticks it once a frame. The first tick after the start doesn't count.</summary>
public abstract class exCountdown
{
    private bool started, firstFrame;
    private float frames, counter;

    public event Action? onTimesUp;
    public event Action? onStop;

    /// <summary>What one tick counts for.</summary>
    protected abstract float Amount { get; }

    protected void Begin(float amount)
    {
        started = true;
        firstFrame = false;
        frames = amount;
        counter = 0;
    }

    public bool TimesUp() => counter >= frames;

    public void Stop()
    {
        started = false;
        onStop?.Invoke();
    }

    public void Tick()
    {
        if (!started)
            return;
        if (!firstFrame)
        {
            firstFrame = true;
            return;
        }
        counter += Amount;
        if (!TimesUp())
            return;
        onTimesUp?.Invoke();
        Stop();
    }
}

/// <summary>In seconds.</summary>
public sealed class exTimer : exCountdown
{
    protected override float Amount => Clock.FrameTime;

    public void Start(float amount) => Begin(amount);
}

/// <summary>In frames.</summary>
public sealed class exFrameTimer : exCountdown
{
    protected override float Amount => 1;

    public void Start(int amount) => Begin(amount);
}
