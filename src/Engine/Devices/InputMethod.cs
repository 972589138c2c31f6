using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Keeps keys from the game that an input method has used, such as a Backspace within an unfinished word. The window library reports every
/// key, whatever becomes of it. So this stands in front of the input method, in X11's own list of event filters.
/// </summary>
internal static unsafe class InputMethod
{
    private const int KeyRelease = 3, KeyEvents = 1 << 0 | 1 << 1;

    /// <summary>Keys that the input method is looking at, by their number. It sends back those that it doesn't want.</summary>
    private static readonly Dictionary<int, (long Time, bool IsReleased)> Withheld = [];

    private static bool isAvailable = true;

    /// <summary>Once a frame, before the library polls.</summary>
    public static void Watch()
    {
        var (display, window) = (X11.LibraryDisplay, DesktopWindow.Window);
        if (display == 0 || window == 0 || !isAvailable)
            return;
        try
        {
            // Again and again, since the input method puts its own filter in front whenever it connects.
            _XUnregisterFilter(display, window, &Filter, 0);
            _XRegisterFilterByMask(display, window, KeyEvents, &Filter, 0);
        }
        catch (EntryPointNotFoundException)
        {
            // X11 promises this list to its own parts only.
            isAvailable = false;
        }
    }

    [UnmanagedCallersOnly]
    private static int Filter(nint display, nint window, X11.Event* e, nint data)
    {
        var press = *e;
        var isWithheld = Withheld.TryGetValue(press.Number, out var earlier);
        var comesBack = isWithheld && (press.Type == KeyRelease || press.Time == earlier.Time);
        // Who walks and fires composes nothing. Finished text comes as an event without a key.
        if (press.Number != 0 && !comesBack && InputField.Selected == null)
        {
            Withheld.Remove(press.Number);
            return 0;
        }
        _XUnregisterFilter(display, window, &Filter, 0);
        var isTaken = XFilterEvent(e, 0);
        _XRegisterFilterByMask(display, window, KeyEvents, &Filter, 0);
        if (press.Number == 0)
            return isTaken;

        if (press.Type == KeyRelease)
        {
            if (!isWithheld)
                return isTaken;
            Withheld[press.Number] = earlier with { IsReleased = true };
            e->Type = 0;
        }
        else if (isTaken != 0)
        {
            Withheld[press.Number] = (press.Time, false);
            e->Type = 0;
        }
        else if (isWithheld)
        {
            Withheld.Remove(press.Number);
            press.Type = KeyRelease;
            if (earlier == (press.Time, true)) // The release came while the press was looked at, and must follow it.
                XPutBackEvent(display, &press);
        }
        return isTaken;
    }

    [DllImport("libX11.so.6")]
    private static extern int XFilterEvent(X11.Event* e, nint window);

    [DllImport("libX11.so.6")]
    private static extern int XPutBackEvent(nint display, X11.Event* e);

    [DllImport("libX11.so.6")]
    private static extern void _XRegisterFilterByMask(
        nint display, nint window, nint events, delegate* unmanaged<nint, nint, X11.Event*, nint, int> filter, nint data);

    [DllImport("libX11.so.6")]
    private static extern void _XUnregisterFilter(
        nint display, nint window, delegate* unmanaged<nint, nint, X11.Event*, nint, int> filter, nint data);
}
