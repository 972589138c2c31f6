namespace Vyr.Tables;

/// <summary>Skins that can be had for items.</summary>
[Table("hero_skin_exchange")]
public partial class HeroSkinExchangeVo
{
    [Key] public int Id { get; set; }

    [RefersTo<ItemVo>]
    public int ItemId { get; set; }

    public int ItemAmount { get; set; }

    [RefersTo<SkinVo>]
    public int HeroSkinId { get; set; }
}
