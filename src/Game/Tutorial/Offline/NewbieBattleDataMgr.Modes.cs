using Vyr.Battle;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Tutorial;

// The bomb and the capture areas. Areas change through the battle's own handlers, fed with the messages that a room would send.
public sealed partial class NewbieBattleDataMgr
{
    public const int PlantActionId = 601201, DefuseActionId = 601202;

    /// <summary>The map entities that say where the areas lie.</summary>
    public const int FixedAreaEntityId = 31, TempAreaEntityId = 70;

    public const uint FixedAreaId = 1, TempAreaId = 2;

    private const uint BombId = 1;
    private const ushort TempAreaPoints = 500, FixedAreaPoints = 10;
    private const byte PlayerCamp = (byte)CAMP_ENUM.CAMP_ATTACK;

    public RoomBombData? roomBombData { get; set; }

    public void SetBombArea() => Battle.IsHeroInBombSetArea = Room.IsInBombSetArea(HeroPosition);

    public void SpawnBombEntity(Vector3 pos)
    {
        if (BattleDataMgr.BombRow() is not { } row)
            return;
        Battle.roomBombData = roomBombData = new(BombId, row, pos);
        roomBombData.InitModel();
    }

    /// <summary>The hero picks the bomb up.</summary>
    public void ObtainBomb()
    {
        if (roomBombData is not { } bomb || Battle.BattleHero is not { } hero)
            return;
        bomb.StatusValue = [0];
        bomb.Owner = hero;
        bomb.BombCamp = (int)hero.campId;
        bomb.Status = E_RoomBombStatus.Equip;
    }

    /// <param name="action">Active when the hero enters a bomb site, Cancel when it leaves.</param>
    public void UpdateBombOperate(E_SkillActionPhase action, E_MapModeSkillType skillType)
    {
        if (roomBombData is not { } bomb || skillType == E_MapModeSkillType.None)
            return;
        if (action is not (E_SkillActionPhase.Active or E_SkillActionPhase.Cancel))
            return;
        bomb.Owner = Battle.BattleHero;
        bomb.PutRoomBombTime = ActiveSeconds(PlantActionId);
        bomb.DigRoomBombTime = ActiveSeconds(DefuseActionId);
        bomb.OperateStatus = E_Operate.Init;
    }

    /// <summary>The bomb becomes the opponents', so that the player may defuse it.</summary>
    public void ChangeBuryBombCamp()
    {
        if (roomBombData == null)
            return;
        roomBombData.BombCamp = (int)CAMP_ENUM.CAMP_DEFENSE;
        Battle.IsHeroInBombSetArea = false;
    }

    /// <summary>True once after each planting that was broken off.</summary>
    public bool CheckPutStatus() => TakeBreak(E_RoomBombStatus.Equip, E_Operate.PutLeave);

    public bool CheckDigStatus() => TakeBreak(E_RoomBombStatus.Put, E_Operate.DigLeave);

    /// <summary>Both areas, still without their models, and no points.</summary>
    public void InitOccupyArea()
    {
        var mode = Battle.ResourceModeData ??= new();
        mode.Destory();
        mode.CampScores[CAMP_ENUM.CAMP_ATTACK] = 0;
        mode.CampScores[CAMP_ENUM.CAMP_DEFENSE] = 0;
        mode.InitTempOccupyAreaTriggers(InitTempAreaInfo(TempAreaEntityId));
        mode.InitFixedOccupyAreaTriggers(InitFixedAreaInfo(FixedAreaEntityId));
    }

    public List<OutFixedAreaInfo> InitFixedAreaInfo(int fixedId) => AreaRow(fixedId) is { } row
        ? [new() { id = FixedAreaId, locX = row.PosX, locY = row.PosZ, rotate = row.RotatingY, triggerId = (uint)row.EntityId }]
        : [];

    public List<OutTempAreaInfo> InitTempAreaInfo(int fixedId) => AreaRow(fixedId) is { } row
        ? [new() { id = TempAreaId, active = 1, locX = row.PosX, locY = row.PosZ, rotate = row.RotatingY, triggerId = (uint)row.EntityId }]
        : [];

    public void InitTempOccupy() => ShowAreas(Battle.ResourceModeData?.TempOccupyAreaTriggers);

    public void InitFixedOccupy() => ShowAreas(Battle.ResourceModeData?.FixedOccupyAreaTriggers);

    public void UpdateOccupyAreaProcess(uint id, float process) =>
        Battle.UpdateOccupyAreaProcess(new() { id = id, process = (short)process });

    /// <summary>The player has taken the temporary area.</summary>
    public void UpdateTempAreaProcess(uint id) =>
        Battle.UpdateTempAreaProcess(new() { id = id, campId = PlayerCamp, point = TempAreaPoints });

    public void UpdateFixedAreaPoints()
    {
        if (Battle.ResourceModeData is not { } mode || mode.CampScores[CAMP_ENUM.CAMP_ATTACK] >= mode.ConfigData?.ResourceScore)
            return;
        Battle.UpdateFixedAreaPoints(new() { campId = PlayerCamp, point = FixedAreaPoints });
    }

    private bool TakeBreak(E_RoomBombStatus status, E_Operate brokenOff)
    {
        if (roomBombData is not { } bomb || bomb.Status != status || bomb.OperateStatus != brokenOff)
            return false;
        bomb.OperateStatus = E_Operate.Init;
        return true;
    }

    private static float ActiveSeconds(int actionId) => (SkillActionCfgMgr.instance.GetConfig(actionId)?.ActiveTime ?? 0) / 1000f;

    private static MapEntitiesVo? AreaRow(int fixedId) => MapEntityFactory.RowsOf(Room.MapConfigData).Find(row => row.FixedId == fixedId);

    private static void ShowAreas(Dictionary<uint, OccupyAreaData>? areas)
    {
        foreach (var (_, area) in areas ?? [])
            area.InitModel();
    }
}
