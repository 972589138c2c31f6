namespace Vyr;

[Table("fight_hero_grow")]
public partial class FightHeroGrowVo
{
    [Key] public int Id { get; set; }
    public int Level { get; set; }
    public int HeroId { get; set; }
    public string TalentParm { get; set; }
    public string TalentGrow1 { get; set; }
    public string TalentGrow2 { get; set; }
}
