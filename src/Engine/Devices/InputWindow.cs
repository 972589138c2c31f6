using Raylib_cs;

namespace Engine;

/// <summary>Keyboard, mouse and controllers of the open window.</summary>
internal sealed class InputWindow : IInputDevice
{
    private const int MaxPads = 4, PadAxes = 6;

    // The library numbers the buttons by their place; players and settings count them as the controller does.
    private static readonly GamepadButton[] PadButtons =
    [
        GamepadButton.RightFaceDown, GamepadButton.RightFaceRight, GamepadButton.RightFaceLeft, GamepadButton.RightFaceUp,
        GamepadButton.LeftFaceUp, GamepadButton.LeftFaceRight, GamepadButton.LeftFaceDown, GamepadButton.LeftFaceLeft,
        GamepadButton.LeftTrigger1, GamepadButton.RightTrigger1, GamepadButton.LeftTrigger2, GamepadButton.RightTrigger2,
        GamepadButton.MiddleLeft, GamepadButton.MiddleRight, GamepadButton.LeftThumb, GamepadButton.RightThumb, GamepadButton.Middle,
    ];

    private static readonly Key[] Keys = [.. Enum.GetValues<Key>().Where(key => key is > Key.None and < Key.MouseLeft)];

    private readonly List<string> pads = [];
    private readonly List<Key> pressed = [];
    private readonly bool[] held = new bool[(int)Key.Button19 + 1];
    private readonly float[] axes = new float[PadAxes];
    private readonly MouseFinger finger = new();
    private int skippedMoves;
    private double nextLayoutTime;

    /// <summary>After an unlock the library reports the window's middle, not where the pointer was put, until the mouse moves.</summary>
    private bool isPositionStale;

    private static float PixelsPerUnit => (float)Screen.Height / Math.Max(Raylib.GetScreenHeight(), 1);

    public string Clipboard
    {
        get => Raylib.GetClipboardText_();
        set => Raylib.SetClipboardText(value);
    }

    public void LockPointer(bool locked)
    {
        if (locked)
        {
            Raylib.DisableCursor();
        }
        else
        {
            Raylib.EnableCursor();
            isPositionStale = true;
            // The pointer reappears where its movement under the lock has led.
            var at = Input.MousePosition / PixelsPerUnit;
            Raylib.SetMousePosition((int)at.X, Raylib.GetScreenHeight() - (int)at.Y);
        }
        // The library's warp to the middle of the window must not count as mouse movement.
        skippedMoves = 2;
    }

    // The window library has no IME support: it reports committed characters only.
    public void PlaceCaret(Vector2 position) { }

    public void Read()
    {
        ReadLayout();
        // Only this list knows of a key that was down between two frames.
        pressed.Clear();
        for (var key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed())
            pressed.Add((Key)key);
        foreach (var key in Keys)
        {
            var raw = (KeyboardKey)key;
            // A quick Control+V lets go of both at once, but the V was meant with Control.
            var isStillMeant = pressed.Count > 0 && key is >= Key.LeftShift and <= Key.RightSuper && held[(int)key];
            Report(key, Raylib.IsKeyDown(raw) || isStillMeant, pressed.Contains(key));
            if (Raylib.IsKeyPressedRepeat(raw))
                InputFeed.Repeat(key);
        }
        Span<char> typed = stackalloc char[2];
        for (var c = Raylib.GetCharPressed(); c != 0; c = Raylib.GetCharPressed())
        {
            if (System.Text.Rune.TryCreate(c, out var rune))
                InputFeed.Type(typed[..rune.EncodeToUtf16(typed)]);
        }
        ReadMouse();
        ReadPads();
    }

    /// <summary>Players switch it at any time.</summary>
    private void ReadLayout()
    {
        if (Clock.PreciseRealTime < nextLayoutTime)
            return;
        nextLayoutTime = Clock.PreciseRealTime + 1;
        InputFeed.Layout(KeyboardLayout.Read());
    }

