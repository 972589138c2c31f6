namespace Vyr.Protocol;

/// <summary>The scene is loaded: asks for all fighters and map entities.</summary>
[RoomMessage(11495)]
public sealed partial class InGetRoomDetailInfo;

/// <summary>All fighters and map entities have been sent.</summary>
[RoomMessage(12454)]
public sealed partial class OutGetRoomDetailInfo;

/// <summary>The client's set-up progress, in percent.</summary>
[RoomMessage(10032)]
public sealed partial class InClientInit
{
    public byte process;
}

/// <summary>A fighter's client is set up.</summary>
[RoomMessage(11623)]
public sealed partial class OutClientInit
{
    public uint playerId;
    public byte process;
}

/// <summary>The room's state. Lists hold camp 1 first; times are milliseconds.</summary>
[RoomMessage(11647)]
public sealed partial class OutRoomInfo
{
    public uint battleTime;
    public List<ushort> roundKillNum = [];
    public uint roundTime;
    public List<ushort> scores = [];
    public byte status;
    public List<ushort> subScores = [];
}

/// <summary>A fighter joins the running battle.</summary>
[RoomMessage(12424)]
public sealed partial class OutMidWayJoin
{
    public uint playerId;
}

/// <summary>A round starts after a countdown of <c>timeStamp</c> milliseconds, or now if that is not positive.</summary>
[RoomMessage(10516)]
public sealed partial class OutRoundStart
{
    public List<OutRoundPlayerInfo> players = [];
    public byte roundId;
    public short timeStamp;
}

/// <summary>A fighter's spawn point.</summary>
[RoomMessage(12227)]
public sealed partial class OutRoundPlayerInfo
{
    public float locX;
    public float locY;
    public uint playerId;
}

/// <summary>A round is over.</summary>
[RoomMessage(10967)]
public sealed partial class OutRoundEnd
{
    public byte winCamp;
}

/// <summary>The room still waits for players who are loading.</summary>
[RoomMessage(11530)]
public sealed partial class OutBattleCountDown
{
    public short timeStamp;
}

/// <summary>Asks for the round's elapsed time.</summary>
[RoomMessage(11658)]
public sealed partial class InGetRoomRoundTime;

/// <summary>The round's elapsed time in milliseconds.</summary>
[RoomMessage(13067)]
public sealed partial class OutGetRoomRoundTime
{
    public uint roundTime;
}

/// <summary>Asks for the score board.</summary>
[RoomMessage(12642)]
public sealed partial class InGetRoomStatistInfo;

/// <summary>The score board.</summary>
[RoomMessage(11104)]
public sealed partial class OutRoomStatistInfo
{
    public List<OutPlayerStatistInfo> infos = [];
}

/// <summary>One row of the score board; <c>lifeKillNum</c> counts the kills since the last death.</summary>
[RoomMessage(11339)]
public sealed partial class OutPlayerStatistInfo
{
    public ushort assistsNum;
    public ushort dieNum;
    public ushort killNum;
    public ushort lifeKillNum;
    public uint playerId;
}

/// <summary>The summary of a life, for the death page; <c>bearDam</c> is the damage taken.</summary>
[RoomMessage(11370)]
public sealed partial class OutPlayerStatistInfoExt
{
    public uint bearDam;
    public uint dam;
    public byte killTimes;
    public uint playerId;
    public uint survivalTime;
}

/// <summary>A developer's console command for the room.</summary>
[RoomMessage(12323)]
public sealed partial class InGMRunScript
{
    public string script = "";
}

/// <summary>The room's answer to a console command.</summary>
[RoomMessage(11645)]
public sealed partial class OutGMRunScript
{
    public string result = "";
}

/// <summary>Asks whether a step of the guide battle is confirmed.</summary>
[RoomMessage(10495)]
public sealed partial class InGetRoomAIProcess
{
    public string process = "";
}

/// <summary>A step of the guide battle; an empty value means not confirmed.</summary>
[RoomMessage(10015)]
public sealed partial class OutGetRoomAIProcess
{
    public string process = "";
    public string value = "";
}

/// <summary>Confirms a step of the guide battle.</summary>
[RoomMessage(11765)]
public sealed partial class InSetRoomAIProcess
{
    public string process = "";
    public string value = "";
}
