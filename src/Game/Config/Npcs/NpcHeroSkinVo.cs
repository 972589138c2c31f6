namespace Vyr;

[Table("npc_hero_skin")]
public partial class NpcHeroSkinVo
{
    public int Id { get; set; }
    [Key] public int NpcHeroId { get; set; }
    [Key] public int SkinId { get; set; }
    public string Name { get; set; }
    public int ShapeId { get; set; }
    public int BrushPerformance { get; set; }
    public int DiePerformance { get; set; }
    public int GunEffectId { get; set; }
    public int SkinIcon { get; set; }
}
