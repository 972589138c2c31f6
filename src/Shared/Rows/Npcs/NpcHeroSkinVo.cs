namespace Vyr.Tables;

/// <summary>The look of an NPC.</summary>
[Table("npc_hero_skin")]
public partial class NpcHeroSkinVo
{
    public int Id { get; set; }

    [RefersTo<NpcHeroVo>]
    [Key] public int NpcHeroId { get; set; }

    /// <summary>0 serves every skin without a row of its own.</summary>
    [Key] public int SkinId { get; set; }

    public string Name { get; set; }

    [RefersTo<PrefabShapeVo>]
    public int ShapeId { get; set; }

    /// <summary>A turret's appearance.</summary>
    [RefersTo<PerformanceVo>]
    public int BrushPerformance { get; set; }

    [RefersTo<PerformanceVo>]
    public int DiePerformance { get; set; }

    [RefersTo<GunEffectVo>]
    public int GunEffectId { get; set; }

    /// <summary>Picture behind the NPC on the loading screen.</summary>
    [AssetPath("Textures/Skins/{0}")]
    public int SkinIcon { get; set; }
}
