namespace Vyr.Tables;

/// <summary>The steps of the tutorials, in the order in which they come.</summary>
[Table("guide")]
public partial class GuideVo
{
    [Key] public int Id { get; set; }

    /// <summary>The tutorial.</summary>
    public int GuideType { get; set; }

    public int Step { get; set; }
    [LanguageKey] public partial string StepIntro { get; set; }
    public int Condition1Type { get; set; }
    public int Condition1 { get; set; }
    public int Condition2Type { get; set; }
    public int Condition2 { get; set; }
    public int Condition3Type { get; set; }
    public int Condition3 { get; set; }
    public int Record { get; set; }
    public string Awards { get; set; }
}
