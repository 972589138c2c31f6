namespace Vyr.Tables;

/// <summary>Boxes for signing in on several days of a month.</summary>
[Table("acc_sign_in")]
public partial class AccSignInVo
{
    public int Id { get; set; }
    [Key] public int Month { get; set; }
    [Key] public int AccSignDays { get; set; }

    [RefersTo<BoxVo>]
    public int BoxId { get; set; }

    public int BoxAmount { get; set; }
}
