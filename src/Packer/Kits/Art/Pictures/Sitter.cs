namespace Packer.Art;

/// <summary>The subject of a portrait: a fighter in one outfit, with its table names.</summary>
/// <param name="Id">The skin's id.</param>
/// <param name="Tone">The background colour.</param>
internal sealed record Sitter(string Name, int Id, string Tone, int Hero = 0, string Hold = "")
{
    /// <summary>The backgrounds of a hero's two outfits.</summary>
    private static readonly Dictionary<string, string[]> Tones = new()
    {
        ["nova"] = ["3E6AA8", "C9772E"],
        ["rook"] = ["8A7A3A", "9A4A30"],
        ["vesper"] = ["6A4FA8", "7C95B8"],
        ["lumen"] = ["3C9A86", "B8442E"],
        ["cog"] = ["B8842C", "2C8290"],
        ["juno"] = ["B03C44", "2A7FA0"],
        ["thorn"] = ["5A8A3C", "D0604A"],
        ["shade"] = ["9A2E78", "3A5AA0"],
        ["atlas"] = ["B84A42", "2A8AA8"],
    };

    public static readonly Sitter[] All =
    [
        .. Characters.Hero.All.SelectMany(Dressed),
        new("turret_cog", 330001, "B8842C"),
        new("boss_crane", 340001, "B85A2A"),
        new("boss_manta", 340002, "2A7A80"),
        new("drone_scrap", 341001, "A8692C"),
    ];

    private static IEnumerable<Sitter> Dressed(Characters.Hero hero) => Tones[hero.Name].Select((tone, i) =>
        new Sitter(hero.Name + (i > 0 ? "_b" : ""), hero.Id * 10 + i + 1, tone, hero.Id,
            hero.Holds[Math.Min(i, hero.Holds.Length - 1)].Prefix));

    public static Sitter Find(string name) =>
        Array.Find(All, sitter => sitter.Name == name) ?? throw new ArgumentException($"nobody is called '{name}'");

    /// <summary>The model in a pose, with the gun in its hands.</summary>
    public (Studio Studio, PosedModel Model) Sit(StudioLights lamps, string pose = "UI_Idle", float time = 0.6f, bool armed = true)
    {
        var studio = new Studio { StudioLights = lamps };
        var posed = new PosedModel(KitModels.Find(Name), Matrix4x4.Identity, Clip($"{Hold}_{pose}") ?? Clip(pose), time);
        studio.Add(posed);
        if (armed && GunModels.Held.TryGetValue(Id, out var held) && KitModels.Has(held))
        {
            var gun = KitModels.Find(held);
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
