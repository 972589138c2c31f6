using System.Collections.Concurrent;

namespace Engine;

/// <summary>Hands work from other threads to the frame loop, in order of arrival.</summary>
public static class MainThread
{
    private static readonly ConcurrentQueue<Action> Work = new();
    private static int threadId = Environment.CurrentManagedThreadId;

    public static bool IsCurrent => Environment.CurrentManagedThreadId == threadId;

    /// <summary>Runs at once on the main thread, otherwise before the next frame's updates.</summary>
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
        // What arrives meanwhile waits for the next frame, so that a busy worker can't hold this one.
        for (var left = Work.Count; left > 0 && Work.TryDequeue(out var action); left--)
        {
            try { action(); }
            catch (Exception error) { EngineLog.Exception(error, "Posted work"); }
        }
    }
}
