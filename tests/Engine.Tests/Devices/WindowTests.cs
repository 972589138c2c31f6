using SDL;

namespace Engine.Tests.Devices;

public sealed class WindowTests : World
{
    [Theory]
    [InlineData(1920, 1080, 1, 293, 189, 1334, 750)]
    [InlineData(3840, 2160, 2, 586, 354, 2668, 1500)]
    [InlineData(1366, 768, 1, 43, 48, 1280, 720)] // Too small a screen: the window shrinks in its shape.
    public void TheFirstWindowFitsBetweenPanelAndTitleBar(int screenX, int screenY, int scale, int x, int y, int width, int height)
    {
        const int panel = 28, title = 20;
        var free = new Rect(0, panel, screenX, screenY - panel);
        Assert.Equal(new Rect(x, y, width, height), DesktopWindow.Place(new Vector2(1334, 750) * scale, free, [0, 0, title, 0]));
    }

    [Theory]
    [InlineData(false, false, 60)]
    [InlineData(false, true, 10)]
    [InlineData(true, false, 0)]
    public void AWindowThatNobodyLooksAtIsDrawnLess(bool isMinimised, bool isIdle, int drawn)
    {
        var pace = new DrawPace();
        Assert.Equal(drawn, Enumerable.Range(0, 60).Count(frame => pace.IsDue(frame / 60.0 + 0.001, isMinimised, isIdle)));
    }

    [Theory]
    [InlineData(0, 144, true)]
    [InlineData(60, 60, true)]
    [InlineData(120, 75, true)]
    [InlineData(60, 144, false)]
    public void TheMonitorSetsThePaceUnlessThePlayerWantsFewerFrames(int chosen, int monitor, bool isLeftToMonitor)
    {
        var limit = DrawPace.Limit(chosen, monitor);
        if (isLeftToMonitor)
            Assert.InRange(limit, monitor * 1.05, monitor * 1.2);
        else
            Assert.Equal(chosen, limit);
    }

    [Theory]
    [InlineData(SDL_Scancode.SDL_SCANCODE_Z, Key.Z)]
    [InlineData(SDL_Scancode.SDL_SCANCODE_0, Key.Digit0)]
    [InlineData(SDL_Scancode.SDL_SCANCODE_SLASH, Key.Slash)]
    [InlineData(SDL_Scancode.SDL_SCANCODE_F12, Key.F12)]
    [InlineData(SDL_Scancode.SDL_SCANCODE_UP, Key.Up)]
    [InlineData(SDL_Scancode.SDL_SCANCODE_KP_PERIOD, Key.KeypadPeriod)]
    [InlineData(SDL_Scancode.SDL_SCANCODE_KP_EQUALS, Key.KeypadEquals)]
    [InlineData(SDL_Scancode.SDL_SCANCODE_RGUI, Key.RightSuper)]
    [InlineData(SDL_Scancode.SDL_SCANCODE_NONUSBACKSLASH, Key.None)]
    [InlineData(SDL_Scancode.SDL_SCANCODE_UNKNOWN, Key.None)]
    public void EachKeyIsKnownByItsPlace(SDL_Scancode place, Key key) => Assert.Equal(key, KeyPlaces.Find(place));

    [Fact]
    public void ALockedPointerStaysOnItsTargetWhenTheWindowGrows()
    {
        Screen.Resize(1000, 500);
        Input.PointerLocked = true;
        Input.MovePointer(new(600, 150));

        Screen.Resize(1920, 1000);

        Assert.Equal(new Vector2(1160, 300), Input.MousePosition);
    }
}
