/*
 * Maps a row of skill, keyed by SkillId and Lv together, so every level of a skill repeats the
 * full set of values. Id is an ordinary column and can't stand in for that pair.
 */
namespace Vyr;

[Table("skill")]
public partial class SkillVo
{
    public int Id { get; set; }
    [Key] public int SkillId { get; set; }
    [Key] public int Lv { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
    [LanguageKey] public partial string Intro2 { get; set; }
    /// <summary>
    /// Unlike Intro and Intro2 this is a plain string without LanguageKey, so it holds the column's
    /// value as it is.
    /// </summary>
    public string Intro3 { get; set; }
    public int ImgId { get; set; }
    public int SkillPerformanceId { get; set; }
    public int Type { get; set; }
    public int TalentId { get; set; }
    public int SkillActionId { get; set; }
    public int GroupId { get; set; }
    public int GroupStep { get; set; }
    public int NextTime { get; set; }
    public int Charge { get; set; }
    public int Category { get; set; }
    public int Arng { get; set; }
    public int TargetCamp { get; set; }
    public int SpecialType { get; set; }
    /// <summary>
    /// An int here, whereas the property of the same name in SkillEffectVo is a string.
    /// </summary>
    public int SpecialTypeParam { get; set; }
    public int CdTime { get; set; }
    /// <summary>
    /// The digit stands between underscores in the column name, so the three effect columns are
    /// mapped explicitly.
    /// </summary>
    [Column("var_1_effect")] public int Var1Effect { get; set; }
    [Column("var_2_effect")] public int Var2Effect { get; set; }
    [Column("var_3_effect")] public int Var3Effect { get; set; }
    public int EffectDelay { get; set; }
    public int EffectTimes { get; set; }
    public int MutieffectTime { get; set; }
    public float TargetRange { get; set; }
    public float TargetAngle { get; set; }
    public float TargetArea { get; set; }
    public float TargetWidth { get; set; }
    public int RunAwayDel { get; set; }
    public float DeviationX { get; set; }
    public float DeviationZ { get; set; }
    public float DeviationRotation { get; set; }
    public int GroupAuto { get; set; }
}
