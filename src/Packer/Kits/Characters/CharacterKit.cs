using Vyr;

namespace Packer;

/// <summary>All people and machines that walk.</summary>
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

    /// <summary>Moves as its hero does in the lobby, and can be touched.</summary>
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
