using Engine.Tests.Rendering;
using SDL;
using static SDL.SDL3;

namespace Engine.Tests.Devices;

public sealed unsafe class ControllerTests : World, IClassFixture<HiddenWindow>
{
    [PictureFact]
    public void AControllerIsReadUntilItIsUnplugged()
    {
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1"); // The window is hidden.
        SDL_VirtualJoystickDesc kind = default;
        kind.version = (uint)sizeof(SDL_VirtualJoystickDesc);
        kind.type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD;
        (kind.naxes, kind.nbuttons) = (6, 15);
        var number = SDL_AttachVirtualJoystick(&kind);
        var stick = SDL_OpenJoystick(number);
        Frames();
        Assert.Single(Input.PadNames);

        SDL_SetJoystickVirtualButton(stick, (int)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_SHOULDER, true);
        SDL_SetJoystickVirtualAxis(stick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER, short.MinValue);
        SDL_SetJoystickVirtualAxis(stick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, short.MaxValue);
        SDL_SetJoystickVirtualAxis(stick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, short.MinValue);
        Frames(2);
        Assert.Equal(Pad.LB, Enum.GetValues<Key>().Single(Input.IsHeld));
        Assert.Equal((0f, 1f), (Input.PadAxis(Pad.LeftTrigger), Input.PadAxis(Pad.RightTrigger)));
        Assert.Equal(new Vector2(0, 1), Pad.Stick(Pad.LeftStick));

        SDL_CloseJoystick(stick);
        SDL_DetachVirtualJoystick(number);
        Frames(2);
        Assert.False(Input.IsHeld(Pad.LB));
        Assert.Equal(Vector2.Zero, Pad.Stick(Pad.LeftStick));
        Assert.Empty(Input.PadNames);
    }
}
