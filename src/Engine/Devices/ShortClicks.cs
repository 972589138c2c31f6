using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The window library keeps only each mouse button's latest state, so it loses a click that begins and ends between two frames: a tap on a
/// touchpad, or any click at a low frame rate. On X11 the presses are seen in the event queue before the library empties it.
/// </summary>
internal static unsafe class ShortClicks
{
    private const int ButtonPress = 4;

    /// <summary>One bit for each of X11's button numbers.</summary>
    private static int pressed;

    public static bool WasPressed(Key button) => (pressed >> NumberOf(button) & 1) != 0;

    /// <summary>Once a frame, right before the library polls. Every event stays in the queue.</summary>
    public static void Peek()
    {
        pressed = 0;
        X11.PeekEvents(&Note);
    }

    [UnmanagedCallersOnly]
    private static int Note(nint display, X11.Event* e, nint argument)
    {
        if (e->Type == ButtonPress && e->Number is < 32 and var number)
            pressed |= 1 << number;
        return 0;
    }

    private static int NumberOf(Key button) => button switch
    {
        Key.MouseLeft => 1,
        Key.MouseMiddle => 2,
        Key.MouseRight => 3,
        _ => 0,
    };
}
