namespace Packer.Machines;

/// <summary>Curves for single joints of machines: eased keyframes and sine waves.</summary>
public static class Swing
{
    public static Func<float, Vector3> Of(params (float Time, Vector3 Value)[] keys) => time =>
    {
        if (time <= keys[0].Time)
            return keys[0].Value;
        for (var i = 1; i < keys.Length; i++)
        {
            if (time > keys[i].Time)
                continue;
            var t = (time - keys[i - 1].Time) / (keys[i].Time - keys[i - 1].Time);
            return Vector3.Lerp(keys[i - 1].Value, keys[i].Value, t * t * (3 - 2 * t));
        }
        return keys[^1].Value;
    };

    /// <summary>A sine wave that repeats so many times in a length; the delay is a share of its period.</summary>
    public static Func<float, Vector3> Wave(Vector3 size, float length, float delay = 0, float times = 1) =>
        time => size * MathF.Sin((time / length * times - delay) * MathF.Tau);
}
