using Vyr;

namespace Packer;

/// <summary>What takes away, colours and roughens.</summary>
internal sealed partial class Sound
{
    private enum Pass { Low, High, Band }

    /// <summary>Keeps what lies below. DynamicResolution above 0.7 lets the edge sing.</summary>
    public Sound Low(Glide hertz, float sharpness = 0.7f) => Filter(Pass.Low, hertz, sharpness);

    /// <summary>Keeps what lies above.</summary>
    public Sound High(Glide hertz, float sharpness = 0.7f) => Filter(Pass.High, hertz, sharpness);

    /// <summary>Keeps what lies around; the sharper, the narrower.</summary>
    public Sound Band(Glide hertz, float sharpness = 1) => Filter(Pass.Band, hertz, sharpness);

    private Sound Filter(Pass pass, Glide hertz, float sharpness)
    {
        const int SamplesPerTurn = 16; // The edge moves in small steps: its tangent is dear.
        var edge = (hertz with { Time = hertz.Time / SamplesPerTurn }).Start();
        float k = 1 / sharpness, a1 = 0, a2 = 0, a3 = 0, s1 = 0, s2 = 0;
        for (var i = 0; i < Samples.Length; i++)
        {
            if (i % SamplesPerTurn == 0)
            {
                var g = MathF.Tan(MathF.PI * Math.Clamp(edge.Next(), 10, 20000) / Rate);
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

    /// <summary>Pushes the sound into a soft wall: louder, denser, warmer.</summary>
    public Sound Drive(float amount)
    {
        var level = 1 / MathF.Tanh(amount);
        foreach (ref var sample in Samples.AsSpan())
            sample = MathF.Tanh(sample * amount) * level;
        return this;
    }

    /// <summary>Sets the peak to 1, so that the next steps know what they get.</summary>
    public Sound Full()
    {
        var peak = 1e-6f;
        foreach (var sample in Samples)
            peak = Math.Max(peak, Math.Abs(sample));
        return Gain(1 / peak);
    }

    /// <summary>The sound in a room: how long it rings there, how loud, and how dark the walls are.</summary>
    public Sound Room(float seconds, float amount, float dark = 4000)
    {
        var tail = (int)(seconds * 0.8f * Rate);
        var wet = new float[Samples.Length + tail];
        var reverb = new Reverb(seconds, dark);
        for (var i = 0; i < wet.Length; i++)
        {
            var (left, right) = reverb.Next(i < Samples.Length ? Samples[i] : 0);
            wet[i] = (left + right) * 0.5f;
        }
        return Add(new(wet), gain: amount);
    }
}
