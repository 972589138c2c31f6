using Newtonsoft.Json.Linq;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Battle.Flow;

/// <summary>Keeps the player's room in step with the lobby's notices, and tells the scripts. It ends with each battle.</summary>
public sealed class BattleRoomDataCtrl
{
    private static readonly string[] NewRoomNotices =
        [Opcode.CREATE_NEW_ROOM, Opcode.NOTIFY_NEW_MATCH_ROOM, Opcode.MATCH_JOIN_ROOM, Opcode.ACTIVE_JOIN_ROOM];

    private static BattleRoomDataCtrl? current;

    /// <summary>The lobby's whole answer, for scripts that open the room again.</summary>
    public string? roomDataJsonObject;

    /// <summary>NPC rows of the map's bosses; null until <see cref="SaveBossList"/>.</summary>
    public List<int>? bossIdList;

    private BattleRoomData? room;

    private BattleRoomDataCtrl()
    {
        foreach (var notice in NewRoomNotices)
            MsgM.RegisterDoneHook(notice, nameof(BattleRoomDataCtrl), NotifyMatchRoom);
        MsgM.RegisterDoneHook(Opcode.ROOM_UPDATE, nameof(BattleRoomDataCtrl), RoomUpdate);
    }

    public BattleRoomData Data
    {
        get => room ??= new();
        set => room = value;
    }

    public static BattleRoomDataCtrl instance() => current ??= new();

    public static void Destroy()
    {
        current?.Reset();
        current = null;
    }

    public void Reset()
    {
        foreach (var notice in NewRoomNotices)
            MsgM.RemoveDoneHook(notice, NotifyMatchRoom);
        MsgM.RemoveDoneHook(Opcode.ROOM_UPDATE, RoomUpdate);
    }

    public void SaveBossList()
    {
        if (room == null)
            return;
        bossIdList ??= [];
        bossIdList.Clear();
        if (room is not { HasBosses: true, MapConfigData: { } map })
            return;
        foreach (var entity in MapEntitiesCfgMgr.instance.ItemTable.Values)
            if (entity.MapEntitiesGroupId == map.MapEntitiesGroupId && (E_MapEntityType)entity.Type == E_MapEntityType.boss)
                bossIdList.Add(entity.EntityId);
    }

    private void NotifyMatchRoom(string cmd, JObject? para)
    {
        if (para?["room"] is not { } json)
            return;
        room = BattleRoomData.From(json);
        BattleDataMgr.battleRoomData = room;
        var notice = cmd switch
        {
            Opcode.NOTIFY_NEW_MATCH_ROOM => Opcode.LUA_NOTIFY_NEW_MATCH_ROOM,
            Opcode.CREATE_NEW_ROOM => Opcode.LUA_CREATE_NEW_ROOM,
            _ => Opcode.LUA_MATCH_JOIN_ROOM,
        };
        MsgM.NoticeLuaFun?.Call(notice, para);
    }

    private void RoomUpdate(string cmd, JObject? para)
    {
        if (para == null || room is not { FightType: not 0, Id: not 0 })
            return;
        if (para["joinRoom"] is { } joins)
            foreach (var join in joins)
                room.SetJoinPlayerInfo(join["seat"].AsInt, join["player"]?.ToString() ?? "");
        if (para["SelectHero"] is { } choice)
        {
            room.UpdateSelectHero(choice["Id"].AsString, choice["HeroId"].AsInt);
            room.UpdatePlayerSkinId(choice["Id"].AsString, choice["SkinId"].AsInt);
        }
        if (para["EnsureSkin"] is { } skin)
            room.UpdatePlayerSkinId(skin["Id"].AsString, skin["SkinId"].AsInt);
        if (para["updateRoomPlayerInfo"]?["player"] is { } player)
            room.UpdatePlayerGunInfo(player["Id"].AsString, player["GunId1"].AsUint);
        BattleDataMgr.battleRoomData = room;
        BattleDataMgr.handleCharacterStatisticInfo(room);
        MsgM.NoticeLuaFun?.Call(Opcode.LUA_ROOM_UPDATE, para);
    }
}
