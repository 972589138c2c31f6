using System.Text;

namespace Packer;

/// <summary>
/// The movements of everybody: one set for each hero, since proportions and temper differ. Bots that play a hero have the same.
/// </summary>
public sealed class ClipKit : IKit
{
    /// <summary>From a hero's id to that of the bot who plays it.</summary>
    private const int ToBot = 10000;

    public IEnumerable<Recipe> Recipes
    {
        get
        {
            yield return new("Animations/Human", "clips", () => ClipFile.Pack(HumanClips.Make(new Physique().MakeSkeleton(), [Hold.Rifle], new(), new())));
            foreach (var hero in Hero.All)
            {
                var clips = new Lazy<byte[]>(() => ClipFile.Pack(hero.MakeClips()));
                yield return new($"AnimationScriptObject/anims_{hero.Id}", "clips", () => clips.Value);
                yield return new($"AnimationScriptObject/anims_{hero.Id + ToBot}", "clips", () => clips.Value);
                yield return new($"Controllers/Lobby_{hero.Name}", "controller", () => Encoding.UTF8.GetBytes(LobbyController(hero)));
            }
        }
    }

    /// <summary>
    /// In the lobby a hero may be shown with a family of guns that is not its own; then it stands as it likes best.
    /// </summary>
    private static string LobbyController(Hero hero)
    {
        var text = new StringBuilder($"# How {hero.Name} stands in the lobby\nclips AnimationScriptObject/anims_{hero.Id}\n\nlayer Move\n");
        var own = hero.Holds[0].Prefix;
        Add("", own);
        foreach (var prefix in (string[])["Rifles", "Guns", "Lens", "Shotgun", "Flat", "Double", "Fire", "Crossbow", "Electric", "Shrapnel", "Funnel"])
            Add(prefix + "_", Array.Exists(hero.Holds, hold => hold.Prefix == prefix) ? prefix : own);
        return text.ToString();

        void Add(string state, string clips)
        {
            text.Append($"  state {state}UI_Idle\n    clip {clips}_UI_Idle\n");
            text.Append($"  state {state}UI_Leisure\n    clip {clips}_UI_Leisure\n    to {state}UI_Idle after 0.95 over 0.15\n    calls UILeisureAnimState\n");
            text.Append($"  state {state}UI_Win\n    clip {clips}_UI_Win\n");
        }
    }
}
