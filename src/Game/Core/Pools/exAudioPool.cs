using Vyr.Content;
using Vyr.Rendering;

namespace Vyr;

/// <summary>A ring buffer of audio sources for short effects: a new sound may steal the oldest voice.</summary>
public class exAudioPool
{
    private AudioController[] audioSources = [];
    private int idx;
    private int frameCount = -1;

    public int size;

    public void Init(SceneObject? root)
    {
        audioSources = [];
        if (Asset.Load<Template>("Audios/AudioObject") is not { } template)
            return;
        audioSources = [.. Enumerable.Range(0, size).Select(_ => Make(template, root))];
    }

    private static AudioController Make(Template template, SceneObject? root)
    {
        var copy = template.Instantiate(root);
        copy.Name = "AudioObject";
        if (copy.Get<AudioSource>() is { } source)
        {
            source.PlayOnStart = false;
            source.Stop();
        }
        return copy.GetOrAdd<AudioController>();
    }

    public AudioController? Request()
    {
        if (audioSources.Length == 0)
            return null;
        if (idx >= audioSources.Length)
            idx = 0;
        return audioSources[idx++].OrNull();
    }

    /// <summary>At most once a frame: simultaneous copies of a sound would only add up to noise.</summary>
    public void PlayOneShot(AudioClip clip, float volumeScale = 1)
    {
        if (frameCount == Clock.FrameNumber)
            return;
        frameCount = Clock.FrameNumber;
        Request()?.StartPlay(clip, volumeScale);
    }

    public void Mute(bool mute)
    {
        foreach (var player in audioSources)
            player.OrNull()?.SetMute(mute);
    }

    public void SetVolume(float volume)
    {
        foreach (var player in audioSources)
            player.OrNull()?.SetVolume(volume);
    }

    public void Reset()
    {
        foreach (var player in audioSources)
            player.OrNull()?.StopPlay();
        idx = 0;
        frameCount = -1;
    }
}
