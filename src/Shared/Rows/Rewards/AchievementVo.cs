namespace Vyr.Tables;

/// <summary>Achievements and their rewards.</summary>
[Table("achievement")]
public partial class AchievementVo
{
    [Key] public int Id { get; set; }
    public int ImgId { get; set; }
    public int AchievementType { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
    [Column("condition_1")] public int Condition1 { get; set; }
    [Column("condition_2")] public int Condition2 { get; set; }
    [Column("condition_3")] public int Condition3 { get; set; }
    public int Stone { get; set; }
    public int Gold { get; set; }

    /// <summary>The achievement that must be won first.</summary>
    [RefersTo<AchievementVo>]
    public int FrontAchiId { get; set; }

    [RefersTo<BoxVo>]
    public int BoxId { get; set; }

    public int BoxAmount { get; set; }
    public string ExtId { get; set; }
}
