using Newtonsoft.Json.Linq;
using Vyr.Battle;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Servers;

/// <summary>Looking for a battle, finding the way back into one, and talking during it.</summary>
internal static class MatchCommands
{
    private const int NewcomerBattles = 3;
    private const int LongestChat = 80;

    public static void Add(CommandList list)
    {
        list.Reads(LobbyCommand.FindMatch, FindMatch);
        list.Reads(Opcode.LeaveRoom, LeaveRoom);
        list.Reads(Opcode.ReqNewbeeBattle, StartGuide);
        list.Reads(Opcode.GetPlayerRoomInfo, DescribeRoomId);
        list.Reads(Opcode.GetRoomInfo, request => DescribeRoom(request, Rejoinable(request) ?? throw new Refusal(ErrorCode.RoomIsGone)));
        list.Reads(Opcode.GetBrawlData, DescribeBrawls);
        list.Reads(LobbyCommand.GetNewcomerMaps, DescribeNewcomerMaps);
        list.Reads(LobbyCommand.GetRank, DescribeRank);
        list.Changes(LobbyCommand.TakeResult, TakeResult);
        list.Reads(Opcode.GET_AWAYPLAYER_INFO, TellAwayPlayers);
        list.Reads(LobbyCommand.RoomChat, Chat);
        list.Reads(Opcode.ROOM_FASTMSG, QuickChat);
    }

    private static bool IsNewcomer(PlayerRecord player) => player.Battles < NewcomerBattles;

    /// <summary>The rows that this player gets instead of others.</summary>
    private static JObject DescribeNewcomerMaps(LobbyRequest request)
    {
        var tables = request.Server.MatchTables;
        var maps = new JObject();
        foreach (var map in tables.Maps.Values)
            if (IsNewcomer(request.Player) && tables.EasierThan(map) is { } easier)
                maps[$"{map.Id}"] = easier.Id;
        return new() { ["maps"] = maps };
    }

    private static JObject DescribeRoomId(LobbyRequest request) =>
        new() { ["room_id"] = Rejoinable(request)?.Match.Id ?? 0, ["ForbidMatchTime"] = 0 };

    private static JObject DescribeRank(LobbyRequest request) =>
        new() { ["rank_index"] = request.Player.Rank.Index, ["stars"] = request.Player.Rank.Stars };

    private static JObject TakeResult(LobbyRequest request)
    {
        var result = request.Player.UnseenResult ?? [];
        request.Player.UnseenResult = null;
        return result;
    }

    /// <summary>What changes with the day: the brawl, and the boss that hunters meet.</summary>
    private static JObject DescribeBrawls(LobbyRequest request) => new()
    {
        ["today"] = new JArray(Brawl(request, daysAhead: 0)),
        ["tomorrow"] = new JArray(Brawl(request, daysAhead: 1)),
        ["boss"] = request.Server.MatchTables.BossOn(request.Server.Today),
    };

    /// <summary>A day's row of the brawl table.</summary>
    private static int Brawl(LobbyRequest request, int daysAhead)
    {
        int[] rules = [.. request.Tables.Brawls.Keys];
        return rules[(request.Server.Today + daysAhead) % rules.Length];
    }

    private static JObject? FindMatch(LobbyRequest request)
    {
        var tables = request.Server.MatchTables;
        var brawl = request.Arguments.Count > 1 ? request.Arguments.Int(1) : 0;
        if (!tables.Maps.TryGetValue(request.Arguments.Int(0), out var map) || !map.IsOffered)
            throw new Refusal(ErrorCode.NotPossible);
        if (brawl != 0 && (brawl != Brawl(request, 0) || map.Id != MapVo.TeamBattle))
            throw new Refusal(ErrorCode.NotPossible);
        if (request.Player.Level < map.OpenLv)
            throw new Refusal(ErrorCode.LevelTooLow);
        MapVo[] rows = [map];
        if (brawl == 0 && tables.EasierThan(map) is { } easier)
            rows = IsNewcomer(request.Player) ? [easier, map] : [map, easier];
        request.Server.Matches.Join(request.Player, rows, brawl);
        return null;
    }

