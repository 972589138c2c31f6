namespace Packer.Sounds;

internal enum Shape { Sine, Triangle, Saw, Square }

/// <summary>Oscillators and other generators.</summary>
internal sealed partial class Sound
{
    public static Sound Noise(float seconds)
    {
        var sound = Silence(seconds);
        foreach (ref var sample in sound.Samples.AsSpan())
            sample = SeededRandom.Next();
        return sound;
    }

    /// <summary>Single grains at random moments: crackling, sparks, falling stones.</summary>
    public static Sound Grains(float seconds, float perSecond)
    {
        var sound = Silence(seconds);
        foreach (ref var sample in sound.Samples.AsSpan())
        {
            if (Math.Abs(SeededRandom.Next()) < perSecond / Rate)
                sample = SeededRandom.Next();
        }
        return sound;
    }

    public static Sound Tone(float seconds, Glide hertz, Shape shape = Shape.Sine, float phase = 0)
    {
        var sound = Silence(seconds);
        var value = hertz.Start();
        foreach (ref var sample in sound.Samples.AsSpan())
        {
            var step = value.Next() / Rate;
            sample = shape switch
            {
                Shape.Sine => MathF.Sin(phase * MathF.Tau),
                Shape.Triangle => 4 * Math.Abs(phase - 0.5f) - 1,
                Shape.Saw => 2 * phase - 1 - PolyBlep(phase, step),
                _ => (phase < 0.5f ? 1 : -1) + PolyBlep(phase, step) - PolyBlep((phase + 0.5f) % 1, step),
            };
            phase += step;
            phase -= (int)phase;
        }
        return sound;
    }

    /// <summary>Band-limits a waveform's jump, which would otherwise alias.</summary>
    private static float PolyBlep(float phase, float step)
    {
        if (phase < step)
        {
            var t = phase / step;
            return t + t - t * t - 1;
        }
        if (phase > 1 - step)
        {
            var t = (phase - 1) / step;
            return t * t + t + t + 1;
        }
        return 0;
    }

    /// <summary>Detuned copies of one tone in unison.</summary>
    public static Sound Chorus(float seconds, Glide hertz, int voices, float spread, Shape shape = Shape.Saw)
    {
        var sound = Silence(seconds);
        for (var i = 0; i < voices; i++)
        {
            var tune = 1 + spread * (voices == 1 ? 0 : 2f * i / (voices - 1) - 1);
            var detuned = hertz with { From = hertz.From * tune, To = hertz.To * tune };
            sound.Add(Tone(seconds, detuned, shape, Math.Abs(SeededRandom.Next())), gain: 1 / MathF.Sqrt(voices));
        }
        return sound;
    }

    /// <summary>
    /// Two-operator FM, for glass, bells, electric pianos and lasers. The depth is the modulation index.
    /// </summary>
    public static Sound Fm(float seconds, Glide hertz, float ratio, Glide depth)
    {
        var sound = Silence(seconds);
        Glide.Runner pitch = hertz.Start(), index = depth.Start();
        float carrier = 0, modulator = 0;
        foreach (ref var sample in sound.Samples.AsSpan())
        {
            sample = MathF.Sin(MathF.Tau * carrier + index.Next() * MathF.Sin(MathF.Tau * modulator));
            var step = pitch.Next() / Rate;
            carrier += step;
            modulator += step * ratio;
            carrier -= (int)carrier;
            modulator -= (int)modulator;
        }
        return sound;
    }

    /// <summary>A plucked string: a burst of noise circulates in a damped delay line. Brightness is 0 to 1.</summary>
    public static Sound Pluck(float seconds, float hertz, float bright = 0.5f, float decay = 1)
    {
        var sound = Silence(seconds);
        var period = Rate / hertz - 0.5f;
        var length = (int)period;
        var burst = Noise((length + 50f) / Rate).LowPass(400 + 9000 * bright * bright + hertz);
        var line = new float[length + 1];
        // A DC offset in the burst would take long to decay.
        var middle = burst.Samples.Take(line.Length).Average();
        for (var i = 0; i < line.Length; i++)
            line[i] = burst.Samples[i] - middle;
        var keep = MathF.Exp(-1 / (decay * hertz));
        float part = period - length, last = 0;
        var at = 0;
        foreach (ref var sample in sound.Samples.AsSpan())
        {
            var next = (at + 1) % line.Length;
            // Interpolating gives the exact pitch; averaging with the last sample is the damping.
            var value = line[next] * (1 - part) + line[at] * part;
            sample = value;
            line[at] = (value + last) * 0.5f * keep;
            last = value;
            at = next;
        }
        return sound;
    }

    /// <summary>Modal synthesis of a struck solid: its partials as ratios to the lowest, with higher ones decaying sooner.</summary>
    public static Sound Ring(float hertz, float decay, params ReadOnlySpan<float> ratios)
    {
        var seconds = decay * 6;
        var sound = Silence(seconds);
        for (var i = 0; i < ratios.Length; i++)
        {
            if (hertz * ratios[i] >= 16000)
                continue;
            var partial = Tone(seconds, hertz * ratios[i], phase: Math.Abs(SeededRandom.Next()));
            sound.Add(partial.Decay(decay / MathF.Sqrt(ratios[i])), gain: 1 / (1f + i));
        }
        return sound;
    }

    /// <summary>The partials of common shapes.</summary>
    public static readonly float[]
        Bar = [1, 2.76f, 5.4f, 8.93f],
        Bell = [1, 2, 2.4f, 3, 4.5f, 5.33f, 6.7f],
        Plate = [1, 1.59f, 2.14f, 2.65f, 3.16f, 3.6f, 4.15f, 5.1f],
        Wood = [1, 2.57f, 4.1f];
}
