using Vyr.Battle.Flow;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Battle.Map;

/// <summary>The client's picture of a battle for areas: the mode's rules, the camps' scores, and the areas by the server's ids.</summary>
public sealed class ResourceModeData
{
    public ResourceModeData()
    {
        var mapId = BattleDataMgr.battleRoomData?.MapConfigData?.Id ?? 0;
        ConfigData = ModeResourcemodeCfgMgr.instance.GetConfig(mapId);
        if (ConfigData == null)
            Log.Write(LogLevel.ERROR, "Cannot find Resource mode config of map id {0}!", mapId);
    }

    public ModeResourcemodeVo? ConfigData { get; }
    public Dictionary<CAMP_ENUM, uint> CampScores { get; } = [];

    /// <summary>Every area. Each is also in one of the next two, in the server's order, which gives the areas their letters.</summary>
    public Dictionary<uint, OccupyAreaData> OccupyAreaTriggers { get; } = [];

    public Dictionary<uint, OccupyAreaData> TempOccupyAreaTriggers { get; } = [];
    public Dictionary<uint, OccupyAreaData> FixedOccupyAreaTriggers { get; } = [];

    public void InitTempOccupyAreaTriggers(IEnumerable<OutTempAreaInfo> data)
    {
        foreach (var info in data)
        {
            if (AddArea(TempOccupyAreaTriggers, info.id, info.triggerId, new(info.locX, 0, info.locY)) is not { } area)
                continue;
            area.IsTemporary = true;
            area.IsActive = info.active != 0;
            area.RotationAngle = info.rotate;
            area.CurrentProcess = info.process;
        }
    }

    public void InitFixedOccupyAreaTriggers(IEnumerable<OutFixedAreaInfo> data)
    {
        foreach (var info in data)
        {
            if (AddArea(FixedOccupyAreaTriggers, info.id, info.triggerId, new(info.locX, 0, info.locY)) is not { } area)
                continue;
            area.RotationAngle = info.rotate;
            area.Camp = (CAMP_ENUM)info.campId;
            area.CurrentProcess = info.process;
        }
    }

    public void InitAllOccupyAreaModel()
    {
        foreach (var area in OccupyAreaTriggers.Values)
            area.InitModel();
    }

    /// <summary>The scores by camp number.</summary>
    public ScriptTable? CampScoresLuaTable() =>
        ScriptTables.CreateMap(CampScores.Select(score => KeyValuePair.Create((int)score.Key, score.Value)));

    /// <summary>Removes the areas; the scores stay.</summary>
    public void Destory()
    {
        foreach (var area in OccupyAreaTriggers.Values)
            area.Destroy();
        OccupyAreaTriggers.Clear();
        TempOccupyAreaTriggers.Clear();
        FixedOccupyAreaTriggers.Clear();
    }

    private OccupyAreaData? AddArea(Dictionary<uint, OccupyAreaData> kind, uint id, uint triggerId, Vector3 position)
    {
        if (TriggersCfgMgr.instance.GetConfig((int)triggerId) is not { } row)
            return null;
        var area = new OccupyAreaData(id, row, position);
        if (OccupyAreaTriggers.TryAdd(id, area))
            return kind[id] = area;
        Log.Write(LogLevel.ERROR, "Occupy area id {0} duplicate!", id);
        return null;
    }
}
