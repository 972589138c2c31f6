namespace Vyr;

public partial class ShopCfgMgr
{
    private Dictionary<(int Shop, int SubShop), IScriptTable>? _shopDataList;

    /// <summary>What a shop sells in one of its parts, as a script array.</summary>
    public IScriptTable? GetShopDataByType(int type, int sub_type)
    {
        if (_shopDataList == null || _shopDataList.GetValueOrDefault((type, sub_type)) is { IsLive: false }) InitData();
        return _shopDataList!.GetValueOrDefault((type, sub_type));
    }

    public void InitData() => _shopDataList = ScriptTables.CreateArrays(Rows, entry => (entry.ShopType, entry.SubType));
}
