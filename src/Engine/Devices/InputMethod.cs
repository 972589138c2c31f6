using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Keeps keys from the game that an input method has used, such as a Backspace within an unfinished word. The window library reports every
/// key, whatever becomes of it. So this stands in front of the input method, in X11's own list of event filters.
/// </summary>
internal static unsafe class InputMethod
{
    private const int KeyPress = 2, KeyRelease = 3, KeyEvents = 1 << 0 | 1 << 1;

    /// <summary>Keys that the input method is looking at, by their number. It sends back those that it doesn't want.</summary>
    private static readonly Dictionary<int, (long Time, bool IsReleased)> Withheld = [];

    private static bool isAvailable = OperatingSystem.IsLinux() && Environment.Is64BitProcess;

    /// <summary>Once a frame, before the library polls.</summary>
    public static void Watch()
    {
        if (!isAvailable)
            return;
        try
        {
            var (display, window) = (glXGetCurrentDisplay(), DesktopWindow.Window);
            if (display == 0 || window == 0)
                return;
            // Again and again, since the input method puts its own filter in front whenever it connects.
            _XUnregisterFilter(display, window, &Filter, 0);
            _XRegisterFilterByMask(display, window, KeyEvents, &Filter, 0);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            isAvailable = false;
        }
    }

    [UnmanagedCallersOnly]
    private static int Filter(nint display, nint window, KeyEvent* e, nint data)
    {
        var press = *e;
        var isWithheld = Withheld.TryGetValue(press.Key, out var earlier);
        var comesBack = isWithheld && (press.Type == KeyRelease || press.Time == earlier.Time);
        // Who walks and fires composes nothing. Finished text comes as an event without a key.
        if (press.Key != 0 && !comesBack && InputField.Selected == null)
        {
            Withheld.Remove(press.Key);
            return 0;
        }
        _XUnregisterFilter(display, window, &Filter, 0);
        var isTaken = XFilterEvent(e, 0);
        _XRegisterFilterByMask(display, window, KeyEvents, &Filter, 0);
        if (press.Key == 0)
            return isTaken;

        if (press.Type == KeyRelease)
        {
            if (!isWithheld)
                return isTaken;
            Withheld[press.Key] = earlier with { IsReleased = true };
            e->Type = 0;
        }
        else if (isTaken != 0)
        {
            Withheld[press.Key] = (press.Time, false);
            e->Type = 0;
        }
        else if (isWithheld)
        {
            Withheld.Remove(press.Key);
            press.Type = KeyRelease;
            if (earlier == (press.Time, true))
                XPutBackEvent(display, &press);
        }
        return isTaken;
    }

    /// <summary>An XKeyEvent on a 64-bit system.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 192)]
    private struct KeyEvent
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(56)] public long Time;
        [FieldOffset(84)] public int Key;
    }

    [DllImport("libGL.so.1")]
    private static extern nint glXGetCurrentDisplay();

    [DllImport("libX11.so.6")]
    private static extern int XFilterEvent(KeyEvent* e, nint window);

    [DllImport("libX11.so.6")]
    private static extern int XPutBackEvent(nint display, KeyEvent* e);

    [DllImport("libX11.so.6")]
    private static extern void _XRegisterFilterByMask(
        nint display, nint window, nint events, delegate* unmanaged<nint, nint, KeyEvent*, nint, int> filter, nint data);

    [DllImport("libX11.so.6")]
    private static extern void _XUnregisterFilter(
        nint display, nint window, delegate* unmanaged<nint, nint, KeyEvent*, nint, int> filter, nint data);
}
