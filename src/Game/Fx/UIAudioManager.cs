using System.Collections;
using Vyr.App;
using Vyr.Content;
using Vyr.Tables;

namespace Vyr.Rendering;

/// <summary>
/// The music and the sounds of the interface, outside of battles. It lives as long as the program and carries the lobby's
/// audio listener.
/// </summary>
public sealed class UIAudioManager : Component
{
    private const string ResSoundPath = "Audios/UI/", ResBgmPath = "Audios/BGM/", Click = "ui_click";
    private const float AudibleVolume = 0.01f;
    private const float FadeVolumePerSecond = 1;

    private readonly List<AudioSource> sound_effect_pool = [];
    private readonly Dictionary<string, AudioClip> clicks = [];
    private AudioListener mAudioListener = null!;
    private AudioSource? BgmAudioSourcs;
    private AudioClip? mLastBgmClip, nextBgmClip;
    private Routine? fade;
    private float bgmVolume, soundEffVolume;

    // Despite their names, these are true while muted.
    private bool isOpenBgm, isOpenSoundEff;

    public static UIAudioManager? Instance => GameRoot.Instance?.uiAudioManager;

    protected override void WhenCreated()
    {
        var settings = SystemSettings.instance;
        isOpenBgm = !settings.BgmSwitches;
        isOpenSoundEff = !settings.SoundEffectSwitches;
        bgmVolume = settings.BgmVolume;
        soundEffVolume = settings.SoundEffectVolume;
        mAudioListener = Object.GetOrAdd<AudioListener>();
        settings.ChangeBgmVolume.Add(updateBgmVolume);
        settings.ChangeBgmSwitches.Add(updateBmgOPenStatus);
        settings.ChangeSoundEffVolume.Add(updateSoundEffVolume);
        settings.ChangeSoundEffSwitches.Add(updateSoundOpenStatus);
        Button.AnyPressed.Add(PlayClick);
    }

    protected override void WhenDestroyed()
    {
        var settings = SystemSettings.instance;
        settings.ChangeBgmVolume.Remove(updateBgmVolume);
        settings.ChangeBgmSwitches.Remove(updateBmgOPenStatus);
        settings.ChangeSoundEffVolume.Remove(updateSoundEffVolume);
        settings.ChangeSoundEffSwitches.Remove(updateSoundOpenStatus);
        Button.AnyPressed.Remove(PlayClick);
    }

    protected override void WhenEnabled() => StopSound();

    /// <summary>With the listener off, as in a battle, no interface sound or music starts.</summary>
    public void SetUIAudioListenerEnabled(bool enabled) => mAudioListener.Enabled = enabled;

    // Sounds

    /// <summary>The default click, for every button without a sound component of its own.</summary>
    private void PlayClick(Button button)
    {
        if (button.Get<PlaySoundCom>() != null)
            return;
        var name = button.Sound == "" ? Click : button.Sound;
        if (!clicks.TryGetValue(name, out var clip) || !clip.IsAlive())
        {
            if (!Asset.ready || GetAudioClipRes(name) is not { } found)
                return;
            clicks[name] = clip = found;
        }
        PlaySound(clip, 1, false);
    }

    public void PlaySound(AudioClip? clip, float volume, bool isLoop)
    {
        if (soundEffVolume * volume <= AudibleVolume || !clip.IsAlive() || !mAudioListener.IsActiveAndEnabled)
            return;
        var source = FreeSource();
        source.Clip = clip;
        source.Pitch = 1;
        source.Loop = isLoop;
        source.Volume = soundEffVolume * volume;
        source.Play();
    }

    private AudioSource FreeSource()
    {
        foreach (var source in sound_effect_pool)
            if (!source.IsPlaying)
                return source;
        var added = new SceneObject("SoundEffAudioSourcs", Object).Add<AudioSource>();
        added.Mute = isOpenSoundEff;
        sound_effect_pool.Add(added);
        return added;
    }

    public void PlaySound(string audioClipName, float volume, bool isLoop) => PlaySound(GetAudioClipRes(audioClipName), volume, isLoop);

