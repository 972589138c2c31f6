namespace Packer.Sounds;

/// <summary>
/// Synthesises all sound effects and music. A WAV file of the same path in the content folder takes a sound's place.
/// </summary>
public sealed class SoundKit : IKit
{
    public IEnumerable<string> Uses => ["../../Engine/Audio"];

    public IEnumerable<Recipe> Recipes =>
    [
        // The longest first: the packer works on many at a time.
        .. Music(
            ("bgm_lobby", CalmMusic.Lobby), ("bgm_login", CalmMusic.Login), ("bgm_training", CalmMusic.Training),
            ("bgm_battle", BattleMusic.Battle), ("bgm_danger", BattleMusic.Danger),
            ("bgm_beach", BattleMusic.Beach), ("bgm_beach_danger", BattleMusic.BeachDanger),
            ("bgm_hill", BattleMusic.Hill), ("bgm_hill_danger", BattleMusic.HillDanger),
            ("bgm_boss", BattleMusic.Boss), ("bgm_boss_danger", BattleMusic.BossDanger)),
        .. In("Audios/SoundEffect/SceneEntities", [.. Shots.All, .. Reloads.All, .. Hits.All, .. Skills.All, .. MapSounds.All]),
        .. In("Audios/SoundEffect/Player", People.All),
        .. In("Audios/SoundEffect", People.Weapons),
        .. In("Audios/SoundEffect/Narrator", Signals.All),
        .. In("Audios/UI", Clicks.All),
    ];

    private static IEnumerable<Recipe> In(string folder, Effect[] effects) =>
        effects.Select(effect => new Recipe($"{folder}/{effect.Name}", "sound", effect.ToFile));

    private static IEnumerable<Recipe> Music(params (string Name, Func<byte[]> Make)[] pieces) =>
        pieces.Select(piece => new Recipe($"Audios/BGM/{piece.Name}", "sound", () =>
        {
            SeededRandom.Start(piece.Name);
            return piece.Make();
        }));
}
