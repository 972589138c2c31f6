namespace Vyr.Tables;

/// <summary>Levels of paying players.</summary>
[Table("vip_level")]
public partial class VipLevelVo
{
    [Key] public int VipLv { get; set; }
    public int UpgVipExp { get; set; }
}
