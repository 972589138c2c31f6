namespace Vyr.Tables;

/// <summary>What a hero wears: another model, and another look of the gun in hand.</summary>
[Table("skin")]
public partial class SkinVo
{
    [Key] public int Id { get; set; }

    [RefersTo<HeroVo>]
    public int HeroId { get; set; }

    [RefersTo<PrefabShapeVo>(Asset = "Players/{0}")]
    public int ShapeId { get; set; }

    [LanguageKey] public partial string Name { get; set; }
    [LanguageKey] public partial string Intro { get; set; }

    /// <summary>Picture behind the hero on the loading screen.</summary>
    [AssetPath("Textures/Skins/{0}")]
    public int Icon { get; set; }

    public int EffectId { get; set; }
    public int Quality { get; set; }

    [RefersTo<GunEffectVo>]
    public int GunEffectId { get; set; }
}
