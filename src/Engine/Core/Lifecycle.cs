namespace Engine;

/// <summary>Drives components through their lifecycle: created, enabled, started, disabled, destroyed.</summary>
internal static class Lifecycle
{
    // Hooks may change the tree during a traversal, so each traversal iterates over a pooled snapshot.
    private static readonly Stack<List<Component>> ListPool = new();
    private static readonly List<Component> Unstarted = [];

    /// <summary>Creates all components of a tree before it enables any of them.</summary>
    public static void Activate(SceneObject root)
    {
        var components = RentList();
        root.CollectComponents(components);
        foreach (var c in components)
            Create(c);
        foreach (var c in components)
            UpdateRunning(c);
        ReturnList(components);
    }

    public static void Deactivate(SceneObject root)
    {
        var components = RentList();
        root.CollectComponents(components);
        foreach (var c in components)
        {
            UpdateRunning(c);
            if (!c.Object.ActiveInTree)
                c.StopAllRoutines();
        }
        ReturnList(components);
    }

    public static void Create(Component c)
    {
        if (c.IsCreated || c.IsDestroyed || !c.Object.ActiveInTree)
            return;
        c.IsCreated = true;
        try
        {
            c.WhenCreated();
        }
        catch (Exception error)
        {
            Report(error, c);
        }
    }

    /// <summary>Enables or disables a component to match its own flag and its object's.</summary>
    public static void UpdateRunning(Component c)
    {
        var run = c.IsCreated && c.IsActiveAndEnabled;
        if (run == c.IsRunning)
            return;
        c.IsRunning = run;
        if (run)
        {
            HookLists.Add(c);
            if (!c.IsStarted)
                Unstarted.Add(c);
        }
        try
        {
            if (run)
                c.WhenEnabled();
            else
                c.WhenDisabled();
        }
        catch (Exception error)
        {
            Report(error, c);
        }
    }

    /// <summary>Starts the components enabled since the last frame, including those that their start hooks add.</summary>
    public static void StartAll()
    {
        for (var i = 0; i < Unstarted.Count; i++)
        {
            if (Unstarted[i].IsRunning)
                Start(Unstarted[i]);
        }
        Unstarted.Clear();
    }

    public static void Start(Component c)
    {
        if (c.IsStarted)
            return;
        c.IsStarted = true;
        try
        {
            c.WhenStarted();
        }
        catch (Exception error)
        {
            Report(error, c);
        }
    }

    public static void Destroy(Component c)
    {
        if (c.IsDestroyed)
            return;
        if (c.IsRunning)
        {
            c.IsRunning = false;
            try
            {
                c.WhenDisabled();
            }
            catch (Exception error)
            {
                Report(error, c);
            }
        }
        EndWork(c);
        if (c.IsCreated && !c.IsDestroyed)
        {
            c.IsCreated = false; // The hook may destroy the whole object, and must not be called again for that.
            try
            {
                c.WhenDestroyed();
            }
            catch (Exception error)
            {
                Report(error, c);
            }
        }
        c.IsDestroyed = true;
        EndWork(c); // The hook may have started routines or delayed calls.
    }

    private static void EndWork(Component c)
    {
        c.StopAllRoutines();
        DelayedCalls.CancelAll(c);
    }

    public static List<Component> RentList() => ListPool.TryPop(out var list) ? list : [];

    public static void ReturnList(List<Component> list)
    {
        list.Clear();
        ListPool.Push(list);
    }

    public static void Reset() => Unstarted.Clear();

    public static void Report(Exception error, Component c) =>
        EngineLog.Exception(error, $"{c.GetType().Name} on '{c.Object?.Path}'");
}
