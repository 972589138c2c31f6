/*
 * Checks the two ways of reusing copies of a template, the fixed-step ResourceCache and the named
 * pools of Spawner. Both tests load the same small template from an encrypted bundle that the
 * device fixture provides.
 */
namespace Vyr.Tests;

public sealed class InstanceTests : IDisposable
{
    private readonly Bundles bundles = new Bundles().Add("Fx/Hit", "template", "object Hit\n").Finish();

    public void Dispose() => bundles.Dispose();

    [Fact]
    public void ACacheGrowsByItsSizeAndGivesOutWhatCameBackFirst()
    {
        var cache = new ResourceCache("Fx/Hit", 3);
        var taken = Enumerable.Range(0, 3).Select(_ => cache.Get()!).ToList();
        Assert.Equal(["Hit(Clone)0", "Hit(Clone)1", "Hit(Clone)2"], taken.Select(copy => copy.Name));
        Assert.DoesNotContain(taken, copy => copy.ActiveSelf);
        // The three copies are used up, so this call makes three more, hands out one and leaves
        // two free.
        Assert.DoesNotContain(cache.Get()!, taken);
        Assert.Equal(2, cache.freeObjects.Count);

        taken[1].SetPose(new(4, 5, 6), Quaternion.CreateFromYawPitchRoll(1, 2, 3));
        cache.freeObjects.Clear();
        // The second return of the same copy and the null are ignored, and a returned copy loses
        // its pose.
        cache.Return(taken[1]);
        cache.Return(taken[0]);
        cache.Return(taken[1]);
        cache.Return(null);
        Assert.Equal([taken[1], taken[0]], cache.freeObjects);
        Assert.Equal((Vector3.Zero, Quaternion.Identity), (taken[1].Position, taken[1].Rotation));
        // The destroyed copy is first in line, so Get has to skip it and give out the next.
        SceneObject.DestroyNow(taken[1]);
        Assert.Same(taken[0], cache.Get());

        var empty = new ResourceCache("Fx/Hit", 0);
        Assert.Empty(empty.freeObjects);
        Assert.NotNull(empty.Get());
        Assert.Empty(empty.freeObjects);
        Assert.Null(new ResourceCache("Fx/None", 2).Get());
    }

    [Fact]
    public void SpawnPoolsUseCopiesAgain()
    {
        var template = Asset.Load<Template>("Fx/Hit");
        var first = Spawner.Spawn(template, Vector3.UnitX, Quaternion.Identity, "fx")!;
        Spawner.Despawn(first, 0.5f, "fx");
        // The first copy stays in use until its half second is over, so the pool must make
        // another.
        Assert.NotSame(first, Spawner.Spawn(template, "fx"));
        World.Run(6);
        Assert.False(first.ActiveSelf);
        // Pools don't share: "other" makes its own copy although "fx" has a free one.
        Assert.NotSame(first, Spawner.Spawn(template, "other"));
        Assert.Same(first, Spawner.Spawn(template, Vector3.UnitY, Quaternion.Identity, "fx"));
        Assert.Equal((true, Vector3.UnitY), (first.ActiveSelf, first.Position));
        Assert.Null(Spawner.Spawn(null, "fx"));
    }
}
