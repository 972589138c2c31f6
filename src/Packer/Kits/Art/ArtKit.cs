namespace Packer;

/// <summary>All pictures of the interface. Pages name an atlas and a sprite: <c>atlas Atlas/Icons</c>, <c>spriteName Skill_11</c>.</summary>
public sealed class ArtKit : IKit
{
    public IEnumerable<Recipe> Recipes =>
    [
        new("Atlas/Icons", "atlas", () => Atlas([.. HeroSkills.All, .. CommonSkills.All, .. Talents.All, .. InterfaceSigns.All, .. BattleSigns.All])),
    ];

    private static byte[] Atlas(IEnumerable<Sign> signs)
    {
        var painter = new AtlasPainter();
        foreach (var sign in signs)
            sign.AddTo(painter);
        return painter.ToAsset();
    }
}
