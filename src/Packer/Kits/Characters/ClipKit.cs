using System.Text;

namespace Packer.Characters;

/// <summary>
/// A clip set for each hero, since proportions and stance differ. The bot that plays a hero shares its set.
/// </summary>
public sealed class ClipKit : IKit
{
    /// <summary>From a hero's id to that of the bot who plays it.</summary>
    private const int ToBot = 10000;

    private static readonly string[] Families =
        ["Rifles", "Guns", "Lens", "Shotgun", "Flat", "Double", "Fire", "Crossbow", "Electric", "Shrapnel", "Funnel"];

    public IEnumerable<Recipe> Recipes
    {
        get
        {
            yield return new("Animations/Human", "clips", () => ClipFile.Pack(BaseClips()));
            foreach (var hero in Hero.All)
            {
                var clips = new Lazy<byte[]>(() => ClipFile.Pack(hero.MakeClips()));
                yield return new($"AnimationScriptObject/anims_{hero.Id}", "clips", () => clips.Value);
                yield return new($"AnimationScriptObject/anims_{hero.Id + ToBot}", "clips", () => clips.Value);
                yield return new($"Controllers/Lobby_{hero.Name}", "controller", () => Encoding.UTF8.GetBytes(LobbyController(hero)));
            }
        }
    }

    /// <summary>The clips of the shared controller, which each fighter overrides with its own.</summary>
    private static List<AnimationClip> BaseClips() => HumanClips.Make(new Physique().MakeSkeleton(), [Hold.Rifle], new(), new());

    /// <summary>The lobby may ask for the states of any gun family; those that the hero lacks play the clips of its first.</summary>
    private static string LobbyController(Hero hero)
    {
        var text = new StringBuilder($"# How {hero.Name} stands in the lobby\nclips AnimationScriptObject/anims_{hero.Id}\n\nlayer Move\n");
        var own = hero.Holds[0].Prefix;
        Add("", own);
        foreach (var prefix in Families)
            Add(prefix + "_", Array.Exists(hero.Holds, hold => hold.Prefix == prefix) ? prefix : own);
        return text.ToString();

        void Add(string state, string clips)
        {
            text.Append($"  state {state}UI_Idle\n    clip {clips}_UI_Idle\n");
            text.Append($"  state {state}UI_Leisure\n    clip {clips}_UI_Leisure\n");
            text.Append($"    to {state}UI_Idle after 0.95 over 0.15\n    calls UILeisureAnimState\n");
            text.Append($"  state {state}UI_Win\n    clip {clips}_UI_Win\n");
        }
    }
}
