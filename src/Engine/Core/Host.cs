using System.Diagnostics;

namespace Engine;

/// <summary>The phases of a frame that engine systems can attach to, in order.</summary>
public enum FramePhase
{
    /// <summary>Polls the devices. Press and release flags last for this frame.</summary>
    Input,
    /// <summary>Inside a physics step, after the components' own step calls.</summary>
    Bodies,
    /// <summary>Inside a physics step: trigger enter and exit events.</summary>
    Triggers,
    Animators,
    /// <summary>After all after-frame calls and before rendering: UI layout and audio.</summary>
    Prepare,
    Cameras,
    /// <summary>Debug text and windows, drawn on top.</summary>
    Overlay,
    /// <summary>Swaps the buffers.</summary>
    Present,
}

/// <summary>
/// The game loop. The caller of <see cref="Frame"/> supplies the time step: real time from the window, any step from a test.
/// </summary>
public static class Host
{
    private const int MaxStepsPerFrame = 5;

    private static readonly List<Action>[] Systems = [.. Enum.GetValues<FramePhase>().Select(_ => new List<Action>())];
    private static double pendingSteps;

    public static bool IsRunning { get; private set; }
    public static bool WantsToQuit { get; private set; }

    /// <summary>Whether the window is minimized.</summary>
    public static bool IsPaused { get; private set; }

    /// <summary>Whether the window has keyboard focus.</summary>
    public static bool HasFocus { get; private set; } = true;

    /// <summary>Increases with every <see cref="Start"/>, so that static caches can detect a restarted engine.</summary>
    public static int Generation { get; private set; }

    /// <summary>The time that each phase of the last frame took.</summary>
    public static FrameTimings Timings { get; } = new();

    /// <summary>Discards the previous world, if any, and attaches the engine's systems to an empty one.</summary>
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

    /// <summary>Adds an engine system. Systems of one phase run in the order in which they were attached.</summary>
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

        // Steps accumulate in unscaled time, so they keep running at time scale 0. The backlog of a long stall is dropped.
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
            try
            {
                systems[i]();
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, $"{phase} of frame {Clock.FrameNumber}");
            }
        }
    }

    /// <summary>The window calls this every frame; components are notified only of changes.</summary>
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

    /// <summary>Asks the loop to stop after the current frame.</summary>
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
            try
            {
                call(c);
            }
            catch (Exception error)
            {
                Lifecycle.Report(error, c);
            }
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

    /// <summary>The frame's CPU time without rendering.</summary>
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
