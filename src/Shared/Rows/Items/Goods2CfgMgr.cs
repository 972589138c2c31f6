namespace Vyr.Tables;

public partial class Goods2CfgMgr
{
    private LookUp<Dictionary<int, List<Goods2Vo>>> ByType => field ??= LookUp(() => GroupBy(goods => goods.Type));

    /// <summary>The price of goods that were bought so many times before.</summary>
    public Goods2Vo? GetGoodsData(int type, int count) => GetGoodsByType(type)?.Find(goods => goods.BuyCount == count);

    public List<Goods2Vo>? GetGoodsByType(int type) => ByType.Value.GetValueOrDefault(type);

    [NotForScripts]
    public void findBuyCountInfo() => ByType.Renew();
}
