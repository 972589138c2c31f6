namespace Engine.Tests;

public class InputTests : World
{
    [Fact]
    public void ATapBetweenTwoFramesIsDownForOneOfThem()
    {
        InputFeed.Press(Key.A);
        InputFeed.Release(Key.A);
        InputFeed.FingerDown(5, new(10, 20));
        InputFeed.FingerMove(5, new(30, 20));
        InputFeed.FingerUp(5);
        Frames();
        Assert.True(Input.IsHeld(Key.A));
        Assert.True(Input.WentDown(Key.A));
        Assert.False(Input.WentUp(Key.A));
        Assert.Equal(Key.A, Input.FirstDown);
        Assert.Equal(new Vector2(10, 20), Input.Fingers[0].Position);
        Assert.True(Input.Fingers[0].WentDown);
        Assert.False(Input.Fingers[0].WentUp);
        Frames();
        Assert.False(Input.IsHeld(Key.A));
        Assert.False(Input.WentDown(Key.A));
        Assert.True(Input.WentUp(Key.A));
        Assert.Equal(new Vector2(30, 20), Input.Fingers[0].Position);
        Assert.Equal(new Vector2(20, 0), Input.Fingers[0].Delta);
        Assert.True(Input.Fingers[0].WentUp);
        Frames();
        Assert.False(Input.WentUp(Key.A));
        Assert.Empty(Input.Fingers);
    }

    [Fact]
    public void AKeyCountsWithTheControlThatIsLetGoInTheSameFrame()
    {
        InputFeed.Press(Key.LeftControl);
        Frames();
        InputFeed.Press(Key.V);
        InputFeed.Release(Key.LeftControl);
        InputFeed.Press(Key.LeftControl);

        Frames();
        Assert.True(Input.WentDown(Key.V) && Input.Control);
        Frames(3);
        Assert.True(Input.Control);
    }

    [Fact]
    public void AnAxisFollowsItsKeysSmoothlyAndACentredStickReadsZero()
    {
        Input.Define(new("Walk", AxisSource.Keys) { Negative = Key.A, Positive = Key.D });
        Input.Define(new("Walk", AxisSource.Pad) { PadAxis = 0 });
        InputFeed.PadAxis(0, 0.14f);
        Frames();
        Assert.Equal((0f, 0f), (Input.Axis("Walk"), Input.RawAxis("Walk")));

        InputFeed.Press(Key.D);
        Frames();
        Assert.Equal(1, Input.RawAxis("Walk"));
        Assert.InRange(Input.Axis("Walk"), 0.01f, 0.5f);
        Frames(30);
        Assert.Equal(1, Input.Axis("Walk"));
        InputFeed.Release(Key.D);
        InputFeed.PadAxis(0, -1);
        Frames();
        Assert.Equal(-1, Input.Axis("Walk"));
        InputFeed.PadAxis(0, 0);
        Frames(30);
        Assert.Equal(0, Input.Axis("Walk"));

        Assert.Equal(0, Input.Axis("Fly") + Input.Axis("Fly"));
        Assert.Single(Log, line => line.Contains("'Fly'"));
    }
}
