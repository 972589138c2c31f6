namespace Packer.Sounds;

/// <summary>
/// Normalises the loudness of finished sounds. Levels are weighted decibels below full scale, measured
/// in the loudest tenth of a second for effects, over the whole piece for music.
/// </summary>
internal static class Master
{
    private const float Knee = 0.6f, Ceiling = 0.95f;

    /// <summary>Removes rumble and trailing silence, sets the level and soft-clips the peaks.</summary>
    public static short[] Effect(Sound sound, float level, bool loops)
    {
        if (!loops)
            sound.HighPass(35);
        else
            RemoveDc(sound.Samples);
        var samples = sound.Normalize().Samples;
        if (!loops)
        {
            var end = Array.FindLastIndex(samples, sample => Math.Abs(sample) > 0.002f) + 1;
            samples = samples[..end];
            Fade(samples);
        }
        // Soft clipping takes some of the level away again.
        for (var round = 0; round < 3; round++)
            GainAndClip(samples, level - Loudness.Loudest(samples));
        return ToShorts(samples);
    }

    public static short[] Music(float[] left, float[] right, float level)
    {
        for (var round = 0; round < 2; round++)
        {
            var change = level - Loudness.Whole(left, right);
            GainAndClip(left, change);
            GainAndClip(right, change);
        }
        var both = new float[left.Length * 2];
        for (var i = 0; i < left.Length; i++)
        {
            both[2 * i] = left[i];
            both[2 * i + 1] = right[i];
        }
        return ToShorts(both);
    }

    private static void RemoveDc(float[] samples)
    {
        var middle = samples.Average();
        foreach (ref var sample in samples.AsSpan())
            sample -= middle;
    }

    private static void Fade(float[] samples)
    {
        var length = Math.Min(samples.Length / 3, Sound.Rate / 50);
        for (var i = 0; i < length; i++)
            samples[^(i + 1)] *= (float)i / length;
    }

    /// <summary>Up to the knee nothing changes; what lies above bends towards the ceiling.</summary>
    private static void GainAndClip(float[] samples, float decibels)
    {
        var gain = MathF.Pow(10, decibels / 20);
        const float Above = Ceiling - Knee;
        foreach (ref var sample in samples.AsSpan())
        {
            var loud = Math.Abs(sample) * gain;
            sample = MathF.CopySign(loud <= Knee ? loud : Knee + Above * MathF.Tanh((loud - Knee) / Above), sample);
        }
    }

    private static short[] ToShorts(float[] samples)
    {
        var result = new short[samples.Length];
        for (var i = 0; i < samples.Length; i++)
            result[i] = (short)MathF.Round(samples[i] * short.MaxValue);
        return result;
    }
}

/// <summary>Perceived loudness in decibels below full scale: lows count little, the presence range a bit more.</summary>
internal static class Loudness
{
    public static float Loudest(float[] samples)
    {
        var power = Weigh(samples);
        var window = Math.Min(Sound.Rate / 10, power.Length);
        double sum = 0, most = 0;
        for (var i = 0; i < power.Length; i++)
        {
            sum += power[i];
            if (i >= window)
                sum -= power[i - window];
            most = Math.Max(most, sum);
        }
        return Decibels(most / (Sound.Rate / 10));
    }

    public static float Whole(float[] left, float[] right) =>
        Decibels(Average(Weigh(left)) + Average(Weigh(right)));

    private static double Average(float[] power)
    {
        var sum = 0.0;
        foreach (var value in power)
            sum += value;
        return sum / power.Length;
    }

    private static float Decibels(double power) => (float)(10 * Math.Log10(power + 1e-12));

    private static float[] Weigh(float[] samples)
    {
        var power = new Sound([.. samples]).HighPass(60, 0.5f).Samples;
        var high = new Sound([.. power]).HighPass(1700).Samples;
        for (var i = 0; i < power.Length; i++)
        {
            var heard = power[i] + 0.58f * high[i];
            power[i] = heard * heard;
        }
        return power;
    }
}
