namespace Engine;

/// <summary>Deferred destruction: marked objects are destroyed at the end of the frame, with their children.</summary>
internal static class Destruction
{
    private static readonly List<EngineObject> Marked = [];
    private static readonly List<(double Due, EngineObject What)> Later = [];

    public static void Mark(EngineObject? o, float seconds)
    {
        if (!o.IsAlive())
            return;
        if (seconds > 0)
        {
            Later.Add((Clock.PreciseGameTime + seconds, o));
            return;
        }
        if (o.IsDying)
            return;
        o.IsDying = true;
        Marked.Add(o);
    }

    public static void Run()
    {
        for (var i = Later.Count - 1; i >= 0; i--)
        {
            if (!Clock.IsDue(Later[i].Due))
                continue;
            Mark(Later[i].What, 0);
            Later.RemoveAt(i);
        }
        // Destroy hooks may mark more objects, which are destroyed in the same pass.
        for (var i = 0; i < Marked.Count; i++)
            Now(Marked[i]);
        Marked.Clear();
    }

    public static void Now(EngineObject? o)
    {
        if (!o.IsAlive())
            return;
        switch (o)
        {
            case SceneObject tree:
                var components = Lifecycle.RentList();
                tree.CollectComponents(components);
                foreach (var c in components)
                    Lifecycle.Destroy(c);
                Lifecycle.ReturnList(components);
                tree.Unlink();
                tree.EndTree();
                break;
            case Component c:
                Lifecycle.Destroy(c);
                c.Object.Remove(c);
                break;
            default:
                o.Release();
                break;
        }
    }

    public static void Reset()
    {
        Marked.Clear();
        Later.Clear();
    }
}
