using System.Collections;

namespace Engine;

/// <summary>An asynchronous operation that a routine can yield, such as a download.</summary>
public interface IOperation
{
    bool IsDone { get; }
}

/// <summary>Waits in game time.</summary>
public sealed class WaitSeconds(float seconds)
{
    public float Seconds { get; } = seconds;
}

/// <summary>Waits until this frame has been rendered.</summary>
public sealed class WaitEndOfFrame
{
    public static readonly WaitEndOfFrame Instance = new();
}

/// <summary>Waits for the next physics step.</summary>
public sealed class WaitStep
{
    public static readonly WaitStep Instance = new();
}

/// <summary>
/// A coroutine. It may yield null or any plain value (one frame), a wait, an <see cref="IOperation"/>, another routine, or a nested
/// iterator.
/// </summary>
public sealed class Routine : IOperation
{
    internal enum Phase { Frame, EndOfFrame, Step }

    private readonly Stack<IEnumerator> bodies = new(2);
    private readonly string owner;
    private object? wait;
    private double due;
    private int frame;
    private bool running, stopping, begun;

    internal Routine(IEnumerator body, string? name, string owner)
    {
        bodies.Push(body);
        Name = name;
        this.owner = owner;
    }

    /// <summary>Creates a routine that only calls to <see cref="Advance"/> drive. Its waits still apply.</summary>
    public static Routine CreateManual(IEnumerator body) => new(body, null, "Routine by hand");

    public string? Name { get; }
    public bool IsDone { get; private set; }

    /// <summary>The exception that ended it, if one did.</summary>
    public Exception? Error { get; private set; }

    internal Phase WaitsFor => wait switch { WaitEndOfFrame => Phase.EndOfFrame, WaitStep => Phase.Step, _ => Phase.Frame };

    /// <summary>Resumes the routine if its wait is over. False once the routine is done.</summary>
    public bool Advance()
    {
        if (IsDone || running)
            return !IsDone;
        running = true;
        try
        {
            if (begun && !WaitIsOver())
                return true;
            begun = true;
            while (!stopping)
            {
                var body = bodies.Peek();
                if (!body.MoveNext())
                {
                    (body as IDisposable)?.Dispose();
                    bodies.Pop();
                    if (bodies.Count == 0)
                        break;
                    continue;
                }
                if (stopping)
                    break;
                if (body.Current is IEnumerator inner)
                {
                    bodies.Push(inner);
                    continue;
                }
                Await(body.Current);
                if (body.Current is IOperation { IsDone: true })
                    continue;
                return true;
            }
        }
        catch (Exception error)
        {
            Error = error;
            EngineLog.Exception(error, owner);
        }
        finally
        {
            running = false;
        }
        Finish();
        return false;
    }

    /// <summary>Ends the routine and runs the finally blocks of all its iterators. Does nothing if it is done.</summary>
    public void Stop()
    {
        if (IsDone)
            return;
        if (running)
            stopping = true; // Called from the routine itself, which runs on to its next yield.
        else
            Finish();
    }

    private void Await(object? what)
    {
        wait = what;
        frame = Clock.FrameNumber;
        if (what is WaitSeconds seconds)
            due = Clock.PreciseGameTime + seconds.Seconds;
    }

    private bool WaitIsOver() => wait switch
    {
        WaitSeconds => Clock.IsDue(due) && Clock.FrameNumber != frame,
        IOperation operation => operation.IsDone,
        WaitEndOfFrame or WaitStep => true,
        _ => Clock.FrameNumber != frame,
    };

    private void Finish()
    {
        IsDone = true;
        while (bodies.TryPop(out var body))
        {
            try
            {
                (body as IDisposable)?.Dispose();
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, owner);
            }
        }
    }
}

/// <summary>The live routines of one component.</summary>
internal sealed class RoutineList
{
    private readonly List<Routine> routines = [];

    public void Add(Routine routine)
    {
        routines.RemoveAll(static r => r.IsDone);
        routines.Add(routine);
    }

    /// <summary>Stops the routines of a name, or with null all of them.</summary>
    public void Stop(string? name)
    {
        for (var i = routines.Count - 1; i >= 0; i--)
        {
            if (i < routines.Count && (name == null || routines[i].Name == name))
                routines[i].Stop();
        }
    }
}

internal static class RoutineRunner
{
    private static readonly List<Routine> Live = [], Snapshot = [];

    public static Routine Start(Component owner, IEnumerator body, string? name)
    {
        var routine = new Routine(body, name, $"Routine of {owner.GetType().Name} on '{owner.Object.Path}'");
        if (owner.IsDestroyed || !owner.Object.ActiveInTree)
        {
            EngineLog.Warn($"'{owner.Object.Path}' is inactive and can't start a routine");
            routine.Stop();
            return routine;
        }
        (owner.Routines ??= new()).Add(routine);
        if (routine.Advance())
            Live.Add(routine);
        return routine;
    }

    /// <summary>Resumes the routines that wait for this phase. One that starts meanwhile has already run to its first yield.</summary>
    public static void Run(Routine.Phase phase)
    {
        Snapshot.AddRange(Live);
        foreach (var routine in Snapshot)
        {
            if (!routine.IsDone && routine.WaitsFor == phase)
                routine.Advance();
        }
        Snapshot.Clear();
        Live.RemoveAll(static routine => routine.IsDone);
    }

    public static void Reset()
    {
        foreach (var routine in Live.ToArray())
            routine.Stop();
        Live.Clear();
    }
}
