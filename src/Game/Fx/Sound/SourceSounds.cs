using Vyr.App;

namespace Vyr.Rendering;

/// <summary>Sounds that guns and fighters play on an audio source of their own, under the player's effect settings.</summary>
public static class SourceSounds
{
    private static bool IsOn => SystemSettings.instance is { SoundEffectSwitches: true, SoundEffectVolume: not 0 };

    public static AudioClip? PickRandom(AudioClip?[]? clips) =>
        clips is { Length: > 0 } ? clips[Rand.Cosmetic.Range(0, clips.Length)] : null;

    /// <summary>Makes the clip the source's own, so that the caller can loop it.</summary>
    public static void Play(AudioSource? source, AudioClip? clip)
    {
        if (!Prepare(source, clip)) return;
        source!.Clip = clip;
        source.Play();
    }

    public static void PlayOnce(AudioSource? source, AudioClip? clip)
    {
        if (Prepare(source, clip)) source!.PlayOnce(clip);
    }

    private static bool Prepare(AudioSource? source, AudioClip? clip)
    {
        if (!source.IsAlive() || !clip.IsAlive() || !IsOn) return false;
        source.Stop();
        source.Volume = SystemSettings.instance.SoundEffectVolume;
        return true;
    }
}