    /// <summary>Too late once the battle has started: its notice is on the way, and the client will follow it.</summary>
    private static JObject? LeaveRoom(LobbyRequest request)
    {
        if (request.Server.Matches.Find(request.Client.Account) is { Match.IsFighting: true })
            throw new Refusal(ErrorCode.NotPossible);
        request.Server.Matches.Leave(request.Client.Account);
        return null;
    }

    /// <summary>
    /// [map row, hero]. The answer itself starts the battle. The client always names the same hero; the player keeps the own one.
    /// </summary>
    private static JObject StartGuide(LobbyRequest request)
    {
        if (request.Arguments.Int(0) != MapVo.GuideBattle)
            throw new Refusal(ErrorCode.NotPossible);
        var match = request.Server.Matches.StartNow([request.Player], request.Server.MatchTables.Maps[MapVo.GuideBattle], 0, announces: false);
        return DescribeRoom(request, (match, match.Players.Single()));
    }

    private static (Match Match, Participant Player)? Rejoinable(LobbyRequest request) =>
        request.Server.Matches.Find(request.Client.Account) is { Match: { IsFighting: true, FightType: not FightMode.NewcomerGuide } } found
            ? found
            : null;

    private static JObject DescribeRoom(LobbyRequest request, (Match Match, Participant Player) seat) =>
        new() { ["room"] = seat.Match.Describe(seat.Player, request.Server.Matches.Host) };

    private static (Match Match, Participant Player) Seat(LobbyRequest request) =>
        request.Server.Matches.Find(request.Client.Account) ?? throw new Refusal(ErrorCode.RoomIsGone);

    /// <summary>The client listens for the list under another name, and still waits for this request's own answer.</summary>
    private static JObject? TellAwayPlayers(LobbyRequest request)
    {
        var away = Seat(request).Match.Seats.OfType<Participant>().Where(player => player.HasLeft).Select(player => player.Seat);
        var infos = new JObject(away.Select(seat => new JProperty(seat.FightId, new JObject
        {
            ["PlayerOnlyId"] = seat.FightId,
            ["PlayerName"] = seat.Name,
            ["Camp"] = seat.Camp,
            ["HeroId"] = seat.HeroId,
            ["Icon"] = seat.Icon,
        })));
        request.Server.Notify(request.Client.Account, "UpdateAwayPlayerInfo", new() { ["infos"] = infos });
        return null;
    }

    private static JObject? Chat(LobbyRequest request)
    {
        var text = request.Arguments.Text(0).Trim();
        var channel = (BattleChatChannelType)request.Arguments.Int(1);
        var isToCamp = channel == BattleChatChannelType.OneselfCamp_Channel;
        if (text.Length is 0 or > LongestChat || !(isToCamp || channel == BattleChatChannelType.All_Channel))
            throw new Refusal(ErrorCode.NotPossible);
        foreach (var word in request.Tables.BadWords)
            text = text.Replace(word, new string('*', word.Length), StringComparison.OrdinalIgnoreCase);
        var line = new JObject { ["channel"] = (int)channel, ["chatmsg"] = text, ["name"] = request.Player.Name };
        Say(request, isToCamp, Opcode.ROOM_CHATMSG, line);
        return null;
    }

    private static JObject? QuickChat(LobbyRequest request)
    {
        var id = request.Arguments.Int(0);
        if (!request.Server.MatchTables.QuickChats.ContainsKey(id))
            throw new Refusal(ErrorCode.NotPossible);
        var sender = Seat(request).Player.Seat.FightId;
        Say(request, isToCamp: true, Opcode.ROOM_FASTMSGCMD, new() { ["msg_id"] = id, ["send_only_id"] = sender });
        return null;
    }

    /// <summary>To the sender too, but not to a player who has blocked the sender.</summary>
    private static void Say(LobbyRequest request, bool isToCamp, string notice, JObject data)
    {
        var (match, sender) = Seat(request);
        foreach (var listener in match.Players.Where(player => !isToCamp || player.Seat.Camp == sender.Seat.Camp))
        {
            var hasBlocked = request.Find(listener.PlayerId).Blocked.Contains(request.Player.Id);
            if (!hasBlocked)
                request.Server.Notify(listener.Account, notice, data);
        }
    }
}
