/*
 * Maps a row of skill_effect, keyed by EffectId and Lv together, so each level of an effect has a
 * row of its own and EffectId alone does not identify one.
 */
namespace Vyr;

[Table("skill_effect")]
public partial class SkillEffectVo
{
    public int Id { get; set; }
    [Key] public int EffectId { get; set; }
    [Key] public int Lv { get; set; }
    /// <summary>
    /// Carries LanguageKey and is partial, so unlike SpecialTypeParam it is not a plain stored
    /// string.
    /// </summary>
    [LanguageKey] public partial string EffectName { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
    public int Camp { get; set; }
    public int Arng { get; set; }
    public int EffectType { get; set; }
    public int EffectVarType { get; set; }
    public float EffectBase { get; set; }
    public int EffectTime { get; set; }
    public int EffectActtimes { get; set; }
    public int EffectCanmuti { get; set; }
    public int HitType { get; set; }
    public int Interrupt { get; set; }
    public int SpecialType { get; set; }
    public string SpecialTypeParam { get; set; }
    public int DelayTime { get; set; }
}
