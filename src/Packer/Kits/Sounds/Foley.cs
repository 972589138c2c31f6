using static Packer.Sounds.Sound;

namespace Packer.Sounds;

/// <summary>Building blocks that many effects share.</summary>
internal static class Foley
{
    /// <summary>Two small hard things meet.</summary>
    public static Sound Click(float hertz, float decay = 0.006f) => Mix(
        Noise(decay * 8).BandPass(hertz, 1.2f).Decay(decay, 0.0004f),
        Ring(hertz * 0.7f, decay * 1.6f, Plate).Gain(0.35f));

    /// <summary>Something heavy lands.</summary>
    public static Sound Thump(float hertz, float decay) => Mix(
        Tone(decay * 6, new(hertz * 2.6f, hertz, decay * 0.25f)).Drive(1.4f).Decay(decay, 0.001f).Gain(0.8f),
        Noise(decay * 5).LowPass(hertz * 9).Normalize().Decay(decay * 0.5f).Gain(0.6f));

    /// <summary>Air moves past.</summary>
    public static Sound Whoosh(float seconds, float from, float to, float peakAt = 0.4f) =>
        Noise(seconds).BandPass(new(from, to, seconds * 0.4f), 1.1f).Swell(seconds * peakAt, seconds * (1 - peakAt));

    /// <summary>Metal on metal.</summary>
    public static Sound Clank(float hertz, float decay) => Mix(
        Ring(hertz, decay, Plate),
        Noise(0.04f).BandPass(hertz * 2.5f).Decay(0.006f).Gain(0.6f)).LowPass(6500);

    /// <summary>Part of a mechanism slides.</summary>
    public static Sound Slide(float seconds, float from, float to) =>
        Noise(seconds).BandPass(new(from, to, seconds * 0.5f), 1.6f).Swell(seconds * 0.3f, seconds * 0.3f).Gain(0.5f);

    /// <summary>Bits of something fall to the ground for a while.</summary>
    public static Sound Bits(float seconds, float hertz, int count, ReadOnlySpan<float> of)
    {
        var bits = Silence(0);
        for (var i = 0; i < count; i++)
        {
            // Most fall early.
            var at = (SeededRandom.Next() + 1) * 0.5f;
            bits.Add(Ring(SeededRandom.Around(hertz, 0.4f), 0.02f, of), at * at * seconds, 1 - 0.7f * at);
        }
        return bits.LowPass(6000);
    }

    /// <summary>Shock, fire ball and rumble; the size goes from 0.5, a hand grenade, to 2, a house.</summary>
    public static Sound Explosion(float size) => Mix(
        Noise(0.2f).LowPass(7000).Normalize().Decay(0.022f).Drive(2),
        Tone(0.9f * size, new(170, 42 / MathF.Sqrt(size), 0.05f * size)).Drive(1.6f).Decay(0.15f * size, 0.001f).Gain(0.7f),
        Noise(1.6f * size).LowPass(new(5200, 380, 0.14f * size)).Normalize().Drive(2.2f).Decay(0.2f * size, 0.002f),
        Noise(2.2f * size).LowPass(260).Normalize().Tremolo(9, 0.4f).Decay(0.42f * size, 0.03f).Gain(0.5f))
        .Reverb(0.9f * size + 0.4f, 0.22f, 1600);

    /// <summary>Sparks jump.</summary>
    public static Sound Sparks(float seconds, float hertz, Glide speed) =>
        Tone(seconds, new(SeededRandom.Around(62, 0.2f), 48, seconds), Shape.Saw).Drive(4).Add(Noise(seconds).Gain(0.8f))
            .BandPass(hertz, 0.8f).Tremolo(speed, 1);

    /// <summary>Notes one after the other.</summary>
    public static Sound Run(Instrument instrument, float step, float length, params ReadOnlySpan<string> notes)
    {
        var run = Silence(0);
        for (var i = 0; i < notes.Length; i++)
            run.Add(instrument(Harmony.Hertz(notes[i]), length), i * step);
        return run;
    }

    /// <summary>Notes at the same time.</summary>
    public static Sound Together(Instrument instrument, float length, params ReadOnlySpan<string> notes) =>
        Run(instrument, 0, length, notes);
}
