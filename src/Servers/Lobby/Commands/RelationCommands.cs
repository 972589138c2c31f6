using Newtonsoft.Json.Linq;
using Vyr.Lobby;

namespace Vyr.Servers;

/// <summary>
/// Friends may be shipmates or rivals besides: one asks, the other agrees. The lobby awards no relation points.
/// </summary>
internal static class RelationCommands
{
    private const int Asks = (int)friendRelationStatus.sendApply, IsAsked = (int)friendRelationStatus.waitApply;

    private static readonly PlayerRecord.Relation None = new(0, 0, 0);

    public static void Add(CommandList list)
    {
        list.Changes(LobbyCommand.ApplyRelation, request =>
        {
            var other = Friend(request, out var now);
            var type = request.Arguments.Int(1);
            if (now.Type != 0 || request.Tables.Relationships.All(row => row.RelationshipType != type))
                throw new Refusal(ErrorCode.NotPossible);
            Set(request.Player, other, new(type, Asks, 0));
            Set(other, request.Player, new(type, IsAsked, 0));
            request.Push(request.Player, Opcode.APPLY_RELATION_SUC, Describe("target_id", other.Id, request.Player.Relations[other.Id]));
            request.Push(other, Opcode.NEW_APPLY_RELATION, Describe("player_id", request.Player.Id, other.Relations[request.Player.Id]));
            return null;
        });
        list.Changes(Opcode.REPLY_APPLY_RELATION, request =>
        {
            var other = Friend(request, out var now);
            if (now.State != IsAsked)
                throw new Refusal(ErrorCode.NotPossible);
            return Settle(request, other, request.Arguments.Flag(1) ? new(now.Type, 0, 0) : None, Opcode.NEW_RELATION);
        });
        list.Changes(Opcode.BREAK_OFF_RELATION, request => Settle(request, Friend(request, out _), None, Opcode.NEW_BREAK_OFF_RELATION));
    }

    public static PlayerRecord.Relation Between(PlayerRecord player, uint friend) => player.Relations.GetValueOrDefault(friend, None);

    public static JObject Describe(string key, uint id, PlayerRecord.Relation relation) => new()
    {
        [key] = id,
        ["relationship_type"] = relation.Type,
        ["relation_status"] = relation.State,
        ["relation_point"] = relation.Points,
    };

    private static PlayerRecord Friend(LobbyRequest request, out PlayerRecord.Relation now)
    {
        var other = FriendCommands.Other(request);
        if (!request.Player.Friends.Contains(other.Id))
            throw new Refusal(ErrorCode.NotPossible);
        now = Between(request.Player, other.Id);
        return other;
    }

    private static void Set(PlayerRecord player, PlayerRecord other, PlayerRecord.Relation relation)
    {
        if (relation == None)
            player.Relations.Remove(other.Id);
        else
            player.Relations[other.Id] = relation;
    }

    /// <summary>Sets the relation on both sides, and pushes it to the other player.</summary>
    private static JObject Settle(LobbyRequest request, PlayerRecord other, PlayerRecord.Relation relation, string push)
    {
        Set(request.Player, other, relation);
        Set(other, request.Player, relation);
        request.Push(other, push, Describe("player_id", request.Player.Id, relation));
        return Describe("target_id", other.Id, relation);
    }
}
