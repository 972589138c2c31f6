namespace Vyr;

[Table("vip_level")]
public partial class VipLevelVo
{
    [Key] public int VipLv { get; set; }
    public int UpgVipExp { get; set; }
}
