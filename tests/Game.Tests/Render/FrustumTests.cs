namespace Vyr.Tests;

public class FrustumTests
{
    [Fact]
    public void TheBattleCameraDecidesWhatIsOutOfView()
    {
        using var world = new World();
        var rig = new SceneObject("rig") { Position = new(0, 0, 5) };
        var camera = new SceneObject("camera", rig).Add<Camera>();
        camera.FieldOfView = 90;
        camera.Near = 1;
        camera.Far = 100;
        camera.SetAspect(2);
        camera.Object.LocalPosition = new(0, 0, -5);
        rig.Add<GameCamera>();

        Assert.False(EngineUtil.OutOfCamera(new(0, 0, 10), Vector3.UnitY, 1));
        Assert.True(EngineUtil.OutOfCamera(new(0, 0, -10), -Vector3.UnitZ, 5));
        Assert.False(EngineUtil.OutOfCamera(new(-50, 0, 10), Vector3.UnitX * 9, 100)); // Through the view, with both ends outside.
        Assert.True(EngineUtil.OutOfCamera(new(-50, 0, 10), Vector3.UnitX * 9, 20));

        Assert.Equal(Frustum.E_Location.Inside, Frustum.PointInFrustum(new(20, 10, 10)));
        Assert.Equal(Frustum.E_Location.Outside, Frustum.PointInFrustum(new(0, 10.1f, 10)));
        Assert.Equal(Frustum.E_Location.Inside, Frustum.SquareInFrustumFast(new(0, 0, 101), 2));
        Assert.Equal(Frustum.E_Location.Outside, Frustum.SquareInFrustumFast(new(23, 0, 8), 3)); // Only a corner reaches in.

        SceneObject.DestroyNow(rig);
        Assert.Null(GameCamera.Instance);
        Assert.False(EngineUtil.OutOfCamera(new(0, 0, 10), Vector3.UnitY, 1));
    }
}
