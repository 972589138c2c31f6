using Vyr.App;
using Vyr.Battle.Flow;

namespace Vyr.Rendering;

/// <summary>
/// A battle's sound effects and music. Effects off screen are dropped, as are quick repeats; waiting requests for one clip are merged,
/// and one starts per frame.
/// </summary>
public sealed partial class BattleAudioManager : Component
{
    public const int MAX_PENDING = 30;
    public const int MaxTotalAudioCount = 30;

    /// <summary>Seconds. Sounds that repeat faster are heard as one rattle.</summary>
    public const double ShortestRepeat = 0.08;

    private readonly exAudioPool m_AudioSourcePool = new() { size = MaxTotalAudioCount };

    // A ring buffer with one slot always free; null once the battle is left.
    private SoundMessage[]? m_PendingSoundArray = new SoundMessage[MAX_PENDING];
    private int m_PendingHead, m_PendingTail;
    private readonly Dictionary<string, (double Time, float Volume)> lastStarts = [];
    private bool m_IsOpenSound;
    private float soundEffVolume;

    public static BattleAudioManager? Instance { get => field.OrNull(); private set; }

    public AudioController? LastAudioSource { get => field.OrNull(); private set; }

    protected override void WhenCreated()
    {
        Instance = this;
        m_AudioSourcePool.Init(Object);
        // Read at once: the scene may start its music before this component's first frame.
        var settings = SystemSettings.instance;
        m_IsOpenBgm = settings.BgmSwitches;
        m_IsOpenSound = settings.SoundEffectSwitches;
        setBgmVolume(settings.BgmVolume);
        setSoundEff(settings.SoundEffectVolume);
        settings.ChangeBgmVolume.Add(setBgmVolume);
        settings.ChangeBgmSwitches.Add(updateBgmSwitcher);
        settings.ChangeSoundEffVolume.Add(setSoundEff);
        settings.ChangeSoundEffSwitches.Add(updateSoundEffectSwitcher);
    }

    protected override void WhenDestroyed() => Destroy();

    protected override void EachFrame()
    {
        if (m_PendingSoundArray is not { } ring || m_PendingHead == m_PendingTail)
            return;
        var request = ring[m_PendingHead];
        m_PendingHead = Next(m_PendingHead);
        lastStarts[request.name] = (Clock.PreciseRealTime, request.volume);
        PlayClip(GetAudioClip(ImpactSounds.AnyTake(request.name)), request.volume);
    }

    /// <summary>The position only decides whether the sound is heard. A full queue drops the request.</summary>
    public void SoundPlay(string audioname, Vector3 pos, float volume = 1)
    {
        if (!m_IsOpenSound || m_PendingSoundArray is not { } ring || !BattleFXMgr.IsInView(pos))
            return;
        for (var i = m_PendingHead; i != m_PendingTail; i = Next(i))
        {
            if (ring[i].name != audioname)
                continue;
            ring[i].volume = Math.Max(ring[i].volume, volume);
            return;
        }
        if (IsQuickRepeat(audioname, volume) || Next(m_PendingTail) == m_PendingHead)
            return;
        ring[m_PendingTail] = new() { name = audioname, volume = volume };
        m_PendingTail = Next(m_PendingTail);
    }

    /// <summary>The pooled sources carry the player's effect volume; <paramref name="volume"/> is a factor on it.</summary>
    public void PlayClip(AudioClip? audioClip, float volume)
    {
        if (!audioClip.IsAlive() || volume * soundEffVolume == 0 || m_AudioSourcePool.Request() is not { } controller)
            return;
        controller.Name = audioClip.Name;
        controller.StartPlay(audioClip, volume, ImpactSounds.AnyPitch(audioClip.Name));
        LastAudioSource = controller;
    }

    public AudioClip? GetAudioClip(string aduioname) => BattleDataMgr.instance?.cache?.GetSoundEffect(aduioname);

    public void SoundEffectStop() => LastAudioSource?.StopPlay();

    public void SoundPause() => LastAudioSource?.Pause();

    public void resetPool() => m_AudioSourcePool.Reset();

    public void SoundAllPause()
    {
        foreach (var source in Scene.All<AudioSource>())
            source.Pause();
    }

    public void SoundStop(string audioname)
    {
        // A clip's name may be a path, which Find would take apart.
        if (Object.Children.FirstOrDefault(child => child.Name == audioname) is { } player)
            EngineExtends.Destroy(player);
    }

    public void setSoundEff(float _value) => m_AudioSourcePool.SetVolume(soundEffVolume = _value);

    public void updateSoundEffectSwitcher(bool enable)
    {
        m_IsOpenSound = enable;
        if (enable)
            SoundEffectStop();
        else
            resetPool();
    }

    /// <summary>The battle is left: no more sounds start, and the settings are no longer followed.</summary>
    public void Destroy()
    {
        m_PendingSoundArray = null;
        FadeOutMusic();
        var settings = SystemSettings.instance;
        settings.ChangeBgmVolume.Remove(setBgmVolume);
        settings.ChangeBgmSwitches.Remove(updateBgmSwitcher);
        settings.ChangeSoundEffVolume.Remove(setSoundEff);
        settings.ChangeSoundEffSwitches.Remove(updateSoundEffectSwitcher);
    }

    /// <summary>The local player's own hit, being louder, is heard right after another's.</summary>
    private bool IsQuickRepeat(string name, float volume) =>
        lastStarts.TryGetValue(name, out var last) && Clock.PreciseRealTime - last.Time < ShortestRepeat && volume <= last.Volume;

    private static int Next(int slot) => (slot + 1) % MAX_PENDING;

    private struct SoundMessage
    {
        public string name;
        public float volume;
    }
}
