using static Packer.Sounds.Foley;
using static Packer.Sounds.Sound;

namespace Packer.Sounds;

/// <summary>Hands at work on guns: each step of the movement has its own small sound.</summary>
internal static class Reloads
{
    public static readonly Effect[] All =
    [
        new("reload_rifle", -24, () => Click(1500).Add(Slide(0.14f, 2200, 1200), 0.03f).Add(Thump(180, 0.02f), 0.62f, 0.5f)
            .Add(Click(1100, 0.009f), 0.63f).Add(Slide(0.09f, 1300, 2400), 0.95f).Add(Click(1900), 1.06f)),
        new("reload_mg", -23, () => Clank(520, 0.03f).Add(Slide(0.25f, 900, 1500), 0.15f).Add(Chain(9, 0.055f), 0.5f)
            .Add(Thump(120, 0.035f), 1.25f).Add(Clank(430, 0.045f), 1.26f).Add(Click(1200, 0.01f), 1.55f)),
        new("reload_shotgun", -23, () => Click(900, 0.01f).Add(Slide(0.08f, 800, 1300), 0.01f).Add(Click(980, 0.01f), 0.3f)
            .Add(Slide(0.08f, 800, 1300), 0.31f).Add(Slide(0.1f, 1500, 800), 0.72f, 1.3f).Add(Click(1050, 0.013f), 0.8f, 1.2f)
            .Add(Slide(0.09f, 900, 1700), 0.92f, 1.3f).Add(Click(1300, 0.013f), 1.0f, 1.3f)),
        new("reload_sniper", -24, () => Click(1250, 0.009f).Add(Slide(0.16f, 1700, 900), 0.06f)
            .Add(Ring(1900, 0.05f, Bar).Gain(0.15f), 0.3f).Add(Thump(160, 0.022f), 0.75f, 0.5f).Add(Click(1000, 0.01f), 0.76f)
            .Add(Slide(0.15f, 900, 1900), 1.15f).Add(Click(1500, 0.011f), 1.31f)),
        new("reload_energy", -23, () => Click(1400)
            .Add(Mix(
                Chorus(1.1f, new(70, 250, 0.5f), 3, 0.01f).LowPass(new(300, 1500, 0.6f), 1.5f),
                Tone(1.1f, new(140, 500, 0.5f)).Gain(0.3f))
                .Swell(0.8f, 0.12f), 0.08f, 0.6f)
            .Add(Click(1700, 0.01f), 1.16f).Add(Tone(0.25f, 620).Decay(0.05f), 1.17f, 0.25f)),
        new("reload_crossbow", -24, () => Ratchet(8, 0.09f, 1300).Add(Pluck(0.3f, 130, 0.3f, 0.1f), 0.74f, 0.5f)
            .Add(Click(950, 0.014f), 0.78f, 1.4f)),
        new("reload_launcher", -23, () => Clank(460, 0.025f).Add(Ratchet(5, 0.12f, 900), 0.25f, 0.8f).Add(Thump(110, 0.03f), 0.95f)
            .Add(Clank(560, 0.04f), 0.96f)),
        new("gun_empty", -26, () => Click(1700, 0.004f).Add(Click(1200, 0.003f), 0.045f, 0.4f)),
    ];

    public static Sound Ratchet(int teeth, float step, float hertz)
    {
        var ratchet = Silence(0);
        for (var i = 0; i < teeth; i++)
            ratchet.Add(Click(hertz * (1 + 0.03f * i), 0.005f), i * step, SeededRandom.Around(0.8f, 0.2f));
        return ratchet;
    }

    private static Sound Chain(int links, float step)
    {
        var chain = Silence(0);
        for (var i = 0; i < links; i++)
            chain.Add(Ring(SeededRandom.Around(1300, 0.2f), 0.012f, Plate), SeededRandom.Around(i * step, 0.1f), 0.5f);
        return chain;
    }
}
