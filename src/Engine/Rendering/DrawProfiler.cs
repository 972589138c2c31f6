using System.Diagnostics;

namespace Engine;

/// <summary>The render passes that the profiler measures.</summary>
public enum DrawPart { Shadow, Opaque, Sky, Transparent, PostProcessing, Interface, Present }

/// <summary>The cost of one render pass.</summary>
public struct DrawCost
{
    public double Milliseconds;

    /// <summary>CPU time of all the process's threads, which other programs' load does not inflate.</summary>
    public double CpuMilliseconds;
    public int Calls;
    public long Triangles, Fragments;
}

/// <summary>Measures each render pass. It stalls until the GPU has finished each one, so enable it only for measuring.</summary>
public static class DrawProfiler
{
    private static readonly DrawCost[] Costs = new DrawCost[Enum.GetValues<DrawPart>().Length];
    private static bool isOn;
    private static long startTimestamp;
    private static TimeSpan cpuTimeAtStart;
    private static int query, calls;
    private static long triangles;

    /// <summary>Setting it resets the counters.</summary>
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

    /// <summary>Excludes the game's update from the first pass's time.</summary>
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

    /// <summary>Charges everything drawn since the last call to this pass.</summary>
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
