using Vyr.Tables;

namespace Vyr.Battle.Map;

/// <summary>Builds single map objects from table rows, without the battle's pool.</summary>
public sealed class MapEntityFactory
{
    /// <summary>The hit points that every entity of an offline battle starts with.</summary>
    public const int LocalHitPoints = 60;

    /// <summary>The id of the next local object.</summary>
    private static uint localTriggerID;

    public enum E_Type
    {
        trigger,
        bunker,
        boss,
        monster,
        Count,
    }

    public static MapEntity? CreateNetTrigger(uint id, int triggerId, Vector3 position, float direction)
    {
        if (TriggersCfgMgr.instance.GetConfig(triggerId) is not { } row)
            return null;
        var entity = new MapEntity(id, row, position) { RotationAngle = direction };
        entity.InitModel();
        return entity;
    }

    public static List<MapEntitiesVo> RowsOf(MapVo? map) =>
        MapEntitiesCfgMgr.instance.MapIdTriggersList.GetValueOrDefault(map?.MapEntitiesGroupId ?? 0) ?? [];

    /// <summary>
    /// Places all of a map's entities for an offline battle. By fixed id, in table order; of two with one id the first counts.
    /// </summary>
    public static Dictionary<uint, MapEntity> CreateLocalEntities(MapVo? map)
    {
        Dictionary<uint, MapEntity> entities = [];
        foreach (var row in RowsOf(map))
        {
            if (entities.ContainsKey((uint)row.FixedId))
                continue;
            var entity = entities[(uint)row.FixedId] = new((uint)row.Id, row) { isNeedToReset = true, isNetObject = false };
            entity.InitModel();
            entity.HP = LocalHitPoints;
        }
        return entities;
    }

    /// <summary>Null for bosses and monsters, and for a row that names nothing.</summary>
    public static MapBaseEntity? CreateLocalEntity(MapEntitiesVo row)
    {
        var position = new Vector3(row.PosX, row.PosY, row.PosZ);
        MapBaseEntity? entity = (E_MapEntityType)row.Type switch
        {
            E_MapEntityType.Bunker when BunkerCfgMgr.instance.GetConfig(row.EntityId) is { } bunker =>
                new MapBunkerEntity(localTriggerID++, bunker, position),
            E_MapEntityType.Trigger when TriggersCfgMgr.instance.GetConfig(row.EntityId) is { } trigger =>
                new MapEntity(localTriggerID++, trigger, position) { RotationAngle = Mathx.Wrap360(row.RotatingY) },
            _ => null,
        };
        if (entity == null)
            return null;
        entity.rotationAngle = row.RotatingY;
        entity.isNetObject = false;
        entity.InitModel();
        if (entity is MapBunkerEntity)
            entity.model?.GetOrAdd<MapBunkerEntityCtrl>();
        return entity;
    }
}
