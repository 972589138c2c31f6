namespace Vyr;

[Table("hero_skin_exchange")]
public partial class HeroSkinExchangeVo
{
    [Key] public int Id { get; set; }
    public int ItemId { get; set; }
    public int ItemAmount { get; set; }
    public int HeroSkinId { get; set; }
}
