using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Sends the mix to the loudspeakers. Everything also runs without them.</summary>
public static unsafe class SoundOutput
{
    private const int RetryMilliseconds = 2000;
    private const SDL_InitFlags Audio = SDL_InitFlags.SDL_INIT_AUDIO;

    private static readonly Vector2[] Block = new Vector2[Mixer.BlockLength];

    private static Mixer? mixer;

    /// <summary>
    /// Held while the library starts or ends its sound system. Reading the window's events also reads news about sound devices, from memory
    /// that the library may just be freeing.
    /// </summary>
    internal static Lock Changing { get; } = new();

    /// <summary>How loud it is now, 0 to 1.</summary>
    public static float Level => mixer?.Level ?? 0;

    /// <summary>Returns at once.</summary>
    public static void Open()
    {
        if (mixer != null)
            return;
        mixer = new(Voices.ToMixer);
        new Thread(KeepPlaying) { Name = "Sound", IsBackground = true }.Start();
    }

    /// <summary>
    /// Through the sound server of a Linux desktop, and through the window library where there is none. A server may take seconds to answer,
    /// and a loudspeaker may be plugged in later. So this thread never returns, and nobody waits for its end.
    /// </summary>
    private static void KeepPlaying()
    {
        if (OperatingSystem.IsLinux())
            SilenceDriver();
        var name = SDL_GetAppMetadataProperty(SDL_PROP_APP_METADATA_NAME_STRING) ?? "";
        var hadServer = false;
        for (var isFirst = true; ; isFirst = false)
        {
            hadServer |= SoundServer.Play(name, MixBlock);
            // A server that restarts must find the card free.
            var isPlaying = !hadServer && Start() && Play();
            if (isFirst && !isPlaying)
                EngineLog.Info("There is no sound device: the game stays silent until there is one");
            do
                Thread.Sleep(RetryMilliseconds);
            while (isPlaying && HasDevice());
            End();
        }
    }

    private static void SilenceDriver()
    {
        try
        {
            // The library would print dozens of lines about each device that it fails to find.
            _ = snd_lib_error_set_handler(&Discard);
        }
        catch (DllNotFoundException)
        {
            // Then it is silent anyway.
        }
    }

    internal static bool Start()
    {
        if (OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "alsa");
        lock (Changing)
            return SDL_InitSubSystem(Audio);
    }

    internal static void End()
    {
        lock (Changing)
            SDL_QuitSubSystem(Audio);
    }

    private static bool Play()
    {
        // Two such buffers wait to be heard.
        const int bufferLength = Mixer.Rate * 40 / 1000;
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, bufferLength.ToString(CultureInfo.InvariantCulture));
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, 0);
        return stream != null && SDL_ResumeAudioStreamDevice(stream);
    }

    private static bool HasDevice()
    {
        using var devices = SDL_GetAudioPlaybackDevices();
        return devices is { Count: > 0 };
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(nint data, SDL_AudioStream* stream, int wanted, int total)
    {
        for (; wanted > 0; wanted -= Block.Length * sizeof(Vector2))
        {
            fixed (Vector2* samples = MixBlock())
                SDL_PutAudioStreamData(stream, (nint)samples, Block.Length * sizeof(Vector2));
        }
    }

    private static Vector2[] MixBlock()
    {
        try
        {
            mixer!.Mix(Block, Mixer.Now);
        }
        catch (Exception error)
        {
            // A broken voice costs this block, not the sound.
            Array.Clear(Block);
            EngineLog.Exception(error, "Mixer");
        }
        return Block;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Discard() { }

    [DllImport("libasound.so.2")]
    private static extern int snd_lib_error_set_handler(delegate* unmanaged[Cdecl]<void> handler);
}
