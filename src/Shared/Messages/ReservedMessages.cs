namespace Vyr.Protocol;

// Ids that belong to the protocol, but that the client neither sends nor listens to.

[RoomMessage(12858)]
public sealed partial class InRotateStart
{
    public short angle;
    public short clockwise;
}

[RoomMessage(12667)]
public sealed partial class InRotateStop
{
    public short angle;
}

[RoomMessage(11326)]
public sealed partial class OutRotateStart
{
    public short angle;
    public short clockwise;
    public uint playerId;
}

[RoomMessage(11778)]
public sealed partial class OutRotateStop
{
    public short angle;
    public uint playerId;
}

[RoomMessage(10277)]
public sealed partial class InShootAutoAimDst
{
    public uint destId;
    public ushort unitType;
}

[RoomMessage(11885)]
public sealed partial class OutShootAutoAimDst
{
    public uint destId;
    public uint playerId;
    public ushort unitType;
}

[RoomMessage(11117)]
public sealed partial class InShootStart
{
    public ushort angle;
    public float fixX;
    public float fixY;
}

[RoomMessage(13618)]
public sealed partial class InShootStop;

[RoomMessage(13909)]
public sealed partial class InReloadGunAuto;

[RoomMessage(11319)]
public sealed partial class InReloadGunFail;

[RoomMessage(12869)]
public sealed partial class InWeaponLockAt
{
    public uint dstId;
}

[RoomMessage(12485)]
public sealed partial class InWeaponUnLock;

[RoomMessage(10827)]
public sealed partial class OutMechaInfo;

[RoomMessage(10605)]
public sealed partial class InCastSkillActionNext
{
    public List<float> args = [];
    public uint id;
    public List<InSpellTarget> targets = [];
}

[RoomMessage(10284)]
public sealed partial class InCastSkillActionWarn
{
    public List<float> args = [];
    public ushort duration;
    public uint skillId;
    public List<InSpellTarget> targets = [];
}

[RoomMessage(10580)]
public sealed partial class InDoActionProcess
{
    public uint actionId;
    public byte process;
}

[RoomMessage(12664)]
public sealed partial class OutCastTalent
{
    public uint playerId;
    public uint talentId;
    public uint talentLv;
}

[RoomMessage(10607)]
public sealed partial class OutAttrChange
{
    public byte attrId;
    public byte attrType;
    public int attrValue;
    public uint playerId;
}

[RoomMessage(10443)]
public sealed partial class InGetRoomBombInfo;

[RoomMessage(10025)]
public sealed partial class OutPutRoomBombDone
{
    public float locX;
    public float locY;
}

[RoomMessage(11847)]
public sealed partial class OutPutRoomBombFail;

[RoomMessage(14065)]
public sealed partial class OutDigRoomBomb
{
    public uint playerId;
}

[RoomMessage(13748)]
public sealed partial class OutDigRoomBombFail;

[RoomMessage(11818)]
public sealed partial class OutChangeHeroFail;

[RoomMessage(11378)]
public sealed partial class InGetRoomInfo;

[RoomMessage(11844)]
public sealed partial class OutUpdate
{
    public List<OutPlayerSimpleInfo> players = [];
}

[RoomMessage(12406)]
public sealed partial class InBroadcastInfoCustom
{
    public List<int> args = [];
}

[RoomMessage(12676)]
public sealed partial class OutBroadcastInfoCustom
{
    public List<int> args = [];
    public uint playerId;
}

[RoomMessage(10009)]
public sealed partial class InRobotGetPlayerInfo
{
    public uint playerId;
}

[RoomMessage(13180)]
public sealed partial class OutRobotGetPlayerInfo
{
    public OutPlayerInfo info = null!;
    public uint playerId;
}

[RoomMessage(11601)]
public sealed partial class InRobotSyncLoc;

[RoomMessage(13664)]
public sealed partial class OutRobotSyncLocation
{
    public float locX;
    public float locY;
}

[RoomMessage(13401)]
public sealed partial class OutRobotRoomInfo
{
    public List<OutPlayerInfo> players = [];
    public List<OutNewTrigger> triggers = [];
}

[RoomMessage(10932)]
public sealed partial class OutRobotRunInfo
{
    public uint gcCount;
}
