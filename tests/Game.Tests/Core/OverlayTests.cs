namespace Vyr.Tests;

public class OverlayTests
{
    private static string[] Lines() => [.. Scene.All<Label>().Where(label => label.Text != "").Select(label => label.Text)];

    [Fact]
    public void ADeveloperSeesPrintsForAFrameAndLogsUntilTheyFade()
    {
        using var world = new World();
        var overlay = new SceneObject("debug").Add<exDebugHelper>();
        overlay.showFps = false;
        overlay.logCount = 2;
        exDebugHelper.ScreenPrint("here");
        for (var i = 0; i < 4; i++)
            exDebugHelper.ScreenLog("log " + i);
        World.Run(1);
        Assert.Equal(["TimeScale = 1.00", "here\n", "log 0", "log 1"], Lines());
        World.Run(2);
        Assert.Equal(["TimeScale = 1.00", "log 0", "log 1", "log 2", "log 3"], Lines());
        World.Run(14);
        Assert.Equal(["TimeScale = 1.00", "log 2", "log 3"], Lines());
        World.Run(40);
        Assert.Equal(["TimeScale = 1.00"], Lines());
    }

    [Fact]
    public void KeysChangeTheTimeScaleAndTheRateIsMeasured()
    {
        using var world = new World();
        new SceneObject("debug").Add<exDebugHelper>().fpsAnchor = Pivot.BottomRight;
        InputFeed.Press(Key.Minus);
        World.Run(50, 0.02);
        Assert.Equal(0.5f, Clock.TimeScale, 3);
        InputFeed.Release(Key.Minus);
        InputFeed.Press(Key.Digit9);
        World.Run(60, 0.02);
        Assert.Equal(1, Clock.TimeScale);
        Assert.InRange(exDebugHelper.GetFPS(), 48, 52);

        var line = Scene.All<Label>().Single(label => label.Text.StartsWith("fps: "));
        Assert.Equal(Screen.Width / 2f - 10, line.Object.LocalPosition.X + line.PrintedSize.X, 1);
    }
}
