namespace Vyr.Tables;

/// <summary>The talents that a hero gains, or may choose from, at a battle level.</summary>
[Table("fight_hero_grow")]
public partial class FightHeroGrowVo
{
    [Key] public int Id { get; set; }
    public int Level { get; set; }

    [RefersTo<HeroVo>]
    public int HeroId { get; set; }

    /// <summary>Gained at once, as talent:level,talent:level.</summary>
    [RefersTo<TalentVo>(List = true)]
    public string TalentParm { get; set; }

    /// <summary>One of two choices, in the same form; 0 offers none.</summary>
    [RefersTo<TalentVo>(List = true)]
    public string TalentGrow1 { get; set; }

    [RefersTo<TalentVo>(List = true)]
    public string TalentGrow2 { get; set; }
}
