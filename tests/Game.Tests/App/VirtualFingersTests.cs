/*
 * Checks that keys act as fingers on the battle controls: one kind of binding presses a button,
 * the other drags a stick by four direction keys. Key events go in through InputFeed, a few frames
 * pass, and the UI events of the controls show what arrived.
 */
using Vyr.Desktop;

namespace Vyr.Tests;

public sealed class VirtualFingersTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void KeysPressButtonsAndPushSticks()
    {
        var root = UiRoot.Create("Battle");
        var fire = Control("Fire", new(300, -200));
        var stick = Control("Stick", new(-400, -200));
        var pressed = 0;
        // A press adds 1 and a release 10, so 11 means one of each.
        UiEvents.Of(fire).Press.Add((_, isDown) => pressed += isDown ? 1 : 10);
        var pushed = Vector2.Zero;
        UiEvents.Of(stick).Drag.Add((_, way) => pushed += way);
        // Q is bound to a path where nothing exists; pressing it must be harmless.
        new VirtualFingers().Press(Key.Space, "/Battle/Fire").Push(Key.W, Key.S, Key.A, Key.D, "/Battle/Stick").Press(Key.Q, "/Battle/Missing").Attach();
        World.Run(2);

        InputFeed.Press(Key.Space);
        InputFeed.Press(Key.W);
        InputFeed.Press(Key.D);
        InputFeed.Press(Key.Q);
        World.Run(4);
        Assert.Equal(1, pressed);
        // The drags add up to the finger's distance from its start. Two keys give about (35.4,
        // 35.4), which is 50 long like a single direction.
        Assert.True(Vector2.Distance(pushed, new Vector2(0.7071f) * 50) < 0.5f, pushed.ToString());

        InputFeed.Release(Key.D);
        InputFeed.Release(Key.Space);
        World.Run(4);
        Assert.Equal(11, pressed);
        Assert.True(Vector2.Distance(pushed, new(0, 50)) < 0.5f, pushed.ToString());

        // W is still held, but a selected text field takes the keys, so the finger has to leave
        // the stick.
        new SceneObject("Chat", root.Object).Add<InputField>().IsSelected = true;
        World.Run(4);
        Assert.Null(UiCamera.AllTouches.FirstOrDefault(touch => touch.Pressed == stick));

        SceneObject Control(string name, Vector2 at)
        {
            var o = new SceneObject(name, root.Object) { LocalPosition = new(at, 0) };
            o.Add<TouchArea>().Size = new(100, 100);
            return o;
        }
    }
}
