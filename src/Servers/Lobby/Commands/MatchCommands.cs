using Newtonsoft.Json.Linq;

namespace Vyr.Servers;

/// <summary>
/// Rooms and battles. There are none yet: nobody is in a room, and asking for one is refused. Whoever brings them adds the commands here,
/// tells the players with <see cref="LobbyServer.Push"/> ("RoomBattleStart" and what follows) and answers the two questions below from
/// the rooms that exist, so that a player whose line broke finds the way back.
/// </summary>
internal static class MatchCommands
{
    public static void Add(CommandList list)
    {
        list.Reads(Opcode.GetPlayerRoomInfo, _ => new() { ["room_id"] = 0, ["ForbidMatchTime"] = 0 });
        list.Reads(Opcode.GetRoomInfo, _ => throw new Refusal(ErrorCode.RoomIsGone));
        list.Reads(LobbyCommand.FindMatch, _ => throw new Refusal(ErrorCode.NoFightServer));
        list.Reads(Opcode.GetBrawlData, request => new() { ["today"] = new JArray(Brawl(request, 0)), ["tomorrow"] = new JArray(Brawl(request, 1)) });
    }

    /// <summary>The odd rules of a day.</summary>
    private static int Brawl(LobbyRequest request, int daysAhead)
    {
        int[] rules = [.. request.Tables.Brawls.Keys];
        return rules[(request.Server.Today + daysAhead) % rules.Length];
    }
}
