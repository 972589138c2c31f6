using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using Vyr.App;
using static Vyr.Desktop.WebKit;

namespace Vyr.Desktop;

/// <summary>
/// The program's second life: a process that shows web pages in a part of the game's window. A page that hangs or crashes doesn't take the
/// game along. Cookies and cache are only in this process's memory and end with it. It is led by the lines that it reads, and reports in
/// lines (<see cref="PageBrowser"/>).
/// </summary>
internal static unsafe class PageWindow
{
    /// <summary>The program's first argument; the second is X11's number of the game's window.</summary>
    public const string Argument = "page-window";

    private const int LoadStarted = 0, LoadCommitted = 2, LoadFinished = 3;
    private const int Interrupted = 102, Cancelled = 302;
    private const uint Escape = 0xFF1B, F11 = 0xFFC8;

    private static nint display, frame, window, view;
    private static (int X, int Y, int Width, int Height) area = (0, 0, 1, 1);

    private static bool hasFailed, isShown;

    /// <summary>WebKit is about to load a page of its own, which says what went wrong.</summary>
    private static bool isErrorPageDue;

    public static int Run(nint game)
    {
        try
        {
            if (!CanLockIn() || gtk_init_check(0, 0) == 0)
                return 1;
            Open(game);
        }
        catch (Exception error) when (error is Win32Exception or DllNotFoundException or EntryPointNotFoundException)
        {
            return 1;
        }
        new Thread(ReadOrders) { IsBackground = true }.Start();
        gtk_main();
        return 0;
    }

    /// <summary>In a container that forbids it, WebKit would show pages without locking them in.</summary>
    private static bool CanLockIn()
    {
        using var trial = Process.Start("bwrap", ["--ro-bind", "/", "/", "--proc", "/proc", "--dev", "/dev", "--unshare-all", "true"]);
        trial.WaitForExit();
        return trial.ExitCode == 0;
    }

    private static void Open(nint game)
    {
        const int never = 2;
        // The game may close its window at any moment, and GTK would take the error for a reason to crash.
        XSetErrorHandler(&Ignore);
        var context = NewContext();
        webkit_web_context_set_sandbox_enabled(context, 1);
        Connect(context, "download-started", (delegate* unmanaged<nint, nint, nint, void>)&RefuseDownload);
        view = webkit_web_view_new_with_context(context);
        // It spares memory, and trouble with drivers. Such pages need no speed.
        webkit_settings_set_hardware_acceleration_policy(webkit_web_view_get_settings(view), never);
        Connect(view, "load-changed", (delegate* unmanaged<nint, int, nint, void>)&FollowLoad);
        Connect(view, "load-failed", (delegate* unmanaged<nint, int, nint, Error*, nint, int>)&ReportFailure);
        Connect(view, "web-process-terminated", (delegate* unmanaged<nint, int, nint, void>)&EndAfterCrash);
        Connect(view, "notify::uri", (delegate* unmanaged<nint, nint, nint, void>)&FollowAddress);
        Connect(view, "decide-policy", (delegate* unmanaged<nint, nint, int, nint, int>)&Decide);
        Connect(view, "create", (delegate* unmanaged<nint, nint, nint, nint>)&OpenHere);
        Connect(view, "button-press-event", (delegate* unmanaged<nint, nint, nint, int>)&TakeFocus);
        // All that would open further windows, or reach the player's files and devices.
        Connect(view, "permission-request", (delegate* unmanaged<nint, nint, nint, int>)&Deny);
        string[] requests = ["run-file-chooser", "run-color-chooser", "print", "context-menu", "enter-fullscreen"];
        foreach (var request in requests)
            Connect(view, request, (delegate* unmanaged<int>)&Refuse);

        frame = gtk_window_new(0);
        Connect(frame, "key-press-event", (delegate* unmanaged<nint, nint, nint, int>)&ReportKey);
        gtk_container_add(frame, view);
        gtk_widget_realize(frame);
        display = gdk_x11_get_default_xdisplay();
        window = gdk_x11_window_get_xid(gtk_widget_get_window(frame));
        // A part of the game's window moves, hides and is covered with it, and no window manager knows of it. So none will say either when a
        // picture has been shown, for which GTK would wait.
        gdk_x11_window_set_frame_sync_enabled(gtk_widget_get_window(frame), 0);
        XReparentWindow(display, window, game, 0, 0);
        gtk_widget_show(view);
    }

    /// <summary>Keeps nothing on the disk. WebKit ends a page that takes too much memory.</summary>
    private static nint NewContext()
    {
        const uint megabytes = 1024;
        var limits = webkit_memory_pressure_settings_new();
        webkit_memory_pressure_settings_set_memory_limit(limits, megabytes);
        webkit_memory_pressure_settings_set_kill_threshold(limits, 1);
        webkit_memory_pressure_settings_set_poll_interval(limits, seconds: 1);
        return g_object_new(webkit_web_context_get_type(), "website-data-manager", webkit_website_data_manager_new_ephemeral(),
            "memory-pressure-settings", limits, 0);
    }

    // The game's orders

    private static void ReadOrders()
    {
        while (Console.In.ReadLine() is { } order)
            g_idle_add(&Obey, GCHandle.ToIntPtr(GCHandle.Alloc(order)));
        // The game has closed the page, or was killed.
        Environment.Exit(0);
    }

