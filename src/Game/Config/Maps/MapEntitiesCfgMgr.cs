namespace Vyr.Tables;

public partial class MapEntitiesCfgMgr
{
    private Dictionary<int, List<MapEntitiesVo>>? mapIdTriggersList;

    /// <summary>What stands on a map, by the group that the map's row names.</summary>
    public Dictionary<int, List<MapEntitiesVo>> MapIdTriggersList =>
        mapIdTriggersList ??= GroupBy(entity => entity.MapEntitiesGroupId);
}
