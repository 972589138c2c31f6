/*
 * Checks the order of work within a frame, the number and length of physics steps, and how signals
 * call their listeners. A Witness component and the listeners write into the shared list Calls,
 * which the tests compare with the expected sequence. Setting up comes first and Frames then moves
 * the clock; the signal tests need no frame.
 */
using System.Collections;

namespace Engine.Tests;

public class FrameTests : World
{
    private static readonly List<string> Calls = [];

    /// <summary>
    /// The list is static so that the nested component can reach it, and therefore outlives a test;
    /// it has to be emptied for the next one.
    /// </summary>
    public FrameTests() => Calls.Clear();

    private sealed class Witness : Component
    {
        protected internal override void WhenStarted() => Calls.Add("start");
        protected internal override void EachStep() => Calls.Add($"step {Clock.FrameTime:0.###}");
        protected internal override void EachFrame() => Calls.Add("frame");
        protected internal override void AfterFrame() => Calls.Add("after");

        public IEnumerator Wait()
        {
            yield return null;
            Calls.Add("routine");
            yield return WaitEndOfFrame.Instance;
            Calls.Add("end");
        }
    }

    [Fact]
    public void AFrameRunsInItsFixedOrder()
    {
        var witness = new SceneObject("o").Add<Witness>();
        witness.StartRoutine(witness.Wait());
        var worker = new Thread(() => MainThread.Post(() => Calls.Add("posted")));
        worker.Start();
        // Without the join, the frame could begin before the other thread has posted its call.
        worker.Join();
        Frames();
        Assert.Equal(["posted", "start", "step 0.02", "frame", "routine", "after", "end"], Calls);
    }

    /// <summary>The lobby connection runs in physics steps, so they must continue at time scale 0 and after a stall.</summary>
    [Theory]
    [InlineData(0.02, 0, 1, 0)]
    [InlineData(0.05, 2, 2, 0.04)]
    [InlineData(3, 1, 5, 0.02)]
    [InlineData(0.01, 1, 0, 0)]
    public void StepsFallDueInRealTimeAndLastScaledTime(double frame, float scale, int steps, float length)
    {
        new SceneObject("o").Add<Witness>();
        Clock.TimeScale = scale;
        Frames(1, frame);
        Assert.Equal(Enumerable.Repeat($"step {length:0.###}", steps), Calls.Where(call => call.StartsWith("step")));
        // The clocks take the whole frame even where the steps were capped: after the stall both
        // stand at 3 s.
        Assert.Equal((frame * scale, frame), (Clock.GameTime, Clock.RealTime), (a, b) =>
            Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 1e-5);
    }

    [Fact]
    public void ListenersAreCalledInOrderAsTheyWereWhenTheCallBegan()
    {
        Signal<int> signal = new();
        void First(int number)
        {
            Calls.Add($"first {number}");
            // These changes turn the list from second, first into first, second, first. The
            // running call keeps to the list it began with, so they show in the next dispatch.
            signal.Remove(Second);
            signal.Add(Second);
            signal.Add(First);
        }
        void Second(int number) => Calls.Add($"second {number}");
        signal.Add(Second);
        signal.Add(First);
        signal.Add(Second);
        signal.Remove(Second); // the last one
        // Removing a listener that was not added does nothing.
        signal.Remove(number => { });
        signal.Dispatch(1);
        Assert.Equal(["second 1", "first 1"], Calls);
        Calls.Clear();
        signal.Dispatch(2);
        Assert.Equal(["first 2", "second 2", "first 2"], Calls);
    }

    [Fact]
    [Logs("InvalidOperationException: no")]
    public void AnExceptionGoesToWhoDispatchesAndStopsNobodyWhoRaises()
    {
        Signal signal = new();
        signal.Add(() => throw new InvalidOperationException("no"));
        signal.Add(() => Calls.Add("heard"));
        // Dispatch passes the exception on and leaves out the listeners behind it; Raise logs it
        // and carries on to the next.
        Assert.Throws<InvalidOperationException>(signal.Dispatch);
        Assert.Empty(Calls);
        signal.Raise();
        Assert.Equal(["heard"], Calls);
        Assert.Contains("no", Assert.Single(Errors));
    }
}
