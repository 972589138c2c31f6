namespace Engine;

/// <summary>One playing sound, as the game sees it.</summary>
internal sealed class Voice
{
    private const float MixerLag = 0.3f;

    /// <summary>Null once the sound has ended or was stopped.</summary>
    public AudioSource? Source;
    public AudioClip? Clip;
    public bool IsClip, IsPaused, IsNew;
    public float Scale, Pitch;
    public double Time;

    /// <summary>After its end: how long the mixer, which is a little behind, may still play it. A mixer that begins later must not.</summary>
    public double Rest;
    public MixCommand Command;

    public void Stop()
    {
        Source = null;
        Clip = null;
        Command.Data = null;
    }

    /// <summary>For the game it has ended.</summary>
    public void FadeOut(float seconds)
    {
        const float Silence = 0.003f;
        End(seconds);
        Command.Decay = MathF.Pow(Silence, Mixer.BlockLength / (seconds * Mixer.Rate));
    }

    public void End(float seconds = 0)
    {
        Source = null;
        Clip = null;
        IsNew = true;
        Rest = seconds + MixerLag;
    }

    public void Seek(double time)
    {
        Time = Math.Clamp(time, 0, Clip!.Length);
        Begin();
    }

    /// <summary>A new number makes the mixer restart the voice at its present time.</summary>
    public void Begin()
    {
        IsNew = true;
        Command.Number = Voices.NextNumber();
        Command.From = Time;
    }
}

/// <summary>
/// All playing sounds. They advance with the host's clock, so that the game's state is the same without a sound device;
/// once a frame the mixer gets a snapshot of them. Sounds that start in one frame start together.
/// </summary>
internal static class Voices
{
    public const int MaxCount = 64;

    private static readonly Voice[] All = [.. Enumerable.Range(0, MaxCount).Select(_ => new Voice())];
    private static int lastNumber;

    public static MixBuffer ToMixer { get; } = new();

    public static int NextNumber() => ++lastNumber;

    /// <summary>Called for each new world, which starts without systems.</summary>
    internal static void Attach()
    {
        foreach (var voice in All)
            voice.Stop();
        AudioListener.Reset();
        Publish(); // The old world falls silent before the new one has loaded.
        Host.Attach(FramePhase.Prepare, Update);
    }

    public static void Start(AudioSource source, AudioClip clip, float scale, bool isClip, float pitch = 1)
    {
        if (FindFree() is not { } voice)
            return;
        voice.Source = source;
        voice.Clip = clip;
        voice.Scale = scale;
        voice.Pitch = pitch;
        voice.IsClip = isClip;
        voice.IsPaused = false;
        voice.Time = 0;
        voice.Command.Data = clip.Data;
        voice.Command.Decay = 0;
        voice.Begin();
    }

    /// <summary>
    /// The least recently used free voice, since the mixer may still play its last sound out; else steals the oldest that doesn't loop.
    /// </summary>
    private static Voice? FindFree()
    {
        Voice? free = null, oldest = null;
        foreach (var voice in All)
        {
            if (voice.Source == null)
                free = Older(voice, free);
            else if (!voice.Command.Loops)
                oldest = Older(voice, oldest);
        }
        return free ?? oldest;

        static Voice Older(Voice a, Voice? b) => b == null || a.Command.Number < b.Command.Number ? a : b;
    }

    /// <summary>The voice of the source's own clip.</summary>
    public static Voice? Find(AudioSource source)
    {
        foreach (var voice in All)
        {
            if (voice.IsClip && voice.Source == source)
                return voice;
        }
        return null;
    }

    public static bool IsPlaying(AudioSource source)
    {
        foreach (var voice in All)
        {
            if (voice.Source == source && !voice.IsPaused)
                return true;
        }
        return false;
    }

    public static void Stop(AudioSource source)
    {
        foreach (var voice in All)
        {
            if (voice.Source == source)
                voice.Stop();
        }
    }

    public static void Pause(AudioSource source)
    {
        foreach (var voice in All)
        {
            if (voice.Source == source)
                voice.IsPaused = true;
        }
    }

    public static void Resume(AudioSource source)
    {
        foreach (var voice in All)
        {
            if (voice.Source != source || !voice.IsPaused)
                continue;
            voice.IsPaused = false;
            voice.Begin();
        }
    }

    private static void Update()
    {
        var now = Mixer.Now;
        foreach (var voice in All)
        {
            if (voice.Source is not { } source)
            {
                // The frame in which it ended may have been a long one.
                if (!voice.IsNew && (voice.Rest -= Clock.RealFrameTime) < 0)
                    voice.Command.Data = null;
                voice.IsNew = false;
                continue;
            }
            if (!voice.Clip.IsAlive())
            {
                voice.Stop();
                continue;
            }
            ref var command = ref voice.Command;
            command.Loops = voice.IsClip && source.Loop;
            command.Pitch = source.Pitch * voice.Pitch;
            command.Gain = source.Mute ? 0 : source.Volume * voice.Scale;
            command.IsPaused = voice.IsPaused;
            if (voice.IsNew)
                command.Start = now;
            else if (!voice.IsPaused)
                Advance(voice);
            command.Place = voice.Time;
            voice.IsNew = false;
        }
        Publish();
    }

    public static Voice At(int index) => All[index];

    public static void Describe(MixSnapshot snapshot)
    {
        for (var i = 0; i < MaxCount; i++)
            snapshot.Voices[i] = All[i].Command;
        snapshot.Gain = AudioListener.IsAnyEnabled ? AudioListener.Volume : 0;
    }

    private static void Publish()
    {
        Describe(ToMixer.Begin());
        ToMixer.Publish();
    }

    private static void Advance(Voice voice)
    {
        voice.Time += Clock.RealFrameTime * voice.Command.Pitch;
        var length = voice.Clip!.Data.Length;
        if (voice.Time < length)
            return;
        if (voice.Command.Loops && length > 0)
            voice.Time %= length;
        else
            voice.End();
    }
}
