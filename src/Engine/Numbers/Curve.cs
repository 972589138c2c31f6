/*
 * Evaluates a value over time from keys that each carry a slope for either side. The constructor
 * sorts the keys, which Evaluate relies on to find the segment around a time. The factories differ
 * only in the slopes they give the keys.
 */
namespace Engine;

/// <summary>
/// In is the slope arriving from the earlier key and Out the slope leaving towards the later one,
/// in value per unit of time.
/// </summary>
public record struct CurveKey(float Time, float Value, float In = 0, float Out = 0);

/// <summary>A cubic Hermite curve through keyframes, clamped outside them.</summary>
public sealed class Curve
{
    private readonly CurveKey[] keys;

    public Curve(params CurveKey[] keys)
    {
        // The sort is stable, so keys with equal times keep their given order and form a step.
        this.keys = [.. keys.OrderBy(k => k.Time)];
    }

    public IReadOnlyList<CurveKey> Keys => keys;

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    public static Curve Linear(float time0, float value0, float time1, float value1)
    {
        var slope = time1 == time0 ? 0 : (value1 - value0) / (time1 - time0);
        return new(new(time0, value0, slope, slope), new(time1, value1, slope, slope));
    }

    /// <summary>
    /// Both slopes are 0: from (0, 0) to (1, 1), a quarter of the time gives 0.15625.
    /// </summary>
    public static Curve EaseInOut(float time0, float value0, float time1, float value1) =>
        new(new(time0, value0), new(time1, value1));

    /// <summary>A piecewise linear curve.</summary>
    public static Curve Through(params ReadOnlySpan<(float Time, float Value)> points)
    {
        var keys = new CurveKey[points.Length];
        for (var i = 0; i < points.Length; i++)
        {
            var before = i > 0 ? Slope(points[i - 1], points[i]) : 0;
            var after = i + 1 < points.Length ? Slope(points[i], points[i + 1]) : 0;
            keys[i] = new(points[i].Time, points[i].Value, before, after);
        }
        return new(keys);

        static float Slope((float Time, float Value) a, (float Time, float Value) b) =>
            a.Time == b.Time ? 0 : (b.Value - a.Value) / (b.Time - a.Time);
    }

    public float Evaluate(float time)
    {
        if (keys.Length == 0)
            return 0;
        if (time <= keys[0].Time)
            return keys[0].Value;
        if (time >= keys[^1].Time)
            return keys[^1].Value;
        var i = 1;
        // The time lies strictly between the first and last key here, so the search stays in range
        // and the span found is above 0.
        while (keys[i].Time < time)
            i++;
        ref readonly var a = ref keys[i - 1];
        ref readonly var b = ref keys[i];
        var span = b.Time - a.Time;
        var t = (time - a.Time) / span;
        float t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * a.Out * span
            + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * b.In * span;
    }
}
