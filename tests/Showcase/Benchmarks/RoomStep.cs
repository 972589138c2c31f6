using System.Diagnostics;
using Vyr.Servers;
using Vyr.Servers.Battle;

namespace Showcase.Benchmarks;

/// <summary>What one tick of a room full of bots costs, in each mode. At 0.1 ms one core carries 200 rooms.</summary>
public sealed class RoomStep : IBenchmark
{
    private const int Battles = 3;

    public IEnumerable<string> Run()
    {
        var tables = BattleTables.FromPack(new ServerOptions().PackFolder);
        (string Name, int MapId)[] modes =
            [("team", 801011), ("bomb", 801041), ("areas", 801051), ("free-for-all", 801101), ("boss", 801201)];
        foreach (var (name, mapId) in modes)
        {
            BotMatch.Play(tables, BotMatch.Order(tables, mapId, seed: 0, _ => 3)); // warms the JIT up
            var ticks = 0;
            var before = GC.GetAllocatedBytesForCurrentThread();
            var watch = Stopwatch.StartNew();
            for (var seed = 1; seed <= Battles; seed++)
                BotMatch.Play(tables, BotMatch.Order(tables, mapId, seed, _ => 3), _ => ticks++);
            var bytes = (GC.GetAllocatedBytesForCurrentThread() - before) / ticks;
            yield return $"{name}: {watch.Elapsed.TotalMilliseconds / ticks:0.000} ms and {bytes} bytes a tick";
        }
    }
}
