using Microsoft.Data.Sqlite;
using Newtonsoft.Json.Linq;
using Vyr.Battle;
using Vyr.Lobby;
using Vyr.Servers.Battle;
using Vyr.Tables;

namespace Vyr.Servers;

/// <summary>
/// Gathers players into matches, orders their rooms, and pays the results. It runs under the lobby's lock and talks to the rooms through
/// their queues only. Its notices are not resent after a disconnect: a client that comes back asks for its room.
/// </summary>
internal sealed class Matchmaker(LobbyServer lobby, AccountStore store, ServerOptions options)
{
    private static readonly TimeSpan WaitForOthers = TimeSpan.FromSeconds(5);

    /// <summary>A client waits five seconds for its result.</summary>
    private static readonly TimeSpan WaitToPayAgain = TimeSpan.FromSeconds(1);

    private readonly List<Match> matches = [];

    /// <summary>Battles that are over and not paid yet: the accounts can't always be written.</summary>
    private readonly Queue<BattleReport> unpaid = [];

    /// <summary>Null unless the last payment failed.</summary>
    private TimeSpan? paysAgainAt;
    private readonly Random random = options.Seed is { } seed ? new(seed) : new();
    private int lastId;

    /// <summary>Null while no room server runs.</summary>
    public RoomHost? Rooms { get; set; }

    /// <summary>The room server's address and port, as clients reach it.</summary>
    public string Host { get; set; } = "";

    /// <summary>The match that an account waits for or fights in.</summary>
    public (Match Match, Participant Player)? Find(uint account)
    {
        foreach (var match in matches)
            if (match.Players.FirstOrDefault(player => player.Account == account) is { } player)
                return (match, player);
        return null;
    }

    /// <summary>
    /// Takes a seat in a waiting match of one of these rows, or opens one of the first. So newcomers and regulars meet, though each would get
    /// another row alone.
    /// </summary>
    public void Join(PlayerRecord record, MapVo[] rows, int brawlId)
    {
        Leave(record.Account);
        var match = matches.Find(open => !open.IsFighting && rows.Contains(open.Map) && open.BrawlId == brawlId && open.Seats.Contains(null));
        if (match == null)
        {
            var othersMayCome = lobby.Online.Any(account => account != record.Account && Find(account)?.Match.IsFighting != true);
            match = Prepare(rows[0], brawlId, othersMayCome ? WaitForOthers : TimeSpan.Zero);
        }
        var seat = SeatFor(record, match);
        var player = Seating.Person(lobby.Tables, record, match.CampOf(seat));
        // Only now: a match that nobody could enter would stay for ever.
        if (!match.Players.Any())
            matches.Add(match);
        TellJoined(match, [(seat, player)]);
        match.Seats[seat] = player;
        TellRoom(match, player);
    }

    /// <summary>The first free seat of the camp with the most friends.</summary>
    private static int SeatFor(PlayerRecord record, Match match)
    {
        int[] free = [.. Enumerable.Range(0, match.Seats.Length).Where(seat => match.Seats[seat] == null)];
        return free.MaxBy(seat =>
            match.Players.Count(other => other.Seat.Camp == match.CampOf(seat) && record.Friends.Contains(other.PlayerId)));
    }

    /// <summary>Seats these players in order and starts at once, without any check of what they may play.</summary>
    /// <param name="announces">False leaves it to the caller to tell them.</param>
    public Match StartNow(
        IEnumerable<PlayerRecord> records, MapVo map, int brawlId, bool announces, Func<RoomOrder, RoomOrder>? amend = null)
    {
        var match = Prepare(map, brawlId, TimeSpan.Zero);
        foreach (var (seat, record) in records.Index())
        {
            Leave(record.Account);
            match.Seats[seat] = Seating.Person(lobby.Tables, record, match.CampOf(seat));
        }
        AddBots(match);
        OrderRoom(match, amend);
        matches.Add(match);
        if (!announces)
            return match;
        foreach (var player in match.Players)
            TellRoom(match, player);
        TellStart(match);
        return match;
    }

    /// <summary>Frees a waiting player's seat. A running battle is given up.</summary>
    public void Leave(uint account)
    {
        if (Find(account) is not var (match, player))
            return;
        player.HasLeft = true;
        if (match.IsFighting)
            return;
        match.Seats[Array.IndexOf(match.Seats, player)] = null;
        if (!match.Players.Any())
            matches.Remove(match);
        foreach (var other in match.Players)
            TellRoom(match, other);
    }

    /// <summary>A battle goes on without the lobby connection, but a match must not start for a client that can't hear of it.</summary>
    public void Disconnected(uint account)
    {
        if (Find(account) is { Match.IsFighting: false })
            Leave(account);
    }

    public void Step()
    {
        foreach (var match in matches.Where(IsComplete).ToArray())
            Start(match);
        while (Rooms != null && Rooms.Events.TryRead(out var news))
        {
            if (matches.Find(match => match.Id == news.RoomId) is not { } match)
                continue;
            if (news is PlayerLeft left)
                match.Players.FirstOrDefault(player => player.Seat.FightId == left.FightId)?.HasLeft = true;
            if (news is not BattleEnded ended)
                continue;
            matches.Remove(match);
            unpaid.Enqueue(new(match, ended));
        }
        PayAll();
    }