    private void ReadMouse()
    {
        // A window that moves below a locked pointer is no movement of the mouse.
        if (Raylib.IsWindowResized())
            skippedMoves = 2;
        // The library counts from the top, in the window's units.
        var scale = PixelsPerUnit;
        var motion = Raylib.GetMouseDelta();
        if (skippedMoves > 0)
        {
            skippedMoves--;
        }
        else if (motion != Vector2.Zero)
        {
            isPositionStale = false;
            InputFeed.Motion(new Vector2(motion.X, -motion.Y) * scale);
        }
        var place = Raylib.GetMousePosition();
        var at = isPositionStale ? Input.MousePosition : new Vector2(place.X, Raylib.GetScreenHeight() - place.Y) * scale;
        if (!Input.PointerLocked)
            InputFeed.Pointer(at);
        if (Raylib.GetMouseWheelMove() is not 0 and var notches)
            InputFeed.Wheel(notches);
        ReadButton(MouseButton.Left, Key.MouseLeft);
        ReadButton(MouseButton.Right, Key.MouseRight);
        ReadButton(MouseButton.Middle, Key.MouseMiddle);
        ReadButton(MouseButton.Back, Key.MouseBack);
        ReadButton(MouseButton.Forward, Key.MouseForward);
        finger.Follow(at, Raylib.IsMouseButtonDown(MouseButton.Left), WasPressed(MouseButton.Left, Key.MouseLeft));
    }

    private void ReadButton(MouseButton button, Key key) => Report(key, Raylib.IsMouseButtonDown(button), WasPressed(button, key));

    private static bool WasPressed(MouseButton button, Key key) => Raylib.IsMouseButtonPressed(button) || ShortClicks.WasPressed(key);

    /// <summary>Releases only what it pressed itself: keys that a script holds down stay held.</summary>
    /// <param name="wasPressed">Since the last frame, perhaps released again already.</param>
    private void Report(Key key, bool isDown, bool wasPressed)
    {
        ref var held = ref this.held[(int)key];
        if (!held && (isDown || wasPressed))
        {
            InputFeed.Press(key);
            held = true;
        }
        if (!held || isDown)
            return;
        InputFeed.Release(key);
        held = false;
    }

    private void ReadPads()
    {
        var count = 0;
        var changed = false;
        Span<float> axes = stackalloc float[PadAxes];
        Span<bool> buttons = stackalloc bool[PadButtons.Length];
        axes.Clear();
        buttons.Clear();
        for (var pad = 0; pad < MaxPads; pad++)
        {
            if (!Raylib.IsGamepadAvailable(pad))
                continue;
            if (count == pads.Count)
            {
                pads.Add(Raylib.GetGamepadName_(pad));
                changed = true;
            }
            count++;
            // The controller that is pushed furthest counts. Triggers rest at −1.
            for (var axis = 0; axis < PadAxes; axis++)
            {
                var value = Raylib.GetGamepadAxisMovement(pad, (GamepadAxis)axis);
                if (axis >= 4)
                    value = (value + 1) / 2;
                if (Math.Abs(value) > Math.Abs(axes[axis]))
                    axes[axis] = value;
            }
            for (var i = 0; i < PadButtons.Length; i++)
                buttons[i] |= Raylib.IsGamepadButtonDown(pad, PadButtons[i]);
        }
        if (count < pads.Count)
        {
            pads.RemoveRange(count, pads.Count - count);
            changed = true;
        }
        if (changed)
            InputFeed.Pads([.. pads]);
        for (var axis = 0; axis < PadAxes; axis++)
        {
            if (this.axes[axis] != axes[axis])
                InputFeed.PadAxis(axis, this.axes[axis] = axes[axis]);
        }
        for (var i = 0; i < PadButtons.Length; i++)
            Report(Key.Button0 + i, buttons[i], wasPressed: false);
    }
}
