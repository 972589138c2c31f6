using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>
/// Sends the mix to the loudspeakers, on a thread of its own: a sound server may take seconds to answer, vanish, or come back.
/// Everything also runs without one.
/// </summary>
public static unsafe class SoundOutput
{
    private const int RetryMilliseconds = 2000;

    /// <summary>The library's centre position lets this much of a stereo stream through.</summary>
    private const float LibraryCentre = 0.6875f;

    private static Mixer? mixer;

    /// <summary>How loud it is now, 0 to 1.</summary>
    public static float Level => mixer?.Level ?? 0;

    /// <summary>Returns at once.</summary>
    /// <param name="name">What the system's volume control shows.</param>
    public static void Open(string name)
    {
        if (mixer != null)
            return;
        mixer = new(Voices.ToMixer);
        if (OperatingSystem.IsLinux())
            new Thread(() => Play(name)) { Name = "Sound", IsBackground = true }.Start();
        else
            OpenLibraryDevice();
    }

    /// <summary>
    /// Never returns, and nobody waits for it, not even the end of the program: closing a dead connection could take for ever.
    /// </summary>
    private static void Play(string name)
    {
        var block = new Vector2[Mixer.BlockLength];
        var hasServer = false;
        for (var isFirst = true; ; isFirst = false)
        {
            // A server that restarts must find the card free.
            using (var card = Connect(name, mustBeServer: hasServer))
            {
                hasServer |= card is SoundServer;
                if (isFirst && card == null)
                    EngineLog.Info("There is no sound device: the game stays silent until there is one");
                while (card != null)
                {
                    Fill(block);
                    if (!card.Write(MemoryMarshal.Cast<Vector2, float>(block)))
                        break;
                }
            }
            Thread.Sleep(RetryMilliseconds);
        }
    }

    private static ISoundCard? Connect(string name, bool mustBeServer)
    {
        if (SoundServer.Connect(name) is { } server)
            return server;
        return mustBeServer ? null : AlsaCard.Open();
    }

    private static void Fill(Span<Vector2> frames)
    {
        try
        {
            mixer!.Mix(frames, Mixer.Now);
        }
        catch (Exception error)
        {
            // A broken voice costs this buffer, not the sound.
            frames.Clear();
            EngineLog.Exception(error, "Mixer");
        }
    }

    private static void OpenLibraryDevice()
    {
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return;
        var stream = Raylib.LoadAudioStream(Mixer.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, &FillLibraryBuffer);
        Raylib.SetAudioStreamVolume(stream, 1 / LibraryCentre);
        Raylib.PlayAudioStream(stream);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void FillLibraryBuffer(void* samples, uint frames) => Fill(new(samples, (int)frames));
}
