namespace Vyr.Tables;

/// <summary>What real money buys.</summary>
[Table("recharge")]
public partial class RechargeVo
{
    [Key] public int Id { get; set; }
    public string GoodsCode { get; set; }
    public int Icon { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    public int Type { get; set; }
    public int Value { get; set; }
    public string Intro { get; set; }
    public float Money { get; set; }
    public int Currency { get; set; }
    public int NeedVip { get; set; }
    public int FirstBuyExtra { get; set; }
}
