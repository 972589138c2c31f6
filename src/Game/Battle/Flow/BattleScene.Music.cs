using System.Collections;

namespace Vyr.Battle;

/// <summary>A second layer of music plays along silently, and fades in while the local fighter shoots or is hit.</summary>
public partial class BattleScene
{
    private const float CalmAfterSeconds = 12, FadeStepVolume = 0.1f;
    private const int FadeSteps = 6;

    private static readonly WaitSeconds FadeStep = new(0.1f);

    private bool isFightMusic;
    private double lastFightTime;
    private Routine? fadeIn;
    private Routine? fadeOut;

    private void StartMusic()
    {
        BattleAudioManager.Instance?.BGMPlayByMapId(LevelId, 1);
        BattleAudioManager.Instance?.BattleBGMPlayByMapId(LevelId, 0);
        Model.instance().PlayBattleStateBgm.Add(onPlayBattleStateBgm);
    }

    /// <summary>Comes with every shot, so in a running fight it only notes the time.</summary>
    private void onPlayBattleStateBgm()
    {
        lastFightTime = Clock.PreciseGameTime;
        if (isFightMusic) return;
        isFightMusic = true;
        Restart(ref fadeIn, startBattleStateBgm());
        Restart(ref fadeOut, stopBattleStateBgm());
    }

    private static IEnumerator startBattleStateBgm() => Fade("Audios/SoundEffect/sound_battle_enter", from: 0, to: 1);

    private IEnumerator stopBattleStateBgm()
    {
        while (Clock.PreciseGameTime - lastFightTime < CalmAfterSeconds) yield return null;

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
