using System.Diagnostics;

namespace Engine;

/// <summary>The stretches of a frame's drawing whose cost is told apart.</summary>
public enum DrawPart { Shadow, Opaque, Sky, Transparent, PostProcessing, Interface, Present }

/// <summary>What one part of drawing took.</summary>
public struct DrawCost
{
    public double Milliseconds;

    /// <summary>Milliseconds of all cores together, which other programs do not stretch.</summary>
    public double Work;
    public int Calls;
    public long Triangles, Points;
}

/// <summary>
/// Tells what drawing costs part by part. It waits until each part is really drawn, which slows the frame down: switch it on to measure only.
/// </summary>
public static class DrawProfiler
{
    private static readonly DrawCost[] Costs = new DrawCost[Enum.GetValues<DrawPart>().Length];
    private static bool _isOn;
    private static long _since;
    private static TimeSpan _workSince;
    private static int _query, _calls;
    private static long _triangles;

    /// <summary>Switching it on begins anew.</summary>
    public static bool IsOn
    {
        get => _isOn;
        set
        {
            _isOn = value && Gpu.IsPresent;
            Array.Clear(Costs);
            if (_isOn)
                Begin();
            else
                End();
        }
    }

    public static DrawCost Of(DrawPart part) => Costs[(int)part];

    /// <summary>Game time is not drawing.</summary>
    internal static void BeginFrame()
    {
        if (_isOn)
            (_since, _workSince) = (Stopwatch.GetTimestamp(), Environment.CpuUsage.TotalTime);
    }

    internal static void Count(int indices, int copies)
    {
        if (!_isOn)
            return;
        _calls++;
        _triangles += (long)indices * copies / 3;
    }

    /// <summary>What was drawn since the last call belongs to this part.</summary>
    internal static void Mark(DrawPart part)
    {
        if (!_isOn)
            return;
        ref var cost = ref Costs[(int)part];
        cost.Points += End();
        Gpu.Finish();
        cost.Milliseconds += Stopwatch.GetElapsedTime(_since).TotalMilliseconds;
        cost.Work += (Environment.CpuUsage.TotalTime - _workSince).TotalMilliseconds;
        cost.Calls += _calls;
        cost.Triangles += _triangles;
        Begin();
    }

    private static void Begin()
    {
        (_calls, _triangles) = (0, 0);
        _query = Gpu.BeginCounting();
        BeginFrame();
    }

    private static long End()
    {
        var points = _query == 0 ? 0 : Gpu.EndCounting(_query);
        _query = 0;
        return points;
    }
}
