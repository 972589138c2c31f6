using System.Diagnostics;

namespace Engine;

/// <summary>Measures the call rate across the Lua boundary, in both directions.</summary>
public static class ScriptBenchmark
{
    private const int Calls = 2_000_000;

    /// <param name="LuaToHost">Calls per second from Lua to a C# method.</param>
    /// <param name="HostToLua">Calls per second from C# to a Lua function.</param>
    public readonly record struct Result(double LuaToHost, double HostToLua);

    public sealed class Counter
    {
        public int Value { get; set; }
        public void Add(int amount) => Value += amount;
    }

    public static Result Run()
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
        var best = default(Result);
        for (var round = 0; round < 3; round++)
        {
            var start = Stopwatch.GetTimestamp();
            callProgram.Call(counter, Calls);
            var into = Calls / Stopwatch.GetElapsedTime(start).TotalSeconds;
            start = Stopwatch.GetTimestamp();
            for (var i = 0; i < Calls; i++)
                beCalled.Call(counter, i);
            var back = Calls / Stopwatch.GetElapsedTime(start).TotalSeconds;
            best = new Result(Math.Max(best.LuaToHost, into), Math.Max(best.HostToLua, back));
        }
        return best;
    }
}
