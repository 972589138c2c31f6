using static Packer.Sounds.Foley;
using static Packer.Sounds.Sound;

namespace Packer.Sounds;

/// <summary>A signature sound for each skill, recognisable by its first tenth of a second.</summary>
internal static class Skills
{
    public static readonly Effect[] All =
    [
        new("skill_lance", -15, () => Chorus(0.45f, new(110, 640, 0.3f), 3, 0.01f).LowPass(new(500, 3000, 0.3f), 1.2f)
            .Swell(0.4f, 0.03f).Gain(0.5f)
            .Add(Mix(
                Fm(0.9f, new(1300, 150, 0.07f), 1.5f, new(5, 0, 0.15f)).Decay(0.16f),
                Thump(55, 0.12f),
                Noise(0.2f).BandPass(2600, 0.5f).Decay(0.02f)), 0.44f)
            .Reverb(1, 0.15f)),
        new("skill_overdrive", -19, () => Mix(
            Chorus(1.2f, new(60, 330, 0.5f), 4, 0.008f).LowPass(new(400, 2400, 0.5f), 1.3f),
            Noise(1.2f).BandPass(new(500, 2300, 0.5f), 2).Gain(0.7f))
            .Swell(0.7f, 0.35f).Add(Together(Instruments.Brass, 0.2f, "D4", "A4"), 0.75f, 0.4f)),
        new("skill_bulwark", -17, () => Mix(
            Thump(62, 0.16f),
            Chorus(1.3f, new(73, 110, 0.3f), 4, 0.006f).LowPass(new(200, 900, 0.3f), 1.2f).Swell(0.15f, 0.9f),
            Ring(440, 0.25f, Bell).Gain(0.16f))
            .Reverb(1.2f, 0.15f)),
        new("skill_slam", -14, () => Mix(
            Thump(44, 0.2f),
            Noise(0.6f).LowPass(new(2600, 300, 0.05f)).Decay(0.09f).Drive(2.5f),
            Noise(1.2f).LowPass(200).Decay(0.3f, 0.03f))
            .Add(Bits(0.9f, 420, 22, Wood), 0.08f, 0.4f).Reverb(0.8f, 0.12f, 1800)),
        new("skill_charge", -17, () => Mix(
            Whoosh(0.9f, 300, 900, 0.25f),
            People.Gear(0.8f),
            Tone(0.9f, new(60, 95, 0.4f), Shape.Saw).LowPass(260).Swell(0.2f, 0.4f))
            .Add(Clank(360, 0.05f), 0.02f, 0.4f).Add(Thump(70, 0.05f), 0.2f, 0.6f).Add(Thump(70, 0.05f), 0.46f, 0.6f)),
        new("skill_piercer", -15.5f, () => Mix(
            Thump(58, 0.08f),
            Noise(0.15f).BandPass(2400, 0.5f).Decay(0.012f).Drive(2),
            Tone(1.1f, new(1500, 560, 0.5f)).Tremolo(new(26, 9, 0.4f), 0.35f).Decay(0.3f, 0.02f).Gain(0.3f),
            Whoosh(1.1f, 2300, 800, 0.1f))
            .Reverb(1.3f, 0.2f)),
        new("skill_flare", -17, () => Whoosh(0.75f, 700, 2300, 0.8f)
            .Add(Tone(0.7f, new(500, 1250, 0.4f)).Swell(0.4f, 0.1f), gain: 0.18f)
            .Add(Mix(Thump(110, 0.06f), Hits.Crackle(1.1f, 130).Gain(0.6f), Ring(1180, 0.3f, Bell).Gain(0.2f)), 0.74f)
            .Reverb(1.3f, 0.2f)),
        new("skill_sunwell", -19, () => Mix(
            Together(Instruments.Choir, 1.1f, "F3", "A3", "C4", "F4"),
            Run(Instruments.Harp, 0.07f, 1, "F4", "A4", "C5", "F5").Gain(0.4f))
            .Reverb(1.8f, 0.25f)),
        new("skill_care", -19, () => Run(Instruments.Harp, 0.055f, 1, "F4", "G4", "A4", "C5", "D5", "F5", "A5").Reverb(1.6f, 0.3f)),
        new("skill_build", -19, () => Clank(480, 0.04f).Add(Thump(150, 0.02f)).Add(Clank(520, 0.04f), 0.17f)
            .Add(Clank(470, 0.04f), 0.34f).Add(Reloads.Ratchet(6, 0.045f, 1200), 0.55f).Add(Clank(620, 0.06f), 0.86f, 1.2f)
            .Add(Thump(95, 0.04f), 0.86f)),
        new("skill_magnet", -17, () => Mix(
            Chorus(0.9f, new(70, 390, 0.3f), 3, 0.02f).LowPass(1500, 1.5f).Tremolo(new(13, 38, 0.3f), 0.8f),
            Tone(0.9f, new(45, 160, 0.4f)))
            .Swell(0.6f, 0.1f).Add(Thump(66, 0.09f), 0.82f).Reverb(0.8f, 0.12f)),
        new("skill_beacon", -14.5f, () => Radio().Add(Whoosh(0.75f, 2300, 260, 0.85f), 0.42f).Add(Explosion(0.7f), 1.12f, 1.3f)),
        new("skill_rocket", -16, () => Mix(
            Thump(80, 0.06f),
            Noise(1.1f).BandPass(new(2100, 620, 0.35f), 0.5f).Drive(2).Decay(0.28f, 0.015f),
            Noise(1.1f).LowPass(300).Decay(0.3f, 0.02f))),
        new("skill_jet", -19, () => Mix(
            Noise(0.65f).LowPass(new(2600, 500, 0.15f), 1.1f).Decay(0.15f, 0.012f).Drive(1.6f),
            Tone(0.6f, new(150, 320, 0.2f), Shape.Saw).LowPass(700).Decay(0.15f, 0.02f).Gain(0.4f))),
        new("skill_bramble", -18, () => Creak(0.4f).Add(Mix(Thump(100, 0.04f), Ring(260, 0.03f, Wood), Hits.Crackle(0.45f, 320)), 0.36f)
            .Add(Whoosh(0.4f, 700, 1500, 0.2f), 0.36f, 0.6f).Add(Bits(0.5f, 420, 12, Wood), 0.42f, 0.35f)),
        new("skill_snap", -16, () => Slide(0.06f, 900, 1900)
            .Add(Mix(Clank(540, 0.11f), Clank(710, 0.08f).Gain(0.7f), Thump(105, 0.035f)), 0.05f)),
        new("skill_place", -23, () => Thump(130, 0.025f).Add(Click(1150, 0.009f), 0.005f)
            .Add(Tone(0.16f, 880).Decay(0.035f), 0.13f, 0.35f)),
        new("skill_vanish", -19, () => Mix(
            Noise(0.9f).BandPass(new(900, 1700, 0.4f), 1).Decay(0.22f),
            Chorus(0.9f, 147, 4, 0.01f).LowPass(700).Decay(0.25f).Gain(0.5f))
            .Reverse().Add(Thump(75, 0.04f), 0.88f, 0.5f).Reverb(0.9f, 0.2f)),
        new("skill_blades", -17, () => Swish(1).Add(Swish(1.12f), 0.17f).Add(Swish(1.25f), 0.34f, 1.1f)),
        new("skill_plating", -18, () => Clank(420, 0.04f).Add(Clank(470, 0.04f), 0.1f).Add(Clank(530, 0.05f), 0.19f)
            .Add(Thump(80, 0.07f), 0.28f, 1.2f).Add(Clank(350, 0.1f), 0.28f)
            .Add(Chorus(0.6f, new(110, 165, 0.1f), 3, 0.006f).LowPass(700).Swell(0.05f, 0.5f), 0.28f, 0.4f)),
        new("skill_roll", -23, () => Mix(People.Gear(0.4f), Whoosh(0.4f, 500, 900).Gain(0.6f)).Add(Thump(92, 0.025f), 0.06f, 0.7f)
            .Add(Thump(84, 0.025f), 0.34f, 0.8f)),
        new("skill_dash", -20, () => Mix(Whoosh(0.4f, 1700, 500, 0.2f), Noise(0.4f).LowPass(350).Swell(0.06f, 0.3f))),
    ];

    private static Sound Swish(float tune) => Mix(
        Whoosh(0.17f, 600 * tune, 1900 * tune, 0.5f), Noise(0.17f).LowPass(500).Swell(0.08f, 0.09f),
        Ring(1050 * tune, 0.05f, Bar).Swell(0.06f, 0.2f).Gain(0.2f));

    private static Sound Creak(float seconds) => Grains(seconds, 160).BandPass(new(380, 620, 0.3f), 5).Gain(5).Drive(1.5f)
        .Swell(0.1f, 0.05f);

    /// <summary>Two notes on a narrow channel, with the click of its key.</summary>
    private static Sound Radio() => Mix(Noise(0.42f).Gain(0.12f), Tone(0.16f, 740, Shape.Square).Gain(0.35f))
        .Add(Tone(0.2f, 990, Shape.Square), 0.18f, 0.35f).BandPass(1300, 1).Drive(1.5f).Swell(0.01f, 0.03f)
        .Add(Click(1600), 0.4f, 0.3f).Gain(0.5f);
}
