/*
 * Sends a path through two gates by way of FunnelModifier.Apply and checks where it bends. The
 * result includes both end points, so the corners are what lies between the first and last
 * entries.
 */
namespace Engine.Tests.Behaviour;

public sealed class FunnelTests : World
{
    /// <summary>From the origin to (0, 9) through gates at depths 3 and 6, given by their left and right ends.</summary>
    [Theory]
    [InlineData(-1, 1, -1, 1, "")]
    [InlineData(2, 4, -5, 5, "2,3")]
    [InlineData(-5, 5, -4, -2, "-2,6")]
    [InlineData(2, 4, -4, -2, "2,3 -2,6")]
    public void APathBendsOnlyRoundTheCornersInItsWay(float left1, float right1, float left2, float right2, string corners)
    {
        Portal[] gates = [new(new(left1, 0, 3), new(right1, 0, 3)), new(new(left2, 0, 6), new(right2, 0, 6))];
        var path = new SceneObject().Add<FunnelModifier>().Apply(Vector3.Zero, gates, new(0, 0, 9));
        Assert.Equal((Vector3.Zero, new Vector3(0, 0, 9)), (path[0], path[^1]));
        Assert.Equal(corners, string.Join(' ', path[1..^1].Select(corner => $"{corner.X},{corner.Z}")));
    }
}
