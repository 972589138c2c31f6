namespace Vyr;

[Table("acc_sign_in")]
public partial class AccSignInVo
{
    public int Id { get; set; }
    [Key] public int Month { get; set; }
    [Key] public int AccSignDays { get; set; }
    public int BoxId { get; set; }
    public int BoxAmount { get; set; }
}
