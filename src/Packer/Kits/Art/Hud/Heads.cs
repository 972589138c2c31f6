/*
 * Registers a round 64 by 64 portrait for each hero and four machines, under several names at
 * once.
 */
using Packer.Characters;

namespace Packer.Art;

/// <summary>Round avatars of all fighters, by name and by id.</summary>
internal static class Heads
{
    private const int Size = 64;

    private static readonly (string Model, string Name)[] All =
    [
        .. Hero.All.Select(static hero => (hero.Name, hero.Name)),
        ("turret_cog", "turret"), ("boss_crane", "crane"), ("boss_manta", "manta"), ("drone_scrap", "drone"),
    ];

    public static void AddTo(AtlasPainter painter) => painter.AddShots(Size, Size, All.Select(head =>
    {
        var sitter = Sitter.Find(head.Model);
        // The names are separated by spaces. Only a sitter with a positive Hero number gets the
        // numbered one, so the turret has just "turret Head_turret".
        var names = $"{head.Name} Head_{head.Name}" + (sitter.Hero > 0 ? $" Head_{sitter.Hero}" : "");
        return (names, (Paper.Painter)((canvas, size) => Portraits.Round(canvas, sitter, size, 1.5f)));
    }));
}
