namespace Engine.Tests;

public class ControllerTests : PhysicsWorld
{
    private readonly CharacterController walker;

    public ControllerTests()
    {
        Box(new(0, -0.5f, 0), new(60, 1, 60), name: "floor");
        walker = Fighter(Vector3.Zero);
    }

    private static CharacterController Fighter(Vector3 feet)
    {
        var walker = new SceneObject("fighter") { LocalPosition = feet }.Add<CharacterController>();
        walker.Height = 1.8f;
        walker.Radius = 0.4f;
        walker.Center = new(0, 0.9f, 0);
        return walker;
    }

    private Vector3 Feet => walker.Object.Position;

    private void Walk(Vector3 way, int steps = 50)
    {
        for (var i = 0; i < steps; i++)
            walker.Move(way / steps + new Vector3(0, -20, 0));
    }

    [Fact]
    public void ALongWayDownEndsOnTheFirstFloor()
    {
        Box(new(0, 3, 0), new(4, 0.1f, 4));
        walker.Object.Position = new(0, 15, 0);
        walker.Move(new(0, -20, 0));
        Near(new(0, 3.05f, 0), Feet);
        Assert.True(walker.IsGrounded);
        walker.Object.Position = new(5, 15, 0);
        walker.Move(new(0, -10, 0));
        Near(new(5, 5, 0), Feet);
        Assert.False(walker.IsGrounded);
    }

    [Fact]
    public void WallsTurnTheWayAsideAndCornersEndIt()
    {
        Box(new(0, 1, 3), new(20, 4, 1));
        Walk(new(2, 0, 4));
        Near(new(2, 0, 2.1f), Feet, 0.01f);
        Box(new(5, 1, 0), new(1, 4, 20));
        Walk(new(6, 0, 4));
        Near(new(4.1f, 0, 2.1f), Feet, 0.01f);
    }

    [Theory]
    [InlineData(0.3f, 0.3f)]
    [InlineData(0.3f, 0.2f)]
    [InlineData(0.4f, 0.1f)]
    public void ItWalksUpStairsAndDownAgain(float depth, float height)
    {
        for (var i = 1; i <= 10; i++)
            Box(new(0, height * i / 2, 1 + depth * i + 5), new(3, height * i, 10));
        Walk(new(0, 0, 1 + depth * 10 + 1), 80);
        Near(height * 10, Feet.Y, 0.01f);
        Walk(new(0, 0, -(1 + depth * 10 + 1)), 80);
        Near(Vector3.Zero, Feet, 0.05f);
    }

    [Fact]
    public void TooHighAnEdgeIsAWall()
    {
        Box(new(0, 0, 3), new(20, 1, 2));
        Walk(new(0, 0, 4));
        Near(new(0, 0, 1.6f), Feet, 0.01f);
    }

    [Theory]
    [InlineData(30, true)]
    [InlineData(60, false)]
    public void SlopesUpToTheLimitAreFloors(float degrees, bool climbs)
    {
        var (up, along) = MathF.SinCos(degrees * Mathx.Deg2Rad);
        Box(new(0, 7 * up, 2 + 7 * along), new(10, 0.2f, 14), new(-degrees, 0, 0));
        Walk(new(0, 0, 8));
        if (climbs)
            Near(8, Feet.Z, 0.05f);
        Assert.Equal(climbs, Feet.Y > 2);
    }

    [Fact]
    public void ItStandsOnAMesh()
    {
        Sheet(new(10, 1, 0), 4);
        walker.Object.Position = new(10, 8, 0);
        walker.Move(new(1, -20, 0));
        Near(new(11, 1, 0), Feet);
    }

    [Fact]
    public void ItLeavesWhatItWasPutInto()
    {
        Box(new(10, 1, 0), new(2, 2, 2));
        walker.Object.Position = new(10.9f, 0, 0);
        walker.Move(new(0, -1, 0));
        Near(new(11.4f, 0, 0), Feet, 0.01f);
    }

    [Fact]
    public void FightersOfALayerThatDoesNotMeetItselfPassEachOther()
    {
        var other = Fighter(new(0, 0, 3));
        Walk(new(0, 0, 6));
        Near(2.2f, Feet.Z, 0.01f);
        Assert.True(Physics.RayCast(new(3, 1, 3), -Mathx.Right, out var hit) && hit.Collider == other);
        Near(2.6f, hit.Distance);

        Physics.SetLayerCollision(4, 4, false);
        other.Object.Layer = walker.Object.Layer = 4;
        Walk(new(0, 0, 6));
        Near(8.2f, Feet.Z, 0.01f);
        Physics.SetLayerCollision(4, 4, true);
    }
}
