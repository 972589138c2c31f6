namespace Vyr.Tables;

public partial class ShopCfgMgr
{
    private LookUp<Dictionary<(int Shop, int SubShop), ScriptTable?>> ByPart =>
        field ??= LookUp(() => ScriptTables.CreateArrays(Rows, entry => (entry.ShopType, entry.SubType)));

    /// <summary>What a shop sells in one of its parts, as a script array.</summary>
    public ScriptTable? GetShopDataByType(int type, int sub_type)
    {
        // The scripts that held the arrays may be gone.
        if (ByPart.Value.TryGetValue((type, sub_type), out var entries) && !entries.IsAlive())
            InitData();
        return ByPart.Value.GetValueOrDefault((type, sub_type));
    }

    [NotForScripts]
    public void InitData() => ByPart.Renew();
}
