using System.Collections;

namespace Vyr.Tests;

public sealed class MyCoroutineTests : IDisposable
{
    private readonly World world = new();
    private int steps;
    private bool cleaned;

    public MyCoroutineTests() => World.AddUrls();

    public void Dispose() => world.Dispose();

    private IEnumerator Count(int most = 1000, object? wait = null)
    {
        try
        {
            while (steps < most)
            {
                steps++;
                yield return wait;
            }
        }
        finally
        {
            cleaned = true;
        }
    }

    [Fact]
    [Logs("重名MyCoroutine one, 失败")]
    public void ANameIsTakenUntilItsRoutineEnds()
    {
        using var log = new LoggedLines();
        Assert.NotNull(MyCoroutine.DispatchService(Count(2), "one"));
        Assert.Equal(1, steps);
        Assert.Null(MyCoroutine.DispatchService(Count(), "one"));
        World.Run(2);
        Assert.Equal(2, steps);
        Assert.True(cleaned);
        Assert.False(MyCoroutine.HasCoroutine("one"));
        Assert.StartsWith("匿名协程_", MyCoroutine.DispatchService(Count())!.mName);
    }

    [Fact]
    public void AStoppedRoutineLeavesItsSuccessorAlone()
    {
        MyCoroutine.DispatchService(Count(), "one");
        MyCoroutine.StopCoroutine("one");
        Assert.True(cleaned);
        var second = MyCoroutine.DispatchService(Count(), "one")!;
        World.Run(3);
        Assert.True(MyCoroutine.HasCoroutine("one"));
        MyCoroutine.StopCoroutine("one");
        Assert.True(second.IsDone());
    }

    [Fact]
    public void RoutinesWaitForEachOtherAndForTime()
    {
        var first = MyCoroutine.DispatchService(Count(1, WaitForMSeconds.New(500)))!;
        var done = false;
        MyCoroutine.DispatchService(After());
        World.Run(4);
        Assert.False(done);
        World.Run(3);
        Assert.True(done);

        IEnumerator After()
        {
            yield return first;
            done = true;
        }
    }

    [Fact]
    [Logs("The input string 'x' was not in a correct")]
    public void SuspensionOwnersAndErrorsHoldARoutineUp()
    {
        using var log = new LoggedLines();
        var owner = new SceneObject("owner");
        MyCoroutine.DispatchService(Count(), owner, "owned");
        MyCoroutine.SuspendCoroutine("owned");
        World.Run(3);
        Assert.Equal(1, steps);
        MyCoroutine.ResumeCoroutine("owned");
        World.Run(1);
        Assert.Equal(2, steps);
        SceneObject.DestroyNow(owner);
        World.Run(2);
        Assert.Equal((2, false), (steps, MyCoroutine.HasCoroutine("owned")));

        MyCoroutine.DispatchService(Fail(), "failing");
        Assert.False(MyCoroutine.HasCoroutine("failing"));

        static IEnumerator Fail()
        {
            yield return int.Parse("x");
        }
    }

    [Fact]
    public void ASuspendedRoutineWaitsItsTimeAnew()
    {
        MyCoroutine.DispatchService(Count(wait: WaitForMSeconds.New(500)), "waiting");
        MyCoroutine.SuspendCoroutine("waiting");
        World.Run(6);
        MyCoroutine.ResumeCoroutine("waiting");
        World.Run(2);
        Assert.Equal(1, steps);
        World.Run(4);
        Assert.Equal(2, steps);
    }

    [Theory]
    [InlineData(1f, 52)]
    [InlineData(0.5f, 52)]
    [InlineData(0f, 1)]
    public void TheFixedClockMakesFiftyStepsASecond(float scale, int expected)
    {
        Clock.TimeScale = scale;
        MyCoroutine.DispatchService(Count(), null, "fixed", false, true);
        World.Run(1);
        World.Run(10);
        Assert.InRange(steps, expected - 3, expected);
    }

    [Fact]
    [Logs("There is no Template 'Scenes/'")]
    public void TheRootStaysGoneUntilTheNextWorld()
    {
        var root = GameRoot.Instance!;
        Assert.Same(root, GameRoot.Instance);
        Assets.Add("Scenes/Empty", new Template("Empty", "object Empty"));
        Scene.Load("Empty");
        Assert.Same(root, GameRoot.Instance);
        SceneObject.DestroyNow(root.Object);
        Assert.Null(GameRoot.Instance);
        Assert.Null(MyCoroutine.DispatchService(Count()));
        Host.Start();
        World.AddUrls();
        Assert.NotNull(GameRoot.Instance);
    }
}
