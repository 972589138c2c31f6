namespace Vyr.Tables;

public partial class ShopCfgMgr
{
    private Dictionary<(int Shop, int SubShop), ScriptTable?>? _shopDataList;

    /// <summary>What a shop sells in one of its parts, as a script array.</summary>
    public ScriptTable? GetShopDataByType(int type, int sub_type)
    {
        // The scripts that held the arrays may be gone.
        if (_shopDataList == null || (_shopDataList.TryGetValue((type, sub_type), out var entries) && !entries.IsAlive())) InitData();
        return _shopDataList!.GetValueOrDefault((type, sub_type));
    }

    public void InitData() => _shopDataList = ScriptTables.CreateArrays(Rows, entry => (entry.ShopType, entry.SubType));
}
