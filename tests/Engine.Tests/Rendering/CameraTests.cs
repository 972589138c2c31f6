/*
 * Checks the camera's conversions between world, viewport and screen, what counts as visible, and
 * the order in which cameras work. Look and Box build the small scenes. Watcher and Listener write
 * down the calls they get, so the tests can compare whole sequences and notice a call that comes
 * twice or too late.
 */
namespace Engine.Tests.Rendering;

public sealed class CameraTests : World
{
    private static Camera Look(Vector3 from, Vector3 at)
    {
        var o = new SceneObject("Eye") { Tag = "MainCamera", Position = from };
        o.LookAt(at);
        return o.Add<Camera>();
    }

    private static MeshRenderer Box(Vector3 at, int layer = 0)
    {
        var o = new SceneObject("Box") { Position = at, Layer = layer };
        var renderer = o.Add<MeshRenderer>();
        renderer.Mesh = new(Shapes.Box(Vector3.One));
        return renderer;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PointsGoToTheScreenAndBack(bool isOrthographic)
    {
        // The screen size is set before the conversions, because pixels and the aspect of the view
        // depend on it.
        Screen.Width = 1000;
        Screen.Height = 500;
        var camera = Look(new(3, 2, -5), new(3, 2, 0));
        camera.IsOrthographic = isOrthographic;

        // A viewport runs from 0 to 1, and its Z is the distance ahead of the camera: from z = -5
        // to z = 5 is 10, with or without perspective.
        var middle = camera.WorldToViewport(new(3, 2, 5));
        Assert.Equal(new Vector3(0.5f, 0.5f, 10), Round(middle));
        Assert.True(camera.WorldToViewport(new(4, 2, 5)).X > 0.5f, "right is right");
        Assert.True(camera.WorldToViewport(new(3, 3, 5)).Y > 0.5f, "up is up");
        Assert.True(camera.WorldToViewport(new(3, 2, -9)).Z < 0, "behind the camera");

        var point = new Vector3(4.5f, 1.25f, 7);
        var pixel = camera.WorldToScreen(point);
        // The point lies to the right of the camera's axis, so its pixel must be beyond the middle
        // at 500 and still on the screen.
        Assert.InRange(pixel.X, 501, 999);
        Assert.Equal(point, Round(camera.ScreenToWorld(pixel)));
        var (origin, direction) = camera.ScreenToRay(new(pixel.X, pixel.Y));
        // For a direction of length 1 the cross product's length is the distance of the point from
        // the ray, so this asks whether the ray passes through the point.
        Assert.Equal(0, Vector3.Cross(point - origin, direction).Length(), 2e-3f);

        // Two decimals are kept, so small float errors do not break the exact comparison.
        static Vector3 Round(Vector3 v) => new(MathF.Round(v.X, 2), MathF.Round(v.Y, 2), MathF.Round(v.Z, 2));
    }

    [Fact]
    public void WhatIsInViewIsVisibleWithoutAWindow()
    {
        var camera = Look(new(0, 0, -10), Vector3.Zero);
        // Leaves out layer 5 alone. The hidden box stands exactly where the visible one does, so
        // only its layer can make the difference.
        camera.CullingMask = ~(1 << 5);
        var ahead = Box(Vector3.Zero);
        var behind = Box(new(0, 0, -20));
        var hidden = Box(Vector3.Zero, layer: 5);
        var watcher = ahead.Object.Add<Watcher>();
        Frames(2);
        Assert.True(ahead.IsVisible);
        Assert.False(behind.IsVisible);
        Assert.False(hidden.IsVisible);
        // Two frames in view give one call: the watcher hears of changes, not of states.
        Assert.Equal(["seen"], watcher.Told);

        ahead.Object.Position = new(0, 500, 0);
        Frames();
        Assert.False(ahead.IsVisible);
        ahead.Object.Position = Vector3.Zero;
        Frames();
        // Switching the renderer off takes effect at once, with no frame between, and also raises
        // the last "unseen".
        ahead.Enabled = false;
        Assert.False(ahead.IsVisible);
        Assert.Equal(["seen", "unseen", "seen", "unseen"], watcher.Told);
    }

    private sealed class Watcher : Component
    {
        public readonly List<string> Told = [];
        protected internal override void WhenSeen() => Told.Add("seen");
        protected internal override void WhenUnseen() => Told.Add("unseen");
    }

    [Fact]
    public void CamerasWorkInDepthOrderAndByHandWhileSwitchedOff()
    {
        List<string> order = [];
        // The cameras are made in an order that differs from their depths, so the order of
        // creation cannot pass for the right one.
        foreach (var (name, depth) in new[] { ("late", 5f), ("early", -1f), ("middle", 0f) })
        {
            var camera = new SceneObject(name).Add<Camera>();
            camera.Depth = depth;
            camera.Object.Add<Listener>().Order = order;
        }
        Frames();
        Assert.Equal(["early: cull", "early: draw", "early: done", "middle: cull",
            "middle: draw", "middle: done", "late: cull", "late: draw", "late: done"], order);

        order.Clear();
        var late = Scene.Find("late")!.Get<Camera>()!;
        // A camera that is off still works when Render is called, and its listeners run before the
        // call returns.
        late.Enabled = false;
        late.Render();
        Assert.Equal(["late: cull", "late: draw", "late: done"], order);
    }

    private sealed class Listener : Component, ICameraListener
    {
        /// <summary>
        /// The three listeners of the test share one list, which is what makes the order between
        /// cameras visible.
        /// </summary>
        [NotAuthored] public List<string> Order = [];
        public void BeforeCulling(Camera camera) => Order.Add(Name + ": cull");
        public void BeforeDrawing(Camera camera) => Order.Add(Name + ": draw");
        public void AfterDrawing(Camera camera) => Order.Add(Name + ": done");
    }
}
