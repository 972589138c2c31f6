namespace Vyr.Tests;

public sealed class TemplatePoolsTests
{
    [Fact]
    public void APoolFillsOverFramesAndHandsNoCopyToTwoUsers()
    {
        using var world = new World();
        var pools = TemplatePools.Instance;
        var orbs = new TemplatePools.Item("", new("orb", "object Orb\n  scale 2 2 2"), Copies: 7, FirstFrameCopies: 2, CopiesPerFrame: 3);
        pools.Register("orb", orbs);
        pools.CreateAllPools();
        Assert.Equal(2, orbs.Made);
        World.Run(1);
        Assert.Equal(5, orbs.Made);
        World.Run(5);
        Assert.Equal(7, orbs.Made);
        Assert.Null(Scene.Find("Orb(Clone)"));

        // A copy comes back from wherever its user has hung it, and whatever has become of that.
        var hand = new SceneObject("Hand");
        var orb = pools.Spawn("orb", default, Quaternion.Identity)!;
        orb.SetParent(hand);
        orb.LocalScale = Vector3.One;
        Assert.True(pools.Despawn(orb));
        Assert.False(pools.Despawn(orb));
        SceneObject.DestroyNow(hand);

        var taken = Enumerable.Range(0, 8).Select(_ => pools.Spawn("orb", Vector3.UnitX, Quaternion.Identity)!).ToHashSet();
        Assert.Equal((8, 8), (taken.Count, orbs.Made));
        Assert.Contains(orb, taken);
        Assert.All(taken, copy => Assert.Equal((true, Vector3.UnitX, new Vector3(2)), (copy.ActiveInTree, copy.Position, copy.LocalScale)));
    }
}
