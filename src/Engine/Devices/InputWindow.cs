using SDL;
using static SDL.SDL3;
using static SDL.SDL_EventType;
using static SDL.SDL_GamepadButton;

namespace Engine;

/// <summary>Keyboard, mouse and controllers of the open window.</summary>
internal sealed unsafe class InputWindow : IInputDevice
{
    private const int PadAxes = 6;

    // Players and settings count the buttons as the controller does. Triggers are axes.
    private static readonly SDL_GamepadButton[] PadButtons =
    [
        SDL_GAMEPAD_BUTTON_SOUTH, SDL_GAMEPAD_BUTTON_EAST, SDL_GAMEPAD_BUTTON_WEST, SDL_GAMEPAD_BUTTON_NORTH,
        SDL_GAMEPAD_BUTTON_DPAD_UP, SDL_GAMEPAD_BUTTON_DPAD_RIGHT, SDL_GAMEPAD_BUTTON_DPAD_DOWN, SDL_GAMEPAD_BUTTON_DPAD_LEFT,
        SDL_GAMEPAD_BUTTON_LEFT_SHOULDER, SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER, SDL_GAMEPAD_BUTTON_INVALID, SDL_GAMEPAD_BUTTON_INVALID,
        SDL_GAMEPAD_BUTTON_BACK, SDL_GAMEPAD_BUTTON_START, SDL_GAMEPAD_BUTTON_LEFT_STICK, SDL_GAMEPAD_BUTTON_RIGHT_STICK,
        SDL_GAMEPAD_BUTTON_GUIDE,
    ];

    private readonly List<nint> pads = [];
    private readonly bool[] heldButtons = new bool[PadButtons.Length];
    private readonly float[] axes = new float[PadAxes];
    private readonly MouseFinger finger = new();
    private Vector2 pointer;
    private bool isMouseDown, wasMousePressed;
    private InputField? writtenIn;
    private string layout = KeyPlaces.ReadLayout();
    private string[] padNames = [];

    /// <summary>Where the left button changed in this frame. The pointer may be elsewhere by now.</summary>
    private Vector2? clicked;

    public InputWindow() => SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);

    private static float PixelsPerUnit => SDL_GetWindowPixelDensity(DesktopWindow.Handle);

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public void LockPointer(bool locked)
    {
        SDL_SetWindowRelativeMouseMode(DesktopWindow.Handle, locked);
        if (locked)
            return;
        // The pointer reappears where its movement under the lock has led.
        pointer = Input.MousePosition;
        var at = FromTop(pointer) / PixelsPerUnit;
        SDL_WarpMouseInWindow(DesktopWindow.Handle, at.X, at.Y);
    }

    public void PlaceCaret(Vector2 position)
    {
        var at = FromTop(position) / PixelsPerUnit;
        var area = new SDL_Rect { x = (int)at.X, y = (int)at.Y, w = 1, h = 1 };
        SDL_SetTextInputArea(DesktopWindow.Handle, &area, 0);
    }

    /// <summary>The window counts from the top, the engine from the bottom.</summary>
    private static Vector2 FromTop(Vector2 at) => new(at.X, Screen.Height - at.Y);

    /// <summary>Called for each event since the last frame, before <see cref="Read"/>.</summary>
    public void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EVENT_KEY_DOWN or SDL_EVENT_KEY_UP when KeyPlaces.Find(e.key.scancode) is not Key.None and var key:
                if (e.key.repeat)
                    InputFeed.Repeat(key);
                else
                    Report(key, e.key.down);
                break;
            case SDL_EVENT_KEYMAP_CHANGED:
                layout = KeyPlaces.ReadLayout();
                break;
            case SDL_EVENT_TEXT_INPUT:
                InputFeed.Type(e.text.GetText());
                break;
            case SDL_EVENT_TEXT_EDITING:
                InputFeed.Compose(e.edit.GetText() ?? "");
                break;
            case SDL_EVENT_MOUSE_MOTION:
                InputFeed.Motion(new Vector2(e.motion.xrel, -e.motion.yrel) * PixelsPerUnit);
                if (!Input.PointerLocked)
                    InputFeed.Pointer(pointer = FromTop(new Vector2(e.motion.x, e.motion.y) * PixelsPerUnit));
                break;
            case SDL_EVENT_MOUSE_WHEEL:
                InputFeed.Wheel(e.wheel.y);
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP:
                TakeButton(e.button);
                break;
            case SDL_EVENT_GAMEPAD_ADDED:
                pads.Add((nint)SDL_OpenGamepad(e.gdevice.which));
                NamePads();
                break;
            case SDL_EVENT_GAMEPAD_REMOVED:
                var lost = SDL_GetGamepadFromID(e.gdevice.which);
                pads.Remove((nint)lost);
                SDL_CloseGamepad(lost);
                NamePads();
                break;
        }
    }

    private void TakeButton(in SDL_MouseButtonEvent e)
    {
        var key = e.Button switch
        {
            SDLButton.SDL_BUTTON_LEFT => Key.MouseLeft,
            SDLButton.SDL_BUTTON_RIGHT => Key.MouseRight,
            SDLButton.SDL_BUTTON_MIDDLE => Key.MouseMiddle,
            SDLButton.SDL_BUTTON_X1 => Key.MouseBack,
            SDLButton.SDL_BUTTON_X2 => Key.MouseForward,
            _ => Key.None,
        };
        if (key == Key.None)
            return;
        Report(key, e.down);
        if (key != Key.MouseLeft)
            return;
        isMouseDown = e.down;
        wasMousePressed |= e.down;
        clicked = pointer;
    }

    public void Read()
    {
        if (writtenIn != InputField.Selected)
            WriteIn(InputField.Selected);
        InputFeed.Layout(layout);
        InputFeed.Pads(padNames);
        finger.Follow(clicked ?? pointer, isMouseDown, wasMousePressed);
        wasMousePressed = false;
        clicked = null;
        ReadPads();
    }

    /// <summary>
    /// An input method keeps the keys that it needs, but who walks and fires composes nothing. Nor does an unfinished word follow into the
    /// next field.
    /// </summary>
    private void WriteIn(InputField? field)
    {
        writtenIn = field;
        SDL_StopTextInput(DesktopWindow.Handle);
        InputFeed.Compose("");
        if (field != null)
            SDL_StartTextInput(DesktopWindow.Handle);
    }

    private static void Report(Key key, bool isDown)
    {
        if (isDown)
            InputFeed.Press(key);
        else
            InputFeed.Release(key);
    }

    private void NamePads() => padNames = [.. pads.Select(static pad => SDL_GetGamepadName((SDL_Gamepad*)pad) ?? "")];

    private void ReadPads()
    {
        for (var axis = 0; axis < PadAxes; axis++)
        {
            // The controller that is pushed furthest counts.
            var value = 0f;
            foreach (var pad in pads)
            {
                var own = Math.Max(SDL_GetGamepadAxis((SDL_Gamepad*)pad, (SDL_GamepadAxis)axis) / (float)short.MaxValue, -1);
                if (Math.Abs(own) > Math.Abs(value))
                    value = own;
            }
            if (axes[axis] != value)
                InputFeed.PadAxis(axis, axes[axis] = value);
        }
        for (var i = 0; i < PadButtons.Length; i++)
        {
            var isDown = false;
            foreach (var pad in pads)
                isDown |= SDL_GetGamepadButton((SDL_Gamepad*)pad, PadButtons[i]);
            if (heldButtons[i] != isDown)
                Report(Key.Button0 + i, heldButtons[i] = isDown);
        }
    }
}
