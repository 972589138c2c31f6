using Newtonsoft.Json.Linq;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Battle.Net;
using Vyr.Lobby;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Tutorial;

/// <summary>
/// The client's share of the guide battle, which a room server runs: it confirms the broken gates, and hands the end to the scripts.
/// </summary>
public sealed class NewbieTaskManager2 : Component
{
    private static readonly string[] confirmKey = ["confirm_1", "confirm_2"];

    private readonly Subscriptions listeners = new();

    /// <summary>Fixed ids of the gates that still stand; null once the way is clear.</summary>
    private List<uint>? mapEntities = [1, 2];

    private int step;

    public static NewbieTaskManager2? Instance { get => field.OrNull(); private set; }

    public static void Create() => Instance ??= new SceneObject("newbie2Manager").Add<NewbieTaskManager2>();

    protected override void WhenCreated()
    {
        GuideUI.ShowFrame();
        GuideUI.instance?.guideHandbookBtn.SetActive(true);
        GuideUI.instance?.goal.Show(Language.GetValue("Duel_Gates"), PlaceOfGate);
        listeners.Add(BaseMessage.OutGetRoomAIProcessSignal, OnProcess);
        if (BattleDataMgr.instance is { } battle)
            listeners.Add(battle.DestroyTrigger, OnEntityDestroyed);
        MsgM.RegisterDoneHook(Opcode.RoomBattleEnd, nameof(NewbieTaskManager2), OnBattleEnd);
        RakNetManager.instance.SendServerPackage(new InGetRoomAIProcess { process = confirmKey[step] });
    }

    protected override void WhenDestroyed()
    {
        listeners.Clear();
        MsgM.RemoveDoneHook(Opcode.RoomBattleEnd, OnBattleEnd);
    }

    private static void OnProcess(OutGetRoomAIProcess answer) =>
        Log.Write(LogLevel.DEBUG, "aiProcess ========= {0},{1}", answer.process, answer.value);

    private static void OnBattleEnd(string cmd, JObject? para)
    {
        Model.instance().isOnceAgainBattle = false;
        MsgM.NoticeLuaFun?.Call(Opcode.LuaStartNewbeeBattle, para);
    }

    private static bool IsGate(MapEntity entity) => entity.TriggerConfigData?.TriggerId == TriggersVo.Gate;

    private static Vector3? PlaceOfGate() => BattleDataMgr.instance?.mapEntities.Values.FirstOrDefault(IsGate)?.position;

    private static Vector3? PlaceOfOpponent() => BattleDataMgr.instance?.mapCharacters.Values
        .FirstOrDefault(static fighter => fighter.campId != BattleDataMgr.GetBattleHero()?.campId)?.agent?.Position;

    private static List<MapEntitiesVo> RowsOfMap() => BattleDataMgr.battleRoomData?.MapConfigData is { } map
        ? MapEntitiesCfgMgr.instance.MapIdTriggersList.GetValueOrDefault(map.MapEntitiesGroupId) ?? []
        : [];

    private void OnEntityDestroyed(MapEntity? entity_)
    {
        if (entity_ == null || mapEntities == null)
            return;
        if (IsGate(entity_) && RowsOfMap().Find(row => mapEntities.Contains((uint)row.FixedId)) is { } gate)
            mapEntities.Remove((uint)gate.FixedId);
        if (mapEntities.Count > 0 && BattleDataMgr.instance?.mapEntities.Values.Any(IsGate) == true)
            return;
        mapEntities = null;
        GuideUI.instance?.goal.Show(Language.GetValue("Duel_Opponent"), PlaceOfOpponent);
        step = 1;
        ReqContinue();
    }

    private void ReqContinue()
    {
        if (step < confirmKey.Length)
            RakNetManager.instance.SendServerPackage(new InSetRoomAIProcess { process = confirmKey[step++], value = "1" });
    }
}
