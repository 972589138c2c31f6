using static Packer.Sounds.Foley;
using static Packer.Sounds.Sound;

namespace Packer.Sounds;

/// <summary>What bullets, grenades and fists do to things.</summary>
internal static class Hits
{
    public static readonly Effect[] All =
    [
        // A dull knock with a bright transient. A fight has ten of these a second, so they stay well below the guns.
        new("sound_Hit_Flesh_1", -25, () => Flesh(130)),
        new("sound_Hit_Flesh_2", -25, () => Flesh(112)),
        new("sound_Hit_Bone_1", -18, () => Bone(1)),
        new("sound_Hit_Bone_2", -18, () => Bone(1.12f)),
        new("sound_Hit_Metal_1", -22, () => Metal(780)),
        new("sound_Hit_Metal_2", -22, () => Metal(940)),
        new("sound_Hit_Board_1", -23, () => Board(310)),
        new("sound_Hit_Board_2", -23, () => Board(370)),
        new("sound_Hit_Stone_1", -26, () => Stone(1500)),
        new("sound_Hit_Stone_2", -26, () => Stone(1800)),
        new("hit_flame", -28, () => Mix(Noise(0.3f).BandPass(1100, 0.6f).Swell(0.04f, 0.25f), Crackle(0.3f, 200).Gain(0.5f))),
        new("hit_arc", -23, () => Mix(Sparks(0.35f, 1800, new(90, 40, 0.1f)).Decay(0.08f).Drive(2), Thump(130, 0.03f).Gain(0.6f))),
        new("hit_explosion", -13, () => Explosion(1)),
        new("hit_explosion_small", -15.5f, () => Explosion(0.55f).Add(Bits(0.7f, 900, 9, Plate), 0.15f, 0.12f)),
        new("hit_flash", -15, () => Mix(Explosion(0.4f), Ringing(1.8f).Gain(0.35f))),
        new("hit_fire", -16, () => Bits(0.25f, 2300, 14, Bell).Add(FireStarts(1.8f), 0.05f, 1.4f)),
        new("break_wood", -17, () => Mix(Thump(140, 0.04f), Ring(280, 0.03f, Wood), Noise(0.3f).BandPass(900, 0.6f).Decay(0.045f))
            .Add(Crackle(0.25f, 420), 0.02f).Add(Bits(0.7f, 480, 14, Wood), 0.12f, 0.4f)),
        new("break_metal", -17, () => Mix(Clank(330, 0.14f), Thump(95, 0.05f), Noise(0.2f).BandPass(1500, 0.6f).Decay(0.03f))
            .Add(Clank(510, 0.1f), 0.09f, 0.5f).Add(Bits(0.8f, 900, 10, Plate), 0.2f, 0.35f)),

        new("sound_Grenade_Normal_Fuze", -23, () => Click(1500).Add(Ring(2100, 0.05f, Bar).Gain(0.3f), 0.02f)
            .Add(Noise(0.7f).BandPass(2700, 1.5f).Tremolo(30, 0.4f).Swell(0.05f, 0.4f).Gain(0.2f), 0.06f)),
        new("sound_Grenade_Normal_Ballistic", -24, () => Whoosh(0.45f, 600, 1300)),
        new("sound_Grenade_Normal_Explode", -13.5f, () => Explosion(0.8f).Add(Bits(0.9f, 700, 12, Plate), 0.2f, 0.1f)),
        new("sound_Grenade_Flare_Explode", -15, () => Mix(Explosion(0.35f), Noise(0.5f).HighPass(1500).LowPass(6000).Decay(0.08f))),
        new("sound_Grenade_Flare_Tinnitus", -24, () => Ringing(3)),
        new("sound_Grenade_Smoke_Ground", -21, () => Clank(600, 0.03f)
            .Add(Noise(1.9f).BandPass(new(2600, 1200, 0.7f), 0.7f).Decay(0.7f, 0.04f).Gain(0.6f), 0.08f)),
        new("sound_Grenade_Smoke_Tinnitus", -25, () => Noise(2.2f).LowPass(500).Tremolo(1.3f, 0.5f).Swell(0.3f, 1.2f)),
        new("Grenade_Firebombs_Ballistic", -24, () => Mix(
            Whoosh(0.5f, 500, 1000),
            Noise(0.5f).LowPass(500).Tremolo(23, 0.8f).Swell(0.1f, 0.2f).Gain(0.5f))),
        new("Grenade_Firebombs_Hit", -16, () => Bits(0.25f, 2100, 16, Bell).Add(Thump(90, 0.06f), 0.01f)
            .Add(FireStarts(1.2f), 0.03f, 1.4f)),
        new("Grenade_Firebombs_burning", -22, () => Fire(3).Loop(0.5f), Loops: true),
        new("Grenade_Firebombs_Out", -24, () => Mix(
            Noise(1).BandPass(new(3000, 700, 0.25f), 0.7f).Decay(0.28f, 0.03f),
            Crackle(0.6f, 500).Gain(0.4f))),
    ];

    private static Sound Flesh(float hertz) => Mix(
        Thump(hertz, 0.028f), Noise(0.12f).BandPass(new(1900, 700, 0.02f), 0.8f).Decay(0.018f).Drive(2).Gain(0.8f));

    /// <summary>The hit on the head: the same knock under a short high note that cuts through the mix.</summary>
    private static Sound Bone(float tune) => Mix(
        Flesh(140).Gain(0.8f), Ring(1480 * tune, 0.045f, Bar).Gain(0.6f), Tone(0.2f, 740 * tune).Decay(0.035f).Gain(0.4f));

    private static Sound Metal(float hertz) => Mix(
        Ring(hertz, 0.06f, Plate), Noise(0.08f).BandPass(2800).Decay(0.009f), Thump(190, 0.014f).Gain(0.4f)).LowPass(7000);

    private static Sound Board(float hertz) =>
        Mix(Ring(hertz, 0.028f, Wood), Noise(0.1f).BandPass(1300, 0.7f).Decay(0.014f), Thump(150, 0.018f).Gain(0.5f));

    private static Sound Stone(float hertz) => Mix(
        Noise(0.15f).BandPass(new(hertz, hertz * 0.6f, 0.02f), 0.8f).Decay(0.016f), Thump(210, 0.012f).Gain(0.5f))
            .Add(Bits(0.25f, 1700, 5, Wood), 0.03f, 0.25f);

    /// <summary>What is left in the ears: two notes that beat against each other, not a shrill one.</summary>
    private static Sound Ringing(float seconds) =>
        Mix(Tone(seconds, 2210), Tone(seconds, 2217), Tone(seconds, 1108).Gain(0.3f)).Gain(0.3f).Decay(seconds * 0.28f, 0.05f);

    public static Sound Crackle(float seconds, float perSecond) =>
        Grains(seconds, perSecond).BandPass(1500, 0.9f).Gain(3).Drive(2).Swell(0.01f, seconds * 0.5f);

    public static Sound Fire(float seconds) => Mix(
        Noise(seconds).LowPass(380).Tremolo(7.3f, 0.4f), Noise(seconds).BandPass(1000, 0.5f).Tremolo(12.1f, 0.5f).Gain(0.25f),
        Grains(seconds, 24).BandPass(1700).Gain(2.5f));

    private static Sound FireStarts(float seconds) =>
        Mix(Noise(seconds).LowPass(new(2600, 420, 0.12f)).Decay(0.2f, 0.05f), Fire(seconds).Swell(0.15f, seconds * 0.7f).Gain(0.7f));
}
