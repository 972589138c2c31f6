using Vyr.Battle.Flow;

namespace Vyr.Rendering;

/// <summary>
/// Two looping layers: the map's music, and battle music that fades in over it. Volumes here are factors on the player's setting.
/// </summary>
public sealed partial class BattleAudioManager
{
    // Places in the map row's list of sound ids.
    private const int MapMusicIndex = 0, BattleMusicIndex = 1;

    private bool m_IsOpenBgm;
    private float bgmvolume;
    private float mapMusicLevel, battleMusicLevel;

    public AudioSource? BGMAudioSource { get => field.OrNull(); private set; }
    public AudioSource? BattleBGMAudioSource { get => field.OrNull(); private set; }

    /// <summary>The map is always that of the present room.</summary>
    public void BGMPlayByMapId(int mapId, float volume)
    {
        if (MusicPath(MapMusicIndex) is { } path)
            BGMPlay(path, volume);
    }

    /// <inheritdoc cref="BGMPlayByMapId"/>
    public void BattleBGMPlayByMapId(int mapId, float volume)
    {
        if (MusicPath(BattleMusicIndex) is { } path)
            BattleBGMPlay(path, volume);
    }

    public void BGMPlay(string? bgmname, float volume)
    {
        BGMStop();
        if (bgmname != null)
            PlayLoopBGMAudioClip(GetAudioClip(bgmname), volume);
    }

    public void BattleBGMPlay(string? bgmname, float volume)
    {
        if (bgmname == null || GetAudioClip(bgmname) is not { } clip)
            return;
        BattleBGMAudioSource = AddMusicSource("BattleBgmLoopClip", clip);
        BattleBGMSetVolume(volume);
        if (m_IsOpenBgm)
            BattleBGMReplay();
    }

    public void PlayLoopBGMAudioClip(AudioClip? audioClip, float volume, string? name = null) =>
        PlayBGMAudioClip(audioClip, volume, name ?? "LoopSound");

    /// <summary>Loops too, despite its name.</summary>
    public void PlayOnceBGMAudioClip(AudioClip? audioClip, float volume, string? name = null) =>
        PlayBGMAudioClip(audioClip, volume, name ?? "BGMSound");

    public void PlayBGMAudioClip(AudioClip? audioClip, float volume, string name)
    {
        if (!audioClip.IsAlive())
            return;
        BGMAudioSource = AddMusicSource(name, audioClip);
        BGMSetVolume(volume);
        if (m_IsOpenBgm)
            BGMReplay();
    }

    public void BGMStop()
    {
        SceneObject.Destroy(BGMAudioSource?.Object);
        BGMAudioSource = null;
    }

    public void BattleBGMStop()
    {
        SceneObject.Destroy(BattleBGMAudioSource?.Object);
        BattleBGMAudioSource = null;
    }

    private void FadeOutMusic()
    {
        BGMAudioSource?.FadeOut(UIAudioManager.LastFadeSeconds);
        BattleBGMAudioSource?.FadeOut(UIAudioManager.LastFadeSeconds);
    }

    public void BGMPause() => BGMAudioSource?.Pause();
    public void BattleBGMPause() => BattleBGMAudioSource?.Pause();
    public void BGMReplay() => BGMAudioSource?.Play();
    public void BattleBGMReplay() => BattleBGMAudioSource?.Play();

    public void BGMSetVolume(float volume)
    {
        mapMusicLevel = volume;
        BGMAudioSource?.Volume = volume * bgmvolume;
    }

    public void BattleBGMSetVolume(float volume)
    {
        battleMusicLevel = volume;
        BattleBGMAudioSource?.Volume = volume * bgmvolume;
    }

    public void setBgmVolume(float _value)
    {
        bgmvolume = _value;
        BGMSetVolume(mapMusicLevel);
        BattleBGMSetVolume(battleMusicLevel);
    }

    public void updateBgmSwitcher(bool enable)
    {
        m_IsOpenBgm = enable;
        if (enable)
        {
            BGMReplay();
            BattleBGMReplay();
        }
        else
        {
            BGMPause();
            BattleBGMPause();
        }
    }

    private AudioSource AddMusicSource(string name, AudioClip clip)
    {
        var source = new SceneObject(name, Object).Add<AudioSource>();
        source.Clip = clip;
        source.Loop = true;
        return source;
    }

    private static string? MusicPath(int index)
    {
        var ids = BattleDataMgr.battleRoomData?.MapConfigData?.Bgm.Split(',') ?? [];
        if (index >= ids.Length || !int.TryParse(ids[index], out var soundId))
            return null;
        return PrefabHelper.GetPrefabNameByPrefabSoundId(soundId) is { Length: > 0 } name ? "Audios/BGM/" + name : null;
    }
}
