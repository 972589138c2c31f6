using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The sound server of a Linux desktop; PipeWire answers in its place, too. The window library has a way to it as well, but ends the program
/// when the server is without a loudspeaker.
/// </summary>
internal static unsafe class SoundServer
{
    private const string Library = "libpulse-simple.so.0";
    private const int ToBeHeard = 1, Floats = 5, NoLoudspeaker = 5;

    /// <summary>80 ms wait to be heard, since busy cores hold the mixer up.</summary>
    private const int BufferLength = Mixer.Rate * 80 / 1000;

    /// <summary>Plays for as long as the server has a loudspeaker. False when there is no server.</summary>
    public static bool Play(string name, Func<Vector2[]> mix)
    {
        if (!OperatingSystem.IsLinux())
            return false;
        try
        {
            var format = new Format { Kind = Floats, Rate = Mixer.Rate, Channels = 2 };
            var stream = pa_simple_new(0, name, ToBeHeard, 0, name, format, 0, new(BufferLength * sizeof(Vector2)), out var error);
            if (stream == 0)
                return error == NoLoudspeaker;
            while (Send(stream, mix()))
            {
            }
            pa_simple_free(stream);
            return true;
        }
        catch (DllNotFoundException)
        {
            return false;
        }
    }

    private static bool Send(nint stream, Vector2[] block)
    {
        fixed (Vector2* samples = block)
            return pa_simple_write(stream, samples, block.Length * sizeof(Vector2), 0) >= 0;
    }

    private struct Format
    {
        public int Kind, Rate;
        public byte Channels;
    }

    /// <summary>In bytes; the server chooses what is −1.</summary>
    private readonly struct Buffering(int wanted)
    {
        public readonly int Most = -1, Wanted = wanted, BeforeStart = -1, LeastRequest = -1, Recorded = -1;
    }

    [DllImport(Library)]
    private static extern nint pa_simple_new(
        nint server, [MarshalAs(UnmanagedType.LPUTF8Str)] string name, int direction, nint device,
        [MarshalAs(UnmanagedType.LPUTF8Str)] string stream, in Format format, nint channels, in Buffering buffering, out int error);

    [DllImport(Library)] private static extern int pa_simple_write(nint stream, Vector2* samples, nint bytes, nint error);
    [DllImport(Library)] private static extern void pa_simple_free(nint stream);
}
