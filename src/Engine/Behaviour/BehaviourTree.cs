namespace Engine;

public enum TreeStatus { Running, Succeeded, Failed }

public enum TreeMoment { Frame, AfterFrame, Step, OnDemand }

/// <summary>
/// Marks a public method of a component as a task that tree scripts beside it may name. One that returns bool is a condition, done at once.
/// Any other is called at every tick until it calls <see cref="BehaviourTree.Succeed"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class TreeTaskAttribute : Attribute;

/// <summary>
/// Plays a script whose words are the tasks of the components beside it:
/// <code>
/// IsStart                     # the lines of a script come one after the other
/// ShowDialog 3, yes           # numbers, yes or no, "texts", [1, 2]
/// select                      # the first that succeeds
///   sequence                  # all in turn, until one fails
///     IsBulletEmpty
///     Reload
///   Fire
/// together                    # side by side, until all have succeeded or one fails
///   race                      # side by side, until the first is done
/// while not IsReload          # again and again as long as the condition holds; asked at every tick
///   Fire
/// repeat 3                    # or without end
///   SpawnTarget
///   wait 1.5                  # seconds of game time
/// </code>
/// </summary>
public sealed class BehaviourTree : Component
{
    private static BehaviourTree? ticking;

    private TreeNode? root;
    private TextAsset? script;
    private TreeStatus report;

    [Authored]
    public TextAsset? Script
    {
        get => script;
        set => (script, root, Status) = (value, null, TreeStatus.Running);
    }

    [Authored] public TreeMoment Moment { get; set; }

    /// <summary>How the whole script stands. It does not begin again by itself.</summary>
    public TreeStatus Status { get; private set; }

    /// <summary>Called by a task: it is done.</summary>
    public static void Succeed() => Report(TreeStatus.Succeeded);
    public static void Fail() => Report(TreeStatus.Failed);

    private static void Report(TreeStatus status)
    {
        if (ticking != null)
            ticking.report = status;
    }

    public void Restart()
    {
        root = null;
        Status = TreeStatus.Running;
    }

    /// <summary>Calls every task whose turn it is.</summary>
    public void Tick()
    {
        if (Status != TreeStatus.Running || !script.IsAlive())
            return;
        if (root == null)
        {
            root = new TreeReader(this).Read(script);
            root.Begin();
        }
        Status = root.Tick();
    }

    protected internal override void EachFrame() => TickAt(TreeMoment.Frame);
    protected internal override void AfterFrame() => TickAt(TreeMoment.AfterFrame);
    protected internal override void EachStep() => TickAt(TreeMoment.Step);

    private void TickAt(TreeMoment moment)
    {
        if (Moment == moment)
            Tick();
    }

    /// <summary>What a task reports while it runs; one that says nothing goes on.</summary>
    internal TreeStatus Call(Action task)
    {
        var outer = ticking;
        ticking = this;
        report = TreeStatus.Running;
        try
        {
            task();
            return report;
        }
        finally
        {
            ticking = outer;
        }
    }
}
