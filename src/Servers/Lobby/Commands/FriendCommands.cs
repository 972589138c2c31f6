using Newtonsoft.Json.Linq;
using Vyr.Lobby;

namespace Vyr.Servers;

/// <summary>Friends, applications and blocked players. Both sides change together.</summary>
internal static class FriendCommands
{
    private const int MostFriends = 50;

    public static void Add(CommandList list)
    {
        list.Reads(Opcode.PlayerFriends, request => new()
        {
            ["friends"] = new JArray(request.Player.Friends.Select(id => DescribeFriend(request.Player, id))),
            ["blacks"] = List(request.Player.Blocked),
            ["applys"] = List(request.Player.Applicants),
        });
        list.Reads(Opcode.GET_PLAYER_BRIEFS, Describe);
        list.Reads(LobbyCommand.FindPlayer, FindByName);
        list.Changes(LobbyCommand.ApplyFriend, Apply);
        list.Changes(LobbyCommand.ReplyApplyFriend, Reply);
        list.Changes(LobbyCommand.BreakOffFriend, request => Unfriend(request, request.Player, Other(request)));
        list.Changes(LobbyCommand.DeFriend, Block);
        list.Changes(LobbyCommand.UnDeFriend, Unblock);
    }

    /// <summary>Pushes the player's online status to the friends who are online.</summary>
    public static void TellFriends(LobbyServer server, PlayerRecord? player, bool isHere)
    {
        foreach (var id in player?.Friends ?? [])
        {
            if (server.WithAccounts(store => store.FindPlayer(id)) is { } friend && server.IsHere(friend.Account))
                TellStatus(server, friend.Account, player!, isHere);
        }
    }

    /// <summary>For a client that comes from servers which have ended: nobody could tell it who went with them.</summary>
    public static void TellAboutFriends(LobbyServer server, PlayerRecord? player)
    {
        foreach (var id in player?.Friends ?? [])
        {
            if (server.WithAccounts(store => store.FindPlayer(id)) is { } friend)
                TellStatus(server, player!.Account, friend, server.IsHere(friend.Account));
        }
    }

    private static void TellStatus(LobbyServer server, uint account, PlayerRecord friend, bool isHere) =>
        server.Tell(account, Opcode.FRIEND_PLAYER_STATUS, new()
        {
            ["id"] = friend.Id,
            ["offlineTime"] = PlayerCommands.Time(friend.LastSeen),
            ["status"] = isHere ? 1 : 0,
        });

    private static JObject DescribeFriend(PlayerRecord player, uint friend) =>
        RelationCommands.Describe("friend_id", friend, RelationCommands.Between(player, friend));

    private static JObject FindByName(LobbyRequest request)
    {
        var player = request.FindByName(request.Arguments.Text(0)) ?? throw new Refusal(ErrorCode.NoSuchPlayer);
        return new() { ["briefs"] = new JArray(Brief(request.Server, player)) };
    }

    private static JArray List(IEnumerable<uint> players) => new(players.Select(id => new JObject { ["friend_id"] = id }));

    private static JObject Describe(LobbyRequest request)
    {
        // Scripts send the ids one by one or as a list; the connection writes both alike.
        var briefs = new JArray();
        for (var i = 0; i < Math.Min(request.Arguments.Count, LobbyLimits.MostBriefs); i++)
            if (request.FindIfKnown(request.Arguments.Id(i)) is { } player)
                briefs.Add(Brief(request.Server, player));
        return new() { ["briefs"] = briefs };
    }

    private static JObject Brief(LobbyServer server, PlayerRecord player) => new()
    {
        ["player_id"] = player.Id,
        ["player_name"] = player.Name,
        ["lv"] = player.Level,
        ["online"] = server.IsHere(player.Account) ? 1 : 0,
        ["icon"] = player.Icon,
        ["offlineTime"] = PlayerCommands.Time(player.LastSeen),
        ["country_id"] = player.Country,
        ["head_frame"] = player.HeadFrame,
        ["rank_index"] = player.Rank.Index,
    };

    internal static PlayerRecord Other(LobbyRequest request)
    {
        var other = request.Find(request.Arguments.Id(0));
        return other.Id != request.Player.Id ? other : throw new Refusal(ErrorCode.OnlyYou);
    }

    private static JObject Id(PlayerRecord player) => new() { ["player_id"] = player.Id };

    private static JObject Apply(LobbyRequest request)
    {
        var player = request.Player;
        var other = Other(request);
        if (player.Friends.Contains(other.Id))
            throw new Refusal(ErrorCode.AlreadyFriends);
        if (player.Blocked.Contains(other.Id))
            throw new Refusal(ErrorCode.PlayerBlocked);
        if (player.Applicants.Contains(other.Id))
            Befriend(request, player, other);
        // An application from a blocked player is dropped silently, so that the block stays secret.
        else if (!other.Blocked.Contains(player.Id) && other.Applicants.Add(player.Id))
            request.Push(other, Opcode.NEW_FRIEND_APPLY, Id(player));
        return Id(other);
    }

    private static JObject Reply(LobbyRequest request)
    {
        var player = request.Player;
        var other = Other(request);
        if (!player.Applicants.Contains(other.Id))
            throw new Refusal(ErrorCode.NotPossible);
        if (request.Arguments.Flag(1))
            Befriend(request, player, other);
        else
        {
            player.Applicants.Remove(other.Id);
            request.Push(player, Opcode.REFUSE_APPLY, Id(other));
        }
        return Id(other);
    }

    private static void Befriend(LobbyRequest request, PlayerRecord player, PlayerRecord other)
    {
        if (Math.Max(player.Friends.Count, other.Friends.Count) >= MostFriends)
            throw new Refusal(ErrorCode.FriendListFull);
        foreach (var (one, two) in (ReadOnlySpan<(PlayerRecord, PlayerRecord)>)[(player, other), (other, player)])
        {
            one.Applicants.Remove(two.Id);
            one.Friends.Add(two.Id);
            request.Push(one, Opcode.NEW_FRIEND, Id(two));
        }
    }

    private static JObject Unfriend(LobbyRequest request, PlayerRecord player, PlayerRecord other)
    {
        foreach (var (one, two) in (ReadOnlySpan<(PlayerRecord, PlayerRecord)>)[(player, other), (other, player)])
        {
            one.Relations.Remove(two.Id);
            if (one.Friends.Remove(two.Id))
                request.Push(one, Opcode.NEW_BREAK_OFF_FRIEND, Id(two));
        }
        return Id(other);
    }

    private static JObject Block(LobbyRequest request)
    {
        var player = request.Player;
        var other = Other(request);
        player.Blocked.Add(other.Id);
        player.Applicants.Remove(other.Id);

        // The player's own application is withdrawn too, or the blocked one could still accept it.
        if (other.Applicants.Remove(player.Id))
            request.Push(other, Opcode.REFUSE_APPLY, Id(player));
        request.Push(player, Opcode.NEW_DEFRIEND, Id(other));
        return Unfriend(request, player, other);
    }

    private static JObject Unblock(LobbyRequest request)
    {
        var player = request.Player;
        var other = Other(request);
        if (player.Blocked.Remove(other.Id))
            request.Push(player, Opcode.NEW_UNDEFRIEND, Id(other));
        return Id(other);
    }
}
