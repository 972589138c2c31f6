using System.Diagnostics;

namespace Engine;

/// <summary>The stretches of a frame's drawing whose cost is told apart.</summary>
public enum DrawPart { Shadow, Opaque, Sky, Transparent, PostProcessing, Interface, Present }

/// <summary>What one part of drawing took.</summary>
public struct DrawCost
{
    public double Milliseconds;

    /// <summary>Milliseconds of all cores together, which other programs do not stretch.</summary>
    public double CpuMilliseconds;
    public int Calls;
    public long Triangles, Fragments;
}

/// <summary>
/// Tells what drawing costs part by part. It waits until each part is really drawn, which slows the frame down: switch it on to measure
/// only.
/// </summary>
public static class DrawProfiler
{
    private static readonly DrawCost[] Costs = new DrawCost[Enum.GetValues<DrawPart>().Length];
    private static bool isOn;
    private static long startTimestamp;
    private static TimeSpan cpuTimeAtStart;
    private static int query, calls;
    private static long triangles;

    /// <summary>Switching it on begins anew.</summary>
    public static bool IsOn
    {
        get => isOn;
        set
        {
            isOn = value && Gpu.IsPresent;
            Array.Clear(Costs);
            if (isOn)
                Begin();
            else
                End();
        }
    }

    public static DrawCost Of(DrawPart part) => Costs[(int)part];

    /// <summary>Game time is not drawing.</summary>
    internal static void BeginFrame()
    {
        if (isOn)
        {
            startTimestamp = Stopwatch.GetTimestamp();
            cpuTimeAtStart = Environment.CpuUsage.TotalTime;
        }
    }

    internal static void Count(int indices, int instances)
    {
        if (!isOn)
            return;
        calls++;
        triangles += (long)indices * instances / 3;
    }

    /// <summary>What was drawn since the last call belongs to this part.</summary>
    internal static void Mark(DrawPart part)
    {
        if (!isOn)
            return;
        ref var cost = ref Costs[(int)part];
        cost.Fragments += End();
        Gpu.Finish();
        cost.Milliseconds += Stopwatch.GetElapsedTime(startTimestamp).TotalMilliseconds;
        cost.CpuMilliseconds += (Environment.CpuUsage.TotalTime - cpuTimeAtStart).TotalMilliseconds;
        cost.Calls += calls;
        cost.Triangles += triangles;
        Begin();
    }

    private static void Begin()
    {
        calls = 0;
        triangles = 0;
        query = Gpu.BeginCounting();
        BeginFrame();
    }

    private static long End()
    {
        var fragments = query == 0 ? 0 : Gpu.EndCounting(query);
        query = 0;
        return fragments;
    }
}
