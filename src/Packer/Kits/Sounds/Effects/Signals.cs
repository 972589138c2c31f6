using static Packer.Sounds.Foley;
using static Packer.Sounds.Instruments;
using static Packer.Sounds.Sound;

namespace Packer.Sounds;

/// <summary>
/// In place of a narrator: short calls of drum and brass in the key of the battle music. A multi-kill climbs by one note for
/// each kill; the longer a streak grows, the bigger the chord under it.
/// </summary>
internal static class Signals
{
    private static readonly string[] Climb = ["D4", "F4", "A4", "D5", "F5"];

    public static readonly Effect[] All =
    [
        new("CombatVoice_FirstBlood", -16, () => Drums.Barrel().Add(Together(Brass, 0.7f, "D3", "A3", "D4"), 0.02f)
            .Add(Together(Brass, 0.25f, "C4", "E4"), 0.02f, 0.5f).Reverb(1.4f, 0.25f)),
        new("CombatVoice_DoubleKill", -17, () => Kills(2)),
        new("CombatVoice_TribleKill", -16.5f, () => Kills(3)),
        new("CombatVoice_QuadraKill", -16, () => Kills(4)),
        new("CombatVoice_PentaKill", -15, () => Kills(5).Add(Together(Choir, 0.9f, "D4", "A4", "D5"), 0.42f, 0.5f)),
        new("CombatVoice_KillingSpree", -17, () => Streak("D4", "A3", 0)),
        new("CombatVoice_Rampage", -17, () => Streak("F4", "A3", 1)),
        new("CombatVoice_Unstoppable", -16.5f, () => Streak("G4", "Bb3", 1)),
        new("CombatVoice_Dominating", -16.5f, () => Streak("A4", "C4", 2)),
        new("CombatVoice_Godlike", -16, () => Streak("Bb4", "D4", 2).Add(Together(Choir, 0.7f, "D4", "G4"), 0.2f, 0.4f)),
        new("CombatVoice_Legendary", -15, () => Streak("D5", "F4", 3).Add(Together(Choir, 1, "D4", "F4", "A4"), 0.2f, 0.5f)),
        new("CombatVoice_Ownage", -16, () => Streak("C5", "E4", 2)),
        // The end of a streak and a wiped-out team are falling lines.
        new("CombatVoice_Shutdown", -17, () => Run(Brass, 0.14f, 0.16f, "A4", "F4", "C4").Add(Drums.Barrel(), 0.42f)
            .Add(Together(Brass, 0.6f, "G2", "G3"), 0.42f).Reverb(1.3f, 0.25f)),
        new("CombatVoice_Aced", -15.5f, () => Run(Brass, 0.13f, 0.14f, "D4", "C4", "Bb3", "A3").Add(Drums.Barrel(), 0.52f)
            .Add(Together(Brass, 0.9f, "D2", "D3", "A3", "F4"), 0.52f).Reverb(1.6f, 0.3f)),
    ];

    private static Sound Kills(int count)
    {
        var call = Silence(0);
        for (var i = 0; i < count; i++)
            call.Add(Drums.Tom(82 + 12 * i), i * 0.11f, 0.6f).Add(Run(Brass, 0, i == count - 1 ? 0.5f : 0.08f, Climb[i]), i * 0.11f);
        return call.Add(Together(Brass, 0.5f, "D3", "A3"), (count - 1) * 0.11f, 0.7f).Reverb(1.3f, 0.22f);
    }

    private static Sound Streak(string top, string under, int weight)
    {
        var call = Mix(Drums.Barrel(), Run(Brass, 0, 0.12f, under)).Add(Together(Brass, 0.45f + 0.12f * weight, top, under, "D3"), 0.18f);
        for (var i = 0; i < weight; i++)
            call.Add(Drums.Barrel(), 0.18f + 0.16f * i, 0.7f);
        return call.Reverb(1.3f, 0.24f);
    }
}
