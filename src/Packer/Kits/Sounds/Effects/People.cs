using static Packer.Sounds.Foley;
using static Packer.Sounds.Sound;

namespace Packer.Sounds;

/// <summary>Fighters' own sounds: steps, pain, gear. There is no speech.</summary>
internal static class People
{
    public static readonly Effect[] All =
    [
        .. Enumerable.Range(1, 4).Select(i => new Effect($"step_{i}", -28, () => Step(1 + i * 0.06f))),
        .. Enumerable.Range(1, 3).Select(i => new Effect($"hurt_{i}", -21, () => Groan(210 + i * 18, 0.2f)
        .Add(Thump(120, 0.025f), gain: 0.5f))),
        // A low knock under a falling note, which no gun has, so that it is recognised in the middle of a fight.
        new("hit_taken", -15, () => Mix(
            Thump(84, 0.04f),
            Tone(0.25f, new(520, 230, 0.05f), Shape.Triangle).Drive(2).Decay(0.05f, 0.002f).Gain(0.6f),
            Noise(0.12f).BandPass(new(1600, 600, 0.02f), 0.8f).Decay(0.02f).Drive(2).Gain(0.5f))),
        new("death", -19, () => Groan(230, 0.55f).Add(Thump(72, 0.07f), 0.42f, 1.1f).Add(Gear(0.25f), 0.44f, 0.6f)),
        new("magazine_half", -25, () => Click(1300, 0.005f).Add(Click(1750, 0.005f), 0.07f)),
        new("throw", -23, () => Mix(Whoosh(0.3f, 500, 1200), Gear(0.2f).Gain(0.4f))),
        new("fight_start", -20, () => Gear(0.25f).Add(Click(1000, 0.012f), 0.2f, 1.2f).Add(Click(1400, 0.012f), 0.32f, 1.2f)),
    ];

    public static readonly Effect[] Weapons =
    [
        new("sound_Switch_Rifles_Out", -24, () => Gear(0.16f).Add(Click(1500, 0.009f), 0.13f, 1.2f).Add(Click(1950, 0.006f), 0.2f)),
        new("sound_Switch_Guns_Out", -23, () => Gear(0.2f).Add(Clank(450, 0.03f), 0.16f).Add(Thump(110, 0.025f), 0.17f, 0.7f)),
        new("sound_Switch_Lens_Out", -24, () => Gear(0.2f).Add(Slide(0.12f, 1100, 2200), 0.12f).Add(Click(1700, 0.011f), 0.25f, 1.2f)),
        new("sound_Switch_Shotgun_Out", -23, () => Gear(0.16f).Add(Slide(0.08f, 1500, 800), 0.14f, 1.2f)
            .Add(Click(950, 0.013f), 0.21f, 1.2f).Add(Click(1250, 0.013f), 0.32f, 1.2f)),
        new("sound_Switch_Flat_Out", -25, () => Gear(0.12f).Add(Click(2000, 0.006f), 0.1f)),
        new("sound_Switch_Grenade_Out", -25, () => Gear(0.16f).Add(Ring(1400, 0.02f, Plate), 0.12f, 0.4f)),
        // Small loudspeakers play the brass and the snare, not the barrel.
        new("sound_battle_enter", -20, () => Noise(1.1f).BandPass(new(250, 1400, 0.8f), 0.8f).Swell(0.8f, 0.25f)
            .Add(Mix(Drums.Barrel().Gain(0.6f), Drums.Snare(), Together(Instruments.Brass, 0.3f, "D4", "D5").Gain(0.6f)), 0.8f)
            .Reverb(1, 0.15f)),
        new("sound_battle_exit", -25, () => Noise(1.4f).BandPass(new(1000, 220, 0.4f), 0.8f).Swell(0.1f, 1.2f).Reverb(1, 0.2f)),
    ];

    /// <summary>Heel, then sole.</summary>
    private static Sound Step(float tune) => Mix(
        Thump(96 * tune, 0.011f).Gain(0.6f), Noise(0.09f).BandPass(700 * tune, 0.6f).Normalize().Decay(0.012f, 0.002f))
            .Add(Noise(0.08f).BandPass(1300 * tune, 0.7f).Normalize().Decay(0.014f, 0.005f), 0.05f, 0.4f);

    /// <summary>A throat: a falling buzz through two formants.</summary>
    private static Sound Groan(float hertz, float seconds)
    {
        Sound Throat() => Chorus(seconds, new(hertz, hertz * 0.55f, seconds * 0.5f), 2, 0.01f).Add(Noise(seconds), gain: 0.25f);
        return Mix(Throat().BandPass(560, 3), Throat().BandPass(1050, 4).Gain(0.5f)).Swell(0.025f, seconds * 0.7f);
    }

    /// <summary>Cloth, straps and a buckle.</summary>
    public static Sound Gear(float seconds) => Mix(
        Noise(seconds).BandPass(1500, 0.6f).Tremolo(new(31, 19, 0.1f), 0.8f).Swell(seconds * 0.4f, seconds * 0.5f).Gain(0.5f),
        Noise(seconds).LowPass(420).Swell(seconds * 0.3f, seconds * 0.5f)).Add(Ring(1250, 0.012f, Plate), seconds * 0.6f, 0.15f);
}
