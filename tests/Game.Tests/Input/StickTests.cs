namespace Vyr.Tests;

/// <summary>The sticks under a real finger, in the modes that keys and mouse never use.</summary>
public sealed class StickTests : FighterStage
{
    private const int Thumb = 1;

    private readonly List<string> reports = [];

    [Theory]
    [InlineData(true, "move 1 0", "move 1 0")]
    [InlineData(false, "move 1 0", "move -1 0")]
    public void ALockedRingStaysAndAFloatingOneFollows(bool isLocked, string farOut, string partlyBack)
    {
        var stick = MoveStick();
        stick.UpdateJoyStickType(isLocked);
        var start = Press(stick.noMoveObj.Parent!, new(-120, 0));

        DragTo(start + new Vector2(200, 0));
        DragTo(start + new Vector2(72, 0));
        Assert.Equal(["start 0 0", farOut, partlyBack], reports);

        DragTo(start + new Vector2(isLocked ? 16 : 152, 0));
        Assert.Equal("stop 0.25 0", reports[^1]);

        stick.ReleaseThumb();
        DragTo(start + new Vector2(0, 100));
        Assert.Equal("stop 0 0", reports[^1]);
    }

    [Fact]
    public void APressOutsideTheNoMoveAreaWalksAtOnce()
    {
        var stick = MoveStick();
        stick.joystickType = 1;

        // The area reaches 80 units from its middle, and the rim is at 64.
        Press(stick.noMoveObj, new(0, 80 + 48));

        Assert.Equal(["move 0 0.75"], reports);
    }

    [Theory]
    [InlineData(false, true, 0, 0.5)]
    [InlineData(false, true, 30, 0.2)]
    [InlineData(false, false, 30, 0.2)]
    [InlineData(false, false, 0, null)]
    [InlineData(true, false, 0, 0.0)]
    public void FireStartsByTheSticksMode(bool isNewbie, bool firesOnPress, float drag, double? seconds)
    {
        var stick = Show<RightJoystick>("AimStick");
        stick.IsNewBieMode = isNewbie;
        stick.IsPressAutoShoot = firesOnPress;
        stick.DragFireDelayTime = 0.2f;
        stick.NewbieFireDelayTime = 0;
        double? fired = null;
        var pressed = Clock.PreciseRealTime + FrameSeconds;
        stick.onStartFire.Add(_ => fired = Clock.PreciseRealTime - pressed);

        var start = Press(stick.Object, default);
        DragTo(start + new Vector2(drag, 0));
        Run(1);
        Assert.Equal(seconds ?? -1, fired ?? -1, FrameSeconds * 1.1);

        DragTo(start);
        Assert.Equal(isNewbie || firesOnPress, stick.isShootRange);
    }

    private LeftJoystick MoveStick()
    {
        var stick = Show<LeftJoystick>("MoveStick");
        stick.onStart.Add(offset => Report("start", offset));
        stick.onMove.Add(offset => Report("move", offset));
        stick.onStop.Add(offset => Report("stop", offset));
        Run(FrameSeconds);
        return stick;
    }

    private static T Show<T>(string template) where T : Component
    {
        var root = UiRoot.Create("Page", SceneLayer.UI).Object;
        var stick = Asset.Instantiate("UIs/Controls/" + template, root)!;
        stick.SetLayer(root.Layer);
        return stick.Get<T>()!;
    }

    private void Report(string what, Vector2 offset) =>
        reports.Add($"{what} {MathF.Round(offset.X, 2) + 0} {MathF.Round(offset.Y, 2) + 0}");

    private static Vector2 Press(SceneObject control, Vector2 offset)
    {
        var point = UiCamera.CentreOf(control)!.Value + offset;
        InputFeed.FingerDown(Thumb, point);
        Run(FrameSeconds);
        return point;
    }

    private static void DragTo(Vector2 point)
    {
        InputFeed.FingerMove(Thumb, point);
        Run(FrameSeconds);
    }
}
