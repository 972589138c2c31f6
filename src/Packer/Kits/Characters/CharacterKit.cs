namespace Packer.Characters;

/// <summary>The models of heroes and mechas, and their templates for the lobby.</summary>
public sealed class CharacterKit : IKit
{
    public IEnumerable<Recipe> Recipes =>
    [
        .. Hero.All.SelectMany(hero => (Recipe[])
        [
            Recipe.Model($"Models/Players/{hero.Name}", () => hero.MakeModel(second: false)),
            Recipe.Model($"Models/Players/{hero.Name}_b", () => hero.MakeModel(second: true)),
            InLobby(hero.Name, hero.Name),
            InLobby($"{hero.Name}_b", hero.Name),
        ]),
    ];

    /// <summary>Has its hero's lobby controller, and a collider for clicks.</summary>
    private static Recipe InLobby(string model, string hero) => Recipe.Template($"UIs/Players/{model}_D", $"""
        object {model}_D
          model Models/Players/{model}
          Animator
            controller Controllers/Lobby_{hero}
          TransformSetup
          EffectsStatusCtr
          CapsuleCollider
            center 0 0.95 0
            radius 0.4
            height 1.9
        """);
}
