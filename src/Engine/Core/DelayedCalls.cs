namespace Engine;

/// <summary>A handle to a call scheduled by <see cref="Component.CallLater"/> or <see cref="Component.CallEvery"/>.</summary>
public sealed class DelayedCall
{
    internal readonly Component Owner;
    internal readonly Action Call;
    internal readonly double Interval;
    internal double Due;

    internal DelayedCall(Component owner, Action call, double due, double interval)
    {
        Owner = owner;
        Call = call;
        Due = due;
        Interval = interval;
    }

    public bool Pending { get; internal set; } = true;
    public void Cancel() => Pending = false;
}

internal static class DelayedCalls
{
    private static readonly List<DelayedCall> Calls = [];

    public static DelayedCall Add(Component owner, float seconds, float interval, Action call)
    {
        var entry = new DelayedCall(owner, call, Clock.PreciseGameTime + seconds, interval);
        Calls.Add(entry);
        return entry;
    }

    public static void CancelAll(Component owner)
    {
        foreach (var call in Calls)
        {
            if (call.Owner == owner)
                call.Cancel();
        }
    }

    public static void Run()
    {
        for (int i = 0, count = Calls.Count; i < count; i++)
        {
            var entry = Calls[i];
            // A repeating call catches up after a long frame, up to a limit.
            for (var rounds = 0; entry.Pending && Clock.IsDue(entry.Due) && rounds < 100; rounds++)
            {
                if (entry.Interval < 0)
                    entry.Pending = false;
                else if (entry.Interval > 0)
                    entry.Due += entry.Interval;
                else
                    entry.Due = Clock.PreciseGameTime + 1e-5; // every frame
                try
                {
                    entry.Call();
                }
                catch (Exception error)
                {
                    Lifecycle.Report(error, entry.Owner);
                }
            }
        }
        Calls.RemoveAll(static call => !call.Pending);
    }

    public static void Reset() => Calls.Clear();
}
