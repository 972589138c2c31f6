namespace Vyr;

[Table("ui_model_effect")]
public partial class UiModelEffectVo
{
    [Key] public int Id { get; set; }
    public int Type { get; set; }
    public int HeroId { get; set; }
    public int SkinId { get; set; }
    public int PerformanceId { get; set; }
    public string Name { get; set; }
    public int ParentPoint { get; set; }
    public int EffectType { get; set; }
    public int IsGun { get; set; }
}
