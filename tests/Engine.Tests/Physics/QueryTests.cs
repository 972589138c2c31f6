namespace Engine.Tests;

public class QueryTests : PhysicsWorld
{
    public static TheoryData<string, Vector3, Vector3, float, Vector3> Rays => new()
    {
        // what, origin, direction, distance, normal
        { "box", new(0, 0, -5), new(0, 0, 3), 4, new(0, 0, -1) },
        { "turned box", new(0, 0, -5), new(0, 0, 1), 5 - MathF.Sqrt(2), new(-1, 0, 0) },
        { "sphere", new(0, 1, -5), new(0, 0, 0.1f), 5 - MathF.Sqrt(3), new(0, 0.5f, -MathF.Sqrt(3) / 2) },
        { "capsule", new(-5, 0.5f, 0), new(1, 0, 0), 4, new(-1, 0, 0) },
        { "capsule", new(0, 9, 0), new(0, -1, 0), 6, new(0, 1, 0) },
        { "lying capsule", new(0, 5, 1.5f), new(0, -1, 0), 4, new(0, 1, 0) },
        { "sheet", new(0.5f, 3, 0.5f), new(0, -2, 0), 3, new(0, 1, 0) },
    };

    private static Collider Make(string what) => what switch
    {
        "box" => Box(Vector3.Zero, new(2)),
        // The box's edge points at the ray; a slight offset picks one face.
        "turned box" => Box(new(0.001f, 0, 0), new(2), new(0, 45, 0)),
        "sphere" => Sphere(Vector3.Zero, 2),
        "capsule" => Capsule(Vector3.Zero, 1, 6),
        "lying capsule" => Capsule(Vector3.Zero, 1, 6, new(90, 0, 0)),
        _ => Sheet(Vector3.Zero, 4),
    };

    [Theory]
    [MemberData(nameof(Rays))]
    public void ARayMeetsEachShapeWhereGeometrySays(string what, Vector3 origin, Vector3 direction, float distance, Vector3 normal)
    {
        var target = Make(what);
        Assert.True(Physics.RayCast(origin, direction, out var hit));
        Assert.Same(target, hit.Collider);
        Near(distance, hit.Distance, 0.002f);
        Near(origin + Vector3.Normalize(direction) * hit.Distance, hit.Point);
        if (what != "turned box")
            Near(normal, hit.Normal);
        Assert.False(Physics.RayCast(origin, direction, out _, distance - 0.01f));
        Assert.False(Physics.RayCast(origin, -direction, out _));
    }

    public static TheoryData<string, string, Vector3, Vector3, float> Sweeps => new()
    {
        // moving, target, start, direction, distance
        { "sphere 0.5", "box", new(0, 0, -5), new(0, 0, 1), 3.5f },
        { "sphere 0.5", "sphere", new(0, 0, -5), new(0, 0, 1), 2.5f },
        { "sphere 0.5", "sheet", new(0, 4, 0), new(0, -1, 0), 3.5f },
        // Past the edge of the box: the centre ends half a unit from it, 0.3 aside and 0.4 before.
        { "sphere 0.5", "box", new(1.3f, 0, -5), new(0, 0, 1), 3.6f },
        { "box 0.5", "box", new(1.4f, 0, -5), new(0, 0, 1), 3.5f },
        { "box 0.5", "capsule", new(-5, 0, 0), new(1, 0, 0), 3.5f },
        { "box 0.5", "sheet", new(0, 4, 0), new(0, -1, 0), 3.5f },
        { "capsule 0.5", "box", new(0, 0, -5), new(0, 0, 1), 3.5f },
        { "capsule 0.5", "box", new(0, 5, 0), new(0, -1, 0), 2.5f },
        { "capsule 0.5", "lying capsule", new(5, 0, 0), new(-1, 0, 0), 3.5f },
        { "capsule 0.5", "sheet", new(0, 5, 0), new(0, -1, 0), 3.5f },
    };

    [Theory]
    [MemberData(nameof(Sweeps))]
    public void AMovingShapeStopsWhereItTouches(string moving, string what, Vector3 start, Vector3 direction, float distance)
    {
        var target = Make(what);
        RayHit hit;
        var met = moving switch
        {
            "sphere 0.5" => Physics.SphereCast(start, 0.5f, direction, out hit),
            "box 0.5" => Physics.BoxCast(start, new(0.5f), Quaternion.Identity, direction, out hit),
            _ => Physics.CapsuleCast(start - Mathx.Up, start + Mathx.Up, 0.5f, direction, out hit),
        };
        Assert.True(met);
        Assert.Same(target, hit.Collider);
        Near(distance, hit.Distance);
        Assert.True(Vector3.Dot(hit.Normal, direction) < 0);
    }

