namespace Vyr;

[Table("skin")]
public partial class SkinVo
{
    [Key] public int Id { get; set; }
    public int HeroId { get; set; }
    public int ShapeId { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
    public int Icon { get; set; }
    public int EffectId { get; set; }
    public int Quality { get; set; }
    public int GunEffectId { get; set; }
}
