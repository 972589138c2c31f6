namespace Packer.Sounds;

internal static class Drums
{
    public static Sound Kick() => Sound.Mix(
        Sound.Tone(0.4f, new(170, 47, 0.022f)).Decay(0.12f, 0.001f).Drive(1.4f),
        Sound.Noise(0.03f).BandPass(2200).Decay(0.004f).Gain(0.3f));

    public static Sound SoftKick() => Sound.Tone(0.4f, new(105, 46, 0.03f)).Decay(0.13f, 0.003f);

    public static Sound Snare() => Sound.Mix(
        Sound.Tone(0.2f, new(260, 185, 0.02f)).Decay(0.06f).Gain(0.6f),
        Sound.Noise(0.35f).BandPass(2600, 0.5f).LowPass(7500).Decay(0.075f).Gain(0.9f),
        Sound.Noise(0.02f).Decay(0.003f).LowPass(5000).Gain(0.5f));

    public static Sound SoftSnare() => Sound.Mix(
        Sound.Tone(0.15f, new(230, 175, 0.02f)).Decay(0.05f).Gain(0.5f),
        Sound.Noise(0.3f).BandPass(1900, 0.6f).Decay(0.06f, 0.002f).Gain(0.7f));

    public static Sound Rim() => Sound.Mix(
        Sound.Ring(820, 0.018f, Sound.Wood),
        Sound.Noise(0.02f).BandPass(2400).Decay(0.003f).Gain(0.4f)).Gain(0.6f);

    public static Sound Hat() => Sound.Noise(0.08f).HighPass(6500).LowPass(11000).Decay(0.016f, 0.001f).Gain(0.5f);

    public static Sound Shaker() => Sound.Noise(0.09f).BandPass(5600, 1.2f).Decay(0.022f, 0.016f).Gain(0.5f);

    public static Sound Tom(float hertz) => Sound.Mix(
        Sound.Tone(0.6f, new(hertz * 1.6f, hertz, 0.03f)).Decay(0.16f, 0.001f),
        Sound.Noise(0.08f).BandPass(hertz * 6).Decay(0.015f).Gain(0.35f));

    /// <summary>A big skin on a big barrel.</summary>
    public static Sound Barrel() => Sound.Mix(
        Sound.Tone(1.1f, new(120, 58, 0.035f)).Decay(0.26f, 0.002f),
        Sound.Tone(0.6f, new(190, 131, 0.03f)).Decay(0.1f, 0.002f).Gain(0.4f),
        Sound.Noise(0.2f).LowPass(900).Decay(0.035f).Gain(0.8f)).Drive(1.3f);

    public static Sound Anvil() => Sound.Ring(610, 0.16f, Sound.Plate).LowPass(5200).Gain(0.5f);

    public static Sound Crash() => Sound.Mix(
        Sound.Noise(2.2f).HighPass(3200).LowPass(9500).Decay(0.5f, 0.003f).Gain(0.5f),
        Sound.Ring(420, 0.35f, Sound.Plate).HighPass(900).Gain(0.12f));
}
