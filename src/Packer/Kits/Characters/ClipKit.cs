namespace Packer;

/// <summary>The movements of everybody, one set for each hero: proportions and temper differ.</summary>
public sealed class ClipKit : IKit
{
    public IEnumerable<Recipe> Recipes =>
    [
        new("Animations/Human", "clips", () => ClipFile.Pack([.. new HumanClips(new(), Hold.Rifle, new()).Make()])),
    ];
}
