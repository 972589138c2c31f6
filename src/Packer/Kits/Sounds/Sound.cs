namespace Packer.Sounds;

/// <summary>
/// A sound under construction: one channel at 44.1 kHz. Generators make it, every further step works in place and returns it,
/// so a recipe reads from the source to the finish. Times are in seconds, frequencies in hertz.
/// </summary>
internal sealed partial class Sound(float[] samples)
{
    public const int Rate = 44100;

    public float[] Samples { get; private set; } = samples;
    public float Length => (float)Samples.Length / Rate;

    public static Sound Silence(float seconds) => new(new float[(int)(seconds * Rate)]);

    /// <summary>Several layers that begin together.</summary>
    public static Sound Mix(params ReadOnlySpan<Sound> layers)
    {
        var mix = Silence(0);
        foreach (var layer in layers)
            mix.Add(layer);
        return mix;
    }

    /// <summary>Lays another sound over this one, from a moment on; it grows when the other lasts longer.</summary>
    public Sound Add(Sound other, float at = 0, float gain = 1)
    {
        var first = (int)(at * Rate);
        if (Samples.Length < first + other.Samples.Length)
        {
            var longer = new float[first + other.Samples.Length];
            Samples.CopyTo(longer, 0);
            Samples = longer;
        }
        for (var i = 0; i < other.Samples.Length; i++)
            Samples[first + i] += other.Samples[i] * gain;
        return this;
    }

    public Sound Gain(float gain)
    {
        foreach (ref var sample in Samples.AsSpan())
            sample *= gain;
        return this;
    }

    /// <summary>A percussive envelope: a linear attack, then an exponential fall with this time constant.</summary>
    public Sound Decay(float decay, float attack = 0.0008f)
    {
        var fall = MathF.Exp(-1 / (decay * Rate));
        int rise = (int)(attack * Rate), end = Math.Min(Rate / 100, Samples.Length / 4);
        var level = 1f;
        for (var i = 0; i < Samples.Length; i++)
            Samples[i] *= i < rise ? (float)i / rise : level *= fall;
        // Where a long note is cut short, it must not click.
        for (var i = 0; i < end; i++)
            Samples[^(i + 1)] *= (float)i / end;
        return this;
    }

    /// <summary>A sustained envelope: a soft attack, a hold, and a release over the last stretch.</summary>
    public Sound Swell(float rise, float fall)
    {
        for (var i = 0; i < Samples.Length; i++)
        {
            float t = (float)i / Rate, left = Length - t;
            Samples[i] *= Smooth(t / rise) * Smooth(left / fall);
        }
        return this;
    }

    /// <summary>Modulates the amplitude so many times a second; a depth of 1 reaches silence.</summary>
    public Sound Tremolo(Glide speed, float depth)
    {
        var phase = 0f;
        var value = speed.Start();
        foreach (ref var sample in Samples.AsSpan())
        {
            sample *= 1 - depth * (0.5f - 0.5f * MathF.Cos(phase * MathF.Tau));
            phase += value.Next() / Rate;
        }
        return this;
    }

    public Sound Reverse()
    {
        Array.Reverse(Samples);
        return this;
    }

    /// <summary>Cross-fades the end into the beginning, so that the sound loops seamlessly.</summary>
    public Sound Loop(float overlap)
    {
        var over = (int)(overlap * Rate);
        var kept = Samples.Length - over;
        for (var i = 0; i < over; i++)
        {
            // Uncorrelated sounds add up by power, so the two gains are a sine and a cosine.
            var (rise, fall) = MathF.SinCos(MathF.PI / 2 * i / over);
            Samples[i] = Samples[i] * rise + Samples[kept + i] * fall;
        }
        Samples = Samples[..kept];
        return this;
    }

    private static float Smooth(float t)
    {
        t = Math.Clamp(t, 0, 1);
        return t * t * (3 - 2 * t);
    }
}

/// <summary>An exponential sweep from one value to another; a plain number converts to a constant.</summary>
internal readonly record struct Glide(float From, float To, float Time)
{
    public static implicit operator Glide(float value) => new(value, value, 1);

    public Runner Start() => new(To, From - To, MathF.Exp(-1 / (Time * Sound.Rate)));

    internal struct Runner(float to, float distance, float fall)
    {
        public float Next()
        {
            var value = to + distance;
            distance *= fall;
            return value;
        }
    }
}

/// <summary>Random numbers seeded by the recipe's name, so that packing is reproducible.</summary>
internal static class SeededRandom
{
    [ThreadStatic] private static uint state; // 0 would stay 0

    public static void Start(string name)
    {
        state = 2166136261;
        foreach (var c in name)
            state = (state ^ c) * 16777619;
        state |= 1;
    }

    /// <summary>−1 to 1.</summary>
    public static float Next()
    {
        if (state == 0)
            state = 1;
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)state * (1f / int.MaxValue);
    }

    /// <summary>A value up to this share above or below.</summary>
    public static float Around(float value, float share) => value * (1 + Next() * share);
}