    public void PlaySound(int audioClipId, float volume, bool isLoop)
    {
        if (SoundName(audioClipId) is { } name)
            PlaySound(name, volume, isLoop);
    }

    /// <summary>For scripts: a list of sound id, volume and loop flag.</summary>
    public void PlaySound(ScriptTable _luatable) => PlaySound(_luatable.Get<int>(1), _luatable.Get<float>(2), _luatable.Get<bool>(3));

    public void StopSound()
    {
        foreach (var source in sound_effect_pool)
            source.Stop();
    }

    public AudioClip? GetAudioClipRes(string audioName) => Asset.Load<AudioClip>(ResSoundPath + audioName);
    public AudioClip? GetBgmAudioClipRes(string audioName) => Asset.Load<AudioClip>(ResBgmPath + audioName);

    private static string? SoundName(int id) => id < 1 ? null : PrefabSoundCfgMgr.instance.GetConfig(id)?.PrefabName;

    // Music

    public void PlayBgm(int id, float volume, bool isLoop)
    {
        if (SoundName(id) is { } name)
            PlayBgm(name, volume, isLoop);
    }

    public void PlayBgm(string name, float volume, bool isLoop) => PalyBgm(GetBgmAudioClipRes(name), volume, isLoop);

    /// <summary>Fades the music out and another track in. A track that is playing, or about to, is not restarted.</summary>
    public void PalyBgm(AudioClip? bgm, float volume, bool isLoop)
    {
        if (BgmAudioSourcs == null)
        {
            BgmAudioSourcs = new SceneObject("BgmAudioSourcs", Object).Add<AudioSource>();
            BgmAudioSourcs.Volume = bgmVolume;
            BgmAudioSourcs.Mute = isOpenBgm;
        }
        var isFading = fade is { IsDone: false };
        if (isFading ? bgm == nextBgmClip : bgm == mLastBgmClip && BgmAudioSourcs.IsPlaying)
            return;
        if (volume <= AudibleVolume || !bgm.IsAlive() || !mAudioListener.IsActiveAndEnabled)
            return;
        // One fade at a time: two would pull the volume up and down for ever.
        fade?.Stop();
        nextBgmClip = bgm;
        fade = StartRoutine(FadeTo(BgmAudioSourcs, bgm, volume, isLoop));
    }

    private IEnumerator FadeTo(AudioSource source, AudioClip bgm, float volume, bool isLoop)
    {
        if (bgm != mLastBgmClip || !source.IsPlaying)
        {
            while (source.IsPlaying && source.Volume > 0)
            {
                source.Volume -= FadeVolumePerSecond * Clock.FrameTime;
                yield return null;
            }
            source.Volume = 0;
            source.Clip = mLastBgmClip = bgm;
            source.Pitch = 1;
            source.Loop = isLoop;
            source.Play();
        }
        while (source.Volume < volume * bgmVolume)
        {
            source.Volume += FadeVolumePerSecond * Clock.FrameTime;
            yield return null;
        }
        source.Volume = volume * bgmVolume;
    }

    public void StopBgm()
    {
        fade?.Stop();
        BgmAudioSourcs?.Stop();
    }

    public void PauseBgm()
    {
        fade?.Stop();
        BgmAudioSourcs?.Pause();
    }

    // Settings

    public void updateBgmVolume(float _value)
    {
        bgmVolume = _value;
        if (BgmAudioSourcs != null && fade is not { IsDone: false })
            BgmAudioSourcs.Volume = _value;
    }

    public void updateSoundEffVolume(float _value)
    {
        soundEffVolume = _value;
        foreach (var source in sound_effect_pool)
            source.Volume = _value;
    }

    public void updateBmgOPenStatus(bool _isOpen)
    {
        isOpenBgm = !_isOpen;
        if (BgmAudioSourcs != null)
            BgmAudioSourcs.Mute = isOpenBgm;
    }

    public void updateSoundOpenStatus(bool _isOpen)
    {
        isOpenSoundEff = !_isOpen;
        foreach (var source in sound_effect_pool)
            source.Mute = isOpenSoundEff;
    }
}
