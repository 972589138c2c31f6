using Vyr.Servers;
using Vyr.Servers.Battle;

namespace Showcase.Benchmarks;

/// <summary>
/// Plays many battles among equal bots with mixed teams. The tables are balanced while every hero's camp, and each side of a map,
/// wins 45 to 55 % of them, whether people's heroes play or bots of any difficulty, and each of three crews a third. Each share is
/// uncertain by 1 to 2 points. Beginners should win most of their first battles, but not by doing nothing, and an account that has gained
/// everything two of three. In the team modes no quarter of the map's depth should see more than 45 % of the deaths, half of them should
/// come 3 to 6 s after the first hit, and bots should idle for less than 10 % of the time.
/// </summary>
public sealed class Balance : IBenchmark
{
    private const int NewcomerBattle = 801020, TeamBattle = 801011, Bomb = 801041, BossHunt = 801201;
    private const int TeamBattles = 4000, OtherBattles = 400, WatchedBattles = 40, BossBattles = 40;

    private static readonly (string Name, int MapId)[] Modes =
    [
        ("newcomers' team battle", NewcomerBattle), ("team battle", TeamBattle), ("team battle on the hill", 801014),
        ("last team", 801013), ("bomb", Bomb), ("areas", 801051), ("three crews", 801131), ("free-for-all", 801101),
    ];

    /// <summary>Difficulty 0 is that of people's heroes.</summary>
    private static readonly (string Name, int MapId, int Difficulty)[] HeroTrials =
    [
        ("newcomers' team battle", NewcomerBattle, 1), ("newcomers' team battle on the hill", 801021, 1),
        ("team battle, people's heroes", TeamBattle, 0), ("team battle, difficulty 1", TeamBattle, 1),
        ("team battle, difficulty 2", TeamBattle, 2), ("team battle, difficulty 3", TeamBattle, 3),
    ];

    private static readonly int Threads = Math.Max(Environment.ProcessorCount / 2, 1);

    private readonly BattleTables tables = BattleTables.FromPack(new ServerOptions().PackFolder);
    private readonly TrialMatch trial = TrialMatch.FromPack(new ServerOptions().PackFolder);

    public IEnumerable<string> Run()
    {
        foreach (var (name, mapId, difficulty) in HeroTrials)
        {
            var battles = Play(mapId, TeamBattles, _ => difficulty);
            yield return $"{name}: west wins {WestShare(battles)}, after {Seconds(battles)}";
            foreach (var heroId in tables.PlayableHeroes)
                yield return DescribeHero(battles, heroId);
        }

        yield return $"first battles: {Trials(NewcomerBattle, hero => [trial.Newcomer(hero)], room => null)} won by doing nothing, "
            + $"{Trials(NewcomerBattle, hero => [trial.Newcomer(hero)], room => new(room, room.Fighters[0], TrialMatch.Beginner))} by a beginner";
        yield return $"with all upgrades: {Trials(TeamBattle, hero => [trial.Veteran(hero), trial.Newcomer(hero)])} won against a new account, "
            + $"{Trials(TeamBattle, hero => [trial.Veteran(hero)])} among bots";

        foreach (var (name, mapId) in Modes)
            for (var difficulty = 1; difficulty <= 2; difficulty++)
                yield return $"{name}, difficulty {difficulty}: {Watch(mapId, difficulty)}";

        // A camp is a single fighter in a free-for-all.
        foreach (var (name, mapId) in Modes.Where(mode => tables.Maps[mode.MapId].CampAmount > 1))
            yield return $"{name}: the camps win {CampShares(Play(mapId, OtherBattles, _ => 2), tables.Maps[mapId].CampAmount)}";
        yield return Bombs();
        yield return $"difficulty 3 against 1 wins {WestShare(Play(TeamBattle, OtherBattles / 4, camp => camp == 1 ? 3 : 1))}";
        foreach (var bossId in (int[])[340001, 340002])
            for (var difficulty = 1; difficulty <= 3; difficulty++)
            {
                // Crews of the easiest bots, which overlook almost every second warning.
                var hunts = Play(BossHunt, BossBattles, _ => 1, order => order with { BossId = bossId, BossDifficulty = difficulty });
                var deaths = hunts.Average(hunt => hunt.Players.Sum(player => player.Deaths));
                yield return $"boss {bossId}/{difficulty}: falls in {WestShare(hunts)}, after {Seconds(hunts)} and {deaths:0.0} deaths";
            }
    }

