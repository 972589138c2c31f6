using System.Diagnostics;
using static Vyr.Ui.gLisk;

namespace Showcase.Benchmarks;

/// <summary>Five hundred tweens of all kinds at once, more than any screen runs.</summary>
public sealed class Tweens : IBenchmark
{
    private const int Tweened = 500, Frames = 200, Rounds = 10;

    public IEnumerable<string> Run()
    {
        var objects = Enumerable.Range(0, Tweened).Select(i => new SceneObject($"Box {i}")).ToArray();
        foreach (var ob in objects)
            ob.Add<Ear>();
        var (still, _) = Measure();
        for (var i = 0; i < Tweened; i++)
        {
            var ob = objects[i];
            switch (i % 5)
            {
                case 0: GliskUtils.MoveToPingPong(ob, Vector3.One, EaseType.easeInOutSine, 0.7f); break;
                case 1: GliskUtils.ScalePingPong(ob, new(2), EaseType.easeOutBack, 0.7f); break;
                case 2: GliskUtils.RotateLoop(ob, 1, 0.7f); break;
                case 3: GliskUtils.ValueToPingPong(ob, 0, 1, EaseType.linear, 0.7f, nameof(Ear.Hear)); break;
                case 4: GliskUtils.ShakePositionLoop(ob, 1, 1, 0, 0.7f); break;
            }
        }
        var (busy, bytes) = Measure();
        yield return $"{Tweened} tweens, per frame {busy - still,8:0.000} ms {bytes,8} bytes";
    }

    /// <summary>The best round counts: the others were disturbed.</summary>
    private static (double Milliseconds, long Bytes) Measure()
    {
        var (best, allocated) = (double.MaxValue, long.MaxValue);
        for (var round = 0; round < Rounds; round++)
        {
            var (bytes, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            for (var i = 0; i < Frames; i++)
                Host.Frame(0.02);
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames);
            allocated = Math.Min(allocated, (GC.GetAllocatedBytesForCurrentThread() - bytes) / Frames);
        }
        return (best, allocated);
    }

    private sealed class Ear : Component
    {
        private float heard;

        public void Hear(float value) => heard = value;
    }
}
