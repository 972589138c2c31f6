using System.Diagnostics;

namespace Engine;

/// <summary>The game's clocks, in seconds. Only the host advances them, once per frame, so tests control time.</summary>
public static class Clock
{
    public const float StepLength = 0.02f;

    private static double game, real, levelStart, smoothed;
    private static double frame;
    private static float scale = 1;

    /// <summary>Scaled time since the last frame; inside a physics step, the length of that step.</summary>
    public static float FrameTime => (float)frame;

    /// <summary>Unscaled time since the last frame.</summary>
    public static float RealFrameTime { get; private set; }

    /// <summary>A moving average of <see cref="FrameTime"/>.</summary>
    public static float SmoothFrameTime => (float)smoothed;

    /// <summary>Scaled time since the host started.</summary>
    public static float GameTime => (float)game;
    public static double PreciseGameTime => game;

    /// <summary>Scaled time since the last scene load.</summary>
    public static float LevelTime => (float)(game - levelStart);

    /// <summary>Unscaled time since the host started.</summary>
    public static float RealTime => (float)real;
    public static double PreciseRealTime => real;

    public static int FrameNumber { get; private set; }
    public static bool InStep { get; private set; }

    /// <summary>0 (paused) to 10.</summary>
    public static float TimeScale
    {
        get => scale;
        set => scale = Math.Clamp(value, 0, 10);
    }

    internal static void Reset()
    {
        game = real = levelStart = smoothed = frame = 0;
        scale = 1;
        RealFrameTime = 0;
        FrameNumber = 0;
        InStep = false;
    }

    internal static void BeginFrame(double seconds)
    {
        FrameNumber++;
        RealFrameTime = (float)seconds;
        real += seconds;
        frame = seconds * scale;
        game += frame;
        smoothed = FrameNumber == 1 ? frame : smoothed + (frame - smoothed) * 0.2;
    }

    /// <summary>Whether a game time has been reached. The epsilon absorbs float rounding: 0.1f is slightly more than 0.1.</summary>
    internal static bool IsDue(double moment) => game >= moment - 1e-6;

    internal static void StartLevel() => levelStart = game;

    /// <summary>Until the scope ends, frame time is the length of a physics step.</summary>
    internal static StepScope BeginStep()
    {
        var scope = new StepScope(frame);
        frame = StepLength * scale;
        InStep = true;
        return scope;
    }

    internal readonly ref struct StepScope(double frame)
    {
        private readonly double outer = frame;

        public void Dispose()
        {
            Debug.Assert(InStep);
            Clock.frame = outer;
            InStep = false;
        }
    }
}