    private string DescribeHero(BattleEnded[] battles, int heroId)
    {
        var outfits = tables.Skins.Values.Where(skin => skin.HeroId == heroId)
            .Select(skin => $"gun {skin.GunEffectId} {Record(battles, seat => seat.SkinId == skin.Id)}");
        var all = Record(battles, seat => tables.Skins[seat.SkinId].HeroId == heroId);
        return $"{tables.Heroes[heroId].Icon,-7}{all}   {string.Join("   ", outfits)}";
    }

    private static string WestShare(BattleEnded[] battles) =>
        $"{100.0 * battles.Count(battle => battle.WinCamp == 1) / battles.Length:0} %";

    private static string CampShares(BattleEnded[] battles, int camps) =>
        string.Join(" : ", Enumerable.Range(1, camps).Select(camp => $"{100.0 * battles.Count(battle => battle.WinCamp == camp) / battles.Length:0}"))
        + " %";

    private static string Seconds(BattleEnded[] battles) => $"{battles.Average(battle => battle.DurationMs) / 1000:0} s";

    /// <summary>A battle counts for the wins only if just one camp has such a seat.</summary>
    private static string Record(BattleEnded[] battles, Func<Seat, bool> isMeant)
    {
        var contested =
            battles.Select(battle => (battle.WinCamp, Players: battle.Players.Where(player => isMeant(player.Seat)).ToList())).ToList();
        var wins = contested
            .Where(battle => battle.Players.Count == 1).Average(battle => battle.Players[0].Seat.Camp == battle.WinCamp ? 100 : 0);
        var players = contested.SelectMany(battle => battle.Players).ToList();
        return $"{wins,3:0} % (K/D {(double)players.Sum(player => player.Kills) / players.Sum(player => player.Deaths):0.00})";
    }

    /// <summary>What the first of these people wins, each hero in turn.</summary>
    /// <param name="brain">Who plays for the first one; left out, a bot as good as the others.</param>
    private string Trials(int mapId, Func<int, PlayerRecord[]> people, Func<Room, Bot?>? brain = null)
    {
        var results = ParallelEnumerable.Range(0, OtherBattles).WithDegreeOfParallelism(Threads)
            .Select(seed => trial.Order(mapId, seed, people(tables.PlayableHeroes[seed % tables.PlayableHeroes.Length])))
            .Select(order => BotMatch.Play(tables, order, prepare: Sit));
        return WestShare([.. results]);

        void Sit(Room room)
        {
            if (brain != null)
                room.Fighters[0].Brain = brain(room);
        }
    }

    private string Watch(int mapId, int difficulty)
    {
        var battles = Enumerable.Range(0, WatchedBattles).Select(_ => new FightFigures()).ToArray();
        Parallel.For(0, WatchedBattles, new() { MaxDegreeOfParallelism = Threads }, seed =>
            BotMatch.Play(tables, BotMatch.Order(tables, mapId, seed, _ => difficulty), battles[seed].Watch));
        return FightFigures.Describe(battles);
    }

    private string Bombs()
    {
        var attackersWins = 0;
        var rounds = 0;
        for (var seed = 0; seed < OtherBattles; seed++)
        {
            // Camp 1 attacks in the first half, which is all that is counted.
            int[]? half = null;
            BotMatch.Play(tables, BotMatch.Order(tables, Bomb, seed, _ => 2), room =>
                half ??= room.Round > room.Map.MatchRound / 2 ? [.. room.RoundsWon] : null);
            attackersWins += half![0];
            rounds += half.Sum();
        }
        return $"bomb: attackers win {100 * attackersWins / rounds} % of rounds";
    }

    private BattleEnded[] Play(int mapId, int count, Func<int, int> difficultyOfCamp, Func<RoomOrder, RoomOrder>? amend = null) =>
    [
        .. ParallelEnumerable.Range(0, count).WithDegreeOfParallelism(Threads)
            .Select(seed => BotMatch.Order(tables, mapId, seed, difficultyOfCamp))
            .Select(order => BotMatch.Play(tables, amend?.Invoke(order) ?? order)),
    ];
}
