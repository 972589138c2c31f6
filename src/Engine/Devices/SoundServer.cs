using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The sound server of a Linux desktop; PipeWire answers in its place, too. One that hangs is given up only after half a minute, and the window
/// library would wait for it while no keys can be read.
/// </summary>
internal static partial class SoundServer
{
    private const string Library = "libpulse.so.0";
    private const int Ready = 4;

    /// <summary>Waits until it is known.</summary>
    public static bool Answers()
    {
        if (!OperatingSystem.IsLinux())
            return false;
        try
        {
            var loop = pa_mainloop_new();
            var context = pa_context_new(pa_mainloop_get_api(loop), "Game");
            var isAsking = pa_context_connect(context, 0, 0, 0) >= 0;
            while (isAsking && pa_context_get_state(context) < Ready)
                isAsking = pa_mainloop_iterate(loop, 1, 0) >= 0;
            var answers = pa_context_get_state(context) == Ready;
            pa_context_disconnect(context);
            pa_context_unref(context);
            pa_mainloop_free(loop);
            return answers;
        }
        catch (DllNotFoundException)
        {
            return false;
        }
    }

    [LibraryImport(Library)] private static partial nint pa_mainloop_new();
    [LibraryImport(Library)] private static partial nint pa_mainloop_get_api(nint loop);
    [LibraryImport(Library)] private static partial int pa_mainloop_iterate(nint loop, int waits, nint result);
    [LibraryImport(Library)] private static partial void pa_mainloop_free(nint loop);
    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)] private static partial nint pa_context_new(nint api, string name);
    [LibraryImport(Library)] private static partial int pa_context_connect(nint context, nint server, int flags, nint spawning);
    [LibraryImport(Library)] private static partial int pa_context_get_state(nint context);
    [LibraryImport(Library)] private static partial void pa_context_disconnect(nint context);
    [LibraryImport(Library)] private static partial void pa_context_unref(nint context);
}
