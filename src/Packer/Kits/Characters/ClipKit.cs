namespace Packer;

/// <summary>The movements of everybody, one set for each hero: proportions and temper differ.</summary>
public sealed class ClipKit : IKit
{
    public IEnumerable<Recipe> Recipes =>
    [
        new("Animations/Human", "clips", () => ClipFile.Pack([.. new HumanClips(new(), Hold.Rifle, new()).Make()])),
        .. Hero.All.Select(hero => new Recipe($"AnimationScriptObject/anims_{hero.Id}", "clips",
            () => ClipFile.Pack([.. hero.Holds.SelectMany(hold => new HumanClips(hero.Shape, hold, hero.Gait).Make())]))),
    ];
}
