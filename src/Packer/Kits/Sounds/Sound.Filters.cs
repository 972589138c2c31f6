namespace Packer.Sounds;

/// <summary>Filters and effects.</summary>
internal sealed partial class Sound
{
    private enum Pass { Low, High, Band }

    /// <summary>A Q above 0.7 makes the cutoff resonate.</summary>
    public Sound LowPass(Glide hertz, float q = 0.7f) => Filter(Pass.Low, hertz, q);

    public Sound HighPass(Glide hertz, float q = 0.7f) => Filter(Pass.High, hertz, q);

    /// <summary>The higher the Q, the narrower the band.</summary>
    public Sound BandPass(Glide hertz, float q = 1) => Filter(Pass.Band, hertz, q);

    /// <summary>A state-variable filter whose cutoff may glide.</summary>
    private Sound Filter(Pass pass, Glide hertz, float q)
    {
        const int SamplesPerUpdate = 16; // The tangent is expensive, so the cutoff moves in small steps.
        var cutoff = (hertz with { Time = hertz.Time / SamplesPerUpdate }).Start();
        float k = 1 / q, a1 = 0, a2 = 0, a3 = 0, s1 = 0, s2 = 0;
        for (var i = 0; i < Samples.Length; i++)
        {
            if (i % SamplesPerUpdate == 0)
            {
                var g = MathF.Tan(MathF.PI * Math.Clamp(cutoff.Next(), 10, 20000) / Rate);
                a1 = 1 / (1 + g * (g + k));
                a2 = g * a1;
                a3 = g * a2;
            }
            var input = Samples[i];
            var rest = input - s2;
            var band = a1 * s1 + a2 * rest;
            var low = s2 + a2 * s1 + a3 * rest;
            s1 = 2 * band - s1;
            s2 = 2 * low - s2;
            Samples[i] = pass switch { Pass.Low => low, Pass.High => input - k * band - low, _ => band * k };
        }
        return this;
    }

    /// <summary>Soft saturation: louder, denser, warmer.</summary>
    public Sound Drive(float amount)
    {
        var level = 1 / MathF.Tanh(amount);
        foreach (ref var sample in Samples.AsSpan())
            sample = MathF.Tanh(sample * amount) * level;
        return this;
    }

    /// <summary>Sets the peak to 1, so that the next steps know what they get.</summary>
    public Sound Normalize()
    {
        var peak = 1e-6f;
        foreach (var sample in Samples)
            peak = Math.Max(peak, Math.Abs(sample));
        return Gain(1 / peak);
    }

    /// <summary>Adds reverb: its decay time, its wet level, and the frequency above which it is damped.</summary>
    public Sound Reverb(float seconds, float amount, float damping = 4000)
    {
        var tail = (int)(seconds * 0.8f * Rate);
        var wet = new float[Samples.Length + tail];
        var reverb = new Reverb(seconds, damping);
        for (var i = 0; i < wet.Length; i++)
        {
            var (left, right) = reverb.Next(i < Samples.Length ? Samples[i] : 0);
            wet[i] = (left + right) * 0.5f;
        }
        return Add(new(wet), gain: amount);
    }
}
