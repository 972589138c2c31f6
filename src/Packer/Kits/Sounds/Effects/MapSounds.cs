using static Packer.Sounds.Foley;
using static Packer.Sounds.Instruments;
using static Packer.Sounds.Sound;

namespace Packer.Sounds;

/// <summary>Things on the map, goals, and the machines that defend them.</summary>
internal static class MapSounds
{
    public static readonly Effect[] All =
    [
        // Rewards rise in pitch, and each has its own timbre.
        new("item_pickup", -21, () => People.Gear(0.14f).Add(Run(Kalimba, 0.07f, 0.3f, "A5"), 0.07f, 0.6f)),
        new("item_heal", -20, () => Run(Marimba, 0.11f, 0.4f, "F5", "C6").Add(Run(Flute, 0.11f, 0.18f, "F4", "C5"), gain: 0.3f)
            .Reverb(0.9f, 0.2f)),
        new("item_shield", -20, () => Mix(
            Chorus(0.65f, new(147, 294, 0.2f), 3, 0.006f).LowPass(new(400, 1500, 0.2f), 1.3f).Swell(0.2f, 0.35f),
            Ring(880, 0.1f, Bell).Gain(0.2f))),
        new("item_speed", -21, () => Run(Staccato, 0.065f, 0.1f, "D5", "F5", "A5", "D6").Add(Whoosh(0.4f, 700, 2000, 0.6f), gain: 0.5f)),
        new("level_up", -17, () => Run(Brass, 0.1f, 0.1f, "F4", "A4", "C5").Add(Together(Brass, 0.45f, "F4", "C5", "F5"), 0.3f, 0.8f)
            .Add(Run(Kalimba, 0.05f, 0.5f, "F5", "A5", "C6", "F6"), 0.3f, 0.5f).Reverb(1.1f, 0.2f)),
        new("reborn", -19, () => Mix(
            Together(Choir, 0.6f, "D3", "A3", "D4").Gain(0.7f),
            Run(Harp, 0.09f, 1, "D4", "A4", "D5", "F5", "A5"),
            Whoosh(1, 350, 1500, 0.7f).Gain(0.5f))
            .Reverb(1.4f, 0.25f)),
        new("bomb_set", -18, () => Thump(100, 0.05f).Add(Clank(430, 0.06f), 0.01f).Add(Tick(1), 0.3f).Add(Tick(0.85f), 0.6f)
            .Add(Tick(1), 0.9f).Add(Tick(0.85f), 1.2f)),
        new("bomb_pickup", -20, () => Mix(Ring(390, 0.16f, Bell), Thump(140, 0.03f), Click(1400).Gain(0.5f))
            .Add(Ring(520, 0.09f, Bell), 0.09f, 0.3f)),
        new("bomb_explosion", -11.5f, () => Explosion(2).Add(Explosion(0.9f), 0.13f, 0.5f).Add(Bits(1.8f, 500, 30, Plate), 0.4f, 0.12f)),
        new("bomb_work", -24, () => Reloads.Ratchet(5, 0.09f, 1250).Add(Click(1700), 0.62f).Add(Reloads.Ratchet(4, 0.11f, 1050), 0.85f)
            .Add(Click(900, 0.012f), 1.45f).Add(Silence(0.1f), 1.75f), Loops: true),
        new("bomb_defuse", -23, () => Mix(
                Tone(0.12f, 1240).Swell(0.01f, 0.05f).Gain(0.25f).Add(Silence(1.2f)),
                Chorus(1.3f, 92, 3, 0.01f).LowPass(420).Gain(0.12f))
            .Add(Click(2100, 0.004f), 0.22f).Add(Click(1850, 0.004f), 0.36f, 0.8f).Add(Reloads.Ratchet(3, 0.07f, 1900), 0.55f, 0.5f)
            .Add(Click(1500, 0.01f), 0.95f, 1.2f).Loop(0.1f), Loops: true),
        new("sound_Objects_Pickup", -22, () => People.Gear(0.14f).Add(Click(1250, 0.008f), 0.1f)),
        new("sound_Objects_Discard", -23, () => People.Gear(0.12f).Add(Thump(125, 0.025f), 0.16f).Add(Clank(560, 0.02f), 0.17f, 0.4f)),
        new("step_mecha", -25, () => Mix(HeavyStep().Gain(0.6f), Noise(0.2f).BandPass(900).Decay(0.03f).Gain(0.2f))),
        new("area_taken", -18, () => Together(Brass, 0.3f, "D3", "A3", "D4").Add(Together(Brass, 0.8f, "F3", "C4", "F4"), 0.38f)
            .Reverb(1.5f, 0.25f)),
        new("warn", -19, () => Beep(0.13f).Add(Beep(0.2f), 0.2f)),

        new("mecha_ready", -16, () => Reloads.Ratchet(4, 0.08f, 500)
            .Add(Mix(
                Chorus(1.7f, new(24, 62, 0.4f), 3, 0.02f).Drive(2).LowPass(new(250, 900, 0.5f), 1.1f),
                Noise(1.7f).LowPass(500).Tremolo(new(14, 34, 0.4f), 0.8f))
                .Swell(0.25f, 0.7f), 0.3f)
            .Add(Thump(52, 0.13f), 0.4f).Add(Clank(300, 0.08f), 1.3f, 0.4f)),
        new("boss_entry", -13.5f, () => Siren(2.6f).Gain(0.45f).Add(HeavyStep(), 0.7f, 0.9f).Add(HeavyStep(), 1.45f)
            .Add(HeavyStep(), 2.2f, 1.2f).Reverb(1.8f, 0.2f, 1800)),
        new("boss_attack", -14, () => MetalGroan(0.6f)
            .Add(Mix(
                Thump(42, 0.2f),
                Clank(210, 0.16f).Gain(0.6f),
                Noise(0.5f).LowPass(new(2400, 260, 0.06f)).Decay(0.1f).Drive(2)), 0.5f, 1.3f)
            .Reverb(1, 0.15f, 1600)),
        new("boss_fire", -15.5f, () => Mix(
            Hits.Fire(2.4f),
            Noise(2.4f).LowPass(new(2600, 700, 0.5f)).Tremolo(19, 0.35f).Drive(2),
            Chorus(2.4f, new(55, 41, 0.6f), 3, 0.02f).LowPass(400).Gain(0.6f))
            .Swell(0.12f, 1)),
        new("boss_death", -12.5f, () => Explosion(0.7f).Add(MetalGroan(1.4f), 0.3f, 0.6f).Add(Explosion(0.6f), 0.45f, 0.8f)
            .Add(Explosion(0.8f), 0.95f, 0.9f).Add(Explosion(1.8f), 1.6f, 1.3f).Add(Bits(1.6f, 420, 24, Plate), 2, 0.15f)),
        new("turret_death", -16, () => Explosion(0.5f).Add(Bits(0.8f, 1000, 12, Plate), 0.12f, 0.3f)
            .Add(Pluck(0.4f, 160, 0.7f, 0.1f), 0.15f, 0.4f)),
    ];

