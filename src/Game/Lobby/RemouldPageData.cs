using System.Globalization;
using Vyr.Battle.Actors;
using Vyr.Battle.Weapons;
using Vyr.Tables;

namespace Vyr.Lobby;

/// <summary>A named set of places for gun parts, and what the mounted parts add up to.</summary>
public class RemouldPageData
{
    private string givenName = "";

    public uint Id;

    /// <summary>A page that the player gave no name is called like the goods that it was bought as, in the language of the moment.</summary>
    public string Name
    {
        get => givenName != "" ? givenName : Goods2CfgMgr.instance.GetConfig((int)Id)?.Name ?? "";
        set => givenName = value;
    }

    /// <summary>By the id of the place's row.</summary>
    public Dictionary<uint, RemouldItemData>? AllRemouldItem;

    /// <summary>Each total's value type, taken from the first part that added to it.</summary>
    public readonly Dictionary<string, int> paramTypeByName = [];

    /// <summary>How often each item is mounted here.</summary>
    public readonly Dictionary<uint, uint> usedItemCount = [];

    public RemouldPageData(uint id) => Id = id;

    /// <summary>With all its places.</summary>
    internal RemouldPageData(uint id, string? name) : this(id)
    {
        Name = name ?? "";
        AllRemouldItem =
            RemouldCfgMgr.instance.ItemTable.Values.ToDictionary(row => (uint)row.Id, row => new RemouldItemData((uint)row.Id, row));
    }

    /// <summary>Each is also a column of the part table, with its type in the column of that name and "Type".</summary>
    public enum PartAttrParamID { Dam, PassDam, Crit, FireSpd, BoxMagazine, Range, Reload, Spd, Hp, Def, Inte, ArmorPass }

    public float MaxDam { get; set; }
    public float MaxPassDam { get; set; }
    public float MaxCrit { get; set; }
    public float MaxFireSpd { get; set; }
    public float MaxBoxMagazine { get; set; }
    public float MaxRange { get; set; }
    public float MaxReload { get; set; }
    public float MaxSpd { get; set; }
    public float MaxHp { get; set; }
    public float MaxDef { get; set; }
    public float MaxInte { get; set; }
    public float MaxArmorPass { get; set; }

    private IEnumerable<RemouldItemData> Places => AllRemouldItem?.Values.AsEnumerable() ?? [];

    /// <summary>A property by its name; null for an unknown one. Writing what can't be written changes nothing.</summary>
    public object? this[string propertyName]
    {
        get => GetType().GetProperty(propertyName, [])?.GetValue(this);
        set
        {
            if (GetType().GetProperty(propertyName, []) is { CanWrite: true } property)
                property.SetValue(this, Convert.ChangeType(value, property.PropertyType, CultureInfo.InvariantCulture));
        }
    }

    public int GetParamTypeByName(string name) => paramTypeByName.GetValueOrDefault(name);

    public RemouldItemData? getremouldItemDataById(uint id) => AllRemouldItem?.GetValueOrDefault(id);

    public uint getPageItemCountById(uint id) => usedItemCount.GetValueOrDefault(id);

    /// <summary>Unloading an item that was never counted changes nothing.</summary>
    public void updateItemUesdCount(uint itemId, bool unload)
    {
        var count = getPageItemCountById(itemId);
        if (!unload)
            usedItemCount[itemId] = count + 1;
        else if (count > 1)
            usedItemCount[itemId] = count - 1;
        else
            usedItemCount.Remove(itemId);
    }

    public void calculateProperties()
    {
        foreach (var parameter in Enum.GetValues<PartAttrParamID>())
            caculateHeroParam<float>((int)parameter, "Max" + parameter);
    }

    public void caculateHeroParam<T>(int paramId, string name)
    {
        var column = ((PartAttrParamID)paramId).ToString();
        var sum = 0f;
        foreach (var place in Places)
        {
            if (place.itemData is not { } part || PartAttrCfgMgr.instance.GetConfig(part.configData.EffectId) is not { } row)
                continue;
            sum += (float)row[column]!;
            paramTypeByName.TryAdd(name, (int)row[column + "Type"]!);
        }
        this[name] = Convert.ChangeType(sum, typeof(T), CultureInfo.InvariantCulture);
    }

    internal void Clear()
    {
        foreach (var place in Places)
        {
            if (place.itemData == null)
                continue;
            updateItemUesdCount(place.itemData.Id, true);
            place.itemData = null;
        }
        calculateProperties();
    }
}

/// <summary>One place of a page.</summary>
public class RemouldItemData(uint id, RemouldVo config) : BaseObject(id)
{
    /// <summary>The mounted part.</summary>
    public ItemData? itemData;

    public RemouldVo configData { get; } = config;
}
