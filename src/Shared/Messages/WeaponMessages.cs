namespace Vyr.Protocol;

/// <summary>One shot, spread included. <c>fixX</c> and <c>fixY</c> are the muzzle's offset in decimetres.</summary>
[RoomMessage(10722)]
public sealed partial class InDoShoot
{
    public ushort angle;
    public short fixX;
    public short fixY;
    public short offset;
}

/// <summary>A shot has left, with the bullets that remain in the magazine.</summary>
[RoomMessage(12739)]
public sealed partial class OutShoot
{
    public short angle;
    public ushort bulletRemain;
    public short delayTime;
    public uint playerId;
    public uint timeStamp;
}

/// <summary>Another fighter opens fire.</summary>
[RoomMessage(10386)]
public sealed partial class OutShootStart
{
    public ushort angle;
    public uint gunId;
    public uint playerId;
}

/// <summary>Another fighter ceases fire.</summary>
[RoomMessage(13020)]
public sealed partial class OutShootStop
{
    public uint playerId;
}

/// <summary><c>actPlayerId</c> has hit <c>playerId</c>, who has <c>hp</c> left.</summary>
[RoomMessage(13610)]
public sealed partial class OutShooted
{
    public uint actPlayerId;
    public uint dam;
    public uint hp;
    public byte isCrit;
    public uint playerId;
}

/// <summary>The local fighter starts reloading.</summary>
[RoomMessage(12293)]
public sealed partial class InReloadGun;

/// <summary>Another fighter starts reloading.</summary>
[RoomMessage(10078)]
public sealed partial class OutReloadGun
{
    public uint gunId;
    public uint playerId;
}

/// <summary>A reload is complete.</summary>
[RoomMessage(12613)]
public sealed partial class OutReloadGunDoneExt
{
    public uint gunId;
    public uint playerId;
}

/// <summary>A reload was refused or interrupted.</summary>
[RoomMessage(12954)]
public sealed partial class OutReloadGunFail
{
    public uint gunId;
    public uint playerId;
}

/// <summary>The local fighter switches to the gun with this instance id.</summary>
[RoomMessage(12962)]
public sealed partial class InChangeWeapon
{
    public uint weaponId;
}

/// <summary>Another fighter has switched guns.</summary>
[RoomMessage(13242)]
public sealed partial class OutChangeWeapon
{
    public uint playerId;
    public uint weaponId;
}

/// <summary>The local fighter starts aiming.</summary>
[RoomMessage(10400)]
public sealed partial class InWeaponLiftUp
{
    public ushort angle;
}

/// <summary>Another fighter starts aiming.</summary>
[RoomMessage(13321)]
public sealed partial class OutWeaponLiftUp
{
    public ushort angle;
    public uint playerId;
}

/// <summary>The local fighter's aim turns.</summary>
[RoomMessage(11653)]
public sealed partial class InWeaponMove
{
    public ushort angle;
}

/// <summary>Another fighter's aim turns.</summary>
[RoomMessage(12443)]
public sealed partial class OutWeaponMove
{
    public ushort angle;
    public uint playerId;
}

/// <summary>The local fighter stops aiming.</summary>
[RoomMessage(13203)]
public sealed partial class InWeaponPutDown;

/// <summary>Another fighter stops aiming.</summary>
[RoomMessage(12294)]
public sealed partial class OutWeaponPutDown
{
    public uint playerId;
}

/// <summary>A turret or boss tracks the fighter <c>dstId</c>.</summary>
[RoomMessage(10315)]
public sealed partial class OutWeaponLockAt
{
    public uint dstId;
    public uint playerId;
}

/// <summary>A turret or boss has lost its target.</summary>
[RoomMessage(12009)]
public sealed partial class OutWeaponUnLock
{
    public uint playerId;
}

/// <summary>The local fighter asks to ride the mecha that stands as this map entity.</summary>
[RoomMessage(10771)]
public sealed partial class InDriveMecha
{
    public uint triggerId;
}

/// <summary>A fighter now rides a mecha, which <c>heroInfo</c> describes.</summary>
[RoomMessage(13985)]
public sealed partial class OutDriveMecha
{
    public OutHeroInfo heroInfo = null!;
    public uint playerId;
    public uint triggerId;
}

/// <summary>The local fighter asks to leave its mecha.</summary>
[RoomMessage(13693)]
public sealed partial class InDiscardMecha;

/// <summary>A fighter is on foot again, as <c>heroInfo</c> describes.</summary>
[RoomMessage(11351)]
public sealed partial class OutDiscardMecha
{
    public OutHeroInfo heroInfo = null!;
    public uint playerId;
}

/// <summary>A shield has absorbed damage.</summary>
[RoomMessage(10312)]
public sealed partial class OutShieldReduceDam
{
    public ushort dam;
    public uint playerId;
}
