namespace Vyr;

public sealed partial class MyCoroutine
{
    private const int mFixedDeltaTime = 20;
    private const int mTimeScalePrecition = 100;
    private const int mPrecision = 1000;
    private const float mAllRPrecision = 1f / (mPrecision * mTimeScalePrecition);

    private static double mStartTime;

    /// <summary>In units of 10 microseconds, so that a step at any time scale is a whole number.</summary>
    private static long mFixedTime;

    /// <summary>True while the fixed clock steps its coroutines.</summary>
    public static bool isFixedModeInternal { get; private set; }

    public static int fixedDeltaTime => (int)((Clock.TimeScale + 0.0001f) * mTimeScalePrecition) * mFixedDeltaTime;
    public static float deltaTime => isFixedModeInternal ? FixedTimeToSecond(fixedDeltaTime) : Clock.FrameTime;
    public static float time => isFixedModeInternal ? mFixedTime * mAllRPrecision : (float)(Clock.PreciseGameTime - mStartTime);

    public static int SecondToFixedTime(float seconds) => (int)(seconds * mPrecision * mTimeScalePrecition);
    public static float FixedTimeToSecond(int units) => units * mAllRPrecision;

    protected override void WhenStarted()
    {
        mStartTime = Math.Truncate(Clock.PreciseGameTime * mPrecision) / mPrecision;
        mFixedTime = 0;
    }

    protected override void EachFrame()
    {
        if (Clock.TimeScale > 0 && Clock.TimeScale + 0.0001f < 0.01f)
            EngineLog.Warn("timeScale不得小于0.01f");
        var elapsed = (long)((Clock.PreciseGameTime - mStartTime) * mPrecision) * mTimeScalePrecition;
        var step = fixedDeltaTime;
        var run = true;
        while (step > 0 && mFixedTime + step <= elapsed)
        {
            mFixedTime += step;
            if (!run)
                continue;
            // A coroutine that changes the time scale is the last to run in this frame; only the clock catches up.
            run = StepRoutines(step);
            step = fixedDeltaTime;
        }
    }

    /// <summary>Advances the fixed clock and its coroutines by one step.</summary>
    public static void StepFixedOnce()
    {
        if (mCoroutionFixedMap.Count == 0)
            return;
        mFixedTime += fixedDeltaTime;
        StepRoutines(null);
    }

    /// <summary>False when a coroutine changed the step length.</summary>
    private static bool StepRoutines(int? step)
    {
        if (mCoroutionFixedMap.Count == 0)
            return true;
        isFixedModeInternal = true;
        try
        {
            foreach (var proxy in mCoroutionFixedMap.Values.ToArray())
            {
                proxy.StepFixed();
                if (step != null && step != fixedDeltaTime)
                    return false;
            }
            return true;
        }
        finally
        {
            isFixedModeInternal = false;
        }
    }
}
