namespace Vyr.Tables;

/// <summary>A skill at one level: how it is aimed, how often it can be used, and the effects it carries.</summary>
[Table("skill")]
public partial class SkillVo
{
    public int Id { get; set; }
    [Key] public int SkillId { get; set; }
    [Key] public int Lv { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
    [LanguageKey] public partial string Intro2 { get; set; }
    public string Intro3 { get; set; }
    public int ImgId { get; set; }

    /// <summary>Battles take the look from skill_skin.</summary>
    public int SkillPerformanceId { get; set; }

    /// <summary>0 passive, 1 active, 2 cast by a button.</summary>
    public int Type { get; set; }

    /// <summary>What a passive skill grants.</summary>
    [RefersTo<TalentVo>]
    public int TalentId { get; set; }

    [RefersTo<SkillActionVo>]
    public int SkillActionId { get; set; }

    /// <summary>Skills of one group follow one another as a combo.</summary>
    public int GroupId { get; set; }

    /// <summary>Place in the combo; the skill of step 1 owns the others.</summary>
    public int GroupStep { get; set; }

    /// <summary>Milliseconds in which the next step must follow.</summary>
    public int NextTime { get; set; }

    /// <summary>How many uses the skill can save up; 0 for none.</summary>
    public int Charge { get; set; }

    /// <summary>How the button aims, a SkillCatagory.</summary>
    public int Category { get; set; }

    /// <summary>What it is aimed at, a SkillTargetType.</summary>
    public int Arng { get; set; }

    /// <summary>0 any camp, 1 friends, 2 enemies.</summary>
    public int TargetCamp { get; set; }

    public int SpecialType { get; set; }
    public int SpecialTypeParam { get; set; }

    /// <summary>Milliseconds.</summary>
    public int CdTime { get; set; }

    [RefersTo<SkillEffectVo>(LevelColumn = nameof(Lv))]
    [Column("var_1_effect")] public int Var1Effect { get; set; }

    [RefersTo<SkillEffectVo>(LevelColumn = nameof(Lv))]
    [Column("var_2_effect")] public int Var2Effect { get; set; }

    [RefersTo<SkillEffectVo>(LevelColumn = nameof(Lv))]
    [Column("var_3_effect")] public int Var3Effect { get; set; }

    public int EffectDelay { get; set; }
    public int EffectTimes { get; set; }
    public int MutieffectTime { get; set; }
    public float TargetRange { get; set; }
    public float TargetAngle { get; set; }

    /// <summary>Radius of what the skill covers.</summary>
    public float TargetArea { get; set; }

    public float TargetWidth { get; set; }
    public int RunAwayDel { get; set; }
    public float DeviationX { get; set; }
    public float DeviationZ { get; set; }
    public float DeviationRotation { get; set; }

    /// <summary>Above 0: a combo's steps follow by themselves.</summary>
    public int GroupAuto { get; set; }
}
