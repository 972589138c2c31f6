/*
 * Lists the guns by name and turns each into two recipes: its model, and a lobby template that
 * shows the same model turned 90 degrees about x. The model recipe calls the gun's builder and
 * then MakeModel only when it runs. Both paths derive from the one name, so they cannot drift
 * apart.
 */
namespace Packer.Guns;

/// <summary>All guns. The lobby mounts guns along another axis, so it gets templates that rotate them.</summary>
public sealed class GunKit : IKit
{
    /// <summary>
    /// Make builds a new Gun per call, because a Gun's Sculpt gathers faces and would otherwise
    /// collect them twice.
    /// </summary>
    private static readonly (string Name, Func<Gun> Make)[] Guns =
    [
        ("rifle_rail", Rifles.Rail),
        ("rifle_pulse", Rifles.Pulse),
        ("sniper_long", Rifles.Longsight),
        ("sniper_owl", Rifles.Owl),
        ("shotgun_breaker", Rifles.Breaker),
        ("shotgun_rivet", Rifles.Rivet),
        ("mg_anchor", HeavyGuns.Anchor),
        ("flame_ember", HeavyGuns.Ember),
        ("launcher_burr", HeavyGuns.Burr),
        ("crossbow_reef", HeavyGuns.Reef),
        ("cannon_atlas", () => HeavyGuns.Atlas(nightRun: false)),
        ("cannon_atlas_b", () => HeavyGuns.Atlas(nightRun: true)),
        ("smg_spark", SmallGuns.Spark),
        ("arc_lantern", SmallGuns.Lantern),
        ("pistol_comet", SmallGuns.Comet),
        ("funnel_wasp", SmallGuns.Wasp),
        ("smg_whisper", SmallGuns.Whisper),
        ("smg_fang", SmallGuns.Fang),
    ];

    public IEnumerable<Recipe> Recipes =>
    [
        .. Guns.SelectMany(gun => (Recipe[])
        [
            Recipe.Model($"Models/Weapons/{gun.Name}", () => gun.Make().MakeModel()),
            Recipe.Template($"UIs/Weapons/{gun.Name}_D",
                $"object {gun.Name}_D\n  object Model\n    rotation 90 0 0\n    model Models/Weapons/{gun.Name}\n"),
        ]),
    ];
}
