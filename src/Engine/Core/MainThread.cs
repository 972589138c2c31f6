using System.Collections.Concurrent;

namespace Engine;

/// <summary>Marshals work from other threads to the game loop, first in, first out.</summary>
public static class MainThread
{
    private static readonly ConcurrentQueue<Action> Work = new();
    private static int threadId = Environment.CurrentManagedThreadId;

    public static bool IsCurrent => Environment.CurrentManagedThreadId == threadId;

    /// <summary>Runs the action immediately on the main thread; from any other, queues it for the start of the next frame.</summary>
    public static void Post(Action action)
    {
        if (IsCurrent)
            action();
        else
            Work.Enqueue(action);
    }

    internal static void Claim() => threadId = Environment.CurrentManagedThreadId;

    internal static void Run()
    {
        // Work that arrives meanwhile waits a frame, so that a busy worker cannot stall this one.
        for (var left = Work.Count; left > 0 && Work.TryDequeue(out var action); left--)
        {
            try
            {
                action();
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, "Posted work");
            }
        }
    }
}
