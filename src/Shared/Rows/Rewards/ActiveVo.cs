namespace Vyr.Tables;

/// <summary>Boxes for being active.</summary>
[Table("active")]
public partial class ActiveVo
{
    [Key] public int Id { get; set; }
    public int Type { get; set; }
    public int RequireActivity { get; set; }

    [RefersTo<BoxVo>]
    public int BoxId { get; set; }

    public int BoxAmount { get; set; }
}
