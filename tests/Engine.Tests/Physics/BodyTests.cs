namespace Engine.Tests;

public class BodyTests : PhysicsWorld
{
    private static RigidBody Crate(Vector3 at, Vector3 size, Vector3 euler = default) =>
        Box(at, size, euler, "crate").Object.Add<RigidBody>();

    [Fact]
    public void AFreeFallFollowsGravity()
    {
        var body = Crate(new(0, 100, 0), Vector3.One);
        body.Velocity = new(3, 0, 0);
        Frames(50);
        // Half of 19.6, plus the half step by which semi-implicit Euler runs ahead.
        Near(new(3, 100 - 9.8f - 0.196f, 0), body.Object.Position, 0.01f);
        Near(new Vector3(3, -19.6f, 0), body.Velocity, 0.01f);
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(30, 20, 50)]
    public void AThrownThingComesToRestFlatOnTheFloorAndSleeps(float pitch, float yaw, float roll)
    {
        Box(new(0, -0.5f, 0), new(40, 1, 40));
        var body = Crate(new(0, 3, 0), new(1.2f, 0.3f, 0.2f), new(pitch, yaw, roll));
        body.Velocity = new(4, 3, 1);
        Frames(400);
        Assert.True(body.IsSleeping);
        Assert.InRange(body.Object.Position.Y, 0.09f, 0.16f);
        Assert.InRange(body.Object.Position.X, 1, 12);
        body.AddForce(new(0, 5, 0), ForceMode.Impulse);
        Frames(5);
        Assert.True(body.Object.Position.Y > 0.3f);
    }

    [Fact]
    public void AFastBodyDoesNotPassAThinWall()
    {
        Box(new(0, 0, 5), new(10, 10, 0.05f));
        var body = Crate(Vector3.Zero, new(0.1f));
        body.UsesGravity = false;
        body.Velocity = new(0, 0, 200);
        Frames(10);
        Assert.True(body.Object.Position.Z < 5);
    }

    [Fact]
    public void AKinematicBodyGoesOnlyWhereItIsTold()
    {
        var body = Crate(new(0, 5, 0), Vector3.One);
        body.IsKinematic = true;
        Frames(10);
        Near(new(0, 5, 0), body.Object.Position);
        body.MovePosition(new(1, 5, 0));
        Near(new(0, 5, 0), body.Object.Position);
        Frames();
        Near(new(1, 5, 0), body.Object.Position);
    }

    [Fact]
    public void BodiesStopNoController()
    {
        Box(new(0, -0.5f, 0), new(40, 1, 40));
        var body = Crate(new(0, 0.5f, 2), Vector3.One);
        var walker = new SceneObject { LocalPosition = new(0, 1, 0) }.Add<CharacterController>();
        walker.Move(new(0, -1, 4));
        Near(4, walker.Object.Position.Z);
        body.IsKinematic = true;
        walker.Move(new(0, -1, -4));
        Near(3, walker.Object.Position.Z, 0.01f);
    }
}
