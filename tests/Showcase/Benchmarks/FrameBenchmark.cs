using System.Diagnostics;

namespace Showcase.Benchmarks;

/// <summary>What one frame of a scene costs: game time and its parts, garbage, and pictures per second.</summary>
public abstract class FrameBenchmark<TScene> : IBenchmark where TScene : IShowcaseScene, new()
{
    private const int WarmUp = 240, Measured = 600, Drawn = 60, Metered = 40;

    public IEnumerable<string> Run()
    {
        GameSettings.ChooseSuitable();
        new TScene().Open();
        for (var i = 0; i < WarmUp; i++)
        {
            GameWindow.IsDrawing = i % 60 == 0;
            Host.Frame(1 / 60.0);
        }
        GC.Collect();

        var parts = new double[Enum.GetValues<FramePart>().Length];
        var game = 0.0;
        var before = GC.GetTotalAllocatedBytes(precise: true);
        for (var i = 0; i < Measured; i++)
        {
            Host.Frame(1 / 60.0);
            game += Host.Timings.GameMilliseconds;
            for (var part = 0; part < parts.Length; part++)
                parts[part] += Host.Timings.Milliseconds((FramePart)part);
        }
        var allocated = GC.GetTotalAllocatedBytes(precise: true) - before;

        GameWindow.IsDrawing = true;
        Host.Frame(1 / 60.0);
        var drawing = GC.GetTotalAllocatedBytes(precise: true);
        var work = Environment.CpuUsage.TotalTime;
        var watch = Stopwatch.StartNew();
        for (var i = 0; i < Drawn; i++)
            Host.Frame(1 / 60.0);
        var seconds = watch.Elapsed.TotalSeconds;
        work = Environment.CpuUsage.TotalTime - work;
        drawing = GC.GetTotalAllocatedBytes(precise: true) - drawing;

        yield return $"{game / Measured:0.000} ms a frame without drawing, "
            + $"{allocated / Measured} bytes allocated a frame ({drawing / Drawn} with drawing)";
        yield return "  " + string.Join(", ", Enum.GetValues<FramePart>().Select(part => $"{part} {parts[(int)part] / Measured:0.000}"));
        // Load from other programs raises the wall time, not the CPU time.
        yield return $"  {Drawn / seconds:0} frames a second drawn at {Screen.Width}x{Screen.Height}; "
            + $"all cores together worked {work.TotalMilliseconds / Drawn:0.0} ms on each";
        foreach (var line in MeasureDrawing())
            yield return "    " + line;
    }

    /// <summary>The best frame counts for each part: the others were disturbed.</summary>
    private static IEnumerable<string> MeasureDrawing()
    {
        var parts = Enum.GetValues<DrawPart>();
        var best = new DrawCost[parts.Length];
        for (var i = 0; i < Metered; i++)
        {
            DrawProfiler.IsOn = true;
            Host.Frame(1 / 60.0);
            foreach (var part in parts)
            {
                var cost = DrawProfiler.Of(part);
                if (i == 0 || cost.CpuMilliseconds < best[(int)part].CpuMilliseconds)
                    best[(int)part] = cost;
            }
        }
        DrawProfiler.IsOn = false;
        foreach (var part in parts)
        {
            var cost = best[(int)part];
            if (cost.CpuMilliseconds > 0.1)
                yield return $"{part,-10}{cost.Milliseconds,7:0.0} ms, "
                    + $"work{cost.CpuMilliseconds,7:0.0} ms{cost.Calls,6} calls{cost.Triangles,9} triangles{cost.Fragments,10} pixels";
        }
        yield return $"together  {best.Sum(cost => cost.Milliseconds),7:0.0} ms, work{best.Sum(cost => cost.CpuMilliseconds),7:0.0} ms";
    }
}

public sealed class Widgets : FrameBenchmark<Scenes.WidgetsPage>;

public sealed class Lobby : FrameBenchmark<Scenes.LobbyFirstPage>;

public sealed class Battle : FrameBenchmark<Scenes.Skirmish>;

public sealed class TenFighters : FrameBenchmark<Scenes.Squad>;

public sealed class Particles : FrameBenchmark<Scenes.Fireworks>;
