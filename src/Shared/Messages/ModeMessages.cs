namespace Vyr.Protocol;

/// <summary>The bomb's whole state. When it is planted, <c>value[0]</c> is the elapsed time of its fuse.</summary>
[RoomMessage(13006)]
public sealed partial class OutRoomBombInfo
{
    public byte bombCampId;
    public uint bombId;
    public float locX;
    public float locY;
    public uint playerId;
    public byte status;
    public List<int> value = [];
}

/// <summary>The other camp attacks now.</summary>
[RoomMessage(10743)]
public sealed partial class OutChangeBombCampId
{
    public byte bombCampId;
}

/// <summary>A fighter picks up the bomb.</summary>
[RoomMessage(11633)]
public sealed partial class OutObtainRoomBomb
{
    public uint bombId;
    public uint playerId;
}

/// <summary>The local fighter throws the bomb towards this point.</summary>
[RoomMessage(11029)]
public sealed partial class InThrowRoomBomb
{
    public float locX;
    public float locY;
}

/// <summary>The bomb was thrown and lies at this point.</summary>
[RoomMessage(10100)]
public sealed partial class OutThrowRoomBomb
{
    public float locX;
    public float locY;
    public uint playerId;
}

/// <summary>The carrier has lost the bomb at this point.</summary>
[RoomMessage(13525)]
public sealed partial class OutDropRoomBomb
{
    public float locX;
    public float locY;
}

/// <summary>The bomb explodes.</summary>
[RoomMessage(13962)]
public sealed partial class OutRoomBombExplode;

/// <summary>Asks for all capture areas and the scores.</summary>
[RoomMessage(13341)]
public sealed partial class InGetOccupyAreaInfo;

/// <summary>All capture areas, and the scores of camps 1 and 2.</summary>
[RoomMessage(14060)]
public sealed partial class OutGetOccupyAreaInfo
{
    public List<OutFixedAreaInfo> fixedAreas = [];
    public List<uint> points = [];
    public List<OutTempAreaInfo> tempAreas = [];
}

/// <summary>A permanent capture area; <c>process</c> is positive for camp 1.</summary>
[RoomMessage(11289)]
public sealed partial class OutFixedAreaInfo
{
    public byte campId;
    public uint id;
    public float locX;
    public float locY;
    public short process;
    public float rotate;
    public uint triggerId;
}

/// <summary>An extra capture area. Sent on its own, it opens or closes the area.</summary>
[RoomMessage(11785)]
public sealed partial class OutTempAreaInfo
{
    public byte active;
    public uint id;
    public float locX;
    public float locY;
    public short process;
    public float rotate;
    public uint triggerId;
}

/// <summary>The capture progress of an area has changed.</summary>
[RoomMessage(12002)]
public sealed partial class OutAreaOccupyProcess
{
    public uint id;
    public short process;
}

/// <summary>A camp has taken an extra area.</summary>
[RoomMessage(11166)]
public sealed partial class OutTempAreaOccupied
{
    public byte campId;
    public uint id;
    public uint point;
}

/// <summary>A held area pays its camp.</summary>
[RoomMessage(12473)]
public sealed partial class OutFixedAreaPointAdd
{
    public byte campId;
    public uint id;
    public uint point;
}

/// <summary>The local fighter plants, with its x and z in <c>args</c>, or defuses.</summary>
[RoomMessage(11529)]
public sealed partial class InDoMapModeSkill
{
    public List<float> args = [];
    public uint skillId;
}

/// <summary>A fighter begins to plant or defuse.</summary>
[RoomMessage(10966)]
public sealed partial class OutDoMapModeSkill
{
    public OutDoAction action = null!;
    public uint playerId;
    public uint skillId;
}
