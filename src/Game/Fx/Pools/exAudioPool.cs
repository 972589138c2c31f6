using Vyr.Content;

namespace Vyr.Rendering;

/// <summary>The audio sources of short effects, which take turns. Only when all are busy does a new sound cut off the oldest.</summary>
public class exAudioPool
{
    private AudioController[] audioSources = [];

    /// <summary>The one that started last is at the end.</summary>
    private readonly List<AudioController> turns = [];
    private int frameCount = -1;

    public int size;

    public void Init(SceneObject? root)
    {
        audioSources = [];
        if (Asset.Load<Template>("Audios/AudioObject") is not { } template)
            return;
        audioSources = [.. Enumerable.Range(0, size).Select(_ => Make(template, root))];
        Reset();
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
        turns.RemoveAll(player => !player.IsAlive());
        if (turns.Count == 0)
            return null;
        var next = turns.Find(player => !player.IsPlaying) ?? turns[0];
        turns.Remove(next);
        turns.Add(next);
        return next;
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
        turns.Clear();
        turns.AddRange(audioSources);
        frameCount = -1;
    }
}
