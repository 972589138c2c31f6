using Vyr.Desktop;

namespace Vyr.Tests;

/// <summary>A script that can't fail proves nothing: these show that it does, and says where.</summary>
public sealed class PlaythroughTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("wait 1\nclik Play", "script:2")]
    [InlineData("hold Spcae 1", "Spcae")]
    [InlineData("hold W long", "script:1")]
    [InlineData("until fight\npress W", "\"end\" is missing")]
    [InlineData("end", "no such step")]
    public void AMisspeltStepIsRefusedBeforeAnythingIsPlayed(string text, string message) =>
        Assert.Contains(message, Assert.Throws<FormatException>(() => Playthrough.Parse(text)).Message);

    [Fact]
    public void AClickWaitsForItsTargetAndNeverGoesThroughACover()
    {
        var root = UiRoot.Create("Page").Object;
        var clicks = 0;
        UiEvents.Of(Area("Play")).Click.Add(_ => clicks++);
        var cover = Area("Cover");

        var failure = Assert.Throws<PlaythroughException>(() => Play("timeout 1\nclick Page/Play"));
        Assert.Matches("(?s)script:2.*not within 1 s.*Page/Cover", failure.Message);

        SceneObject.Destroy(cover, seconds: 0.5f);
        Play("click Page/Play");
        Assert.Equal(1, clicks);

        SceneObject Area(string name)
        {
            var area = new SceneObject(name, root);
            area.Add<Widget>().Size = new(100, 100);
            area.Add<TouchArea>();
            return area;
        }
    }

    [Fact]
    [Logs("the lamp broke")]
    public void AnErrorLineEndsTheRunUnlessItIsAllowed()
    {
        Host.Attach(FramePhase.Input, () => EngineLog.Error("the lamp broke"));

        Play("allow errors \"lamp\"\nwait 0.1");

        Assert.Contains("the lamp broke", Assert.Throws<PlaythroughException>(() => Play("allow errors \"door\"\nwait 0.1")).Message);
    }

    [Fact]
    public void ALoopThatIsBrokenOffLetsGoOfItsKeys()
    {
        SceneObject.Destroy(new SceneObject("Door"), seconds: 0.5f);

        Play("until no Door\nhold W 10\nend\nwait 0.1");

        Assert.False(Input.IsHeld(Key.W));
        Assert.InRange(Clock.RealTime, 0.5f, 1);
    }

    private static void Play(string text)
    {
        using var runner = new PlaythroughRunner(Playthrough.Parse(text));
        while (runner.Advance())
            Host.Frame(1 / 60.0);
    }
}
