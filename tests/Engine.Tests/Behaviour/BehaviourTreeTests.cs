/*
 * Runs short behaviour scripts on an object that carries both the tree and a component with tasks,
 * then compares the tasks' record with the tree's status. Play sets up the pair; the frames a test
 * runs afterwards drive the script. A task reports in one of two ways: a bool method by what it
 * returns, a void method by calling BehaviourTree.Succeed, without which it counts as still
 * running.
 */
namespace Engine.Tests;

public class BehaviourTreeTests : World
{
    public sealed class Lessons : Component
    {
        public readonly List<string> Done = [];
        public bool Ready;
        public int Left = 3;

        /// <summary>
        /// The four overloads of Say are told apart by a line's arguments, and the text each
        /// records shows which was chosen.
        /// </summary>
        [TreeTask] public void Say(int number) => Finish($"int {number}");
        [TreeTask] public void Say(float number) => Finish($"float {number}");
        [TreeTask] public void Say(List<int> numbers) => Finish($"list {string.Join("+", numbers)}");
        [TreeTask] public void Say(bool really, string text) => Finish($"{really} {text}");
        [TreeTask] public bool IsReady() => Ready;
        /// <summary>
        /// Holds three times, for Left at 3, 2 and 1, and then fails.
        /// </summary>
        [TreeTask] public bool Count() => Left-- > 0;
        [TreeTask] public void Idle() { }
        [TreeTask] public void Break() => throw new InvalidOperationException("broken");

        [TreeTask]
        public void WaitReady()
        {
            if (Ready)
                BehaviourTree.Succeed();
        }

        /// <summary>
        /// Lacks the TreeTask mark, so scripts must not reach it although it is public.
        /// </summary>
        public void Secret() => Finish("secret");

        /// <summary>
        /// Records before it reports success, so Done lists the calls in the order they were made.
        /// </summary>
        private void Finish(string what)
        {
            Done.Add(what);
            BehaviourTree.Succeed();
        }
    }

    private static (Lessons Lessons, BehaviourTree Tree) Play(string script)
    {
        var o = new SceneObject("tutor");
        var lessons = o.Add<Lessons>();
        var tree = o.Add<BehaviourTree>();
        tree.Script = new("lesson", script);
        return (lessons, tree);
    }

    /// <summary>
    /// A failed line ends a sequence, while select goes on to its next branch: in the third case
    /// IsReady fails its sequence, Say 2 succeeds and Say 3 is not reached. Idle never reports, so
    /// race ends through Say 1 but together keeps waiting. Six frames make 0.12 s, enough for the
    /// wait of 0.03 and too little for the wait of 1.
    /// </summary>
    [Theory]
    [InlineData("Say 1\nSay 1.5\nSay [1, 2]\nSay yes, \"a, b\"", "int 1, float 1.5, list 1+2, True a, b", TreeStatus.Succeeded)]
    [InlineData("Say 1\nIsReady\nSay 2", "int 1", TreeStatus.Failed)]
    [InlineData("select\n  sequence\n    IsReady\n    Say 1\n  Say 2\n  Say 3", "int 2", TreeStatus.Succeeded)]
    [InlineData("not IsReady\nSay 1", "int 1", TreeStatus.Succeeded)]
    [InlineData("repeat 2\n  Say 1\nSay 2", "int 1, int 1, int 2", TreeStatus.Succeeded)]
    [InlineData("while Count\n  Say 1\nSay 2", "int 1, int 1, int 1, int 2", TreeStatus.Succeeded)]
    [InlineData("race\n  Idle\n  Say 1\nSay 2", "int 1, int 2", TreeStatus.Succeeded)]
    [InlineData("together\n  Idle\n  Say 1\nSay 2", "int 1", TreeStatus.Running)]
    [InlineData("wait 0.03\nSay 1\nwait 1\nSay 2", "int 1", TreeStatus.Running)]
    public void AScriptCallsItsTasksInTurn(string script, string done, TreeStatus status)
    {
        var (lessons, tree) = Play(script);
        Frames(6);
        // Several frames remain after a short script is done, so a script that started over would
        // show up as repeated entries.
        Assert.Equal((done, status), (string.Join(", ", lessons.Done), tree.Status));
        Assert.Empty(Errors);
    }

    [Fact]
    public void ATaskThatSaysNothingIsCalledAgain()
    {
        var (lessons, tree) = Play("WaitReady\nSay 1");
        Frames(3);
        Assert.Equal(TreeStatus.Running, tree.Status);
        lessons.Ready = true;
        Frames();
        // One frame is enough for both lines: the next task follows in the frame in which the last
        // one succeeds.
        Assert.Equal(["int 1"], lessons.Done);
    }

    /// <summary>
    /// A line that cannot be matched to a task is passed over, not failed, or Say 2 would not be
    /// called and the count would stay at 1. The causes are an unknown name, an unmarked method and
    /// arguments that fit no overload.
    /// </summary>
    [Theory]
    [InlineData("Say 1\nSing\nSay 2", "lesson, line 2: no component of '/tutor' has a task 'Sing'", 2)]
    [InlineData("Say 1\nSecret\nSay 2", "lesson, line 2", 2)]
    [InlineData("Say 1\nSay maybe, 3\nSay 2", "(maybe, 3)", 2)]
    [InlineData("Say 1\nBreak", "lesson, line 2: System.InvalidOperationException: broken", 1)]
    [Logs("lesson, line")]
    public void ABadLineIsNamedOnceAndTheRestGoesOn(string script, string message, int done)
    {
        var (lessons, _) = Play(script);
        Frames(4);
        // Four frames have run, so a line reported once per frame would leave more than one error.
        Assert.Contains(message, Assert.Single(Errors));
        Assert.Equal(done, lessons.Done.Count);
    }
}
