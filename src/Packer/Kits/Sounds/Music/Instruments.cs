namespace Packer.Sounds;

/// <summary>Synthesises one note, held for so many seconds.</summary>
internal delegate Sound Instrument(float hertz, float seconds);

/// <summary>The instruments are balanced to about the same loudness.</summary>
internal static class Instruments
{
    public static Sound Marimba(float hertz, float seconds)
    {
        var decay = 0.3f * MathF.Sqrt(260 / hertz);
        return Sound.Mix(
            Sound.Tone(decay * 5, hertz).Decay(decay, 0.002f),
            Sound.Tone(0.3f, hertz * 3.94f).Decay(0.05f, 0.001f).Gain(0.22f),
            Sound.Tone(0.1f, hertz * 9.2f).Decay(0.015f, 0.001f).Gain(0.06f),
            Sound.Noise(0.05f).BandPass(1400).Decay(0.006f, 0.001f).Gain(0.25f));
    }

    public static Sound Kalimba(float hertz, float seconds) => Sound.Mix(
        Sound.Tone(1.8f, hertz).Decay(0.42f, 0.002f),
        Sound.Tone(0.5f, hertz * 2.98f).Decay(0.09f, 0.001f).Gain(0.14f),
        Sound.Tone(0.2f, hertz * 5.9f).Decay(0.03f, 0.001f).Gain(0.08f)).Gain(0.9f);

    public static Sound Keys(float hertz, float seconds) => Sound.Mix(
        Sound.Fm(seconds + 0.5f, hertz, 1, new(1.3f, 0.25f, 0.35f)).Decay(0.9f, 0.004f),
        Sound.Fm(0.4f, hertz, 14, new(0.5f, 0, 0.05f)).Decay(0.08f, 0.002f).Gain(0.12f))
        .Swell(0.003f, 0.3f).Tremolo(4.6f, 0.12f).LowPass(3200).Gain(0.7f);

    public static Sound Harp(float hertz, float seconds) => Sound.Pluck(1.8f, hertz, 0.35f, 0.7f).Swell(0.001f, 0.6f).Gain(1.6f);

    public static Sound Guitar(float hertz, float seconds) =>
        Sound.Pluck(seconds + 0.15f, hertz, 0.5f, 0.6f).Swell(0.001f, 0.12f).BandPass(900, 0.3f).Gain(2.2f);

    /// <summary>Round and deep, with enough edge to be heard on small loudspeakers.</summary>
    public static Sound Bass(float hertz, float seconds) => Sound.Mix(
        Sound.Tone(seconds + 0.06f, hertz).Decay(0.8f, 0.004f),
        Sound.Tone(seconds + 0.06f, hertz, Shape.Saw).LowPass(new(1100, 260, 0.06f), 0.9f).Decay(0.45f, 0.004f).Gain(0.5f))
        .Swell(0.004f, 0.05f).Drive(1.2f).Gain(0.85f);

    /// <summary>A machine's bass: short, growling.</summary>
    public static Sound Growl(float hertz, float seconds) => Sound.Mix(
        Sound.Chorus(seconds + 0.03f, hertz, 2, 0.004f).LowPass(new(1600, 240, 0.07f), 1.4f),
        Sound.Tone(seconds + 0.03f, hertz).Gain(0.8f))
        .Decay(0.5f, 0.003f).Swell(0.003f, 0.03f).Drive(1.6f).Gain(0.8f);

    public static Sound Pad(float hertz, float seconds) =>
        Sound.Chorus(seconds + 0.9f, hertz, 4, 0.005f).LowPass(new(500, 1100, 0.9f)).Swell(0.5f, 0.9f).Gain(0.55f);

    public static Sound Strings(float hertz, float seconds) =>
        Sound.Chorus(seconds + 0.35f, hertz, 5, 0.006f).LowPass(2300).HighPass(hertz * 0.7f).Swell(0.16f, 0.35f).Tremolo(5.3f, 0.1f)
            .Gain(0.6f);

    /// <summary>Strings with short bows.</summary>
    public static Sound Staccato(float hertz, float seconds) =>
        Sound.Chorus(0.32f, hertz, 4, 0.005f).LowPass(new(3600, 900, 0.07f)).Decay(0.1f, 0.008f).Gain(0.9f);

    /// <summary>Starts a little low and dark, then opens.</summary>
    public static Sound Brass(float hertz, float seconds) =>
        Sound.Chorus(seconds + 0.14f, new(hertz * 0.975f, hertz, 0.03f), 3, 0.003f)
            .LowPass(new(300, Math.Min(900 + hertz * 3, 2600), 0.07f), 0.8f).Swell(0.035f, 0.14f).Drive(1.3f).Gain(0.6f);

    public static Sound Flute(float hertz, float seconds) => Sound.Mix(
        Sound.Fm(seconds + 0.12f, hertz, 1, new(0.1f, 0.35f, 0.15f)),
        Sound.Noise(seconds + 0.12f).BandPass(hertz * 2, 3).Gain(0.16f),
        Sound.Noise(0.08f).BandPass(hertz * 3, 2).Decay(0.02f, 0.01f).Gain(0.3f))
        .Swell(0.05f, 0.12f).Tremolo(5, 0.14f).Gain(0.7f);

    /// <summary>A choir on the vowel "ah".</summary>
    public static Sound Choir(float hertz, float seconds)
    {
        var voices = Sound.Chorus(seconds + 0.8f, hertz, 6, 0.008f).Samples;
        Sound Vowel(float at, float sharp) => new Sound([.. voices]).BandPass(at, sharp);
        return Sound.Mix(Vowel(680, 3), Vowel(1120, 4).Gain(0.6f), Vowel(2600, 5).Gain(0.15f), new Sound(voices).LowPass(350).Gain(0.5f))
            .Swell(0.4f, 0.8f).Gain(0.8f);
    }

    /// <summary>A soft synthetic voice for a tune that cuts through drums.</summary>
    public static Sound Lead(float hertz, float seconds) =>
        Sound.Chorus(seconds + 0.1f, hertz, 2, 0.003f, Shape.Square).LowPass(new(2600, 1300, 0.15f)).Swell(0.01f, 0.1f).Tremolo(5.5f, 0.1f)
            .Gain(0.5f);
}