    [UnmanagedCallersOnly]
    private static int Obey(nint data)
    {
        var handle = GCHandle.FromIntPtr(data);
        var words = ((string)handle.Target!).Split(' ', 2);
        handle.Free();
        switch (words)
        {
            case ["load", var url]: webkit_web_view_load_uri(view, url); break;
            case ["back"]: webkit_web_view_go_back(view); break;
            case ["forward"]: webkit_web_view_go_forward(view); break;
            case ["reload"]: webkit_web_view_reload(view); break;
            case ["place", var numbers]:
                var place = Array.ConvertAll(numbers.Split(' '), number => int.Parse(number, CultureInfo.InvariantCulture));
                area = (place[0], place[1], place[2], place[3]);
                Place();
                break;
        }
        return 0;
    }

    private static void Place()
    {
        XMoveResizeWindow(display, window, area.X, area.Y, Math.Max(area.Width, 1), Math.Max(area.Height, 1));
        XFlush(display);
    }

    // What the page does

    /// <summary>Scripts can make addresses of megabytes, which the game would have to show.</summary>
    private static void Report(string report)
    {
        const int longest = 4096;
        Console.Out.WriteLine(report[..Math.Min(report.Length, longest)].ReplaceLineEndings(" "));
    }

    [UnmanagedCallersOnly]
    private static void FollowLoad(nint view, int state, nint data)
    {
        if (state == LoadStarted)
        {
            (hasFailed, isErrorPageDue) = (isErrorPageDue, false);
            if (!hasFailed)
                Report("loading");
        }
        else if (state == LoadCommitted)
        {
            // Until then the game shows that something loads.
            isShown = true;
            gtk_widget_show(frame);
            Place();
            ReportPlace();
        }
        else if (state == LoadFinished && !hasFailed)
        {
            Report("loaded");
        }
    }

    [UnmanagedCallersOnly]
    private static int ReportFailure(nint view, int state, nint url, Error* error, nint data)
    {
        hasFailed = true;
        // When the player has chosen another page, or a download was refused, the last page stays. When the first one fails, the game says so.
        isErrorPageDue = isShown && error->Code is not (Cancelled or Interrupted);
        if (error->Code != Cancelled)
            Report("failed " + Text(error->Message));
        return isErrorPageDue ? 0 : 1;
    }

    /// <summary>The view would stay blank.</summary>
    [UnmanagedCallersOnly]
    private static void EndAfterCrash(nint view, int reason, nint data) => Environment.Exit(1);

    /// <summary>Pages may also change it without loading anything.</summary>
    [UnmanagedCallersOnly]
    private static void FollowAddress(nint view, nint property, nint data) => ReportPlace();

    private static void ReportPlace()
    {
        // When the first page fails, the view has none; the game goes on showing what it was.
        if (Text(webkit_web_view_get_uri(view)) is { Length: > 0 } url)
            Report($"at {webkit_web_view_can_go_back(view)} {webkit_web_view_can_go_forward(view)} {url}");
    }

    [UnmanagedCallersOnly]
    private static int Decide(nint view, nint decision, int kind, nint data)
    {
        const int response = 2;
        if (kind == response)
            return 0;
        var url = Address(webkit_navigation_policy_decision_get_navigation_action(decision));
        // Frames begin with about:blank.
        var isPage = Device.IsPage(url) || url.StartsWith("about:", StringComparison.Ordinal);
        if (isPage)
            return 0;
        webkit_policy_decision_ignore(decision);
        Report("message " + url);
        return 1;
    }

    /// <summary>What a player's click would open in a window of its own comes in this one.</summary>
    [UnmanagedCallersOnly]
    private static nint OpenHere(nint view, nint action, nint data)
    {
        var url = Address(action);
        if (!Device.IsPage(url))
            Report("message " + url);
        else if (webkit_navigation_action_is_user_gesture(action) != 0)
            webkit_web_view_load_uri(view, url);
        return 0;
    }

    private static string Address(nint action) => Text(webkit_uri_request_get_uri(webkit_navigation_action_get_request(action)));

    [UnmanagedCallersOnly]
    private static void RefuseDownload(nint context, nint download, nint data) => webkit_download_cancel(download);

    [UnmanagedCallersOnly]
    private static int Deny(nint view, nint request, nint data)
    {
        webkit_permission_request_deny(request);
        return 1;
    }

    /// <summary>What was asked for counts as refused when nobody has granted it.</summary>
    [UnmanagedCallersOnly]
    private static int Refuse() => 1;

    [UnmanagedCallersOnly]
    private static int Ignore(nint display, nint error) => 0;

    // Keys

    /// <summary>The window manager gives keys to the game's window only. They return there when the page closes.</summary>
    [UnmanagedCallersOnly]
    private static int TakeFocus(nint view, nint e, nint data)
    {
        const int toParent = 2;
        XSetInputFocus(display, window, toParent, 0);
        gtk_widget_grab_focus(view);
        return 0;
    }

    /// <summary>The page also gets what is pressed while the mouse is over it, so the game would wait in vain for its keys.</summary>
    [UnmanagedCallersOnly]
    private static int ReportKey(nint frame, nint e, nint data)
    {
        gdk_event_get_keyval(e, out var key);
        if (key == Escape)
            Report("close");
        else if (key == F11)
            Report("full-screen");
        else
            return 0;
        return 1;
    }

    internal struct Error
    {
        public uint Domain;
        public int Code;
        public byte* Message;
    }
}
