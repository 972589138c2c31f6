namespace Vyr.Protocol;

/// <summary>The first request on a new connection. <c>areaId</c> carries the fight type.</summary>
[RoomMessage(10161)]
public sealed partial class InLogin
{
    public int areaId;
    public string playerToken = "";
    public int roomId;
    public string serverId = "";
}

/// <summary>The login is accepted; the client may load the battle.</summary>
[RoomMessage(14017)]
public sealed partial class OutLogin;

/// <summary>The player gives up the running battle.</summary>
[RoomMessage(13043)]
public sealed partial class InLogout;

/// <summary>A fighter has given up. Only its own client reacts, by returning to the lobby.</summary>
[RoomMessage(11331)]
public sealed partial class OutLogout
{
    public uint playerId;
}

/// <summary>Keep-alive.</summary>
[RoomMessage(10492)]
public sealed partial class InPing;

/// <summary>The answer to a keep-alive.</summary>
[RoomMessage(13888)]
public sealed partial class OutPong;

/// <summary>The room refuses or ends this connection; 0 means no error.</summary>
[RoomMessage(10877)]
public sealed partial class OutError
{
    public ushort errorId;
}

/// <summary>A fighter is gone from the battle.</summary>
[RoomMessage(13116)]
public sealed partial class OutLeaveRoom
{
    public uint playerId;
}

/// <summary>The battle is over. The result itself comes from the lobby.</summary>
[RoomMessage(12990)]
public sealed partial class OutBattleEnd
{
    public byte winCamp;
}
