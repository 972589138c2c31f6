using Vyr.App;

namespace Vyr.Rendering;

/// <summary>Sounds that guns and fighters play on an audio source of their own, under the player's effect settings.</summary>
internal static class SourceSounds
{
    /// <summary>About −10 dB: nine other fighters at full volume would mask the local player's own gun.</summary>
    private const float OthersVolume = 0.3f;

    /// <summary>Two thirds of a semitone: a gun that fires twelve times a second would rattle on one pitch.</summary>
    private const float PitchSpread = 0.04f;

    private static bool IsOn => SystemSettings.instance is { SoundEffectSwitches: true, SoundEffectVolume: not 0 };

    private static float AnyPitch => Rand.Cosmetic.Range(1 - PitchSpread, 1 + PitchSpread);

    public static AudioClip? PickRandom(AudioClip?[]? clips) =>
        clips is { Length: > 0 } ? clips[Rand.Cosmetic.Range(0, clips.Length)] : null;

    /// <summary>Makes the clip the source's own, so that the caller can loop it.</summary>
    public static void Play(AudioSource? source, AudioClip? clip, bool isOwner)
    {
        if (!Prepare(source, clip, isOwner))
            return;
        source!.Stop();
        source.Pitch = AnyPitch;
        source.Clip = clip;
        source.Play();
    }

    /// <summary>Cuts off what the source is playing.</summary>
    public static void PlayOnce(AudioSource? source, AudioClip? clip, bool isOwner)
    {
        if (!Prepare(source, clip, isOwner))
            return;
        source!.Stop();
        source.Pitch = 1;
        source.PlayOnce(clip, pitch: AnyPitch);
    }

    /// <summary>Plays over what the source is playing.</summary>
    public static void Overlay(AudioSource? source, AudioClip? clip, bool isOwner)
    {
        if (Prepare(source, clip, isOwner))
            source!.PlayOnce(clip, pitch: AnyPitch);
    }

    private static bool Prepare(AudioSource? source, AudioClip? clip, bool isOwner)
    {
        if (!source.IsAlive() || !clip.IsAlive() || !IsOn)
            return false;
        source.Volume = SystemSettings.instance.SoundEffectVolume * (isOwner ? 1 : OthersVolume);
        return true;
    }
}
