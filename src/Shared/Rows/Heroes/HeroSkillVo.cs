namespace Vyr.Tables;

/// <summary>Which skill a hero, or an NPC, has in which place.</summary>
[Table("hero_skill")]
public partial class HeroSkillVo
{
    [Key] public int Id { get; set; }

    [RefersTo<HeroVo>]
    [RefersTo<NpcHeroVo>(Column = nameof(NpcHeroVo.HeroSkillId))]
    public int HeroId { get; set; }

    /// <summary>An E_HeroSkillPos.</summary>
    public int SkillPos { get; set; }

    [RefersTo<SkillVo>(Level = 1)]
    public int SkillId { get; set; }
}
