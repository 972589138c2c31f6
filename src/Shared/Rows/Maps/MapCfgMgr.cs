namespace Vyr.Tables;

/// <summary>
/// The table has one row for each map, mode, fight type and room size that can be played together. The battle asks for
/// single rows, the lobby's scripts for lists to choose from.
/// </summary>
public partial class MapCfgMgr
{
    private LookUp<Dictionary<int, MapVo>> ByMap =>
        field ??= LookUp(() => Rows.DistinctBy(map => map.MapId).ToDictionary(map => map.MapId));

    private LookUp<Dictionary<int, List<MapVo>>> ByMode => field ??= LookUp(() => GroupBy(map => map.ModeType));

    public Dictionary<int, MapVo> MapIdConfigsListDic => ByMap.Value;

    public Dictionary<int, List<MapVo>> ModeIdConfigsListDic => ByMode.Value;

    public ScriptTable? MapIdConfigsListLuaTable => ScriptTables.CreateMap(MapIdConfigsListDic);

    public ScriptTable? ModeIdConfigsListLuaTable => ScriptTables.CreateMap(ModeIdConfigsListDic);

    public MapVo? GetMapConfig(int mapId) => MapIdConfigsListDic.GetValueOrDefault(mapId);

    public MapVo? GetConfigByMapIdModeType(int mapId, int modeType) => Find(mapId, modeType);

    public MapVo? GetConfigByMapIdModeTypeLimitUsers(int mapId, int modeType, int limitUsers) => Find(mapId, modeType, limitUsers);

    public MapVo? GetConfigByMapIdModeTypeLimitUsersFightType(int mapId, int modeType, int limitUsers, int fightType) =>
        Find(mapId, modeType, limitUsers, fightType);

    public List<MapVo>? GetConfigListByModeType(int modeType) => ModeIdConfigsListDic.GetValueOrDefault(modeType);

    /// <summary>One row for each mode of a fight type.</summary>
    public ScriptTable? GetConfigByFightType(int fightType) =>
        FirstOfEach(map => map.ModeType, map => map.FightType == fightType);

    /// <summary>One row for each room size.</summary>
    public ScriptTable? GetLimitUsersByModeType(int modeType, int fightType) =>
        FirstOfEach(map => map.LimitUsers, map => map.ModeType == modeType && map.FightType == fightType);

    /// <summary>One row for each mode with rooms of that size.</summary>
    public ScriptTable? GetModeTypeByFightTypeLimitUsers(int fightType, int limitUsers) =>
        FirstOfEach(map => map.ModeType, map => map.FightType == fightType && map.LimitUsers == limitUsers);

    /// <summary>One row for each map, by row id.</summary>
    public ScriptTable? GetConfigByModeTypeLimitUsers(int modeType, int limitUsers, int fightType) =>
        !ModeIdConfigsListDic.ContainsKey(modeType) ? null : ScriptTables.CreateArray(Rows
            .Where(map => map.ModeType == modeType && map.LimitUsers == limitUsers && map.FightType == fightType)
            .DistinctBy(map => map.MapId)
            .OrderBy(map => map.Id));

    public ScriptTable? GetIdByMapIdModeIdLimitUserFightType(int mapId, int modeType, int limitUsers, int fightType) =>
        ScriptTables.CreateMap(ItemTable.Where(map => Matches(map.Value, mapId, modeType, limitUsers, fightType)));

    private MapVo? Find(int mapId, int modeType, int? limitUsers = null, int? fightType = null)
    {
        if (!MapIdConfigsListDic.ContainsKey(mapId))
            return null;
        foreach (var map in ItemTable.Values)
            if (Matches(map, mapId, modeType, limitUsers, fightType))
                return map;
        return null;
    }

    private static bool Matches(MapVo map, int mapId, int modeType, int? limitUsers, int? fightType) =>
        map.MapId == mapId && map.ModeType == modeType
        && map.LimitUsers == (limitUsers ?? map.LimitUsers) && map.FightType == (fightType ?? map.FightType);

    private ScriptTable? FirstOfEach(Func<MapVo, int> column, Func<MapVo, bool> wanted) =>
        ScriptTables.CreateArray(Rows.Where(wanted).DistinctBy(column).OrderBy(column));
}
