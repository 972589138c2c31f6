namespace Vyr.Tables;

public partial class MapEntitiesCfgMgr
{
    private LookUp<Dictionary<int, List<MapEntitiesVo>>> ByGroup => field ??= LookUp(() => GroupBy(entity => entity.MapEntitiesGroupId));

    /// <summary>What stands on a map, by the group that the map's row names.</summary>
    public Dictionary<int, List<MapEntitiesVo>> MapIdTriggersList => ByGroup.Value;
}
