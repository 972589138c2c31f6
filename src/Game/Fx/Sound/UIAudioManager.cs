using System.Collections;
using Vyr.App;
using Vyr.Content;
using Vyr.Tables;

namespace Vyr.Rendering;

/// <summary>
/// The sounds of the interface everywhere, and the music outside of battles. It lives as long as the program and carries its audio
/// listener.
/// </summary>
public sealed class UIAudioManager : Component
{
    internal const string Click = "ui_click";

    private const string ResSoundPath = "Audios/UI/", ResBgmPath = "Audios/BGM/";
    private const float AudibleVolume = 0.01f;
    private const float FadeVolumePerSecond = 1;

    /// <summary>How music ends, in the lobby and in a battle.</summary>
    internal const float LastFadeSeconds = 0.8f;

    private readonly List<AudioSource> sound_effect_pool = [];
    private readonly Dictionary<string, AudioClip> clips = [];
    private AudioSource? BgmAudioSourcs;
    private AudioClip? mLastBgmClip, nextBgmClip;
    private Routine? fade;
    private float bgmVolume, soundEffVolume;
    private bool playsMusic = true;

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
        Object.GetOrAdd<AudioListener>();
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

    /// <summary>
    /// Off in a battle, which has music of its own. The listener itself stays: buttons sound there too, and the last music fades.
    /// </summary>
    public void SetUIAudioListenerEnabled(bool enabled) => playsMusic = enabled;

    // Sounds

    /// <summary>The default click, for every button without a sound component of its own.</summary>
    private void PlayClick(Button button)
    {
        if (button.Get<PlaySoundCom>() != null)
            return;
        PlaySound(button.Sound == "" ? Click : button.Sound);
    }

    public void PlaySound(AudioClip? clip, float volume, bool isLoop)
    {
        if (soundEffVolume * volume <= AudibleVolume || !clip.IsAlive())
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

    /// <summary>Silent until the content is installed.</summary>
    public void PlaySound(string audioClipName, float volume = 1, bool isLoop = false)
    {
        if (!clips.TryGetValue(audioClipName, out var clip) || !clip.IsAlive())
        {
            if (!Asset.ready || GetAudioClipRes(audioClipName) is not { } found)
                return;
            clips[audioClipName] = clip = found;
        }
        PlaySound(clip, volume, isLoop);
    }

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

    internal void StopSound(string audioClipName)
    {
        foreach (var source in sound_effect_pool)
            if (source.Clip == clips.GetValueOrDefault(audioClipName))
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
        if (volume <= AudibleVolume || !bgm.IsAlive() || !playsMusic)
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
        BgmAudioSourcs?.FadeOut(LastFadeSeconds);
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
