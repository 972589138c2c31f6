namespace Vyr.Tables;

/// <summary>Daily and other tasks, with up to three conditions.</summary>
[Table("task")]
public partial class TaskVo
{
    [Key] public int Id { get; set; }
    public int Type { get; set; }

    /// <summary>The task that must be done first.</summary>
    [RefersTo<TaskVo>]
    public int FrontId { get; set; }

    public int IconId { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    [LanguageKey] public partial string Intro { get; set; }
    public int Condition1Type { get; set; }
    [Column("para1_1")] public int Para11 { get; set; }
    [Column("para1_2")] public int Para12 { get; set; }
    [Column("para1_3")] public int Para13 { get; set; }
    public int Condition2Type { get; set; }
    [Column("para2_1")] public int Para21 { get; set; }
    [Column("para2_2")] public int Para22 { get; set; }
    [Column("para2_3")] public int Para23 { get; set; }
    public int Condition3Type { get; set; }
    [Column("para3_1")] public int Para31 { get; set; }
    [Column("para3_2")] public int Para32 { get; set; }
    [Column("para3_3")] public int Para33 { get; set; }
    public int RewardCoin { get; set; }
    public int RewardExp { get; set; }
    public int RewardStone { get; set; }

    [RefersTo<BoxVo>]
    public int BoxId { get; set; }

    public int BoxAmount { get; set; }
    public int RewardActivity { get; set; }
    public int Star { get; set; }
}
