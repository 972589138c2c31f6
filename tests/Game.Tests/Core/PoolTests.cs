namespace Vyr.Tests;

public sealed class PoolTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    private sealed class Part : Component
    {
        public int Starts;

        protected override void WhenEnabled() => Starts++;
    }

    private static SceneObject Model()
    {
        var model = new SceneObject("model") { Position = new(1, 2, 3) };
        model.Add<Part>();
        return model;
    }

    [Fact]
    [Logs("Error: the pool do not have enough free")]
    public void CopiesGoOutLastInFirstOut()
    {
        using var log = new LoggedLines();
        var pool = new exGameObjectPool();
        pool.Init(Model(), 2);
        var (a, b) = (pool.Request()!, pool.Request(5, 6)!);
        Assert.Equal((true, new Vector3(5, 6, 0)), (a.ActiveSelf, b.Position));
        Assert.Null(pool.Request());

        pool.isAutoIncrease = true;
        var grown = pool.Request()!;
        pool.Return(a);
        Assert.False(a.ActiveSelf);
        Assert.Same(a, pool.Request());

        pool.Reset();
        Assert.Equal([a, b, grown], [pool.Request()!, pool.Request()!, pool.Request()!]);
        Assert.Equal(3, pool.size);
    }

    [Fact]
    public void DestroyedCopiesArePassedOver()
    {
        var pool = new exGameObjectPool { isAutoIncrease = true };
        pool.Init(Model(), 1);
        var lost = pool.Request()!;
        pool.Return(lost);
        SceneObject.DestroyNow(lost);
        Assert.True(pool.Request().IsAlive());
    }

    [Fact]
    public void ARingRestartsWhatIsStillInUse()
    {
        var ring = new exGameObjectAutoPool();
        ring.Init(Model(), 2);
        var first = ring.Request<Part>()!;
        var starts = first.Starts;
        Assert.NotSame(first, ring.Request<Part>());
        Assert.Same(first, ring.Request<Part>());
        Assert.True(first.Starts > starts);
    }

    [Fact]
    public void PooledObjectsReturnByThemselves()
    {
        var model = new SceneObject("model");
        model.Add<ObjectInPool>();
        model.Add<destroyObjectTimer>().Enabled = false;
        var pool = new exGameObjectPool();
        pool.Init(model, 1);
        var copy = pool.Request<ObjectInPool>()!;
        copy.AutoReturnTo(pool);
        World.Run(29);
        Assert.False(pool.HasMoreObject);
        World.Run(2);
        Assert.True(pool.HasMoreObject);

        var timer = pool.Request<destroyObjectTimer>()!;
        World.Run(21);
        Assert.False(timer.Object.IsAlive());
    }

    [Fact]
    [Logs("Operation is not valid due to the current")]
    public void ActionTimersTickUntilTheyAreRemoved()
    {
        using var log = new LoggedLines();
        var (often, twice, failing) = (0, 0, 0);
        var timer = ActionTimer.timer;
        Assert.Equal(1, timer.AddTimer(0.5f, () =>
        {
            failing++;
            throw new InvalidOperationException();
        }));
        var id = timer.AddTimer(-1, () => often++);
        timer.AddTimer(0.5f, 2, () => twice++);
        World.Run(9, 0.2);
        Assert.Equal(9, often);
        Assert.Equal(2, twice);
        Assert.Equal(3, failing);
        timer.RemoveTimer(id);
        World.Run(2);
        Assert.Equal(9, often);
    }
}
