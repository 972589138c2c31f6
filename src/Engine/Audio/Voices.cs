namespace Engine;

/// <summary>One sound under way, as the game sees it.</summary>
internal sealed class Voice
{
    /// <summary>None once the sound has ended or was stopped.</summary>
    public AudioSource? Source;
    public AudioClip? Clip;
    public bool IsClip, IsPaused, IsNew;
    public float Scale;
    public double Time;
    public MixCommand Order;

    public void Stop()
    {
        Source = null;
        Clip = null;
        Order.Data = null;
    }

    public void Seek(double time)
    {
        Time = Math.Clamp(time, 0, Clip!.Length);
        Begin();
    }

    /// <summary>The mixer begins anew wherever it sees another number.</summary>
    public void Begin()
    {
        IsNew = true;
        Order.Number = Voices.NextNumber();
        Order.From = Time;
    }
}

/// <summary>
/// All sounds under way. They move with the host's clock, so that the game's state is the same without a sound device;
/// once a frame the mixer is told what should be heard. Sounds that start in one frame start together.
/// </summary>
internal static class Voices
{
    public const int Most = 64;

    private static readonly Voice[] All = [.. Enumerable.Range(0, Most).Select(_ => new Voice())];
    private static int lastNumber;

    public static MixBuffer ToMixer { get; } = new();

    public static int NextNumber() => ++lastNumber;

    /// <summary>Called for each new world, which starts without systems.</summary>
    internal static void Attach()
    {
        foreach (var voice in All)
            voice.Stop();
        AudioListener.Reset();
        Tell(); // The old world falls silent before the new one has loaded.
        Host.Attach(FramePhase.Prepare, Update);
    }

    public static void Start(AudioSource source, AudioClip clip, float scale, bool isClip)
    {
        if (FindFree() is not { } voice)
            return;
        voice.Source = source;
        voice.Clip = clip;
        voice.Scale = scale;
        voice.IsClip = isClip;
        voice.IsPaused = false;
        voice.Time = 0;
        voice.Order.Data = clip.Data;
        voice.Begin();
    }

    /// <summary>
    /// The longest unused voice, since the last sound may still ring there; if none is free, the oldest that doesn't loop.
    /// </summary>
    private static Voice? FindFree()
    {
        Voice? free = null, oldest = null;
        foreach (var voice in All)
        {
            if (voice.Source == null)
                free = Older(voice, free);
            else if (!voice.Order.Loops)
                oldest = Older(voice, oldest);
        }
        return free ?? oldest;

        static Voice Older(Voice a, Voice? b) => b == null || a.Order.Number < b.Order.Number ? a : b;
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

    /// <summary>For a mixer that begins now: what is under way goes on from here, and what has ended stays silent.</summary>
    public static void BeginAgain()
    {
        foreach (var voice in All)
        {
            if (voice.Source == null)
                voice.Stop();
            else
                voice.Begin();
        }
        Tell();
    }

    private static void Update()
    {
        foreach (var voice in All)
        {
            if (voice.Source is not { } source)
                continue;
            if (!voice.Clip.IsAlive())
            {
                voice.Stop();
                continue;
            }
            ref var order = ref voice.Order;
            order.Loops = voice.IsClip && source.Loop;
            order.Pitch = source.Pitch;
            order.Gain = source.Mute ? 0 : source.Volume * voice.Scale;
            order.IsPaused = voice.IsPaused;
            if (!voice.IsPaused && !voice.IsNew)
                Move(voice);
            voice.IsNew = false;
        }
        Tell();
    }

    public static Voice At(int index) => All[index];

    public static void Describe(MixSnapshot snapshot)
    {
        for (var i = 0; i < Most; i++)
            snapshot.Voices[i] = All[i].Order;
        snapshot.Gain = AudioListener.IsAnyoneListening ? AudioListener.Volume : 0;
    }

    private static void Tell()
    {
        Describe(ToMixer.Begin());
        ToMixer.Publish();
    }

    private static void Move(Voice voice)
    {
        voice.Time += Clock.RealFrameTime * voice.Order.Pitch;
        var length = voice.Clip!.Data.Length;
        if (voice.Time < length)
            return;
        if (voice.Order.Loops && length > 0)
            voice.Time %= length;
        else
            voice.Source = null; // The mixer, a few milliseconds behind, ends it by itself.
    }
}
