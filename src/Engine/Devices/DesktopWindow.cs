using System.Globalization;
using Raylib_cs;

namespace Engine;

/// <summary>
/// What the window library leaves out of an X11 desktop: its free area, the window's frame, and the window manager's own full screen, which
/// other windows can cover and which leaves the monitor's resolution alone.
/// </summary>
internal static class DesktopWindow
{
    private const string FullScreen = "_NET_WM_STATE_FULLSCREEN";

    /// <summary>X11's number of the window; 0 if it isn't known.</summary>
    public static nint Window { get; private set; }

    /// <summary>How many pixels the desktop gives to what has one at 100 %.</summary>
    public static float Scale => X11.IsUsed ? Math.Max(Raylib.GetWindowScaleDPI().X, ReadScale("GDK_SCALE")) : 1;

    /// <summary>Why no window can open here; null if one can. The window library would not fail but crash.</summary>
    public static string? FindObstacle()
    {
        if (!X11.IsUsed)
            return null;
        try
        {
            if (X11.Connect())
                return X11.OffersOpenGl33() ? null : "The graphics driver doesn't offer OpenGL 3.3, without which nothing can be drawn";
            return string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"))
                ? "There is no screen to open a window on"
                : "This Wayland desktop lacks XWayland, without which no window can be opened";
        }
        catch (DllNotFoundException)
        {
            return "The libraries libX11.so.6 and libGL.so.1 are needed to open a window";
        }
    }

    /// <summary>Gives the window its first size and place, before it shows.</summary>
    public static void Prepare(WindowOptions options)
    {
        if (!X11.IsUsed)
            return;
        Window = X11.FindNewWindow();
        if (!options.FitsDesktop)
            return;
        var place = Place(new Vector2(options.Width, options.Height) * Scale, FindFreeArea(), AskForBorder());
        Raylib.SetWindowSize((int)place.Width, (int)place.Height);
        Raylib.SetWindowPosition((int)place.X, (int)place.Y);
    }

    /// <summary>In the middle of the free area, as large as wanted; where that doesn't fit, smaller in the same shape.</summary>
    /// <param name="border">The window manager's frame: left, right, top, bottom.</param>
    internal static Rect Place(Vector2 wanted, Rect free, ReadOnlySpan<long> border)
    {
        var room = free.Size - new Vector2(border[0] + border[1], border[2] + border[3]);
        var size = Vector2.Truncate(wanted * Math.Min(1, Math.Min(room.X / wanted.X, room.Y / wanted.Y)));
        var corner = Vector2.Truncate(new Vector2(free.X + border[0], free.Y + border[2]) + (room - size) / 2);
        return new(corner.X, corner.Y, size.X, size.Y);
    }

    /// <summary>Between a window and the whole screen.</summary>
    public static void ToggleFullScreen()
    {
        const int toggle = 2, byPlayer = 1;
        if (Window == 0 || !X11.IsManaged(FullScreen))
            Raylib.ToggleBorderlessWindowed();
        else if (Raylib.IsWindowHidden())
            X11.WriteAtom(Window, "_NET_WM_STATE", FullScreen); // Read when the window shows; requests count only from then on.
        else
            X11.Send(Window, "_NET_WM_STATE", toggle, X11.Atom(FullScreen), 0, byPlayer);
    }

    /// <summary>The part of the window's monitor that panels leave free.</summary>
    private static Rect FindFreeArea()
    {
        var monitor = Raylib.GetCurrentMonitor();
        var corner = Raylib.GetMonitorPosition(monitor);
        var area = new Rect(corner.X, corner.Y, Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
        // Four numbers for each virtual desktop, over all monitors.
        var current = (int)X11.ReadProperty(X11.Root, "_NET_CURRENT_DESKTOP").FirstOrDefault();
        var free = X11.ReadProperty(X11.Root, "_NET_WORKAREA").Skip(4 * current).Take(4).ToArray();
        return free is [var x, var y, var width, var height] ? area.Intersect(new(x, y, width, height)) : area;
    }

    /// <summary>The frame that the window manager will put around the window.</summary>
    private static long[] AskForBorder()
    {
        const string request = "_NET_REQUEST_FRAME_EXTENTS", answer = "_NET_FRAME_EXTENTS";
        if (!X11.IsManaged(request))
            return [0, 0, 0, 0];
        X11.Send(Window, request);
        for (var tries = 0; tries < 20; tries++)
        {
            if (X11.ReadProperty(Window, answer) is { Length: 4 } border)
                return border;
            Thread.Sleep(5);
        }
        return [0, 0, 0, 0];
    }

    private static float ReadScale(string variable) =>
        float.TryParse(Environment.GetEnvironmentVariable(variable), CultureInfo.InvariantCulture, out var scale) ? scale : 1;
}
