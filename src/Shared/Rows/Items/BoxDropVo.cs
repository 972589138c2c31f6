namespace Vyr.Tables;

/// <summary>What each box may hold.</summary>
[Table("box_drop")]
public partial class BoxDropVo
{
    [Key] public int Id { get; set; }

    [RefersTo<BoxVo>]
    public int BoxId { get; set; }

    public int RandomType { get; set; }
    public int Type { get; set; }
    public int ItemId { get; set; }
    public int ItemParam { get; set; }
    public int Parameter { get; set; }
    public int Min { get; set; }
    public int Max { get; set; }
    public int DayLimit { get; set; }
}
