using static Packer.Sounds.Foley;
using static Packer.Sounds.Instruments;
using static Packer.Sounds.Sound;

namespace Packer.Sounds;

/// <summary>The interface: wood and bells, quiet enough to be heard a thousand times.</summary>
internal static class Clicks
{
    public static readonly Effect[] All =
    [
        new("ui_click", -23, () => Knock(640)),
        new("ui_back", -23, () => Knock(430)),
        new("ui_tab", -26, () => Knock(980).Gain(0.6f)),
        new("ui_open", -24, () => Whoosh(0.24f, 450, 1500, 0.6f).Add(Knock(560), 0.12f, 0.3f)),
        new("ui_close", -24, () => Whoosh(0.22f, 1400, 400, 0.35f)),
        new("ui_buy", -19, () => Coin(1).Add(Coin(1.12f), 0.07f, 0.8f).Add(Coin(0.94f), 0.13f, 0.9f).Add(Coin(1.26f), 0.2f, 0.7f)),
        new("ui_reward", -16, () => Run(Kalimba, 0.13f, 0.6f, "F5", "A5", "C6").Add(Together(Harp, 0.8f, "F4", "C5"), 0.26f, 0.5f)
            .Reverb(1.3f, 0.3f)),
        new("ui_error", -20, () => Mix(Thump(120, 0.035f), Ring(190, 0.03f, Wood))
            .Add(Mix(Thump(104, 0.04f), Ring(165, 0.03f, Wood)), 0.14f)),
        new("ui_count", -20, () => Mix(Ring(880, 0.03f, Wood), Tone(0.12f, 880).Decay(0.03f).Gain(0.3f))),
        new("ui_victory", -16, () => Run(Brass, 0.13f, 0.14f, "C4", "F4", "A4").Add(Drums.Barrel(), 0.39f)
            .Add(Together(Brass, 1, "F3", "C4", "F4", "C5"), 0.39f).Add(Together(Choir, 1.2f, "F4", "A4", "F5"), 0.39f, 0.5f).Reverb(1.6f, 0.3f)),
        new("ui_defeat", -17, () => Run(Brass, 0.17f, 0.18f, "D4", "C4", "Bb3").Add(Drums.Barrel(), 0.51f, 0.7f)
            .Add(Together(Brass, 1, "D2", "D3", "A3"), 0.51f, 0.8f).Reverb(1.6f, 0.3f)),
        new("ui_ready", -16, () => Drums.Snare().Add(Drums.Kick(), gain: 0.7f).Reverb(0.7f, 0.14f)),
        new("ui_hero", -21, () => People.Gear(0.3f).Add(Click(1200, 0.008f), 0.22f, 0.6f)),
    ];

    private static Sound Knock(float hertz) =>
        Mix(Ring(hertz, 0.016f, Wood), Noise(0.03f).BandPass(hertz * 2.4f).Decay(0.003f, 0.001f).Gain(0.3f)).LowPass(4500);

    private static Sound Coin(float tune) => Mix(Ring(1950 * tune, 0.09f, 1, 1.52f, 2.3f), Click(2600 * tune, 0.002f).Gain(0.3f))
        .LowPass(7000);
}
