using System.Diagnostics;

namespace Showcase.Benchmarks;

/// <summary>All tables and texts, as the client loads them at its start.</summary>
public sealed class Tables : IBenchmark
{
    public IEnumerable<string> Run()
    {
        ConfigDataManager.instance.Clear();
        var watch = Stopwatch.StartNew();
        AtOnce.Run(ConfigDataManager.instance.Init());
        yield return $"all tables loaded in {watch.Elapsed.TotalMilliseconds:0} ms";
        AtOnce.Run(Language.Initialize());

        const int Rounds = 1_000_000;
        var key = Language.GetValue("Popup_01") + GunCfgMgr.instance.GetConfig(113011)?.Id;
        var before = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Rounds; i++)
        {
            _ = Language.GetValue("Popup_01");
            _ = GunCfgMgr.instance.GetConfig(113011);
        }
        var each = Stopwatch.GetElapsedTime(start).TotalNanoseconds / Rounds;
        yield return $"a text and a row looked up in {each:0} ns, "
            + $"{(GC.GetAllocatedBytesForCurrentThread() - before) / Rounds} bytes allocated ({key.Length > 0})";
    }
}
