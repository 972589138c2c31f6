namespace Engine;

/// <summary>
/// Plays a clip, and any number of one-shots over it. Its state follows the host's clock, with or without a sound device;
/// the time scale does not touch it.
/// </summary>
public sealed class AudioSource : Component
{
    private AudioClip? clip;
    private float volume = 1, pitch = 1;

    /// <summary>Setting another clip stops the present one.</summary>
    [Authored]
    public AudioClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value)
                return;
            Voices.Find(this)?.Stop();
            clip = value;
        }
    }

    /// <summary>0 to 1; it also applies to one-shots that are playing.</summary>
    [Authored]
    public float Volume
    {
        get => volume;
        set => volume = Math.Clamp(value, 0, 1);
    }

    /// <summary>The playback rate: 2 is an octave up. 0.1 to 4.</summary>
    [Authored]
    public float Pitch
    {
        get => pitch;
        set => pitch = Math.Clamp(value, 0.1f, 4);
    }

    [Authored] public bool Loop { get; set; }

    /// <summary>A muted source keeps advancing.</summary>
    [Authored] public bool Mute { get; set; }

    /// <summary>Plays the clip each time the source is switched on.</summary>
    [Authored] public bool PlayOnStart { get; set; }

    /// <summary>Whether the clip or a one-shot is playing; false while paused.</summary>
    public bool IsPlaying => Voices.IsPlaying(this);

    /// <summary>The playback position in the clip, in seconds.</summary>
    public float Time
    {
        get => (float)(Voices.Find(this)?.Time ?? 0);
        set => Voices.Find(this)?.Seek(value);
    }

    /// <summary>Resumes after a pause, otherwise plays the clip from its beginning.</summary>
    public void Play()
    {
        if (!IsActiveAndEnabled)
            return;
        var voice = Voices.Find(this);
        var wasPaused = voice is { IsPaused: true };
        Voices.Resume(this);
        if (wasPaused)
            return;
        voice?.Stop();
        if (clip.IsAlive())
            Voices.Start(this, clip, 1, isClip: true);
    }

    /// <summary>
    /// Plays a one-shot over the other sounds, at the source's volume times the scale and its pitch times <paramref name="pitch"/>.
    /// </summary>
    public void PlayOnce(AudioClip? clip, float scale = 1, float pitch = 1)
    {
        if (IsActiveAndEnabled && clip.IsAlive())
            Voices.Start(this, clip, Math.Max(scale, 0), isClip: false, Math.Clamp(pitch, 0.1f, 4));
    }

    public void Pause() => Voices.Pause(this);

    /// <summary>Stops the clip and all one-shots.</summary>
    public void Stop() => Voices.Stop(this);

    /// <summary>Ends the clip; what is heard of it fades, even if the source is destroyed meanwhile.</summary>
    public void FadeOut(float seconds) => Voices.Find(this)?.FadeOut(seconds);

    protected internal override void WhenEnabled()
    {
        if (PlayOnStart)
            Play();
    }

    protected internal override void WhenDisabled() => Stop();
}
