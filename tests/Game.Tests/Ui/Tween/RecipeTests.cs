namespace Vyr.Tests;

public sealed class RecipeTests : IDisposable
{
    private readonly World world = new();
    private readonly SceneObject frame = new("Frame"), panel = new("Panel");
    private readonly Listener heard;

    public RecipeTests() => heard = frame.Add<Listener>();

    public void Dispose() => world.Dispose();

    [Fact]
    public void APopupGrowsAndTellsItsFrame()
    {
        GliskUtils.PopupFrame(frame, panel, "OnValue", "OnEnd", "Shop.Fade", null);
        Assert.Equal(new Vector3(0.0001f), panel.LocalScale);
        World.Run(19, 0.01);
        Assert.True(panel.LocalScale.X > 1); // it swings beyond
        Assert.Empty(heard.Ends);
        World.Run(4, 0.01);
        Assert.Equal(Vector3.One, panel.LocalScale);
        Assert.Equal(("Shop.Fade(0)", "Shop.Fade(1)"), (heard.Updates[0], heard.Updates[^1]));
        Assert.Null(Assert.Single(heard.Ends));
        Assert.False(GliskUtils.Has(frame) || GliskUtils.Has(panel));
    }

    [Fact]
    public void ClosingCutsTheOpeningOff()
    {
        GliskUtils.PopupFrame(frame, panel, null, "OnBegin", null, null);
        Assert.Equal(1, gLisk.Count(panel));
        World.Run(10, 0.01);
        var reached = panel.LocalScale;
        GliskUtils.PopupFrameEnd(frame, panel, null, "OnEnd", null, null);
        World.Run(1, 0.01);
        Assert.Equal(reached, panel.LocalScale);
        World.Run(22, 0.01);
        Assert.Equal(Vector3.Zero, panel.LocalScale);
        Assert.Equal(0, heard.Starts);
        Assert.Single(heard.Ends);
    }

    [Fact]
    public void PulledPanelsTravelByTheScreen()
    {
        panel.LocalPosition = new(0, 800, 0);
        GliskUtils.PullDownFrame(frame, panel, null, "OnEnd", null, null);
        World.Run(6);
        Assert.Equal(new Vector3(0, 800 - Screen.Height, 0), panel.LocalPosition);
        GliskUtils.PullDownFrameEnd(frame, panel, "OnValue", "OnEnd", null, null);
        World.Run(6);
        Assert.Equal(new Vector3(0, 800, 0), panel.LocalPosition);
        Assert.Equal(2, heard.Ends.Count);
        Assert.Equal(0f, heard.Updates[^1]);
        GliskUtils.PullLeftFrameEnd(frame, panel, new(10, 20, 5), null, null, null, null);
        World.Run(6);
        Assert.Equal(new Vector3(10 + Screen.Width, 20, 5), panel.LocalPosition);
    }

    [Fact]
    public void OneAxisGrowsAndTheOtherStays()
    {
        panel.LocalScale = new(0.2f, 0.5f, 3);
        GliskUtils.HorizontalExtend(panel, gLisk.EaseType.linear, 0.1f);
        World.Run(3);
        Assert.Equal(new Vector3(1, 0.5f, 1), panel.LocalScale);
        GliskUtils.VerticalExtend(panel, gLisk.EaseType.linear, 0.1f);
        World.Run(3);
        Assert.Equal(Vector3.One, panel.LocalScale);
    }

    [Fact]
    public void PointsOfTheLayoutStandForPointsOfTheWorld()
    {
        var camera = new SceneObject { Position = new(3, 2, 1) }.Add<Camera>();
        var ahead = GliskUtils.CenterToWorld(new(0, 0, 10), camera);
        Assert.True(Vector3.Distance(new(3, 2, 11), ahead) < 0.01f);
        var corner = GliskUtils.WorldToLeftBottom(ahead, camera);
        var halfScreen = new Vector3(Screen.Width / 2, Screen.Height / 2, 0) / GliskUtils.GetScale();
        Assert.True(Vector3.Distance(halfScreen, corner) < 0.01f);
        Assert.True(Vector3.Distance(ahead, GliskUtils.LeftBottomToWorld(corner with { Z = 10 }, camera)) < 0.01f);
        Assert.Equal(new Vector3(100 - Screen.Width / 2, -20, 0), GliskUtils.TopToTopRight(new(100, -20, 5)));
    }

    [Fact]
    public void APathOfMarkersComesAndGoesAsOne()
    {
        var points = GliskUtils.CreatePath(3, panel);
        Assert.Equal(["/Panel/path/point0", "/Panel/path/point1", "/Panel/path/point2"], points.Select(point => point.Path));
        GliskUtils.DestroyPath(points);
        World.Run(1);
        Assert.Empty(panel.Children);
    }
}
