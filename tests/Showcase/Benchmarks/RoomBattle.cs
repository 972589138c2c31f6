using System.Diagnostics;

namespace Showcase.Benchmarks;

/// <summary>
/// A real Team Battle: the whole client with its HUD, played by keys among nine bots. Only the client's frames are measured, without
/// drawing. A first battle warms the JIT, and a first half minute the pools.
/// </summary>
public sealed class RoomBattle : IBenchmark
{
    private const double WarmUpSeconds = 30, MeasuredSeconds = 90;

    public IEnumerable<string> Run()
    {
        Host.Stop();
        GameWindow.IsDrawing = false;
        Input.Device = null; // or the window would take the pointer and the focus from the scripted hands
        using var game = new WholeGame { FrameSeconds = 1 / 60.0 };
        game.LogIn();

        // As in a player's build, whatever this one is.
        Log.TraceLevel = E_TraceLevel.Error;
        var lines = new List<string> { $"First battle: {TimeToCountDown(game)}" };
        Play(game, MeasuredSeconds);
        RakNetManager.instance.SendServerPackage(new InLogout());
        game.Until(() => WholeGame.IsInLobby);
        lines.Add($"Second battle: {TimeToCountDown(game)}");
        Play(game, WarmUpSeconds);

        var frames = new List<(double Ms, long Bytes)>(capacity: 10_000);
        var parts = new double[Enum.GetValues<FramePart>().Length];
        game.AfterFrame += () =>
        {
            frames.Add((Host.Timings.GameMilliseconds, game.LastFrameBytes));
            for (var part = 0; part < parts.Length; part++)
                parts[part] += Host.Timings.Milliseconds((FramePart)part);
        };
        Play(game, MeasuredSeconds);
        GameWindow.IsDrawing = true;

        var times = frames.Select(frame => frame.Ms).Order().ToArray();
        var median = times[times.Length / 2];
        var slow = times[times.Length * 99 / 100];
        var cleanPercent = frames.Count(frame => frame.Bytes == 0) * 100 / frames.Count;
        lines.Add($"{times.Average():0.000} ms a frame without drawing; median {median:0.000}, 99th percentile {slow:0.000}");
        lines.Add("  " + string.Join(", ", Enum.GetValues<FramePart>().Select(part => $"{part} {parts[(int)part] / frames.Count:0.000}")));
        lines.Add($"{frames.Average(frame => frame.Bytes):0} bytes allocated a frame; {cleanPercent} % of the frames allocate nothing");
        return lines;
    }

    /// <summary>A player waits for the longer of two: the frames that loading takes, and the work within them.</summary>
    private static string TimeToCountDown(WholeGame game)
    {
        var countDowns = game.Record(BaseMessage.OutRoundStartSignal, start => start.timeStamp);
        double waitedSeconds = 0;
        game.OpenRoom();
        while (countDowns.Count == 0)
        {
            var start = Stopwatch.GetTimestamp();
            game.Frame();
            waitedSeconds += Math.Max(Stopwatch.GetElapsedTime(start).TotalSeconds, game.FrameSeconds);
        }
        game.UntilRoundStarts();
        return $"{waitedSeconds:0.0} s from the match to the count-down";
    }

    private static void Play(WholeGame game, double seconds)
    {
        var end = Clock.PreciseRealTime + seconds;
        new Monkey(game).PlayUntil(() => Clock.PreciseRealTime >= end, seconds * 2);
    }
}
