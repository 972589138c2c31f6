using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>
/// The sound device. Its own thread asks the mixer for samples. Everything also runs without one.
/// </summary>
public static unsafe class SoundOutput
{
    private static AudioStream stream;
    private static Mixer? mixer;

    public static bool IsOpen => mixer != null;

    /// <summary>How loud it is now, 0 to 1.</summary>
    public static float Level => mixer?.Level ?? 0;

    /// <summary>False, with one log line, when the machine has no sound device.</summary>
    public static bool Open()
    {
        if (IsOpen)
            return true;
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        if (OperatingSystem.IsLinux())
            SilenceAlsaErrors();
        Raylib.InitAudioDevice();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        if (!Raylib.IsAudioDeviceReady())
        {
            EngineLog.Info("There is no sound device: the game stays silent");
            return false;
        }
        Voices.Resync();
        mixer = new Mixer(Voices.ToMixer);
        stream = Raylib.LoadAudioStream(Mixer.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
        return true;
    }

    public static void Close()
    {
        if (!IsOpen)
            return;
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
        mixer = null;
    }

    /// <summary>ALSA would print dozens of lines about each device that it fails to find.</summary>
    private static void SilenceAlsaErrors()
    {
        if (!NativeLibrary.TryLoad("libasound.so.2", out var library))
            return;
        if (NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler))
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)setHandler)(&DiscardAlsaError);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void DiscardAlsaError() { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* samples, uint frames)
    {
        var to = new Span<Vector2>(samples, (int)frames);
        try
        {
            mixer!.Mix(to);
        }
        catch (Exception error)
        {
            // No exception may escape a native callback; a broken voice costs this buffer.
            to.Clear();
            EngineLog.Exception(error, "Mixer");
        }
    }
}
