/*
 * Maps a row of skill_skin, found by SkillId and SkinId together, not by Id.
 */
namespace Vyr;

[Table("skill_skin")]
public partial class SkillSkinVo
{
    public int Id { get; set; }
    [Key] public int SkillId { get; set; }
    [Key] public int SkinId { get; set; }
    public int SkillPerformance { get; set; }
    public string Name { get; set; }
}
