using Vyr;

namespace Packer;

internal enum Shape { Sine, Triangle, Saw, Square }

/// <summary>Where sounds begin.</summary>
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
                Shape.Saw => 2 * phase - 1 - Corner(phase, step),
                _ => (phase < 0.5f ? 1 : -1) + Corner(phase, step) - Corner((phase + 0.5f) % 1, step),
            };
            phase += step;
            phase -= (int)phase;
        }
        return sound;
    }

    /// <summary>Rounds the jump of a wave, which would otherwise fold back as a whistle.</summary>
    private static float Corner(float phase, float step)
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

    /// <summary>The same tone several times, a little out of tune: wide and warm.</summary>
    public static Sound Chorus(float seconds, Glide hertz, int players, float spread, Shape shape = Shape.Saw)
    {
        var sound = Silence(seconds);
        for (var i = 0; i < players; i++)
        {
            var tune = 1 + spread * (players == 1 ? 0 : 2f * i / (players - 1) - 1);
            sound.Add(Tone(seconds, hertz with { From = hertz.From * tune, To = hertz.To * tune }, shape, Math.Abs(SeededRandom.Next())), gain: 1 / MathF.Sqrt(players));
        }
        return sound;
    }

    /// <summary>
    /// One sine bends another: glass, bells, electric pianos, lasers. The depth is how far it bends at first and at last.
    /// </summary>
    public static Sound Bent(float seconds, Glide hertz, float ratio, Glide depth)
    {
        var sound = Silence(seconds);
        Glide.Runner height = hertz.Start(), bend = depth.Start();
        float carrier = 0, other = 0;
        foreach (ref var sample in sound.Samples.AsSpan())
        {
            sample = MathF.Sin(MathF.Tau * carrier + bend.Next() * MathF.Sin(MathF.Tau * other));
            var step = height.Next() / Rate;
            carrier += step;
            other += step * ratio;
            carrier -= (int)carrier;
            other -= (int)other;
        }
        return sound;
    }

    /// <summary>A plucked string: a burst of noise goes round and loses its edge. Bright is 0 to 1.</summary>
    public static Sound String(float seconds, float hertz, float bright = 0.5f, float decay = 1)
    {
        var sound = Silence(seconds);
        var period = Rate / hertz - 0.5f;
        var length = (int)period;
        var burst = Noise((length + 50f) / Rate).Low(400 + 9000 * bright * bright + hertz);
        var line = new float[length + 1];
        // A string that begins off its middle would stay there for long.
        var middle = burst.Samples.Take(line.Length).Average();
        for (var i = 0; i < line.Length; i++)
            line[i] = burst.Samples[i] - middle;
        var keep = MathF.Exp(-1 / (decay * hertz));
        float part = period - length, last = 0;
        var at = 0;
        foreach (ref var sample in sound.Samples.AsSpan())
        {
            var next = (at + 1) % line.Length;
            // Between two samples lies the exact height; averaging with the last one takes the edge off.
            var value = line[next] * (1 - part) + line[at] * part;
            sample = value;
            line[at] = (value + last) * 0.5f * keep;
            last = value;
            at = next;
        }
        return sound;
    }

    /// <summary>Something solid that rings: its own tones, each as a ratio to the lowest, higher ones fading sooner.</summary>
    public static Sound Ring(float hertz, float decay, params ReadOnlySpan<float> ratios)
    {
        var seconds = decay * 6;
        var sound = Silence(seconds);
        for (var i = 0; i < ratios.Length; i++)
        {
            if (hertz * ratios[i] < 16000)
                sound.Add(Tone(seconds, hertz * ratios[i], phase: Math.Abs(SeededRandom.Next())).Hit(decay / MathF.Sqrt(ratios[i])), gain: 1 / (1f + i));
        }
        return sound;
    }

    /// <summary>The ratios of common things.</summary>
    public static readonly float[] Bar = [1, 2.76f, 5.4f, 8.93f], Bell = [1, 2, 2.4f, 3, 4.5f, 5.33f, 6.7f], Plate = [1, 1.59f, 2.14f, 2.65f, 3.16f, 3.6f, 4.15f, 5.1f], Wood = [1, 2.57f, 4.1f];
}
