/*
 * Maps a row of the skill_effect_interrupt table, keyed by Id alone, to plain settable properties.
 */
namespace Vyr;

[Table("skill_effect_interrupt")]
public partial class SkillEffectInterruptVo
{
    [Key] public int Id { get; set; }
    public string Name { get; set; }
    public string InterruptId { get; set; }
    public int InterruptActive { get; set; }
    public string Imprison { get; set; }
}
