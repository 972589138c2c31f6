using System.Globalization;
using Newtonsoft.Json.Linq;
using Vyr.Battle.Flow;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.App;

/// <summary>The three ways into a battle: the lobby starts one, a tutorial starts one, or the player rejoins a running one.</summary>
public sealed partial class LuaScriptsInitManager
{
    private const int GuideHero = 300001;

    public void StartBattle() => NetController.SendRoomServerPackage(Opcode.ReqRoomBattleStart);

    public void StartNewbie() => NetController.SendRoomServerPackage(Opcode.ReqNewbeeBattle, MapVo.GuideBattle, GuideHero);

    public static void battleStart(string cmd, JObject? para)
    {
        ArgumentNullException.ThrowIfNull(para);
        var host = para["host"].AsString;
        var room = BattleRoomDataCtrl.instance().Data;
        room.Id = (uint)para["roomId"]!;
        room.FightType = (uint)para["fight_type"]!;
        room.Token = para["token"].AsString ?? throw new FormatException("The battle's start has no token.");
        room.VoiceRooms = null;
        room.SetVoiceRoom(para["voices"] as JArray);
        SetEndpoint(host);
        EnterRoom();
    }

    public static void newbieBattleStart(string cmd, JObject? para)
    {
        var room = BattleRoomData.From((para?["room"]).AsObject);
        BattleRoomDataCtrl.instance().Data = room;
        SetEndpoint(room.RoomSvrHost);
        EnterRoom();
    }

    public static void JoinAlreadyBeginBattle(
        uint roomId, string serverAddress, int serverPort, uint areaId, string token, int[]? voiceRoom)
    {
        var room = BattleRoomDataCtrl.instance().Data;
        room.Id = roomId;
        BattleDataMgr.serverAddress = serverAddress;
        BattleDataMgr.serverPort = serverPort;
        room.FightType = areaId;
        room.Token = token;
        room.VoiceRooms = voiceRoom;
        EnterRoom();
    }

    private static void SetEndpoint(string? host)
    {
        if (host?.Split(':') is not [var address, var port, ..])
            throw new FormatException($"'{host}' is no address and port.");
        BattleDataMgr.serverAddress = address;
        BattleDataMgr.serverPort = int.Parse(port, CultureInfo.InvariantCulture);
    }

    private static void EnterRoom()
    {
        var control = BattleRoomDataCtrl.instance();
        if (control.Data.MapConfigData == null)
        {
            Log.Write(LogLevel.ERROR, "Can not find scene id of null!");
            return;
        }
        if (control.Data.HasBosses)
            control.SaveBossList();
        try
        {
            BattleDataMgr.StartBattle(control.Data);
        }
        catch (Exception error)
        {
            Log.Write(LogLevel.ERROR, "Parse Battle Room Data json error : {0}!", error.Message);
        }
    }
}