    private static Sound Tick(float tune) => Ring(1150 * tune, 0.02f, Bar).Add(Click(1900 * tune, 0.003f), gain: 0.4f);

    private static Sound Beep(float seconds) =>
        Mix(Tone(seconds, 698, Shape.Square).LowPass(1900).Gain(0.5f), Tone(seconds, 698)).Swell(0.008f, 0.04f);

    private static Sound Siren(float seconds) =>
        Mix(Chorus(seconds * 0.5f, new(230, 440, 0.35f), 3, 0.006f))
            .Add(Chorus(seconds * 0.5f, new(440, 210, 0.5f), 3, 0.006f), seconds * 0.5f).LowPass(1500).Swell(0.25f, 0.6f);

    private static Sound HeavyStep() => Mix(Thump(40, 0.16f), Clank(170, 0.1f).Gain(0.4f), Noise(0.5f).LowPass(700).Decay(0.08f));

    /// <summary>Old steel bends.</summary>
    private static Sound MetalGroan(float seconds) => Mix(
        Fm(seconds, new(150, 92, seconds * 0.5f), 1.37f, new(2.5f, 5, seconds)),
        Fm(seconds, new(233, 140, seconds * 0.4f), 1.71f, 3).Gain(0.5f)).LowPass(1300).Tremolo(21, 0.4f).Swell(0.15f, 0.25f);
}