    [Fact]
    public void OverlapsCountFromSurfaceToSurface()
    {
        Box(Vector3.Zero, new(2), new(0, 45, 0));
        var found = new Collider[4];
        Assert.Equal(0, Physics.OverlapSphere(new(1.3f, 0, 1.3f), 0.8f, found));
        Assert.Equal(1, Physics.OverlapSphere(new(1.3f, 0, 1.3f), 0.9f, found));
        Assert.Equal(0, Physics.OverlapBox(new(1.3f, 0, 1.3f), new(0.5f), Quaternion.Identity, found));
        Assert.Equal(1, Physics.OverlapBox(new(1.3f, 0, 1.3f), new(0.7f), Quaternion.Identity, found));
        Assert.Equal(1, Physics.OverlapCapsule(new(2, -1, 0), new(2, 1, 0), 0.6f, found));
        Assert.Equal(0, Physics.OverlapCapsule(new(2, -1, 0), new(2, 1, 0), 0.58f, found));
    }

    [Fact]
    public void ACastDoesNotReportWhatItStartsOnOrInside()
    {
        Box(new(0, -0.5f, 0), new(10, 1, 10), name: "floor");
        Sphere(new(0, 1, 0), 1.5f, "around");
        Box(new(0, 1, 5), new(2, 2, 0.2f), name: "wall");
        foreach (var origin in new Vector3[] { new(0, 0, 0), new(0, -0.2f, 0), new(0, 0.5f, 0) })
        {
            Assert.True(Physics.RayCast(origin, new(0, 0.2f, 1), out var hit));
            Assert.Equal("wall", hit.Object.Name);
        }
        Assert.False(Physics.RayCast(Vector3.Zero, -Mathx.Up, out _));
        Assert.True(Physics.SphereCast(new(0, 0.5f, 0), 0.5f, Mathx.Forward, out var touched));
        Assert.Equal("wall", touched.Object.Name);
    }

    [Fact]
    public void MasksAndTriggerModesSortOutWhatCounts()
    {
        Box(new(0, 0, 1), new(1), layer: 3).IsTrigger = true;
        var solid = Box(new(0, 0, 3), new(1), layer: 5);
        Assert.True(Physics.RayCast(Vector3.Zero, Mathx.Forward, out var hit));
        Assert.True(hit is { IsTrigger: true, Layer: 3 });
        Assert.True(Physics.RayCast(Vector3.Zero, Mathx.Forward, out hit, triggers: Triggers.Ignore));
        Assert.Same(solid, hit.Collider);
        Assert.False(Physics.LineCast(Vector3.Zero, new(0, 0, 9), ~(1 << 5), Triggers.Ignore));
        Physics.TriggersAreHit = false;
        Assert.True(Physics.RayCast(Vector3.Zero, Mathx.Forward, out hit) && hit.Layer == 5);
        Assert.True(Physics.RayCast(Vector3.Zero, Mathx.Forward, out hit, triggers: Triggers.Hit) && hit.Layer == 3);
    }

    [Fact]
    public void WhenStorageIsFullTheNearestStay()
    {
        foreach (var i in new[] { 7, 2, 9, 4, 1, 8, 3, 6, 5 })
            Sphere(new(0, 0, i * 2), 0.5f, i.ToString());
        var hits = new RayHit[4];
        Assert.Equal(4, Physics.RayCastAll(Vector3.Zero, Mathx.Forward, hits));
        Assert.Equal(["1", "2", "3", "4"], hits.Select(hit => hit.Object.Name));
        var found = new Collider[3];
        Assert.Equal(3, Physics.OverlapSphere(new(0, 0, 10), 20, found));
        Assert.Equal(["4", "5", "6"], found.Select(c => c.Name).Order());
    }

    [Fact]
    public void AChangeCountsForTheNextQuery()
    {
        var parent = new SceneObject("parent");
        var box = Box(new(0, 0, 5), new(1));
        box.Object.Parent = parent;
        Assert.True(At(5));
        parent.Position = new(3, 0, 0);
        Assert.False(At(5));
        box.Center = new(-3, 0, 0);
        Assert.True(At(5));
        box.Size = new(1, 1, 3);
        Assert.True(At(4));
        box.Object.SetActive(false);
        Assert.False(At(4));
        box.Object.SetActive(true);
        parent.LocalScale = new(1, 1, 2);
        Assert.True(At(8.5f));
        box.Enabled = false;
        Assert.False(At(8.5f));

        static bool At(float z) => Physics.OverlapSphere(new(0, 0, z), 0.01f, new Collider[1]) > 0;
    }

    [Fact]
    public void AMeshTellsTheTriangleAndItsTexturePlace()
    {
        var sheet = Sheet(new(10, 0, 0), 4, new(0, 0, 0));
        sheet.Object.LocalScale = new(2);
        Assert.True(Physics.RayCast(new(12, 5, -2), -Mathx.Up, out var hit));
        Assert.Equal(1, hit.FaceIndex);
        Near(new Vector3(0.75f, 0.25f, 0), new(hit.TextureCoordinate, 0));
        Assert.False(Physics.RayCast(new(12, -5, -2), Mathx.Up, out _));
    }
}
