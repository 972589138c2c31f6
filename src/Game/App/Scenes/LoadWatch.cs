using System.Diagnostics;

namespace Vyr.App;

/// <summary>Times the steps of a load for the log. It reads the wall clock, because the engine's stands still within a frame.</summary>
internal sealed class LoadWatch
{
    private long lapStart = Stopwatch.GetTimestamp();

    /// <summary>Seconds since the last lap.</summary>
    public float Lap()
    {
        var seconds = (float)Stopwatch.GetElapsedTime(lapStart).TotalSeconds;
        lapStart = Stopwatch.GetTimestamp();
        return seconds;
    }
}
