namespace Vyr;

[Table("hero_skill")]
public partial class HeroSkillVo
{
    [Key] public int Id { get; set; }
    public int HeroId { get; set; }
    public int SkillPos { get; set; }
    public int SkillId { get; set; }
}
