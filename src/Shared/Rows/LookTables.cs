namespace Vyr.Tables;

/// <summary>
/// Tables that give an owner (a skill, a trigger) its look for one skin. Skin 0 serves every skin without a row of its own.
/// </summary>
internal static class LookTables
{
    public static TItem? FindLook<TManager, TItem>(this CfgMgrTemplate2<TManager, int, int, TItem> table, int owner, int skin,
        LogLevel unknownOwnerLevel, string unknownOwner, string noLook)
        where TManager : CfgMgrTemplate2<TManager, int, int, TItem>, new()
        where TItem : class, IconfigWithPrimaryKey2<int, int>, new()
    {
        if (owner <= 0)
            return null;
        if (!table.Has(owner))
        {
            Log.Write(unknownOwnerLevel, unknownOwner, owner);
            return null;
        }
        var look = table.GetConfig(owner, skin) ?? table.GetConfig(owner, 0);
        if (look == null)
            Log.Write(LogLevel.ERROR, noLook, owner, skin);
        return look;
    }
}
