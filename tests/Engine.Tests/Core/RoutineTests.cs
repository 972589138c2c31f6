using System.Collections;

namespace Engine.Tests;

public class RoutineTests : World
{
    private sealed class Owner : Component;

    private readonly List<string> _steps = [];
    private readonly Owner _owner;

    public RoutineTests() => _owner = new SceneObject("owner").Add<Owner>();

    private IEnumerator Body()
    {
        try
        {
            _steps.Add($"first {Clock.FrameNumber}");
            yield return null;
            _steps.Add($"frame {Clock.FrameNumber}");
            yield return Inner();
            _steps.Add($"seconds {Clock.FrameNumber}");
            yield return WaitEndOfFrame.Instance;
            yield return WaitEndOfFrame.Instance;
            _steps.Add($"end {Clock.FrameNumber}");
        }
        finally
        {
            _steps.Add("finally");
        }
    }

    private IEnumerator Inner()
    {
        try { yield return new WaitSeconds(0.1f); }
        finally { _steps.Add("inner finally"); }
    }

    [Fact]
    public void EachWaitTakesItsTime()
    {
        var routine = _owner.StartRoutine(Body());
        Assert.Equal(["first 0"], _steps);
        Frames(20);
        Assert.True(routine.IsDone);
        Assert.Equal(["first 0", "frame 1", "inner finally", "seconds 6", "end 7", "finally"], _steps);
    }

    [Fact]
    public void StoppingAndDeactivatingDisposeEveryIterator()
    {
        _owner.StartRoutine(Body(), "one");
        Frames(2);
        _owner.StopRoutines("one");
        Assert.Equal(["inner finally", "finally"], _steps[^2..]);

        _steps.Clear();
        var routine = _owner.StartRoutine(Body());
        Frames(2);
        _owner.Enabled = false;
        Assert.False(routine.IsDone);
        _owner.Object.SetActive(false);
        Assert.True(routine.IsDone);
        Assert.Equal("finally", _steps[^1]);
    }

    private IEnumerator StopsItself()
    {
        yield return null;
        _owner.StopAllRoutines();
        _steps.Add("runs to its next yield");
        yield return null;
        _steps.Add("never");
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
        var thrower = _owner.StartRoutine(Throws());
        _owner.StartRoutine(StopsItself());
        var other = new SceneObject("other").Add<Owner>().StartRoutine(Body());
        Frames(3);
        Assert.Equal(1, _steps.Count(step => step == "runs to its next yield"));
        Assert.DoesNotContain("never", _steps);
        Assert.True(thrower.IsDone);
        Assert.False(other.IsDone);
        Assert.Contains(Errors, line => line.Contains("boom"));
    }

    private sealed class Broken : IOperation
    {
        public bool IsDone => Clock.FrameNumber < 2 ? false : throw new InvalidOperationException("boom");
    }

    private IEnumerator WaitsForBroken()
    {
        try { yield return new Broken(); }
        finally { _steps.Add("finally"); }
    }

    [Fact]
    [Logs("boom")]
    public void AnOperationThatThrowsEndsOnlyWhoWaitsForIt()
    {
        var routine = _owner.StartRoutine(WaitsForBroken());
        var other = _owner.StartRoutine(Inner());
        Frames();
        Assert.False(routine.IsDone);
        Frames(5);
        Assert.True(routine.IsDone && other.IsDone);
        Assert.Contains("finally", _steps);
        Assert.Contains("boom", Assert.Single(Errors));
    }

    [Fact]
    public void ByHandARoutineStillHonoursItsWaits()
    {
        var routine = Routine.ByHand(Inner());
        var frames = 0;
        while (routine.Advance())
        {
            Frames();
            frames++;
        }
        Assert.Equal(5, frames);
    }
}
