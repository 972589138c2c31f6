using Newtonsoft.Json.Linq;
using Vyr.Battle;
using Vyr.Lobby;
using Vyr.Servers.Battle;
using Vyr.Tables;

namespace Vyr.Servers;

/// <summary>A room as the lobby knows it, from the first player who looks for it until its result is paid.</summary>
internal sealed class Match(int id, MapVo map, int brawlId, DateTimeOffset date, TimeSpan startsAt)
{
    public int Id => id;
    public MapVo Map => map;
    public int BrawlId => brawlId;

    /// <summary>When somebody first looked for it.</summary>
    public DateTimeOffset Date => date;

    /// <summary>When bots take the seats that are still free, by <see cref="ServerOptions.Uptime"/>.</summary>
    public TimeSpan StartsAt => startsAt;

    public bool IsFighting { get; set; }

    /// <summary>The number of the boss that comes; 0 for none.</summary>
    public int Boss { get; set; }

    /// <summary>Null for a free seat.</summary>
    public Participant?[] Seats { get; } = new Participant?[map.LimitUsers];

    /// <summary>The people who are still in it.</summary>
    public IEnumerable<Participant> Players => Seats.OfType<Participant>().Where(player => player.Account != 0 && !player.HasLeft);

    public BattleMode Mode => (BattleMode)map.ModeType;
    public FightMode FightType => (FightMode)map.FightType;

    /// <summary>Seats take turns among the camps, so that people who come one after another are spread evenly.</summary>
    public int CampOf(int seat) => Mode switch
    {
        BattleMode.BossMode => 1,
        BattleMode.IOMode or BattleMode.NewbieMode => seat + 1,
        _ => seat % map.CampAmount + 1,
    };

    /// <summary>The room record for one player: it holds that player's token and no other.</summary>
    public JObject Describe(Participant reader, string host) => new()
    {
        ["Id"] = id,
        ["BrawlId"] = brawlId,
        ["Boss"] = Boss,
        ["MapId"] = map.Id,
        ["MapKey"] = map.MapId,
        ["Status"] = (int)(IsFighting ? RoomStatus.Fighting : RoomStatus.Ready),
        ["LimitRound"] = map.MatchRound,
        ["LimitKillNum"] = map.MatchKNum,
        ["ServerId"] = $"{LobbyServer.ServerId}",
        ["FightType"] = map.FightType,
        ["RoomSvrHost"] = host,
        ["Token"] = reader.Seat.Token,
        ["IsMatch"] = true,
        ["Seats"] = new JArray(Seats.Select(player => new JObject
        {
            ["Status"] = (int)(player == null ? SeatStatus.Free : SeatStatus.Taken),
            ["Player"] = player?.Describe() ?? [],
        })),
    };
}

/// <summary>A person or a bot on a seat.</summary>
internal sealed record Participant(Seat Seat)
{
    /// <summary>0 for a bot, like the next.</summary>
    public uint Account { get; init; }

    public uint PlayerId { get; init; }

    public int RankIndex { get; init; } = 1;
    public int Country { get; init; }

    /// <summary>Gave up the running battle: no way back, no chat, no reward.</summary>
    public bool HasLeft { get; set; }

    public JObject Describe() => new()
    {
        ["Id"] = Seat.FightId,
        ["Name"] = Seat.Name,
        ["Lv"] = Seat.Level,
        ["Skin"] = Seat.SkinId,
        ["Camp"] = Seat.Camp,
        ["Icon"] = Seat.Icon,
        ["HeroId"] = Seat.HeroId,
        ["Prepare"] = true,
        ["IsRobot"] = Seat.IsBot,
        ["IsMatch"] = true,
        ["RankIndex"] = RankIndex,
        ["NpcDifficulty"] = Seat.Difficulty,
        ["CountryId"] = Country,
    };
}