    private bool IsComplete(Match match) => !match.IsFighting && (!match.Seats.Contains(null) || options.Uptime() >= match.StartsAt);

    /// <summary>One that fails sends its players back and stops no other.</summary>
    private void Start(Match match)
    {
        try
        {
            TellJoined(match, AddBots(match));
            OrderRoom(match);
            TellStart(match);
        }
        catch (Exception error)
        {
            options.Log($"Match {match.Id} can't start: {error}");
            matches.Remove(match);
            foreach (var player in match.Players)
                lobby.Notify(player.Account, Opcode.LeaveRoom, new() { ["reason"] = (int)ErrorCode.Busy });
        }
    }

    /// <summary>For when there won't be many more.</summary>
    public void PayAtNextStep() => paysAgainAt = null;

    private Match Prepare(MapVo map, int brawlId, TimeSpan wait) =>
        Rooms == null
            ? throw new Refusal(ErrorCode.NoFightServer)
            : new(++lastId, map, brawlId, options.Now(), options.Uptime() + wait)
            {
                Boss = (BattleMode)map.ModeType == BattleMode.BossMode ? lobby.MatchTables.BossOn(lobby.Today) : 0,
            };

    private List<(int Seat, Participant Player)> AddBots(Match match)
    {
        var added = new List<(int, Participant)>();
        for (var seat = 0; seat < match.Seats.Length; seat++)
        {
            if (match.Seats[seat] == null)
                added.Add((seat, match.Seats[seat] = Seating.Bot(lobby.MatchTables, match, seat, random)));
        }
        return added;
    }

    private void OrderRoom(Match match, Func<RoomOrder, RoomOrder>? amend = null)
    {
        var bosses = lobby.MatchTables.Bosses;
        var order = new RoomOrder(match.Id, match.Map.Id, [.. match.Seats.Select(player => player!.Seat)])
        {
            BrawlId = match.BrawlId,
            Seed = random.Next(),
            BossId = match.Boss > 0 ? bosses[match.Boss - 1] : 0,
            BossDifficulty = Seating.BossDifficulty(lobby.MatchTables, match),
            HasDeveloperCommands = options.HasDeveloperCommands,
        };
        order = amend?.Invoke(order) ?? order;
        match.Boss = Array.IndexOf(bosses, order.BossId) + 1;
        for (var seat = 0; seat < match.Seats.Length; seat++)
            match.Seats[seat] = seat < order.Seats.Count ? match.Seats[seat]! with { Seat = order.Seats[seat] } : null;
        match.IsFighting = true;
        Rooms!.Open(order);
    }

    private void PayAll()
    {
        if (options.Uptime() < paysAgainAt)
            return;
        while (unpaid.TryDequeue(out var report))
        {
            List<Payout> payouts;
            try
            {
                payouts = Pay(report);
            }
            catch (SqliteException error)
            {
                unpaid.Enqueue(report);
                if (paysAgainAt == null)
                    options.Log($"Battle {report.Match.Id} can't be paid yet: {error.Message}");
                paysAgainAt = options.Uptime() + WaitToPayAgain;
                return;
            }
            paysAgainAt = null;
            foreach (var payout in payouts.Where(payout => !payout.Player.HasLeft))
                TellResult(payout);
        }
    }

    /// <summary>All players in one transaction, those who are offline too.</summary>
    private List<Payout> Pay(BattleReport report)
    {
        var payouts = new List<Payout>();
        foreach (var player in report.Match.Seats.OfType<Participant>())
        {
            if (player.Account == 0 || store.PlayerOf(player.Account) is not { } record)
                continue;
            try
            {
                payouts.Add(Payout.Book(lobby.MatchTables, report, player, record));
            }
            catch (Exception error)
            {
                options.Log($"Battle {report.Match.Id} can't be paid to player {record.Id}: {error}");
            }
        }
        store.Save(payouts.Select(payout => payout.Record));
        return payouts;
    }

    private void TellResult(Payout payout)
    {
        var account = payout.Player.Account;
        lobby.Tell(account, Opcode.PlayerAttr, payout.DescribeAccount());
        // After a late payment the player may be in the next battle, which the result would end.
        if (Find(account) == null)
            lobby.Tell(account, Opcode.RoomBattleEnd, payout.Describe());
    }

    private void TellRoom(Match match, Participant player)
    {
        var wait = Math.Max((match.StartsAt - options.Uptime()).TotalSeconds, 0);
        lobby.Notify(player.Account, Opcode.NOTIFY_NEW_MATCH_ROOM, new() { ["room"] = match.Describe(player, Host), ["wait"] = wait });
    }

    private void TellJoined(Match match, List<(int Seat, Participant Player)> joined)
    {
        if (joined.Count == 0)
            return;
        var seats = new JArray(joined.Select(join => new JObject { ["seat"] = join.Seat, ["player"] = join.Player.Describe() }));
        foreach (var player in match.Players)
            lobby.Notify(player.Account, Opcode.ROOM_UPDATE, new() { ["joinRoom"] = seats });
    }

    private void TellStart(Match match)
    {
        foreach (var player in match.Players)
        {
            lobby.Notify(player.Account, Opcode.RoomBattleStart, new()
            {
                ["host"] = Host,
                ["roomId"] = match.Id,
                ["fight_type"] = match.Map.FightType,
                ["token"] = player.Seat.Token,
            });
        }
    }
}
