namespace Vyr.Tables;

/// <summary>What each day of a month gives for signing in.</summary>
[Table("sign_in")]
public partial class SignInVo
{
    public int Id { get; set; }
    [Key] public int Month { get; set; }
    [Key] public int Day { get; set; }
    public int ItemType { get; set; }
    public int ItemId { get; set; }
    public int Amount { get; set; }
    public int MulDropVipLv { get; set; }
    public int Multiple { get; set; }
}
