namespace Vyr.Protocol;

/// <summary>All that is needed to build a fighter. <c>originId</c> is the lobby's fight id, <c>sourceId</c> the summoner or 0.</summary>
[RoomMessage(12862)]
public sealed partial class OutPlayerInfo
{
    public byte campId;
    public byte difficulty;
    public ushort exp;
    public List<OutFiresetInfo> firesets = [];
    public uint heroId;
    public List<OutHeroInfo> heros = [];
    public uint icon;
    public string originId = "";
    public uint playerId;
    public string playerName = "";
    public uint sourceId;
}

/// <summary>A hero, mecha or bot of a player. <c>altTalents</c> holds pairs of battle level and choice.</summary>
[RoomMessage(12312)]
public sealed partial class OutHeroInfo
{
    public List<uint> altTalents = [];
    public float angle;
    public uint baseHp;
    public float baseSpeed;
    public List<OutBuffActive> buffs = [];
    public uint equipWeapon;
    public ushort expLv;
    public List<OutGunInfo> guns = [];
    public uint heroId;
    public uint hp;
    public float locX;
    public float locY;
    public List<uint> param = [];
    public uint skinId;
    public byte typeId;
}

/// <summary>A gun's base values; <c>reload</c> is in milliseconds.</summary>
[RoomMessage(13192)]
public sealed partial class OutGunInfo
{
    public float accu;
    public float box_magazine;
    public ushort bulletAmount;
    public float dam;
    public float fire_spd;
    public uint gunId;
    public uint id;
    public float range;
    public float recoil;
    public float reload;
}

/// <summary>The grenades of one kind that a player carries.</summary>
[RoomMessage(12572)]
public sealed partial class OutFiresetInfo
{
    public uint amount;
    public uint firesetId;
    public uint id;
    public ushort typeId;
}

/// <summary>A fighter's authoritative position, in decimetres.</summary>
[RoomMessage(14002)]
public sealed partial class OutPlayerSimpleInfo
{
    public ushort indexId;
    public short locX;
    public short locY;
    public uint playerId;
}

/// <summary>A fighter's experience and level in this battle.</summary>
[RoomMessage(11498)]
public sealed partial class OutPlayerExpChange
{
    public ushort exp;
    public ushort expLv;
    public uint playerId;
}

/// <summary>The fighters who assisted in a kill.</summary>
[RoomMessage(13503)]
public sealed partial class OutAssistRecord
{
    public List<uint> assisterIds = [];
    public uint dierId;
}

/// <summary>A fighter has died by <c>ownerId</c>, or 0, and the gun, skill or map entity <c>itemId</c>.</summary>
[RoomMessage(14022)]
public sealed partial class OutPlayerDie
{
    public byte isFirstBlood;
    public uint itemId;
    public byte itemType;
    public byte mulKillTimes;
    public uint ownerId;
    public uint playerId;
}

/// <summary>The milliseconds until a fighter respawns; 0 ends the countdown.</summary>
[RoomMessage(10179)]
public sealed partial class OutRelive
{
    public uint playerId;
    public int timeStamp;
}

/// <summary>A fighter respawns at this point.</summary>
[RoomMessage(12006)]
public sealed partial class OutReliveInfo
{
    public float locX;
    public float locY;
    public uint playerId;
}

/// <summary>A fighter has fallen under a rebirth buff.</summary>
[RoomMessage(11300)]
public sealed partial class OutReborn
{
    public uint playerId;
    public int timeStamp;
}

/// <summary>A rebirth buff has raised a fighter.</summary>
[RoomMessage(13950)]
public sealed partial class OutRebornInfo
{
    public uint hp;
    public float locX;
    public float locY;
    public uint playerId;
}

/// <summary>The player asks for another hero from the next respawn on.</summary>
[RoomMessage(11007)]
public sealed partial class InChangeHero
{
    public uint heroId;
    public uint pageId;
    public uint skinId;
}

/// <summary>A fighter will respawn as <c>info</c> describes.</summary>
[RoomMessage(12553)]
public sealed partial class OutChangeHero
{
    public uint heroId;
    public OutPlayerInfo info = null!;
    public uint pageId;
    public uint playerId;
    public uint skinId;
}
