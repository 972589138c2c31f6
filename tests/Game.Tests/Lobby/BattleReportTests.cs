using Vyr.Servers;
using Vyr.Servers.Battle;

namespace Vyr.Tests;

public sealed class BattleReportTests
{
    private const int TeamBattle = 801011, BossHunt = 801201;

    private static readonly MatchTables Tables = new(GameTables.FromPack(Path.Combine(SourceTree.Root, "out", "pack")));

    /// <summary>The result page puts takedowns before damage, and in a boss hunt the grade, which deaths lower.</summary>
    [Theory]
    [InlineData(TeamBattle, "finisher")]
    [InlineData(BossHunt, "survivor")]
    public void TheBestPlayerStandsInTheFirstRow(int map, string best)
    {
        PlayerResult[] players =
        [
            new(SeatOf("brute")) { Kills = 5, Deaths = 6, GrenadeDamage = 30_000, Score = 2000 },
            new(SeatOf("finisher")) { Kills = 7, Deaths = 6, GrenadeDamage = 9_000, Score = 1150 },
            new(SeatOf("survivor")) { Kills = 2, Deaths = 0, GrenadeDamage = 25_000, Score = 1450 },
            new(SeatOf("deserter")) { Kills = 9, Deaths = 0, GrenadeDamage = 40_000, Score = 2900, Escaped = true },
        ];
        var match = new Match(id: 1, Tables.Maps[map], brawlId: 0, date: default, startsAt: default);

        var result = new BattleReport(match, new(RoomId: 1, WinCamp: 1, DurationMs: 60_000, Scores: [30, 20], players)).Describe();

        Assert.Equal([best], result["Balance"]!.Where(player => (int)player["Title"]!["1"]! == 1).Select(player => (string?)player["PlayerName"]));
    }

    private static Seat SeatOf(string name) => new() { FightId = name, Name = name, Camp = 1, HeroId = 110000 };
}
