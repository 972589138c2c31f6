namespace Engine;

/// <summary>A behaviour tree node: one line of a script with the lines indented below it.</summary>
internal abstract class TreeNode
{
    public virtual void Begin() { }
    public abstract TreeStatus Tick();
}

/// <summary>A sequence, which continues on success, or a selector, which continues on failure.</summary>
internal sealed class TreeComposite(TreeNode[] children, TreeStatus continueOn) : TreeNode
{
    private int at;

    public override void Begin()
    {
        at = 0;
        if (children.Length > 0)
            children[0].Begin();
    }

    public override TreeStatus Tick()
    {
        while (at < children.Length)
        {
            var status = children[at].Tick();
            if (status != continueOn)
                return status;
            if (++at < children.Length)
                children[at].Begin();
        }
        return continueOn;
    }
}

/// <summary>Ticks all children until one fails or all succeed; in a race, until the first one ends.</summary>
internal sealed class TreeParallel(TreeNode[] children, bool isRace) : TreeNode
{
    private readonly bool[] done = new bool[children.Length];

    public override void Begin()
    {
        Array.Clear(done);
        Array.ForEach(children, child => child.Begin());
    }

    public override TreeStatus Tick()
    {
        for (var i = 0; i < children.Length; i++)
        {
            var status = done[i] ? TreeStatus.Succeeded : children[i].Tick();
            if (status == TreeStatus.Failed || isRace && status == TreeStatus.Succeeded)
                return status;
            done[i] = status == TreeStatus.Succeeded;
        }
        return Array.TrueForAll(done, done => done) ? TreeStatus.Succeeded : TreeStatus.Running;
    }
}

/// <summary>Repeats its body, at most once per tick, a number of times or while a condition holds.</summary>
internal sealed class TreeLoop(TreeNode? condition, TreeNode body, int times) : TreeNode
{
    private int done;

    public override void Begin()
    {
        done = 0;
        body.Begin();
    }

    public override TreeStatus Tick()
    {
        condition?.Begin();
        if (condition != null && condition.Tick() != TreeStatus.Succeeded)
            return TreeStatus.Succeeded;
        var status = body.Tick();
        if (status != TreeStatus.Succeeded)
            return status;
        if (++done == times)
            return TreeStatus.Succeeded;
        body.Begin();
        return TreeStatus.Running;
    }
}

/// <summary>Succeeds after some seconds of game time.</summary>
internal sealed class TreeWait(float seconds) : TreeNode
{
    private double end;

    public override void Begin() => end = double.NaN;

    public override TreeStatus Tick()
    {
        if (double.IsNaN(end))
            end = Clock.PreciseGameTime + seconds;
        return Clock.PreciseGameTime >= end ? TreeStatus.Succeeded : TreeStatus.Running;
    }
}

internal sealed class TreeNot(TreeNode child) : TreeNode
{
    public override void Begin() => child.Begin();

    public override TreeStatus Tick() => child.Tick() switch
    {
        TreeStatus.Succeeded => TreeStatus.Failed,
        TreeStatus.Failed => TreeStatus.Succeeded,
        _ => TreeStatus.Running,
    };
}

/// <summary>A leaf that calls a component's task or condition.</summary>
internal sealed class TreeCall(BehaviourTree tree, Func<bool>? condition, Action? task, string location) : TreeNode
{
    private bool isReported;

    public override TreeStatus Tick()
    {
        try
        {
            if (condition != null)
                return condition() ? TreeStatus.Succeeded : TreeStatus.Failed;
            return tree.Call(task!);
        }
        catch (Exception error)
        {
            // The task is retried every tick, so its exception is logged only once.
            if (!isReported)
                EngineLog.Exception(error, location);
            isReported = true;
            return TreeStatus.Running;
        }
    }
}
