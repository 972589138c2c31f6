using System.Diagnostics;

namespace Showcase.Benchmarks;

/// <summary>What one frame of a scene costs: game time and its parts, garbage, and pictures per second.</summary>
public abstract class FrameBenchmark<TScene> : IBenchmark where TScene : IShowcaseScene, new()
{
    private const int WarmUp = 240, Measured = 240;

    public IEnumerable<string> Run()
    {
        new TScene().Open();
        for (var i = 0; i < WarmUp; i++)
            Host.Frame(1 / 60.0);
        GC.Collect();

        var parts = new double[Enum.GetValues<FramePart>().Length];
        var game = 0.0;
        var before = GC.GetTotalAllocatedBytes(precise: true);
        var watch = Stopwatch.StartNew();
        for (var i = 0; i < Measured; i++)
        {
            Host.Frame(1 / 60.0);
            game += Host.Timings.GameMilliseconds;
            for (var part = 0; part < parts.Length; part++)
                parts[part] += Host.Timings.Milliseconds((FramePart)part);
        }
        var seconds = watch.Elapsed.TotalSeconds;
        var allocated = GC.GetTotalAllocatedBytes(precise: true) - before;

        yield return $"{game / Measured:0.000} ms a frame without drawing, {allocated / Measured} bytes allocated a frame";
        yield return "  " + string.Join(", ", Enum.GetValues<FramePart>().Select(part => $"{part} {parts[(int)part] / Measured:0.000}"));
        yield return $"  {Measured / seconds:0} frames a second drawn at {Screen.Width}x{Screen.Height}";
    }
}

public sealed class Widgets : FrameBenchmark<Scenes.WidgetsPage>;

public sealed class TenFighters : FrameBenchmark<Scenes.Squad>;
