using static Packer.Sounds.Foley;
using static Packer.Sounds.Sound;

namespace Packer.Sounds;

/// <summary>
/// Every gun in layers: a bright transient (crack), a low body (punch), a noise blast between them, and an echo tail (street).
/// Guns that fire fast are short and quieter, so that a burst stays a row of shots.
/// </summary>
internal static class Shots
{
    private static Sound Crack(float hertz, float decay) =>
        Noise(decay * 12).BandPass(hertz, 0.45f).LowPass(10000).Normalize().Drive(2).Decay(decay * 1.7f, 0.0003f);

    private static Sound Punch(float hertz, float decay) =>
        Tone(decay * 6, new(hertz * 5, hertz, 0.009f)).Drive(1.5f).Decay(decay * 0.75f, 0.0006f).Gain(0.6f);

    /// <summary>Starts bright and closes within a few hundredths of a second.</summary>
    private static Sound Blast(float hertz, float decay) =>
        Noise(decay * 9).LowPass(new(hertz * 7, hertz * 0.8f, decay * 0.8f)).Normalize().Drive(2).Decay(decay * 1.3f, 0.0005f);

    private static Sound Street(float seconds, float hertz) =>
        Noise(seconds).BandPass(new(hertz * 1.6f, hertz * 0.4f, seconds * 0.25f), 0.5f).Normalize().Decay(seconds * 0.22f, 0.015f);

    public static readonly Effect[] All =
    [
        new("shot_rifle", -15.5f, () => Mix(
            Crack(2900, 0.006f), Punch(84, 0.034f), Blast(1100, 0.026f).Gain(0.7f),
            Fm(0.3f, new(1500, 210, 0.035f), 1.41f, new(5, 0, 0.08f)).Decay(0.055f, 0.002f).Gain(0.4f),
            Street(0.5f, 900).Gain(0.16f))),
        new("shot_pulse", -16, () => Mix(
            Fm(0.25f, new(980, 130, 0.028f), 0.5f, new(3, 0.2f, 0.05f)).Decay(0.05f).Drive(1.6f),
            Punch(96, 0.03f).Gain(0.8f), Crack(1900, 0.005f).Gain(0.6f), Street(0.35f, 700).Gain(0.12f))),
        new("shot_mg", -15.5f, () => Mix(
            Crack(2100, 0.007f), Punch(62, 0.045f), Blast(720, 0.036f), Clank(640, 0.02f).Gain(0.16f), Street(0.45f, 600).Gain(0.16f))),
        new("shot_flame", -16, () => Mix(
            Noise(2.4f).LowPass(420).Tremolo(11, 0.35f).Drive(2),
            Noise(2.4f).BandPass(1300, 0.5f).Tremolo(17, 0.3f).Gain(0.5f),
            Grains(2.4f, 60).BandPass(1800).Gain(2)).Loop(0.4f), Loops: true),
        new("shot_sniper", -13, () => Mix(
            Crack(2600, 0.011f), Punch(50, 0.1f), Blast(620, 0.11f), Street(1.6f, 800).Gain(0.3f))
            .Add(Crack(1100, 0.04f), 0.17f, 0.14f).Add(Crack(800, 0.06f), 0.31f, 0.08f).Reverb(1.7f, 0.16f, 2000)),
        new("shot_owl", -15, () => Mix(
            Crack(3100, 0.008f), Punch(76, 0.055f), Blast(950, 0.055f), Street(1, 1000).Gain(0.22f))
            .Add(Crack(1400, 0.03f), 0.13f, 0.1f).Reverb(1.1f, 0.12f, 2400)),
        new("shot_smg", -16.5f, () => Mix(
            Crack(2700, 0.005f), Punch(118, 0.022f), Blast(1500, 0.019f).Gain(0.8f), Street(0.25f, 1000).Gain(0.1f))),
        new("shot_arc", -16.5f, () => Mix(
            Sparks(0.22f, 2000, new(140, 50, 0.06f)).Decay(0.05f).Drive(2), Crack(2500, 0.004f),
            Fm(0.2f, new(700, 160, 0.03f), 2.7f, new(6, 1, 0.05f)).Decay(0.045f).Gain(0.5f), Punch(120, 0.02f).Gain(0.6f))),
        new("shot_shotgun", -14, () => Mix(
            Crack(1700, 0.013f), Punch(54, 0.075f), Blast(560, 0.085f).Gain(1.2f), Street(0.9f, 600).Gain(0.3f)).Reverb(0.9f, 0.12f, 1800)),
        new("shot_rivet", -14.5f, () => Mix(
            Crack(1900, 0.01f), Punch(60, 0.065f), Blast(640, 0.06f), Clank(720, 0.09f).Gain(0.3f), Street(0.7f, 700).Gain(0.2f))),
        new("shot_pistol", -15.5f, () => Mix(
            Crack(3300, 0.006f), Punch(132, 0.03f), Blast(1500, 0.03f).Gain(0.8f), Street(0.5f, 1100).Gain(0.18f))),
        new("shot_wasp", -16.5f, () => Mix(
            Tone(0.16f, new(2100, 420, 0.03f), Shape.Triangle).Decay(0.04f, 0.001f),
            Fm(0.16f, new(1050, 210, 0.03f), 2, new(2, 0, 0.04f)).Decay(0.045f).Gain(0.7f), Punch(140, 0.015f).Gain(0.4f)).LowPass(5000)),
        new("shot_launcher", -15, () => Mix(
            Tone(0.4f, new(260, 88, 0.03f)).Decay(0.06f, 0.002f).Gain(0.6f),
            Noise(0.4f).BandPass(new(620, 380, 0.05f), 2.2f).Normalize().Decay(0.07f, 0.002f), Crack(1500, 0.007f).Gain(0.5f),
            Street(0.5f, 600).Gain(0.2f)).Add(Click(1500), 0.07f, 0.15f).Reverb(0.5f, 0.1f)),
        new("shot_crossbow", -16, () => Mix(
            Pluck(0.4f, 92, 0.6f, 0.12f).Gain(1.4f), Thump(150, 0.025f).Gain(0.7f), Click(1500, 0.005f).Gain(0.5f))
            .Add(Whoosh(0.32f, 2600, 900, 0.15f), 0.015f, 0.55f)),
        new("shot_whisper", -18.5f, () => Mix(
            Noise(0.2f).BandPass(new(800, 350, 0.04f), 0.8f).Decay(0.034f, 0.006f), Punch(105, 0.02f).Gain(0.3f)).LowPass(900)
                .Add(Click(2100, 0.004f), 0.035f, 0.3f)),
        new("shot_fang", -16.5f, () => Mix(
            Crack(2200, 0.005f), Punch(150, 0.017f), Ring(520, 0.012f, Wood).Gain(0.4f), Blast(1200, 0.012f))),
        new("shot_cannon", -13, () => Mix(
            Crack(1500, 0.012f), Punch(43, 0.1f), Blast(480, 0.08f).Gain(1.2f), Clank(310, 0.05f).Gain(0.2f),
            Street(0.9f, 450).Gain(0.3f))),
        new("shot_turret", -18, () => Mix(
            Crack(2400, 0.004f), Punch(170, 0.016f), Ring(900, 0.025f, Plate).Gain(0.28f), Blast(1700, 0.014f)).HighPass(140)),
    ];
}
