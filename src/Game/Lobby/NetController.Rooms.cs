using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Battle.Flow;

namespace Vyr.Lobby;

/// <summary>Brings a player who was away back into the room or the battle that went on meanwhile.</summary>
public sealed partial class NetController
{
    public enum RoomAreaType { FightWar = 1, RankWar, TangledWar }

    /// <summary>Asks whether there is a room; without one the lobby opens.</summary>
    public void GetRoomInfo() => AskForLogin(Opcode.GetPlayerRoomInfo, onPlayerHasARoom, onLoginTimeOut, Model.instance().player!.Id);

    private void onPlayerHasARoom(JObject? para)
    {
        LoadPanel.instance?.CloseVersion();
        var room = BattleRoomDataCtrl.instance().Data;
        if (para?["room_id"] is { } id)
            room.Id = (uint)id;
        if (para?["ForbidMatchTime"] is { } ban)
            Model.instance().player!.forbidMatchTime = ban.AsInt;
        if (room.Id != 0)
        {
            AskForLogin(Opcode.GetRoomInfo, onPlayerRoomInfo, onLoginTimeOut);
            return;
        }
        EndWait();
        Places.EnterLobby();
    }

    private void onPlayerRoomInfo(JObject? para)
    {
        LoadPanel.instance?.CloseVersion();
        if (Describe(para?["room"]) is not { } text || Read(text) is not { } room)
        {
            EndWait();
            Places.EnterLobby();
            return;
        }
        var control = BattleRoomDataCtrl.instance();
        if (GoesToLobby(room))
        {
            control.roomDataJsonObject = para!.ToString(Formatting.None);
            control.Data = room;
            Places.EnterLobby();
            EndWait();
            return;
        }
        control.Data = room;
        var host = (room.RoomSvrHost ?? "").Split(':');
        var port = host.Length > 1 && int.TryParse(host[1], NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;
        EndWait();
        LuaScriptsInitManager.JoinAlreadyBeginBattle(room.Id, host[0], port, room.FightType, room.Token ?? "", room.VoiceRooms ?? []);
    }

    /// <summary>The lobby sends the room as an object, or as the text of one.</summary>
    private static string? Describe(JToken? room) => room switch
    {
        JObject => room.ToString(Formatting.None),
        { Type: JTokenType.String } => (string?)room,
        _ => null,
    };

    private static BattleRoomData? Read(string text)
    {
        try
        {
            return JsonConvert.DeserializeObject<BattleRoomData>(text);
        }
        catch (JsonException error)
        {
            Log.Write(LogLevel.ERROR, "Room json data error!" + error.Message);
            return null;
        }
    }

    /// <summary>While heroes are chosen; later a player who could still choose or load in time comes back by way of the lobby.</summary>
    private static bool GoesToLobby(BattleRoomData room)
    {
        if (room.Status is (int)RoomStatus.Ready or (int)RoomStatus.HeroSelect)
            return true;
        if (room.Status != (int)RoomStatus.Fighting || room.FightType == (int)RoomAreaType.FightWar)
            return false;
        var own = room.Seats?.FirstOrDefault(seat => seat?.Player?.Id == Model.instance().player!.fightId)?.Player;
        if (own == null)
            return false;
        long deadline = own.BattleLoading != 0 ? own.BattleLoading : own.SelectHeroTime;
        return deadline > (uint)GameTime.ServerTime;
    }
}
