using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Takes samples at <see cref="Mixer.Rate"/>, left and right in turn.</summary>
internal interface ISoundCard : IDisposable
{
    /// <summary>
    /// Frames that wait to be heard, 80 ms. A sound server keeps half of them to itself, and busy cores hold the mixer up by the rest.
    /// </summary>
    protected const int Buffer = Mixer.Rate * 80 / 1000;

    /// <summary>Waits until there is room. False when the connection is lost.</summary>
    bool Write(ReadOnlySpan<float> samples);
}

/// <summary>The desktop's sound server, PulseAudio or PipeWire.</summary>
internal sealed partial class SoundServer(nint connection) : ISoundCard
{
    private const string Library = "libpulse-simple.so.0";
    private const int Playback = 1, FloatSamples = 5;
    private const uint Default = uint.MaxValue;
    private const uint FrameSize = 2 * sizeof(float);

    public static SoundServer? Connect(string name)
    {
        try
        {
            var format = new Format { Samples = FloatSamples, Rate = Mixer.Rate, Channels = 2 };
            var sizes = new BufferSizes
            {
                Most = Default,
                Target = ISoundCard.Buffer * FrameSize,
                BeforeStart = Default,
                LeastRequest = Default,
                Fragment = Default,
            };
            var connection = pa_simple_new(0, name, Playback, 0, name, format, 0, sizes, out _);
            return connection == 0 ? null : new(connection);
        }
        catch (DllNotFoundException)
        {
            return null;
        }
    }

    public bool Write(ReadOnlySpan<float> samples) => pa_simple_write(connection, samples, (nuint)samples.Length * sizeof(float), out _) == 0;

    public void Dispose() => pa_simple_free(connection);

    private struct Format
    {
        public int Samples;
        public uint Rate;
        public byte Channels;
    }

    /// <summary>In bytes.</summary>
    private struct BufferSizes
    {
        public uint Most, Target, BeforeStart, LeastRequest, Fragment;
    }

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint pa_simple_new(
        nint server, string name, int direction, nint device, string stream, in Format format, nint places, in BufferSizes sizes, out int error);

    [LibraryImport(Library)]
    private static partial int pa_simple_write(nint connection, ReadOnlySpan<float> samples, nuint size, out int error);

    [LibraryImport(Library)]
    private static partial void pa_simple_free(nint connection);
}

/// <summary>The system's default device, where no sound server runs.</summary>
internal sealed unsafe partial class AlsaCard(nint device) : ISoundCard
{
    private const string Library = "libasound.so.2";
    private const int Playback = 0, FloatSamples = 14, Interleaved = 3;

    public static AlsaCard? Open()
    {
        try
        {
            // The library would print dozens of lines about each device that it fails to find.
            snd_lib_error_set_handler(&Discard);
            if (snd_pcm_open(out var device, "default", Playback, 0) < 0)
                return null;
            var card = new AlsaCard(device);
            if (snd_pcm_set_params(device, FloatSamples, Interleaved, 2, Mixer.Rate, 1, ISoundCard.Buffer * 1_000_000u / Mixer.Rate) >= 0)
                return card;
            card.Dispose();
            return null;
        }
        catch (DllNotFoundException)
        {
            return null;
        }
    }

    public bool Write(ReadOnlySpan<float> samples)
    {
        while (samples.Length > 0)
        {
            var written = (int)snd_pcm_writei(device, samples, (nuint)samples.Length / 2);
            if (written >= 0)
                samples = samples[(2 * written)..];
            else if (snd_pcm_recover(device, written, silent: 1) < 0)
                return false;
        }
        return true;
    }

    public void Dispose() => _ = snd_pcm_close(device);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Discard() { }

    [LibraryImport(Library)]
    private static partial int snd_lib_error_set_handler(delegate* unmanaged[Cdecl]<void> handler);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int snd_pcm_open(out nint device, string name, int direction, int mode);

    [LibraryImport(Library)]
    private static partial int snd_pcm_set_params(
        nint device, int format, int access, uint channels, uint rate, int canResample, uint microseconds);

    [LibraryImport(Library)]
    private static partial nint snd_pcm_writei(nint device, ReadOnlySpan<float> samples, nuint frames);

    [LibraryImport(Library)]
    private static partial int snd_pcm_recover(nint device, int error, int silent);

    [LibraryImport(Library)]
    private static partial int snd_pcm_close(nint device);
}
