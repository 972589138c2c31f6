using System.Diagnostics;

namespace Vyr.Desktop;

/// <summary>
/// What the drawn frames of a playthrough cost, and each one that a player would notice. CPU time is the figure to compare on a machine that
/// has other work.
/// </summary>
internal sealed class FrameMeter
{
    private const double NoticeableMs = 50;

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
        var ms = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        var work = Environment.CpuUsage.TotalTime - cpuAtStart;
        frameMs.Add(ms);
        cpuTime += work;
        if (ms < NoticeableMs)
            return;
        var parts = from part in Enum.GetValues<FramePart>()
                    let partMs = Host.Timings.Milliseconds(part)
                    where partMs >= 5
                    select FormattableString.Invariant($"{part} {partMs:0}");
        EngineLog.Info(FormattableString.Invariant(
            $"Frame {Clock.FrameNumber} took {ms:0} ms, all cores together {work.TotalMilliseconds:0} ms: {string.Join(", ", parts)}"));
    }

    public override string ToString() => FormattableString.Invariant(
        $"{frameMs.Count} frames drawn at {1000 / frameMs.Average():0} a second, the longest in {frameMs.Max():0} ms; ")
        + FormattableString.Invariant($"all cores together worked {cpuTime.TotalMilliseconds / frameMs.Count:0.0} ms on each");
}
