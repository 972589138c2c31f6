namespace Vyr.Tests;

public class QueryTests
{
    [Fact]
    public void QueriesFillTheirOwnersRoom()
    {
        using var world = new World();
        for (var i = 1; i <= 5; i++)
            new SceneObject("wall") { Position = new(0, 0, i * 2), Layer = SceneLayer.Metal }.Add<BoxCollider>();

        var hits = new RaycastHits(3);
        hits.Raycast(Vector3.Zero, Vector3.UnitZ, 100, CollisionUtil.GunShootCheck);
        hits.Sort();
        Assert.Equal([1.5f, 3.5f, 5.5f], hits.Select(hit => hit.Distance));
        var before = GC.GetAllocatedBytesForCurrentThread();
        hits.Sort();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        hits.BoxCast(new(0.9f, 0, 0), new(0.5f, 0.5f, 0.5f), Quaternion.Identity, Vector3.UnitZ, 2.5f, CollisionUtil.Weaklock);
        Assert.Single(hits);
        hits.Raycast(Vector3.Zero, Vector3.UnitZ, 100, CollisionUtil.Wall);
        Assert.Equal("[]", hits.ToString());

        var near = new Overlap();
        near.OverlapSphere(new(0, 0, 5), 1, CollisionUtil.Metal);
        var copy = (Overlap)near.Clone();
        near.Clear();
        Assert.Equal((2, 0), (copy.Count, near.Count));

        var two = new Collider[3];
        copy.CopyTo(two, 2);
        Assert.NotNull(two[2]);
        Assert.Throws<ArgumentOutOfRangeException>(() => new Overlap(0));
    }
}
