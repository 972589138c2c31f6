namespace Engine;

/// <summary>The update lists: for each phase, the components that override its hook, in rank order.</summary>
internal static class HookLists
{
    [Flags]
    internal enum Membership : byte { None = 0, Step = 1, Frame = 2, AfterFrame = 4 }

    public static readonly HookList Steps = new(Membership.Step, c => c.Kind.StepRank, c => c.EachStep());
    public static readonly HookList Frames = new(Membership.Frame, c => c.Kind.FrameRank, c => c.EachFrame());
    public static readonly HookList AfterFrames = new(Membership.AfterFrame, c => c.Kind.AfterFrameRank, c => c.AfterFrame());

    public static void Add(Component c)
    {
        if (c.Kind.HasStep)
            Steps.Add(c);
        if (c.Kind.HasFrame)
            Frames.Add(c);
        if (c.Kind.HasAfterFrame)
            AfterFrames.Add(c);
    }

    public static void Reset()
    {
        Steps.Clear();
        Frames.Clear();
        AfterFrames.Clear();
    }
}

internal sealed class HookList(HookLists.Membership bit, Func<Component, int> rank, Action<Component> call)
{
    private readonly List<Component> members = [], arrivals = [];

    /// <summary>The component joins at the next run. Stopped components are removed lazily during a run, so disabling is O(1).</summary>
    public void Add(Component c)
    {
        if ((c.Listed & bit) != 0)
            return;
        c.Listed |= bit;
        arrivals.Add(c);
    }

    public void Run()
    {
        foreach (var c in arrivals)
            Insert(c);
        arrivals.Clear();

        var kept = 0;
        for (var i = 0; i < members.Count; i++)
        {
            var c = members[i];
            if (!c.IsRunning)
            {
                c.Listed &= ~bit;
                continue;
            }
            members[kept++] = c;
            Lifecycle.Start(c);
            if (!c.IsRunning)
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
        members.RemoveRange(kept, members.Count - kept);
    }

    public void Clear()
    {
        members.Clear();
        arrivals.Clear();
    }

    private void Insert(Component c)
    {
        var at = members.Count;
        while (at > 0 && Compare(members[at - 1], c) > 0)
            at--;
        members.Insert(at, c);
    }

    private int Compare(Component a, Component b)
    {
        var order = rank(a).CompareTo(rank(b));
        return order != 0 ? order : a.Id.CompareTo(b.Id);
    }
}
