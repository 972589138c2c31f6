namespace Engine.Tests;

public class SpaceTests : World
{
    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-4, $"{actual} is not {expected}");

    [Fact]
    public void TheWorldIsLeftHanded()
    {
        Near(Mathx.Right, Mathx.Euler(0, 90, 0).Rotate(Mathx.Forward));
        Near(-Mathx.Up, Mathx.Euler(90, 0, 0).Rotate(Mathx.Forward));
        Near(Mathx.Up, Mathx.Euler(0, 0, 90).Rotate(Mathx.Right));
    }

    [Theory]
    [InlineData(10, 20, 30)]
    [InlineData(350, 181, 359)]
    [InlineData(90, 45, 0)]
    [InlineData(270, 45, 0)]
    public void EulerAnglesComeBack(float pitch, float yaw, float roll) =>
        Near(new(pitch, yaw, roll), Mathx.ToEuler(Mathx.Euler(pitch, yaw, roll)));

    [Fact]
    public void LookingAlongADirectionNeverGivesNonsense()
    {
        Assert.Equal(Quaternion.Identity, Mathx.LookRotation(Vector3.Zero));
        foreach (var way in new Vector3[] { new(1, 2, 3), new(0, 1, 0), new(0, -1, 0), new(0, 0, -1) })
            Near(Vector3.Normalize(way), Mathx.LookRotation(way).Rotate(Mathx.Forward));
    }

    [Fact]
    public void ReparentingKeepsTheWorldPoseOrTheLocalValues()
    {
        var parent = new SceneObject("parent") { LocalPosition = new(5, 0, 0), LocalRotation = Mathx.Euler(0, 90, 0), LocalScale = new(2) };
        var child = new SceneObject("child") { LocalPosition = new(1, 2, 3), LocalRotation = Mathx.Euler(10, 20, 30) };
        var euler = child.Euler;
        child.SetParent(parent, keepWorld: true);
        Near(new(1, 2, 3), child.Position);
        Near(euler, child.Euler);
        Near(Vector3.One, child.Scale);

        child.SetParent(null);
        child.SetParent(parent, keepWorld: false);
        Near(new(1, 2, 3), child.LocalPosition);
        Near(new(5 + 6, 4, -2), child.Position);

        parent.LocalPosition = Vector3.Zero;
        Near(new(6, 4, -2), child.Position);
    }
}
