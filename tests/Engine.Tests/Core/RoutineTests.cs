/*
 * Runs iterators as routines of a component and records their progress in steps, partly with frame
 * numbers. Starting a routine runs it to its first yield at once; later frames resume it when its
 * wait is over. Body and Inner have finally blocks, so the record also shows that ending a routine
 * early disposes the iterators it was nested in. The last test drives a routine by hand instead.
 */
using System.Collections;

namespace Engine.Tests;

public class RoutineTests : World
{
    private sealed class Owner : Component;

    private readonly List<string> steps = [];
    private readonly Owner owner;

    public RoutineTests() => owner = new SceneObject("owner").Add<Owner>();

    private IEnumerator Body()
    {
        try
        {
            steps.Add($"first {Clock.FrameNumber}");
            yield return null;
            steps.Add($"frame {Clock.FrameNumber}");
            yield return Inner();
            steps.Add($"seconds {Clock.FrameNumber}");
            // Two in a row have to end in different frames: resumed after 0.1 s in frame 6, the
            // routine passes the end of that frame and then the end of frame 7.
            yield return WaitEndOfFrame.Instance;
            yield return WaitEndOfFrame.Instance;
            steps.Add($"end {Clock.FrameNumber}");
        }
        finally
        {
            steps.Add("finally");
        }
    }

    private IEnumerator Inner()
    {
        try
        {
            yield return new WaitSeconds(0.1f);
        }
        finally
        {
            steps.Add("inner finally");
        }
    }

    [Fact]
    public void EachWaitTakesItsTime()
    {
        var routine = owner.StartRoutine(Body());
        Assert.Equal(["first 0"], steps);
        Frames(20);
        Assert.True(routine.IsDone);
        // The wait of 0.1 s begins in frame 1 and takes five frames of 0.02 s, hence frame 6.
        Assert.Equal(["first 0", "frame 1", "inner finally", "seconds 6", "end 7", "finally"], steps);
    }

    [Fact]
    public void StoppingAndDeactivatingDisposeEveryIterator()
    {
        owner.StartRoutine(Body(), "one");
        Frames(2);
        owner.StopRoutines("one");
        // After two frames Body is waiting inside Inner, so the inner iterator is disposed first
        // and the outer one after it.
        Assert.Equal(["inner finally", "finally"], steps[^2..]);

        steps.Clear();
        var routine = owner.StartRoutine(Body());
        Frames(2);
        // Disabling the component leaves its routines alone; deactivating its object ends them.
        owner.Enabled = false;
        Assert.False(routine.IsDone);
        owner.Object.SetActive(false);
        Assert.True(routine.IsDone);
        Assert.Equal("finally", steps[^1]);
    }

    private IEnumerator StopsItself()
    {
        yield return null;
        // An iterator cannot be broken off in the middle of its own code, so the stop takes hold
        // at the next yield.
        owner.StopAllRoutines();
        steps.Add("runs to its next yield");
        yield return null;
        steps.Add("never");
    }

    private static IEnumerator Throws()
    {
        yield return null;
        throw new InvalidOperationException("boom");
    }

    [Fact]
    [Logs("boom")]
    public void ARoutineMayStopItselfAndOneThatThrowsEndsAlone()
    {
        var thrower = owner.StartRoutine(Throws());
        owner.StartRoutine(StopsItself());
        // Belongs to another owner, which StopAllRoutines must not touch. Its body needs seven
        // frames, so it is still going after three.
        var other = new SceneObject("other").Add<Owner>().StartRoutine(Body());
        Frames(3);
        Assert.Equal(1, steps.Count(step => step == "runs to its next yield"));
        Assert.DoesNotContain("never", steps);
        Assert.True(thrower.IsDone);
        Assert.False(other.IsDone);
        Assert.Contains(Errors, line => line.Contains("boom"));
    }

    private sealed class Broken : IOperation
    {
        /// <summary>
        /// Answers false in frame 1 and throws from frame 2 on, so the failure comes from the check
        /// of a running wait, not from the routine's own code.
        /// </summary>
        public bool IsDone => Clock.FrameNumber < 2 ? false : throw new InvalidOperationException("boom");
    }

    private IEnumerator WaitsForBroken()
    {
        try
        {
            yield return new Broken();
        }
        finally
        {
            steps.Add("finally");
        }
    }

    [Fact]
    [Logs("boom")]
    public void AnOperationThatThrowsEndsOnlyWhoWaitsForIt()
    {
        var routine = owner.StartRoutine(WaitsForBroken());
        var other = owner.StartRoutine(Inner());
        Frames();
        Assert.False(routine.IsDone);
        // Takes the clock to frame 6, past the end of the other routine's 0.1 s in frame 5.
        Frames(5);
        Assert.True(routine.IsDone && other.IsDone);
        // The waiting iterator has to be disposed although the exception arose outside it.
        Assert.Contains("finally", steps);
        Assert.Contains("boom", Assert.Single(Errors));
    }

    [Fact]
    public void ByHandARoutineStillHonoursItsWaits()
    {
        var routine = Routine.CreateManual(Inner());
        var frames = 0;
        // Advance returns true while the wait is still on, without moving the iterator, so 0.1 s
        // costs five frames of 0.02 s. If it ignored the wait, the count would be 1.
        while (routine.Advance())
        {
            Frames();
            frames++;
        }
        Assert.Equal(5, frames);
    }
}
