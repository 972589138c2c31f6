namespace Vyr.Rendering;

/// <summary>A pooled audio source. A new sound cuts off the one before.</summary>
public class AudioController : Component
{
    private AudioSource? m_AudioSource;

    public bool IsPlaying => m_AudioSource is { IsPlaying: true };

    protected override void WhenCreated() => m_AudioSource = Get<AudioSource>();

    public void StartPlay(AudioClip? clip, float volumeScale = 1, float pitch = 1)
    {
        StopPlay();
        m_AudioSource?.PlayOnce(clip, volumeScale, pitch);
    }

    /// <summary>The position is ignored: sounds are not spatialised.</summary>
    public void StartPlay(AudioClip? clip, Vector3 _, float volumeScale) => StartPlay(clip, volumeScale);

    public void StopPlay() => m_AudioSource?.Stop();
    public void Pause() => m_AudioSource?.Pause();

    public void SetMute(bool mute)
    {
        if (m_AudioSource != null)
            m_AudioSource.Mute = mute;
    }

    public void SetVolume(float vol)
    {
        if (m_AudioSource != null)
            m_AudioSource.Volume = vol;
    }
}
