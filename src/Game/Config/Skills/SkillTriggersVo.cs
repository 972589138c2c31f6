/*
 * Maps a row of skill_triggers, keyed by the pair SkillEffectId and NewTriggersId, so one effect
 * can have several weighted rows.
 */
namespace Vyr;

[Table("skill_triggers")]
public partial class SkillTriggersVo
{
    public int Id { get; set; }
    public string Name { get; set; }
    [Key] public int SkillEffectId { get; set; }
    [Key] public int NewTriggersId { get; set; }
    public float Weight { get; set; }
}
