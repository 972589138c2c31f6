namespace Vyr.Tables;

/// <summary>What the shops sell.</summary>
[Table("shop")]
public partial class ShopVo
{
    [Key] public int Id { get; set; }
    public int ShopType { get; set; }
    public string Name { get; set; }
    public int SubType { get; set; }
    public string SubName { get; set; }
    public int GoodsType { get; set; }
    public int GoodsId { get; set; }
    public int ImgId { get; set; }
    public int Quality { get; set; }
    public int PriceType { get; set; }
    public int Price { get; set; }
    public int Min { get; set; }
    public int Max { get; set; }
    public int BLimitedTimes { get; set; }
    public int BLimitedTime { get; set; }
    public int UsedTime { get; set; }
    public int NeedVipLv { get; set; }
    public int IsNew { get; set; }
    public int SellWay { get; set; }
}
