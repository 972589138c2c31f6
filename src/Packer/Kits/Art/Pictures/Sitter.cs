namespace Packer.Art;

/// <summary>The subject of a portrait: a fighter in one outfit, with its table names and its gun.</summary>
/// <param name="Id">The skin's id.</param>
/// <param name="Tone">The background colour.</param>
internal sealed record Sitter(string Name, int Id, string Tone, int Hero = 0, string Gun = "", string Hold = "")
{
    public static readonly Sitter[] All =
    [
        new("nova", 3000001, "3E6AA8", 300000, "rifle_rail", "Rifles"),
        new("nova_b", 3000002, "C9772E", 300000, "rifle_pulse", "Rifles"),
        new("rook", 3000011, "8A7A3A", 300001, "mg_anchor", "Guns"),
        new("rook_b", 3000012, "9A4A30", 300001, "flame_ember", "Fire"),
        new("vesper", 3000021, "6A4FA8", 300002, "sniper_long", "Lens"),
        new("vesper_b", 3000022, "7C95B8", 300002, "sniper_owl", "Lens"),
        new("lumen", 3000031, "3C9A86", 300003, "smg_spark", "Guns"),
        new("lumen_b", 3000032, "B8442E", 300003, "arc_lantern", "Electric"),
        new("cog", 3000041, "B8842C", 300004, "shotgun_breaker", "Shotgun"),
        new("cog_b", 3000042, "2C8290", 300004, "shotgun_rivet", "Shotgun"),
        new("juno", 3000051, "B03C44", 300005, "pistol_comet", "Double"),
        new("juno_b", 3000052, "2A7FA0", 300005, "funnel_wasp", "Funnel"),
        new("thorn", 3000061, "5A8A3C", 300006, "launcher_burr", "Shrapnel"),
        new("thorn_b", 3000062, "D0604A", 300006, "crossbow_reef", "Crossbow"),
        new("shade", 3000071, "9A2E78", 300007, "smg_whisper", "Double"),
        new("shade_b", 3000072, "3A5AA0", 300007, "smg_fang", "Double"),
        new("atlas", 3001001, "B84A42", 300100, "cannon_atlas", "Guns"),
        new("atlas_b", 3001002, "2A8AA8", 300100, "cannon_atlas_b", "Guns"),
        new("turret_cog", 330001, "B8842C"),
        new("boss_crane", 340001, "B85A2A"),
        new("boss_manta", 340002, "2A7A80"),
        new("drone_scrap", 341001, "A8692C"),
    ];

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
