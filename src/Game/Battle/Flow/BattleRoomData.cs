using System.Globalization;
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Battle.Flow;

/// <summary>The room as the lobby describes it. The fields are the members of its JSON object; the rest is derived from them.</summary>
public sealed partial class BattleRoomData
{
    /// <summary>0 for no room.</summary>
    public uint Id;

    /// <summary>Row of a brawl's special rules; below 1 for none.</summary>
    public int BrawlId;

    /// <summary>The number of the boss that comes, from 1; 0 if the lobby doesn't say.</summary>
    public int Boss;

    public string? Name;

    /// <summary>Row of the map table; below 1 for none.</summary>
    public int MapId;

    /// <summary>The level, for scenes that have no map row.</summary>
    public uint MapKey;

    public uint CreateTime;
    public uint StartTime;
    public int Status;
    public SeatData[]? Seats;
    public uint PassWord;
    public uint LimitRound;
    public uint LimitKillNum;
    public string? OwnerId;
    public string? OwnerName;
    public string? ServerId;
    public uint FightType;

    /// <summary>Address and port, with a colon between them.</summary>
    public string? RoomSvrHost;

    public string? Token;
    public uint VoiceRoomA;
    public uint VoiceRoomB;
    public bool IsMatch;
    public bool RobotFlg;

    /// <summary>One for each camp, camp 1 first.</summary>
    public int[]? VoiceRooms;

    private MapVo? mapConfig;
    private BrawlMapVo? brawlMapConfig;
    private List<Vector2[]>? bombSetAreas;

    public MapVo? MapConfigData => MapId < 1 ? null : mapConfig ??= GetMapById(MapId);
    public BrawlMapVo? BrawlMapConfig => BrawlId < 1 ? null : brawlMapConfig ??= GetBrawlMapById(BrawlId);

    public FightMode FightTypeMode => (FightMode)(MapConfigData?.FightType ?? 0);
    public BattleMode MapMode => (BattleMode)(MapConfigData?.ModeType ?? 0);

    /// <summary>A free-for-all, in which fighters gather experience and talents.</summary>
    public bool IsChaotic => MapMode is BattleMode.IOMode or BattleMode.TeamIOMode or BattleMode.NewbieMode;

    /// <summary>The opponents are those of the room's boss list.</summary>
    public bool HasBosses => FightTypeMode is FightMode.BossFight or FightMode.NewcomerGuide;

    /// <summary>The bomb sites as polygons on the ground.</summary>
    public List<Vector2[]>? BombSetAreas => bombSetAreas ??= initBombSetAreas();

    /// <summary>The lobby sends the room as an object, or as the text of one.</summary>
    public static BattleRoomData From(JToken room) =>
        LobbyJson.Read<BattleRoomData>(room.Type == JTokenType.String ? LobbyJson.Parse(room.AsString!) : room);

    public MapVo? GetMapById(int id) => MapCfgMgr.instance.GetConfig(id);

    public MapVo? GetMapByMapId(int mapId) => MapCfgMgr.instance.ItemTable.Values.FirstOrDefault(map => map.MapId == mapId);

    public BrawlMapVo? GetBrawlMapById(int id) => BrawlMapCfgMgr.instance.GetConfig(id);

    public bool IsInBombSetArea(Vector3 position) => BombSiteAt(position) != null;

    internal Vector2[]? BombSiteAt(Vector3 position)
    {
        foreach (var site in BombSetAreas ?? [])
            if (Utils.PointInPolygon(site, Utils.ToVec2(position)))
                return site;
        return null;
    }

    public void SetVoiceRoom(JArray? data_)
    {
        if (data_ is { Count: > 0 })
            VoiceRooms = [.. data_.Select(room => room.AsInt)];
    }

    /// <summary>The column lists polygons separated by colons, each a run of (x,y,z) corners.</summary>
    private List<Vector2[]>? initBombSetAreas() =>
        MapConfigData?.BombLinkPos.Split(':').Select(polygon => Corner().Matches(polygon).Select(OnGround).ToArray()).ToList();

    private static Vector2 OnGround(Match corner) => corner.Groups[1].Value.Split(',') is [var x, _, var z, ..]
        ? new(float.Parse(x, CultureInfo.InvariantCulture), float.Parse(z, CultureInfo.InvariantCulture))
        : default;

    [GeneratedRegex(@"\(([-0-9.,]*)\)")]
    private static partial Regex Corner();
}
