/*
 * Applies the server's messages about capture areas to ResourceModeData. InitOccupyArea sets up
 * the scores, areas and models and then raises ResourceDataInited; the other methods change single
 * areas or add points. Updates that come before that, or that name an unknown area, change
 * nothing.
 */
using Vyr.Battle.Map;
using Vyr.Lobby;
using Vyr.Protocol;

namespace Vyr.Battle.Flow;

/// <summary>Capture areas and the camps' scores.</summary>
public sealed partial class BattleDataMgr
{
    public void InitOccupyArea(OutGetOccupyAreaInfo data)
    {
        var mode = ResourceModeData ??= new();
        // Runs before the refill, so that a repeated message starts over on the same object.
        mode.Destory();
        // The first number is the attackers' score and the second the defenders': [120, 80] sets
        // 120 and 80. With fewer than two numbers no score is set.
        if (data.points is [var attack, var defence, ..])
        {
            mode.CampScores[CAMP_ENUM.CAMP_ATTACK] = attack;
            mode.CampScores[CAMP_ENUM.CAMP_DEFENSE] = defence;
        }
        mode.InitTempOccupyAreaTriggers(data.tempAreas);
        mode.InitFixedOccupyAreaTriggers(data.fixedAreas);
        mode.InitAllOccupyAreaModel();
        // Raised last, so that listeners find scores, areas and models in place.
        Model.instance().ResourceDataInited.Raise();
    }

    public void UpdateOccupyAreaProcess(OutAreaOccupyProcess data) =>
        FindArea(ResourceModeData?.OccupyAreaTriggers, data.id)?.CurrentProcess = data.process;

    public void UpdateTempAreaProcess(OutTempAreaOccupied data)
    {
        // An area that isn't found also keeps its points from being counted.
        if (FindArea(ResourceModeData?.TempOccupyAreaTriggers, data.id) is not { } area)
            return;
        area.Camp = (CAMP_ENUM)data.campId;
        AddPoints(data.campId, data.point);
        // The new camp must be set before the area is told that it is occupied.
        area.Occupied();
    }

    public void updateTempAreaActive(OutTempAreaInfo data)
    {
        if (FindArea(ResourceModeData?.TempOccupyAreaTriggers, data.id) is not { } area)
            return;
        area.IsTemporary = true;
        area.IsActive = data.active != 0;
        area.RotationAngle = data.rotate;
        area.CurrentProcess = data.process;
        area.position = Ground(data.locX, data.locY);
    }

    public void UpdateFixedAreaPoints(OutFixedAreaPointAdd data) => AddPoints(data.campId, data.point);

    private void AddPoints(byte campId, uint points)
    {
        // The message carries an increase, not a total: a camp without a score starts at 0, so 5
        // points make 5, and 3 more make 8.
        if (ResourceModeData?.CampScores is { } scores)
            scores[(CAMP_ENUM)campId] = scores.GetValueOrDefault((CAMP_ENUM)campId) + points;
    }

    /// <summary>Before the list of areas has arrived, an unknown id is no error.</summary>
    private static OccupyAreaData? FindArea(Dictionary<uint, OccupyAreaData>? areas, uint id)
    {
        if (areas is not { Count: > 0 })
            return null;
        if (!areas.TryGetValue(id, out var area))
            Log.Write(LogLevel.ERROR, "Cannot find Resource Fixed Occupied Area Id {0}!", id);
        return area;
    }
}
