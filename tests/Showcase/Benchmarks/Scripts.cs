using System.Diagnostics;

namespace Showcase.Benchmarks;

/// <summary>The call rate across the Lua boundary, in both directions.</summary>
public sealed class Scripts : IBenchmark
{
    private const int Calls = 2_000_000;

    public IEnumerable<string> Run()
    {
        using var state = new ScriptState();
        state.Register("", typeof(Counter));
        state.Run("""
            function CallProgram(counter, calls) for i = 1, calls do counter:Add(1) end end
            function BeCalled(a, b) return a end
            """, "benchmark.lua");
        var counter = new Counter();
        var callProgram = state.FindFunction("CallProgram")!;
        var beCalled = state.FindFunction("BeCalled")!;

        // The best of three rounds, because the first one includes JIT compilation.
        double into = 0, back = 0;
        for (var round = 0; round < 3; round++)
        {
            into = Math.Max(into, CallsPerSecond(() => callProgram.Call(counter, Calls)));
            back = Math.Max(back, CallsPerSecond(() =>
            {
                for (var i = 0; i < Calls; i++)
                    beCalled.Call(counter, i);
            }));
        }
        yield return $"{into / 1e6:0.0} million calls a second from a script into C#, {back / 1e6:0.0} million back";
    }

    private static double CallsPerSecond(Action makeCalls)
    {
        var start = Stopwatch.GetTimestamp();
        makeCalls();
        return Calls / Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    public sealed class Counter
    {
        public int Value { get; set; }
        public void Add(int amount) => Value += amount;
    }
}
