namespace Vyr.Tables;

/// <summary>How a skill looks with each of a hero's skins.</summary>
[Table("skill_skin")]
public partial class SkillSkinVo
{
    public int Id { get; set; }

    [RefersTo<SkillVo>]
    [Key] public int SkillId { get; set; }

    /// <summary>0 serves every skin without a row of its own.</summary>
    [RefersTo<SkinVo>]
    [Key] public int SkinId { get; set; }

    [RefersTo<SkillPerformanceVo>]
    public int SkillPerformance { get; set; }

    public string Name { get; set; }
}
