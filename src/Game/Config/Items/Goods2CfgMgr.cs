namespace Vyr.Tables;

public partial class Goods2CfgMgr
{
    private Dictionary<int, List<Goods2Vo>>? _goodsDataList;

    /// <summary>The price of goods that were bought so many times before.</summary>
    public Goods2Vo? GetGoodsData(int type, int count) => GetGoodsByType(type)?.Find(goods => goods.BuyCount == count);

    public List<Goods2Vo>? GetGoodsByType(int type)
    {
        if (_goodsDataList == null) findBuyCountInfo();
        return _goodsDataList!.GetValueOrDefault(type);
    }

    public void findBuyCountInfo() => _goodsDataList = GroupBy(goods => goods.Type);
}
