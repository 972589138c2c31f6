using Engine.Tests.Rendering;
using SDL;

namespace Engine.Tests.Devices;

public sealed class InputWindowTests : UiWorld, IClassFixture<HiddenWindow>
{
    private static void Take(SDL_Event e) => ((InputWindow)Input.Device!).Take(e);

    private static void Move(float x, float y) =>
        Take(new() { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = x, y = y } });

    private static void Click(bool down)
    {
        var type = down ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP;
        Take(new() { button = new() { type = type, button = (byte)SDLButton.SDL_BUTTON_LEFT, down = down } });
    }

    [PictureFact]
    public void AClickCountsWhereItWasMade()
    {
        Move(10, Screen.Height - 20);
        Click(down: true);
        Frames();
        Click(down: false);
        Move(500, 500);
        Frames();

        Assert.Equal(new Vector2(10, 20), Assert.Single(Input.Fingers).Position);
    }

    [PictureFact]
    public void AnUnfinishedWordDoesNotFollowIntoTheNextField()
    {
        var fields = new[] { 100, -100 }.Select(y => Area("Field", 0, y, 200, 40).Object.Add<InputField>()).ToList();
        fields[0].IsSelected = true;
        Frames();
        InputFeed.Compose("shou");
        Frames();

        fields[1].IsSelected = true;
        Frames();

        Assert.Equal("", Input.Composition);
    }
}
