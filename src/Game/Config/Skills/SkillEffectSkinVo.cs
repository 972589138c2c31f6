/*
 * Maps a row of skill_effect_skin, whose key is SkillEffectId and SkillPerformance together; Id is
 * an ordinary column, not the key.
 */
namespace Vyr;

[Table("skill_effect_skin")]
public partial class SkillEffectSkinVo
{
    public int Id { get; set; }
    [Key] public int SkillEffectId { get; set; }
    [Key] public int SkillPerformance { get; set; }
    public int EffectActPerformance { get; set; }
    public int EffectSinglePerformance { get; set; }
    public string Name { get; set; }
}
