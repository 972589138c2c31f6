using System.Diagnostics;

namespace Showcase.Benchmarks;

/// <summary>What one frame of a scene costs: game time and its parts, garbage, and pictures per second.</summary>
public abstract class FrameBenchmark<TScene> : IBenchmark where TScene : IShowcaseScene, new()
{
    private const int WarmUp = 240, Measured = 600, Drawn = 60;

    public IEnumerable<string> Run()
    {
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
        var watch = Stopwatch.StartNew();
        for (var i = 0; i < Drawn; i++)
            Host.Frame(1 / 60.0);
        var seconds = watch.Elapsed.TotalSeconds;
        drawing = GC.GetTotalAllocatedBytes(precise: true) - drawing;

        yield return $"{game / Measured:0.000} ms a frame without drawing, {allocated / Measured} bytes allocated a frame ({drawing / Drawn} with drawing)";
        yield return "  " + string.Join(", ", Enum.GetValues<FramePart>().Select(part => $"{part} {parts[(int)part] / Measured:0.000}"));
        yield return $"  {Drawn / seconds:0} frames a second drawn at {Screen.Width}x{Screen.Height}";
    }
}

public sealed class Widgets : FrameBenchmark<Scenes.WidgetsPage>;

public sealed class TenFighters : FrameBenchmark<Scenes.Squad>;

public sealed class Particles : FrameBenchmark<Scenes.Fireworks>;
