using System.Diagnostics;

namespace Vyr.Desktop;

/// <summary>What the drawn frames of a playthrough cost. CPU time is the figure to compare on a machine that has other work.</summary>
internal sealed class FrameMeter
{
    private readonly List<double> frameMs = [];
    private TimeSpan cpuTime, cpuAtStart;
    private long start;

    public bool HasFrames => frameMs.Count > 0;

    public void BeginFrame()
    {
        start = Stopwatch.GetTimestamp();
        cpuAtStart = Environment.CpuUsage.TotalTime;
    }

    public void EndFrame()
    {
        frameMs.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        cpuTime += Environment.CpuUsage.TotalTime - cpuAtStart;
    }

    public override string ToString() => FormattableString.Invariant(
        $"{frameMs.Count} frames drawn at {1000 / frameMs.Average():0} a second, the longest in {frameMs.Max():0} ms; ")
        + FormattableString.Invariant($"all cores together worked {cpuTime.TotalMilliseconds / frameMs.Count:0.0} ms on each");
}
