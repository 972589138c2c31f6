using System.Collections;
using Vyr.Lobby;
using Vyr.Rendering;

namespace Vyr.Battle.Flow;

/// <summary>A second layer of music plays along silently, and fades in while the local fighter shoots or is hit.</summary>
public sealed class BattleMusic : Component
{
    private const float CalmAfterSeconds = 12, FadeStepVolume = 0.1f;
    private const int FadeSteps = 6;

    private static readonly WaitSeconds FadeStep = new(0.1f);

    private static BattleMusic? playing;

    /// <summary>The result has a music of its own: the calm layer.</summary>
    private static bool IsOver => BattleDataMgr.instance is { IsBattleEnd: true };

    private readonly Subscriptions listeners = new();
    private bool isFightMusic;
    private double lastFightTime;
    private Routine? fadeIn;
    private Routine? fadeOut;

    /// <summary>Starts both layers of a level's music.</summary>
    public static void Play(int levelId)
    {
        Stop();
        BattleAudioManager.Instance?.BGMPlayByMapId(levelId, 1);
        BattleAudioManager.Instance?.BattleBGMPlayByMapId(levelId, 0);
        playing = new SceneObject(nameof(BattleMusic)).Add<BattleMusic>();
    }

    /// <summary>Ends the fading; the music itself ends with the audio manager.</summary>
    public static void Stop() => SceneObject.DestroyNow(playing.OrNull()?.Object);

    protected override void WhenCreated() => listeners.Add(Model.instance().PlayBattleStateBgm, onPlayBattleStateBgm);

    protected override void WhenDestroyed() => listeners.Clear();

    /// <summary>Raised by every shot and hit, so during a fight it only records the time.</summary>
    private void onPlayBattleStateBgm()
    {
        lastFightTime = Clock.PreciseGameTime;
        if (isFightMusic || IsOver)
            return;
        isFightMusic = true;
        fadeIn?.Stop();
        fadeOut?.Stop();
        fadeIn = StartRoutine(startBattleStateBgm());
        fadeOut = StartRoutine(stopBattleStateBgm());
    }

    private static IEnumerator startBattleStateBgm() => Fade("Audios/SoundEffect/sound_battle_enter", from: 0, to: 1);

    private IEnumerator stopBattleStateBgm()
    {
        while (Clock.PreciseGameTime - lastFightTime < CalmAfterSeconds && !IsOver)
            yield return null;

        // A shot during the fade stops it, and fades in again.
        isFightMusic = false;
        yield return Fade("Audios/SoundEffect/sound_battle_exit", from: 1, to: 0);
    }

    private static IEnumerator Fade(string stinger, float from, float to)
    {
        BattleAudioManager.Instance?.SoundPlay(stinger, BattleDataMgr.GetBattleHero()?.agent.OrNull()?.Position ?? default, 1);
        for (var step = 0; step < FadeSteps; step++)
        {
            BattleAudioManager.Instance?.BattleBGMSetVolume(float.Lerp(from, to, step * FadeStepVolume));
            yield return FadeStep;
        }
        BattleAudioManager.Instance?.BattleBGMSetVolume(to);
    }
}
