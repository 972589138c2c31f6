using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;
using static SDL.SDL_GLAttr;

namespace Engine;

/// <summary>The window's place on the desktop, which it shares with panels, a window manager's frames and other windows.</summary>
internal static unsafe class DesktopWindow
{
    private const SDL_InitFlags Video = SDL_InitFlags.SDL_INIT_VIDEO;

    private static SDL_GLContextState* context;

    /// <summary>Where the window was before it filled the screen without a window manager's help; null while it doesn't.</summary>
    private static Rect? areaBefore;

    /// <summary>Null while there is none.</summary>
    public static SDL_Window* Handle { get; private set; }

    /// <summary>How many of the window's units the desktop gives to what has one at 100 %.</summary>
    private static float Scale => SDL_GetWindowDisplayScale(Handle) / SDL_GetWindowPixelDensity(Handle);

    /// <summary>The window's place on the desktop, without its frame.</summary>
    private static Rect Area
    {
        get
        {
            int x, y, width, height;
            SDL_GetWindowPosition(Handle, &x, &y);
            SDL_GetWindowSize(Handle, &width, &height);
            return new(x, y, width, height);
        }
        set
        {
            SDL_SetWindowSize(Handle, (int)value.Width, (int)value.Height);
            SDL_SetWindowPosition(Handle, (int)value.X, (int)value.Y);
        }
    }

    /// <summary>Opens the window, still hidden. Returns why that can't be; null when it is done.</summary>
    public static string? Open(WindowOptions options)
    {
        // The video system stays for good: a virtual X server resets when its last program leaves.
        if (SDL_WasInit(Video) == 0 && !Start(options.Title))
            return $"There is no screen to open a window on ({SDL_GetError()})";
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
            | SDL_WindowFlags.SDL_WINDOW_RESIZABLE;
        Handle = SDL_CreateWindow(options.Title, options.Width, options.Height, flags);
        context = Handle == null ? null : SDL_GL_CreateContext(Handle);
        if (context == null)
        {
            var reason = SDL_GetError();
            Close();
            return $"The graphics driver doesn't offer OpenGL 3.3, without which nothing can be drawn ({reason})";
        }
        SDL_GL_SetSwapInterval(options.VSync ? 1 : 0);
        return null;
    }

    private static bool Start(string name)
    {
        // Where a desktop offers both, X11 also lets other programs' windows be placed in this one.
        if (OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland");
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"); // The desktop keeps its shadows and previews.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // The click that chooses the window counts in it, too.
        SDL_SetHint(SDL_HINT_MOUSE_RELATIVE_SYSTEM_SCALE, "1"); // A locked pointer is as fast as a free one.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"); // Input fields show unfinished words themselves.
        SDL_SetAppMetadata(name, null, name);
        if (!SDL_InitSubSystem(Video))
            return false;
        // Otherwise any request that X11 refuses ends the program, even one about another program's window that has just closed.
        if (SDL_GetCurrentVideoDriver() == "x11")
        {
            XSetErrorHandler(&Ignore);
            XSetIOErrorHandler(&ReportLoss);
        }
        return true;
    }

    /// <summary>Gives the window its first size and place, and shows it.</summary>
    public static void Show(WindowOptions options)
    {
        var place = options.FitsDesktop ? Fit(options) : Area;
        if (options.IsFullScreen)
            SDL_SetWindowFullscreen(Handle, true);
        if (!options.IsHidden)
        {
            SDL_ShowWindow(Handle);
            SDL_SyncWindow(Handle);
            if (options.IsFullScreen)
            {
                FillScreenUnaided(place);
            }
            else if (options.FitsDesktop)
            {
                // Only now is it known how much the window manager's frame takes away.
                place = Fit(options);
            }
        }
        var least = Vector2.Min(new Vector2(options.LeastWidth, options.LeastHeight) * Scale, place.Size);
        SDL_SetWindowMinimumSize(Handle, (int)least.X, (int)least.Y);
    }

    private static Rect Fit(WindowOptions options)
    {
        SDL_Rect free;
        int left, right, top, bottom;
        SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(Handle), &free);
        SDL_GetWindowBordersSize(Handle, &top, &left, &bottom, &right);
        var wanted = new Vector2(options.Width, options.Height) * Scale;
        return Area = Place(wanted, new(free.x, free.y, free.w, free.h), [left, right, top, bottom]);
    }

    /// <summary>In the middle of the free area, as large as wanted; where that doesn't fit, smaller in the same shape.</summary>
    /// <param name="border">The window manager's frame: left, right, top, bottom.</param>
    internal static Rect Place(Vector2 wanted, Rect free, ReadOnlySpan<int> border)
    {
        var room = free.Size - new Vector2(border[0] + border[1], border[2] + border[3]);
        var size = Vector2.Truncate(wanted * Math.Min(1, Math.Min(room.X / wanted.X, room.Y / wanted.Y)));
        var corner = Vector2.Truncate(new Vector2(free.X + border[0], free.Y + border[2]) + (room - size) / 2);
        return new(corner.X, corner.Y, size.X, size.Y);
    }

    public static bool Is(SDL_WindowFlags state) => (SDL_GetWindowFlags(Handle) & state) != 0;

    /// <summary>Between a window and the whole screen.</summary>
    public static void ToggleFullScreen()
    {
        var now = Area;
        if (areaBefore != null || Is(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN))
        {
            // A slow window manager may have granted it after all.
            SDL_SetWindowFullscreen(Handle, false);
            if (areaBefore is { } before)
                Area = before;
            areaBefore = null;
        }
        else
        {
            SDL_SetWindowFullscreen(Handle, true);
            FillScreenUnaided(now);
        }
    }

    /// <summary>Only a window manager grants full screen. Where none runs, the window becomes as large as the screen.</summary>
    private static void FillScreenUnaided(Rect before)
    {
        SDL_SyncWindow(Handle);
        if (Is(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN))
            return;
        SDL_Rect screen;
        SDL_GetDisplayBounds(SDL_GetDisplayForWindow(Handle), &screen);
        areaBefore = before;
        Area = new(screen.x, screen.y, screen.w, screen.h);
    }

    public static void Close()
    {
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(Handle);
        context = null;
        Handle = null;
        areaBefore = null;
    }

    [UnmanagedCallersOnly]
    private static int Ignore(nint display, nint error) => 0;

    [UnmanagedCallersOnly]
    private static int ReportLoss(nint display)
    {
        GameWindow.WhenLost?.Invoke();
        return 0;
    }

    [DllImport("libX11.so.6")]
    private static extern nint XSetErrorHandler(delegate* unmanaged<nint, nint, int> handler);

    [DllImport("libX11.so.6")]
    private static extern nint XSetIOErrorHandler(delegate* unmanaged<nint, int> handler);
}
