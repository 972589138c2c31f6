namespace Engine;

public enum TreeStatus { Running, Succeeded, Failed }

/// <summary>
/// Marks a public method of a component as a task for the behaviour tree on the same object. A method that returns bool is a condition. Any
/// other is called every frame until it calls <see cref="BehaviourTree.Succeed"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class TreeTaskAttribute : Attribute;

/// <summary>
/// Runs a behaviour tree script whose leaves are tasks of the components on the same object:
/// <code>
/// IsStart                     # the top level is a sequence
/// ShowDialog 3, yes           # numbers, yes or no, "texts", [1, 2]
/// select                      # the first that succeeds
///   sequence                  # all in turn, until one fails
///     IsBulletEmpty
///     Reload
///   Fire
/// together                    # in parallel, until all have succeeded or one fails
///   race                      # in parallel, until the first is done
/// while not IsReload          # repeats while the condition holds, which is checked every tick
///   Fire
/// repeat 3                    # forever without a count
///   SpawnTarget
///   wait 1.5                  # seconds of game time
/// </code>
/// </summary>
public sealed class BehaviourTree : Component
{
    private static BehaviourTree? ticking;

    private TreeNode? root;
    private TextAsset? script;
    private bool isDone;

    [Authored]
    public TextAsset? Script
    {
        get => script;
        set
        {
            script = value;
            root = null;
            Status = TreeStatus.Running;
        }
    }

    /// <summary>The status of the root node. A finished tree does not restart by itself.</summary>
    public TreeStatus Status { get; private set; }

    /// <summary>Completes the running task. Only valid inside a task.</summary>
    public static void Succeed()
    {
        if (ticking != null)
            ticking.isDone = true;
    }

    /// <summary>Calls every task whose turn it is.</summary>
    protected internal override void EachFrame()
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

    /// <summary>Runs a task, which goes on until it calls <see cref="Succeed"/>.</summary>
    internal TreeStatus Call(Action task)
    {
        var outer = ticking;
        ticking = this;
        isDone = false;
        try
        {
            task();
            return isDone ? TreeStatus.Succeeded : TreeStatus.Running;
        }
        finally
        {
            ticking = outer;
        }
    }
}
