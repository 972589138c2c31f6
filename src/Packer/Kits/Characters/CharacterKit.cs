namespace Packer;

/// <summary>All people and machines that walk.</summary>
public sealed class CharacterKit : IKit
{
    public IEnumerable<Recipe> Recipes =>
    [
        .. Hero.All.SelectMany(hero => (Recipe[])
        [
            Recipe.Model($"Models/Players/{hero.Name}", () => hero.Make(false).MakeModel()),
            Recipe.Model($"Models/Players/{hero.Name}_b", () => hero.Make(true).MakeModel()),
        ]),
    ];
}
