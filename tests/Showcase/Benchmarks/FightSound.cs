namespace Showcase.Benchmarks;

/// <summary>Measures the mixer's output of a whole Team Battle, up to the lobby, and saves it in the temporary folder.</summary>
public sealed class FightSound : IBenchmark
{
    private const double LongestBattleSeconds = 600, LobbySeconds = 30;

    public IEnumerable<string> Run()
    {
        Host.Stop();
        GameWindow.IsDrawing = false;
        Input.Device = null; // or the window would take the pointer and the focus from the scripted hands
        using var game = WholeGame.InBattle();
        var check = new SoundCheck(game);
        var ends = game.Record(BaseMessage.OutBattleEndSignal, _ => true);
        new Monkey(game).PlayUntil(() => ends.Count > 0, LongestBattleSeconds);
        var end = check.Mix.Frames.Length;
        game.Run(3);
        var afterTheEnd = string.Join(", ", check.StillPlaying);
        game.Play("until Back\n try click RankChange/Next\n wait 0.5\n end");
        var atTheResult = string.Join(", ", check.StillPlaying);
        game.Play("click Back");
        game.Until(() => WholeGame.IsInLobby);
        var inTheLobby = string.Join(", ", check.StillPlaying);
        var back = check.Mix.Frames.Length;
        game.Run(LobbySeconds);
        GameWindow.IsDrawing = true;

        var file = Path.Combine(Path.GetTempPath(), "vyr-fight.wav");
        File.WriteAllBytes(file, check.Mix.ToWave());
        return
        [
            $"{check.Mix.Frames.Length / SoundRecorder.Rate} s in {file}; peak {20 * MathF.Log10(check.Peak):0.0} dBFS",
            Describe("Own shots over all other effects", check.ShotsOverEffects),
            Describe("Own shots over the music", check.ShotsOverMusic),
            Describe("Hits taken over all other effects", check.HitsOverEffects),
            Describe("Hits taken over the music", check.HitsOverMusic),
            $"Loudness: fight {check.LoudnessBetween(0, end):0.0} dB, lobby {check.LoudnessBetween(back, check.Mix.Frames.Length):0.0} dB",
            .. check.MostFrequent.Take(12).Select(clip => $"{clip.Clip}: {clip.Count} starts, {clip.MostInASecond} within a second"),
            $"Playing 3 s after the end: [{afterTheEnd}]; at the result: [{atTheResult}]; in the lobby: [{inTheLobby}]",
        ];
    }

    private static string Describe(string what, float[] margins) => margins.Length == 0
        ? $"{what}: none"
        : $"{what}: median {margins[margins.Length / 2]:0.0} dB, 10th percentile {margins[margins.Length / 10]:0.0} dB ({margins.Length})";
}
