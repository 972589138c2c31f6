using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The calls to X11 that the window library doesn't offer, most of them on a connection of their own.</summary>
internal static unsafe class X11
{
    private const int PropertyNotify = 28, ClientMessage = 33, AtomType = 4;
    private const int RootEvents = 1 << 19 | 1 << 20;

    private static nint display;

    /// <summary>Events are laid out as on a 64-bit system.</summary>
    public static bool IsUsed => OperatingSystem.IsLinux() && Environment.Is64BitProcess;

    /// <summary>The window library's own connection; 0 while it has none.</summary>
    public static nint LibraryDisplay => IsUsed ? glXGetCurrentDisplay() : 0;

    public static nint Root { get; private set; }

    /// <summary>False when no screen answers. The connection stays open, so that a virtual X server does not reset.</summary>
    public static bool Connect()
    {
        for (var tries = 0; tries < 5 && display == 0; tries++)
        {
            if (tries > 0)
                Thread.Sleep(100);
            display = XOpenDisplay(0);
        }
        if (display == 0)
            return false;
        Root = XDefaultRootWindow(display);
        // Otherwise any refused request ends the program, even one about another program's window that has just closed.
        XSetErrorHandler(&Ignore);
        return true;
    }

    /// <summary>The window library fails without OpenGL 3.3 in a way that can't be caught, so it is asked for beforehand.</summary>
    public static bool OffersOpenGl33()
    {
        const int majorVersion = 0x2091, minorVersion = 0x2092, profile = 0x9126, core = 1;
        var wanted = stackalloc[] { majorVersion, 3, minorVersion, 3, profile, core, 0 };
        int count;
        var configs = glXChooseFBConfig(display, XDefaultScreen(display), null, &count);
        if (configs == null)
            return false;
        fixed (byte* name = "glXCreateContextAttribsARB\0"u8)
        {
            var create = (delegate* unmanaged<nint, nint, nint, int, int*, nint>)glXGetProcAddress(name);
            var context = count == 0 || create == null ? 0 : create(display, *configs, 0, 1, wanted);
            XFree(configs);
            if (context != 0)
                glXDestroyContext(display, context);
            return context != 0;
        }
    }

    /// <summary>
    /// The window that the library has just opened. The library doesn't tell, but events about its properties wait in its queue.
    /// </summary>
    public static nint FindNewWindow()
    {
        nint window = 0;
        if (LibraryDisplay is not 0 and var library)
            XSync(library, 0);
        PeekEvents(&TakeWindow, (nint)(&window));
        return window;
    }

    /// <summary>Shows a function all events that wait for the window library. They stay where they are.</summary>
    public static void PeekEvents(delegate* unmanaged<nint, Event*, nint, int> look, nint argument = 0)
    {
        Event neverFilled;
        if (LibraryDisplay is not 0 and var library)
            _ = XCheckIfEvent(library, &neverFilled, look, argument);
    }

    /// <summary>Whether a window manager runs that knows this state, such as _NET_WM_STATE_FULLSCREEN.</summary>
    public static bool IsManaged(string state)
    {
        // The list may have outlived the window manager; the window that it names has not.
        var manager = (nint)ReadProperty(Root, "_NET_SUPPORTING_WM_CHECK").FirstOrDefault();
        return manager != 0 && ReadProperty(manager, "_NET_SUPPORTING_WM_CHECK").Contains(manager)
            && ReadProperty(Root, "_NET_SUPPORTED").Contains(Atom(state));
    }

    /// <summary>Asks the window manager for something.</summary>
    public static void Send(nint window, string message, long first = 0, long second = 0, long third = 0, long fourth = 0)
    {
        var e = new Event { Type = ClientMessage, Window = window, Kind = (nint)Atom(message), Format = 32 };
        (e.First, e.Second, e.Third, e.Fourth) = (first, second, third, fourth);
        XSendEvent(display, Root, 0, RootEvents, &e);
        XFlush(display);
    }

