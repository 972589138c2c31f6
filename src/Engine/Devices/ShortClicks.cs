using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The window library keeps only each mouse button's latest state, so it loses a click that begins and ends between two frames: a tap on a
/// touchpad, or any click at a low frame rate. On X11 the presses are seen in the event queue before the library empties it.
/// </summary>
internal static unsafe class ShortClicks
{
    private const int ButtonPress = 4;

    /// <summary>Of the button's number in an XButtonEvent, on a 64-bit system.</summary>
    private const int ButtonOffset = 84;

    private static bool isAvailable = OperatingSystem.IsLinux() && Environment.Is64BitProcess;

    /// <summary>One bit for each of X11's button numbers.</summary>
    private static int pressed;

    public static bool WasPressed(Key button) => (pressed >> NumberOf(button) & 1) != 0;

    /// <summary>Once a frame, right before the library polls. Every event stays in the queue.</summary>
    public static void Peek()
    {
        pressed = 0;
        if (!isAvailable)
            return;
        try
        {
            var neverFilled = stackalloc long[24];
            if (glXGetCurrentDisplay() is not 0 and var display)
                _ = XCheckIfEvent(display, neverFilled, &Note, 0);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            isAvailable = false;
        }
    }

    [UnmanagedCallersOnly]
    private static int Note(nint display, byte* e, nint argument)
    {
        if (*(int*)e == ButtonPress && *(int*)(e + ButtonOffset) is < 32 and var number)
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

    [DllImport("libGL.so.1")]
    private static extern nint glXGetCurrentDisplay();

    [DllImport("libX11.so.6")]
    private static extern int XCheckIfEvent(nint display, void* found, delegate* unmanaged<nint, byte*, nint, int> matches, nint argument);
}
