namespace Packer.Art;

/// <summary>The subject of a portrait: a fighter in one outfit, with its table names and its gun.</summary>
/// <param name="Id">The skin's id.</param>
/// <param name="Tone">The background colour.</param>
internal sealed record Sitter(string Name, int Id, string Tone, int Hero = 0, string Gun = "", string Hold = "")
{
    /// <summary>A hero's two outfits: the background's colour and the gun.</summary>
    private static readonly Dictionary<string, (string Tone, string Gun)[]> Outfits = new()
    {
        ["nova"] = [("3E6AA8", "rifle_rail"), ("C9772E", "rifle_pulse")],
        ["rook"] = [("8A7A3A", "mg_anchor"), ("9A4A30", "flame_ember")],
        ["vesper"] = [("6A4FA8", "sniper_long"), ("7C95B8", "sniper_owl")],
        ["lumen"] = [("3C9A86", "smg_spark"), ("B8442E", "arc_lantern")],
        ["cog"] = [("B8842C", "shotgun_breaker"), ("2C8290", "shotgun_rivet")],
        ["juno"] = [("B03C44", "pistol_comet"), ("2A7FA0", "funnel_wasp")],
        ["thorn"] = [("5A8A3C", "launcher_burr"), ("D0604A", "crossbow_reef")],
        ["shade"] = [("9A2E78", "smg_whisper"), ("3A5AA0", "smg_fang")],
        ["atlas"] = [("B84A42", "cannon_atlas"), ("2A8AA8", "cannon_atlas_b")],
    };

    public static readonly Sitter[] All =
    [
        .. Characters.Hero.All.SelectMany(Dressed),
        new("turret_cog", 330001, "B8842C"),
        new("boss_crane", 340001, "B85A2A"),
        new("boss_manta", 340002, "2A7A80"),
        new("drone_scrap", 341001, "A8692C"),
    ];

    private static IEnumerable<Sitter> Dressed(Characters.Hero hero) => Outfits[hero.Name].Select((outfit, i) =>
        new Sitter(hero.Name + (i > 0 ? "_b" : ""), hero.Id * 10 + i + 1, outfit.Tone, hero.Id, outfit.Gun,
            hero.Holds[Math.Min(i, hero.Holds.Length - 1)].Prefix));

    public static Sitter Find(string name) =>
        Array.Find(All, sitter => sitter.Name == name) ?? throw new ArgumentException($"nobody is called '{name}'");

    /// <summary>The model in a pose, with the gun in its hands.</summary>
    public (Studio Studio, PosedModel Model) Sit(StudioLights lamps, string pose = "UI_Idle", float time = 0.6f, bool armed = true)
    {
        var studio = new Studio { StudioLights = lamps };
        var posed = new PosedModel(KitModels.Find(Name), Matrix4x4.Identity, Clip($"{Hold}_{pose}") ?? Clip(pose), time);
        studio.Add(posed);
        if (armed && Gun != "")
        {
            var gun = KitModels.Find(Gun);
            // Dual guns are one model attached twice; floating ones stay beside the head.
            var floats = Hold == "Funnel";
            studio.Add(new PosedModel(gun, floats ? Matrix4x4.CreateTranslation(0.34f, 1.68f, 0.1f) : posed["rightHandHook"]));
            if (floats || Hold == "Double")
                studio.Add(new PosedModel(gun, floats ? Matrix4x4.CreateTranslation(-0.36f, 1.56f, 0.1f) : posed["leftHandHook"]));
        }
        return (studio, posed);

        AnimationClip? Clip(string name) => KitModels.FindClip($"AnimationScriptObject/anims_{Hero}", name);
    }
}
