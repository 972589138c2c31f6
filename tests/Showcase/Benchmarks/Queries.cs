using System.Diagnostics;

namespace Showcase.Benchmarks;

/// <summary>Ray casts against the arena, from eye height in every direction.</summary>
public sealed class Queries : IBenchmark
{
    public IEnumerable<string> Run()
    {
        new Scenes.OldHarbour().Open();
        Host.Frame(1 / 60.0);
        Rand.Seed(1);
        var rays = new (Vector3 From, Vector3 Way)[1024];
        foreach (ref var ray in rays.AsSpan())
            ray = (new(Rand.Range(-28f, 28f), 1.6f, Rand.Range(-18f, 18f)),
                Mathx.Euler(Rand.Range(-10f, 10f), Rand.Range(0f, 360f), 0).Rotate(Mathx.Forward));
        int casts = 0, hits = 0;
        var watch = Stopwatch.StartNew();
        while (watch.ElapsedMilliseconds < 1000)
        {
            foreach (var (from, way) in rays)
                hits += Physics.RayCast(from, way, out _, 60) ? 1 : 0;
            casts += rays.Length;
        }
        yield return $"{casts / watch.Elapsed.TotalSeconds / 1e6:0.00} million ray casts a second, {100.0 * hits / casts:0} % of them hit";
    }
}
