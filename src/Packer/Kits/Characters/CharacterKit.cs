namespace Packer;

/// <summary>All people and machines that walk.</summary>
public sealed class CharacterKit : IKit
{
    public IEnumerable<Recipe> Recipes =>
    [
        Recipe.Model("Models/Players/nova", () => Nova.Make(sunline: false)),
        Recipe.Model("Models/Players/nova_b", () => Nova.Make(sunline: true)),
    ];
}
