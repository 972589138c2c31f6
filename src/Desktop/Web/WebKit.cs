using System.Runtime.InteropServices;

namespace Vyr.Desktop;

/// <summary>What a <see cref="PageWindow"/> calls of GTK 3 and WebKitGTK.</summary>
internal static unsafe class WebKit
{
    private const string X11 = "libX11.so.6", GLib = "libglib-2.0.so.0", GObject = "libgobject-2.0.so.0", Gdk = "libgdk-3.so.0",
        Gtk = "libgtk-3.so.0", Web = "libwebkit2gtk-4.1.so.0";

    public static string Text(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";

    /// <summary>GTK's functions may be called on one thread only; this one brings others' work there.</summary>
    [DllImport(GLib)]
    public static extern uint g_idle_add(delegate* unmanaged<nint, int> function, nint data);

    /// <summary>Takes any number of properties; here it is two.</summary>
    [DllImport(GObject)]
    public static extern nint g_object_new(
        nint type, [MarshalAs(UnmanagedType.LPStr)] string name1, nint value1,
        [MarshalAs(UnmanagedType.LPStr)] string name2, nint value2, nint end);

    [DllImport(GObject)]
    private static extern ulong g_signal_connect_data(
        nint source, [MarshalAs(UnmanagedType.LPStr)] string signal, void* handler, nint data, nint release, int flags);

    public static void Connect(nint source, string signal, void* handler) => g_signal_connect_data(source, signal, handler, 0, 0, 0);

    [DllImport(Gdk)]
    public static extern nint gdk_x11_get_default_xdisplay();

    [DllImport(Gdk)]
    public static extern nint gdk_x11_window_get_xid(nint window);

    [DllImport(Gdk)]
    public static extern void gdk_x11_window_set_frame_sync_enabled(nint window, int isOn);

    [DllImport(Gdk)]
    public static extern int gdk_event_get_keyval(nint e, out uint key);

    [DllImport(Gtk)]
    public static extern int gtk_init_check(nint argumentCount, nint arguments);

    [DllImport(Gtk)]
    public static extern void gtk_main();

    [DllImport(Gtk)]
    public static extern nint gtk_window_new(int kind);

    [DllImport(Gtk)]
    public static extern void gtk_container_add(nint container, nint widget);

    [DllImport(Gtk)]
    public static extern void gtk_widget_realize(nint widget);

    [DllImport(Gtk)]
    public static extern void gtk_widget_show(nint widget);

    [DllImport(Gtk)]
    public static extern void gtk_widget_grab_focus(nint widget);

    [DllImport(Gtk)]
    public static extern nint gtk_widget_get_window(nint widget);

    [DllImport(Web)]
    public static extern nint webkit_web_context_get_type();

    [DllImport(Web)]
    public static extern nint webkit_website_data_manager_new_ephemeral();

    [DllImport(Web)]
    public static extern nint webkit_memory_pressure_settings_new();

    [DllImport(Web)]
    public static extern void webkit_memory_pressure_settings_set_memory_limit(nint settings, uint megabytes);

    [DllImport(Web)]
    public static extern void webkit_memory_pressure_settings_set_kill_threshold(nint settings, double shareOfLimit);

    [DllImport(Web)]
    public static extern void webkit_memory_pressure_settings_set_poll_interval(nint settings, double seconds);

    [DllImport(Web)]
    public static extern void webkit_web_context_set_sandbox_enabled(nint context, int isOn);

    [DllImport(Web)]
    public static extern nint webkit_web_view_new_with_context(nint context);

    [DllImport(Web)]
    public static extern nint webkit_web_view_get_settings(nint view);

    [DllImport(Web)]
    public static extern void webkit_settings_set_hardware_acceleration_policy(nint settings, int policy);

    [DllImport(Web)]
    public static extern void webkit_web_view_load_uri(nint view, [MarshalAs(UnmanagedType.LPUTF8Str)] string url);

    [DllImport(Web)]
    public static extern void webkit_web_view_reload(nint view);

    [DllImport(Web)]
    public static extern void webkit_web_view_go_back(nint view);

    [DllImport(Web)]
    public static extern void webkit_web_view_go_forward(nint view);

    [DllImport(Web)]
    public static extern int webkit_web_view_can_go_back(nint view);

    [DllImport(Web)]
    public static extern int webkit_web_view_can_go_forward(nint view);

    [DllImport(Web)]
    public static extern byte* webkit_web_view_get_uri(nint view);

    [DllImport(Web)]
    public static extern nint webkit_navigation_policy_decision_get_navigation_action(nint decision);

    [DllImport(Web)]
    public static extern int webkit_navigation_action_is_user_gesture(nint action);

    [DllImport(Web)]
    public static extern nint webkit_navigation_action_get_request(nint action);

    [DllImport(Web)]
    public static extern byte* webkit_uri_request_get_uri(nint request);

    [DllImport(Web)]
    public static extern void webkit_policy_decision_ignore(nint decision);

    [DllImport(Web)]
    public static extern void webkit_permission_request_deny(nint request);

    [DllImport(Web)]
    public static extern void webkit_download_cancel(nint download);

    [DllImport(X11)]
    public static extern nint XSetErrorHandler(delegate* unmanaged<nint, nint, int> handler);

    [DllImport(X11)]
    public static extern int XReparentWindow(nint display, nint window, nint parent, int x, int y);

    [DllImport(X11)]
    public static extern int XMoveResizeWindow(nint display, nint window, int x, int y, int width, int height);

    [DllImport(X11)]
    public static extern int XSetInputFocus(nint display, nint window, int whereItReturns, nint time);

    [DllImport(X11)]
    public static extern int XFlush(nint display);
}
