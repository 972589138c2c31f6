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
        Assert.Equal((Vector3.Zero, 0, 1), (panel.LocalScale, heard.Starts, heard.Ends.Count));
    }
}
