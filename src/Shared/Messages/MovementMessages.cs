namespace Vyr.Protocol;

// Positions are on the ground: locY is the world's z. Angles are whole degrees from 1 to 360, from +x towards +z.

/// <summary>The local fighter starts walking or turns. <c>indexId</c> counts its changes of movement.</summary>
[RoomMessage(13614)]
public sealed partial class InMove
{
    public ushort angle;
    public ushort indexId;
    public float locX;
    public float locY;
}

/// <summary>The local fighter stops.</summary>
[RoomMessage(11907)]
public sealed partial class InMoveStop
{
    public ushort indexId;
    public float locX;
    public float locY;
}

/// <summary>The client's position has drifted from the server's; the answer is one <see cref="OutLocSync"/>.</summary>
[RoomMessage(12534)]
public sealed partial class InLocSync
{
    public float locX;
    public float locY;
}

/// <summary>A fighter walks. For the local fighter it only acknowledges <c>indexId</c>.</summary>
[RoomMessage(12571)]
public sealed partial class OutMove
{
    public ushort angle;
    public short delayTime;
    public ushort indexId;
    public float locX;
    public float locY;
    public uint playerId;
    public uint timeStamp;
}

/// <summary>A fighter stops; <c>delayTime</c> is the server's delay in milliseconds.</summary>
[RoomMessage(10535)]
public sealed partial class OutMoveStop
{
    public short delayTime;
    public ushort indexId;
    public float locX;
    public float locY;
    public uint playerId;
    public uint timeStamp;
}

/// <summary>A fighter slides along a wall or is pushed, at this velocity in metres a second.</summary>
[RoomMessage(12830)]
public sealed partial class OutMoveCollide
{
    public float locX;
    public float locY;
    public uint playerId;
    public float speedX;
    public float speedY;
}

/// <summary>The authoritative position of a fighter.</summary>
[RoomMessage(12071)]
public sealed partial class OutLocSync
{
    public short delayTime;
    public float locX;
    public float locY;
    public uint playerId;
    public uint timeStamp;
}
