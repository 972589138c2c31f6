using System.Diagnostics;

namespace Engine;

/// <summary>The places in a frame where engine systems do their work, in the order in which they come.</summary>
public enum FramePhase
{
    /// <summary>Reads the devices; what went down or up is so for this frame.</summary>
    Input,
    /// <summary>Inside a physics step, after the components' own step calls.</summary>
    Bodies,
    /// <summary>Inside a physics step: enter and exit.</summary>
    Triggers,
    Animators,
    /// <summary>After all after-frame calls, before anything is drawn: layouts, particles, sound.</summary>
    Prepare,
    Cameras,
    /// <summary>Text and windows of developers, over everything.</summary>
    Overlay,
    /// <summary>Hands the finished picture over.</summary>
    Present,
}

/// <summary>
/// Runs the game frame by frame. Whoever calls <see cref="Frame"/> owns time: the window's loop gives real time, a test what it likes.
/// </summary>
public static class Host
{
    private const int MaxStepsPerFrame = 5;

    private static readonly List<Action>[] Systems = [.. Enum.GetValues<FramePhase>().Select(_ => new List<Action>())];
    private static double pendingSteps;

    public static bool IsRunning { get; private set; }
    public static bool WantsToQuit { get; private set; }

    /// <summary>Whether nobody sees the game now: its window is put away.</summary>
    public static bool IsPaused { get; private set; }

    /// <summary>Whether the player's keys go to the game.</summary>
    public static bool HasFocus { get; private set; } = true;

    /// <summary>Counts the worlds: whoever remembers something of one can tell that another has begun.</summary>
    public static int Generation { get; private set; }

    /// <summary>What each part of the last frame took.</summary>
    public static FrameTimings Timings { get; } = new();

    /// <summary>An empty world. Engine systems attach themselves here; the previous world is gone.</summary>
    [NotForScripts]
    public static void Start()
    {
        Stop();
        MainThread.Claim();
        AssetKind.AddBuiltIn();
        GameWindow.Attach();
        Input.Attach();
        UiLayout.Attach();
        UiCamera.Attach();
        Animator.AttachAll();
        Physics.Attach();
        Voices.Attach();
        Generation++;
        RenderWorld.Start();
        IsRunning = true;
    }

    [NotForScripts]
    public static void Stop()
    {
        Scene.Reset();
        RoutineRunner.Reset();
        DelayedCalls.Reset();
        Destruction.Reset();
        Lifecycle.Reset();
        HookLists.Reset();
        Physics.Reset();
        Assets.Reset();
        Clock.Reset();
        foreach (var systems in Systems)
            systems.Clear();
        pendingSteps = 0;
        IsRunning = WantsToQuit = IsPaused = false;
        HasFocus = true;
    }

    /// <summary>Adds an engine system; within a phase they run in the order of adding.</summary>
    [NotForScripts]
    public static void Attach(FramePhase phase, Action run) => Systems[(int)phase].Add(run);

    [NotForScripts]
    public static void Frame(double seconds)
    {
        Timings.Begin();
        Clock.BeginFrame(seconds);
        Run(FramePhase.Input);
        MainThread.Run();
        Lifecycle.StartAll();
        Timings.Mark(FramePart.Input);

        // Steps fall due in real time, so that they go on when the game is frozen; what a stall owes is dropped.
        pendingSteps = Math.Min(pendingSteps + seconds / Clock.StepLength, MaxStepsPerFrame + 0.999);
        while (pendingSteps >= 1)
        {
            pendingSteps--;
            Step();
        }
        Timings.Mark(FramePart.Physics);

        HookLists.Frames.Run();
        Timings.Mark(FramePart.Updates);
        DelayedCalls.Run();
        RoutineRunner.Run(Routine.Phase.Frame);
        Timings.Mark(FramePart.Routines);
        Run(FramePhase.Animators);
        Timings.Mark(FramePart.Animators);
        HookLists.AfterFrames.Run();
        Timings.Mark(FramePart.AfterUpdates);
        Run(FramePhase.Prepare);
        Timings.Mark(FramePart.Prepare);
        Run(FramePhase.Cameras);
        Run(FramePhase.Overlay);
        Run(FramePhase.Present);
        Timings.Mark(FramePart.Drawing);
        RoutineRunner.Run(Routine.Phase.EndOfFrame);
        Destruction.Run();
        Timings.Mark(FramePart.End);
    }

    private static void Step()
    {
        using var scope = Clock.BeginStep();
        HookLists.Steps.Run();
        RoutineRunner.Run(Routine.Phase.Step);
        Run(FramePhase.Bodies);
        Run(FramePhase.Triggers);
    }

    private static void Run(FramePhase phase)
    {
        var systems = Systems[(int)phase];
        for (var i = 0; i < systems.Count; i++)
        {
            try { systems[i](); }
            catch (Exception error) { EngineLog.Exception(error, $"{phase} of frame {Clock.FrameNumber}"); }
        }
    }

    /// <summary>The window reports every frame; components hear of the changes.</summary>
    [NotForScripts]
    public static void SetPaused(bool paused)
    {
        if (IsPaused == paused)
            return;
        IsPaused = paused;
        Notify(paused ? static c => c.WhenPaused(true) : static c => c.WhenPaused(false));
    }

    [NotForScripts]
    public static void SetFocused(bool focused)
    {
        if (HasFocus == focused)
            return;
        HasFocus = focused;
        Notify(focused ? static c => c.WhenFocused(true) : static c => c.WhenFocused(false));
    }

    /// <summary>Whoever runs the frames stops after the present one.</summary>
    public static void Quit()
    {
        if (WantsToQuit)
            return;
        WantsToQuit = true;
        Notify(c => c.WhenQuitting());
    }

    private static void Notify(Action<Component> call)
    {
        foreach (var c in Scene.All<Component>(includeInactive: true))
        {
            if (!c.Kind.HasApplicationHooks || !c.IsCreated)
                continue;
            try { call(c); }
            catch (Exception error) { Lifecycle.Report(error, c); }
        }
    }
}

/// <summary>The parts of a frame that are timed.</summary>
public enum FramePart { Input, Physics, Updates, Routines, Animators, AfterUpdates, Prepare, Drawing, End }

public sealed class FrameTimings
{
    private readonly long[] ticks = new long[Enum.GetValues<FramePart>().Length];
    private long last;

    public double Milliseconds(FramePart part) => ticks[(int)part] * 1000.0 / Stopwatch.Frequency;

    /// <summary>Everything but drawing.</summary>
    public double GameMilliseconds
    {
        get
        {
            double sum = 0;
            for (var part = FramePart.Input; part <= FramePart.End; part++)
                sum += part == FramePart.Drawing ? 0 : Milliseconds(part);
            return sum;
        }
    }

    internal void Begin() => last = Stopwatch.GetTimestamp();

    internal void Mark(FramePart part)
    {
        var now = Stopwatch.GetTimestamp();
        ticks[(int)part] = now - last;
        last = now;
    }
}
