namespace Vyr.Tables;

/// <summary>Goods that cost more the more often they are bought.</summary>
[Table("goods2")]
public partial class Goods2Vo
{
    [Key] public int Id { get; set; }
    [LanguageKey] public partial string Name { get; set; }
    public int Type { get; set; }
    public int Value { get; set; }

    /// <summary>The row holds for a player who bought the type so many times.</summary>
    public int BuyCount { get; set; }

    public int PriceType { get; set; }
    public int Price { get; set; }
    public int NeedVipLv { get; set; }
}
