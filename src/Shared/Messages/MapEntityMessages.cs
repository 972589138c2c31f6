namespace Vyr.Protocol;

/// <summary>A map entity appears: <c>id</c> is its own id, <c>triggerId</c> its table row, <c>locH</c> its height.</summary>
[RoomMessage(10748)]
public sealed partial class OutNewTrigger
{
    public byte campId;
    public uint hp;
    public uint id;
    public float locH;
    public float locX;
    public float locY;
    public float rotate;
    public uint triggerId;
}

/// <summary>A map entity of this row appears in so many milliseconds.</summary>
[RoomMessage(14038)]
public sealed partial class OutWarnNewTrigger
{
    public short countDownTime;
    public uint triggerId;
}

/// <summary>The map entity <c>triggerId</c> fires; <c>skillId</c> is the id of that cast.</summary>
[RoomMessage(10579)]
public sealed partial class OutTrigger
{
    public ushort remainTimes;
    public uint skillId;
    public uint triggerId;
}

/// <summary>A fighter has touched a map entity.</summary>
[RoomMessage(10468)]
public sealed partial class OutTriggerContacted
{
    public uint triggerId;
}

/// <summary>A map entity was damaged.</summary>
[RoomMessage(11212)]
public sealed partial class OutTriggerHpChange
{
    public uint hp;
    public uint id;
}

/// <summary>A map entity is removed.</summary>
[RoomMessage(11634)]
public sealed partial class OutTriggerDestory
{
    public uint id;
}

/// <summary>A fighter has placed a map entity: a trap, a zone.</summary>
[RoomMessage(11448)]
public sealed partial class OutPutTrigger
{
    public uint playerId;
    public OutNewTrigger trigger = null!;
}

/// <summary>A fighter picks up items.</summary>
[RoomMessage(12072)]
public sealed partial class OutObtainItem
{
    public uint amount;
    public uint itemId;
    public uint playerId;
}
