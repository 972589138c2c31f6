/*
 * Gives the servers typed bodies for questions, answers and reports about players, heroes, robots,
 * rooms and load. The classes hold data only: their RoomMessage attribute has the decoding,
 * encoding and reset generated, and MessageTypes creates them by id. A request and its result are
 * separate classes with separate ids, tied only by fields that both repeat, such as roomId or
 * playerId. Since field names decide the order in the body, a rename can move a field, so sender
 * and receiver must share the same declarations.
 */
namespace Vyr.Protocol;

// What the processes of a server cluster tell each other. One machine needs none of them; a client decodes and ignores them.

[RoomMessage(13334)]
public sealed partial class ServerCheckPlayer
{
    /// <summary>
    /// Comes back with socketGuid in ServerCheckPlayerResult, which otherwise names no player.
    /// </summary>
    public uint indexId;
    public string playerToken = "";
    public string serverId = "";
    public uint socketGuid;
}

[RoomMessage(13657)]
public sealed partial class ServerCheckPlayerResult
{
    public uint indexId;
    public string playerData = "";
    public byte retCode;
    public uint socketGuid;
}

[RoomMessage(12622)]
public sealed partial class ServerCheckNewPlayer
{
    public int areaId;
    /// <summary>
    /// One string for all the players, unlike the list in ServerGetPlayerInfo, so the two bodies
    /// are not interchangeable.
    /// </summary>
    public string playerIds = "";
    public int roomId;
    public string serverId = "";
}

[RoomMessage(13230)]
public sealed partial class ServerCheckNewPlayerResult
{
    public string robots = "";
    public int roomId;
}

[RoomMessage(10654)]
public sealed partial class ServerGetPlayerInfo
{
    /// <summary>
    /// Unsigned here but int in ServerCheckNewPlayer: an unchecked cast of -1 would arrive as
    /// 4294967295.
    /// </summary>
    public uint areaId;
    public List<string> playerIds = [];
    public int roomId;
    public string serverId = "";
}

[RoomMessage(11408)]
public sealed partial class ServerSetPlayerInfo
{
    /// <summary>
    /// The list belongs to the pooled message, so a listener copies it to keep it; the strings
    /// themselves may be kept.
    /// </summary>
    public List<string> playerDatas = [];
}

[RoomMessage(11593)]
public sealed partial class ServerGetRoomInfo
{
    public uint areaId;
    public int roomId;
    public string serverId = "";
}

[RoomMessage(12870)]
public sealed partial class ServerSetRoomInfo
{
    public byte retCode;
    public string roomData = "";
}

[RoomMessage(11934)]
public sealed partial class ServerChangeHero
{
    public int areaId;
    public uint heroId;
    public uint pageId;
    /// <summary>
    /// A string, whereas the fighter messages number their playerId as uint; one can't stand in for
    /// the other.
    /// </summary>
    public string playerId = "";
    public int roomId;
    public string serverId = "";
    public uint skinId;
}

[RoomMessage(13191)]
public sealed partial class ServerChangeHeroResult
{
    public string heroData = "";
    public string playerId = "";
    public int roomId;
}

[RoomMessage(10753)]
public sealed partial class ServerChangeRobot
{
    public int areaId;
    public string playerId = "";
    public int roomId;
    public string serverId = "";
}

[RoomMessage(12278)]
public sealed partial class ServerChangeRobotResult
{
    public string heroData = "";
    public string playerId = "";
    public int roomId;
}

[RoomMessage(13786)]
public sealed partial class ServerAddRobotToRoom
{
    public int areaId;
    public int cnt;
    public int roomId;
    public string serverId = "";
}

[RoomMessage(13773)]
public sealed partial class ServerGMAddRobotToRoom
{
    /// <summary>
    /// Same fields as ServerAddRobotToRoom, so only the id, 13773 instead of 13786, tells the two
    /// apart.
    /// </summary>
    public int areaId;
    public int cnt;
    public int roomId;
    public string serverId = "";
}

[RoomMessage(11661)]
public sealed partial class ServerAddRobotResult
{
    public string robots = "";
    public int roomId;
}

[RoomMessage(12617)]
public sealed partial class ServerDestoryRobot;

[RoomMessage(10375)]
public sealed partial class ServerRobotStop;

[RoomMessage(13213)]
public sealed partial class ServerKickOutPlayerTimeout
{
    public int areaId;
    public string playerId = "";
    public int roomId;
    public string serverId = "";
}

[RoomMessage(13326)]
public sealed partial class ServerKickOutPlayerTimeoutResult
{
    public string playerId = "";
    public int roomId;
    public byte success;
}

[RoomMessage(13139)]
public sealed partial class ServerPlayerLogoutPre
{
    /// <summary>
    /// No playerId or roomId goes with it, unlike in ServerPlayerLogout.
    /// </summary>
    public string balance = "";
    public string serverId = "";
}

[RoomMessage(12468)]
public sealed partial class ServerPlayerLogout
{
    public uint areaId;
    public string balance = "";
    public string playerId = "";
    public int roomId;
    public string serverId = "";
}

[RoomMessage(10366)]
public sealed partial class ServerSendBattleResult
{
    public uint areaId;
    public string result = "";
    public int roomId;
    public string serverId = "";
}

[RoomMessage(10252)]
public sealed partial class ServerHeartBeat
{
    /// <summary>
    /// Holds at most 65535; an unchecked cast of 65536 would report 0.
    /// </summary>
    public ushort roomNum;
}

[RoomMessage(10360)]
public sealed partial class ServerRunInfo
{
    /// <summary>
    /// Sorts first, so the numbers after it have no fixed offset in the body.
    /// </summary>
    public string details = "";
    public ushort playerNum;
    public ushort robotNum;
    public ushort roomNum;
    public uint timeStamp;
}

[RoomMessage(11327)]
public sealed partial class ServerStatistInfo
{
    public string details = "";
    public uint timeStamp;
}