    /// <summary>The property's numbers; none without it.</summary>
    public static long[] ReadProperty(nint window, string name)
    {
        nint type, count, rest;
        int format;
        long* data = null;
        if (XGetWindowProperty(display, window, (nint)Atom(name), 0, 1024, 0, 0, &type, &format, &count, &rest, &data) != 0 || data == null)
            return [];
        long[] values = format == 32 ? [.. new ReadOnlySpan<long>(data, (int)count)] : [];
        XFree(data);
        return values;
    }

    /// <summary>Lists atoms in a property, as states in _NET_WM_STATE before the window shows.</summary>
    public static void WriteAtom(nint window, string property, string value)
    {
        var atom = Atom(value);
        XChangeProperty(display, window, (nint)Atom(property), AtomType, 32, 0, &atom, 1);
        XSync(display, 0);
    }

    public static long Atom(string name) => XInternAtom(display, name, 0);

    [UnmanagedCallersOnly]
    private static int Ignore(nint display, nint error) => 0;

    [UnmanagedCallersOnly]
    private static int TakeWindow(nint display, Event* e, nint window)
    {
        if (e->Type == PropertyNotify && *(nint*)window == 0)
            *(nint*)window = e->Window;
        return 0;
    }

    [StructLayout(LayoutKind.Explicit, Size = 192)]
    public struct Event
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(32)] public nint Window;

        // Of a message.
        [FieldOffset(40)] public nint Kind;
        [FieldOffset(48)] public int Format;
        [FieldOffset(56)] public long First;
        [FieldOffset(64)] public long Second;
        [FieldOffset(72)] public long Third;
        [FieldOffset(80)] public long Fourth;

        // Of a key or a mouse button.
        [FieldOffset(56)] public long Time;
        [FieldOffset(84)] public int Number;
    }

    [DllImport("libX11.so.6")]
    private static extern nint XOpenDisplay(nint name);

    [DllImport("libX11.so.6")]
    private static extern nint XDefaultRootWindow(nint display);

    [DllImport("libX11.so.6")]
    private static extern int XDefaultScreen(nint display);

    [DllImport("libX11.so.6")]
    private static extern nint XSetErrorHandler(delegate* unmanaged<nint, nint, int> handler);

    [DllImport("libX11.so.6")]
    private static extern nint XInternAtom(nint display, [MarshalAs(UnmanagedType.LPStr)] string name, int onlyIfExists);

    [DllImport("libX11.so.6")]
    private static extern int XGetWindowProperty(
        nint display, nint window, nint property, nint offset, nint length, int delete, nint wantedType, nint* type, int* format, nint* count,
        nint* rest, long** data);

    [DllImport("libX11.so.6")]
    private static extern int XChangeProperty(
        nint display, nint window, nint property, nint type, int format, int mode, long* data, int count);

    [DllImport("libX11.so.6")]
    private static extern int XSendEvent(nint display, nint window, int propagates, nint mask, Event* e);

    [DllImport("libX11.so.6")]
    private static extern int XCheckIfEvent(nint display, Event* found, delegate* unmanaged<nint, Event*, nint, int> matches, nint argument);

    [DllImport("libX11.so.6")]
    private static extern int XSync(nint display, int discards);

    [DllImport("libX11.so.6")]
    private static extern int XFlush(nint display);

    [DllImport("libX11.so.6")]
    private static extern int XFree(void* data);

    [DllImport("libGL.so.1")]
    private static extern nint glXGetCurrentDisplay();

    [DllImport("libGL.so.1")]
    private static extern nint* glXChooseFBConfig(nint display, int screen, int* wanted, int* count);

    [DllImport("libGL.so.1")]
    private static extern nint glXGetProcAddress(byte* name);

    [DllImport("libGL.so.1")]
    private static extern void glXDestroyContext(nint display, nint context);
}
