using Vyr.Servers.Battle;
using static Vyr.Tests.RoomStage;

namespace Vyr.Tests;

/// <summary>Whole battles among bots, on the real maps.</summary>
public sealed class BotBattleTests
{
    private readonly TrialMatch trial = TrialMatch.FromPack(Path.Combine(SourceTree.Root, "out", "pack"));

    [Fact]
    public void TheSameSeedGivesTheSameBattle()
    {
        static string Play(int seed)
        {
            var result = BotMatch.Play(Rows, BotMatch.Order(Rows, 801020, seed: 1, _ => 3) with { Seed = seed });
            return $"{result.DurationMs} {string.Join(' ', result.Players.Select(player => player.Damage))}";
        }

        Assert.Equal(Play(5), Play(5));
        Assert.NotEqual(Play(5), Play(6));
    }

    [Theory, InlineData(TeamBattle, 1), InlineData(TeamBattle, 3), InlineData(Areas, 2), InlineData(FreeForAll, 3), InlineData(ThreeCrews, 1)]
    public void NoBotEntersAWallOrStandsIdle(int mapId, int difficulty)
    {
        const int PatienceMs = 12_000;
        Dictionary<Fighter, (Vector2 Place, int AtMs)> lastBusy = [];
        var result = BotMatch.Play(Rows, BotMatch.Order(Rows, mapId, seed: 2, _ => difficulty), room =>
        {
            if (room.NowMs % 200 != 0)
                return;
            foreach (var bot in room.Players)
            {
                Assert.DoesNotContain(room.Field.Arena.ObstaclesNear(bot.Position), solid => solid.DistanceTo(bot.Position) < 0.1f);
                var last = lastBusy.GetValueOrDefault(bot);
                if (bot.IsFiring || last.Place.DistanceTo(bot.Position) > 1)
                    lastBusy[bot] = (bot.Position, room.NowMs);
                else
                    Assert.True(room.NowMs - last.AtMs < PatienceMs, $"{bot.Seat.HeroId} idles at {bot.Position}");
            }
        });

        Assert.All(result.Players, player => Assert.True(player.Damage > 0 && player.SkillsUsed > 0));
    }

    [Fact]
    public void TheHardestBotsBeatTheEasiestFromEitherSide()
    {
        foreach (var hardCamp in (int[])[1, 2])
            Assert.Equal(hardCamp, BotMatch.Play(Rows, BotMatch.Order(Rows, 801020, seed: 3, camp => camp == hardCamp ? 3 : 1)).WinCamp);
    }

    [Fact]
    public void BotsPlantAndDefuse()
    {
        HashSet<string> done = [];
        for (var seed = 1; seed <= 12 && done.Count < 2; seed++)
            BotMatch.Play(Rows, BotMatch.Order(Rows, Bomb, seed, _ => 2), room =>
            {
                foreach (var bot in room.Fighters)
                    if (bot.Cast is { IsModeSkill: true } work && work.EndsAtMs - room.NowMs <= RoomHost.TickMs)
                        done.Add($"{work.Skill.SkillId}");
            });

        Assert.Equal(["521001", "521002"], done.Order());
    }

    [Fact]
    public void AttackersComeByTheOuterRoadsToo()
    {
        HashSet<Fighter> outside = [];
        BotMatch.Play(Rows, BotMatch.Order(Rows, Bomb, seed: 1, _ => 2), room =>
            outside.UnionWith(room.Players.Where(bot => room.Round == 1 && bot is { Camp: 1, Position: { X: < 0, Y: < -10 or > 10 } })));
        Assert.InRange(outside.Count, 2, 4);
    }

    [Fact]
    public void DefendersHuntTheLastAttacker()
    {
        var defenders = Enumerable.Range(1, 5).Select(i => new Seat { FightId = $"0_{i}", Camp = 2, HeroId = 310000, Difficulty = 1 });
        var stage = new RoomStage(Bomb, [Nova], order => order with { Seats = [.. order.Seats, .. defenders] });
        stage.Run(10);
        stage.Place(0, 3, 13);
        stage[1].LastHurtMs = stage.Room.NowMs;
        stage.Room.Movement.Place(stage[1], new(4, 16));
        stage.Until(() =>
        {
            stage[0].Body.Restore();
            return stage[0].ThisLife.Attackers.Count >= 4;
        }, seconds: 20);
    }

    [Theory, InlineData(false, 0, 8), InlineData(true, 12, 20)]
    public void ANewcomerWinsTheFirstBattlesByFightingOnly(bool fights, int fewestWins, int mostWins)
    {
        var wins = Enumerable.Range(1, 20).Count(seed =>
        {
            var order = trial.Order(801020, seed, trial.Newcomer(Nova));
            return BotMatch.Play(Rows, order, prepare: Sit).WinCamp == 1;
        });

        Assert.InRange(wins, fewestWins, mostWins);

        void Sit(Room room) => room.Fighters[0].Brain = fights ? new Bot(room, room.Fighters[0], TrialMatch.Beginner) : null;
    }

    [Fact]
    public void WhereBotsPauseTheirSkillsDoToo()
    {
        double SkillsPerMinute(int mapId)
        {
            var results = Enumerable.Range(1, 5).Select(seed => BotMatch.Play(Rows, BotMatch.Order(Rows, mapId, seed, _ => 1))).ToList();
            return results.Sum(result => result.Players.Sum(player => player.SkillsUsed)) / (results.Sum(result => result.DurationMs) / 60_000.0);
        }

        Assert.InRange(SkillsPerMinute(801020) / SkillsPerMinute(TeamBattle), 0.5, 0.9);
    }

    [Fact]
    public void AVeteransUpgradesAreFeltAndDontDecideTheBattle()
    {
        var wins = Enumerable.Range(1, 30).Count(seed =>
            BotMatch.Play(Rows, trial.Order(TeamBattle, seed, trial.Veteran(Nova), trial.Newcomer(Nova))).WinCamp == 1);

        Assert.InRange(wins, 14, 26);
    }

    [Theory, InlineData(801020, 1), InlineData(TeamBattle, 2), InlineData(Areas, 2)]
    public void BotsFightAllOverTheMap(int mapId, int difficulty)
    {
        List<float> places = [];
        for (var seed = 1; seed <= 3; seed++)
        {
            var deaths = 0;
            BotMatch.Play(Rows, BotMatch.Order(Rows, mapId, seed, _ => difficulty), room =>
            {
                if (room.Players.Sum(player => player.Result.Deaths) == deaths)
                    return;
                deaths = room.Players.Sum(player => player.Result.Deaths);
                places.Add(room.Players.Where(player => !player.IsAlive).MaxBy(player => player.RespawnsAtMs)!.Position.Y);
            });
        }

        Assert.InRange(places.Count(z => MathF.Abs(z) < 5) / (float)places.Count, 0.2f, 0.5f);
    }

    [Fact]
    public void BotsWinByAreasThatChangeHands()
    {
        var results = Enumerable.Range(1, 5).Select(seed => BotMatch.Play(Rows, BotMatch.Order(Rows, Areas, seed, _ => 2))).ToList();

        // One battle in forty is a rout.
        Assert.All(results, result => Assert.Equal(1000, result.Scores[result.WinCamp - 1]));
        Assert.InRange(results.Average(result => result.Scores[2 - result.WinCamp]), 100, 999);
    }

    [Theory, InlineData(340001), InlineData(340002)]
    public void TheEasiestBotsBringDownTheEasiestBoss(int bossId)
    {
        var result = BotMatch.Play(Rows, BotMatch.Order(Rows, BossHunt, seed: 1, _ => 1) with { BossId = bossId });

        Assert.Equal(1, result.WinCamp);
        Assert.Contains(result.Players, player => player.DamageTaken > 0);
    }

    [Fact]
    public void TheHardestBossBeatsACarelessCrewNowAndThen()
    {
        var winners = Enumerable.Range(1, 8).Select(seed =>
            BotMatch.Play(Rows, BotMatch.Order(Rows, BossHunt, seed, _ => 1) with { BossDifficulty = 3 }).WinCamp);

        Assert.Equal([1, 2], winners.Distinct().Order());
    }

    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void ABotHitsAtTwelveMetresAsOftenAsItsGunsRowSays(int difficulty)
    {
        var stage = Duel([Nova, Nova], amend: order => order with
        {
            Seats = [order.Seats[0], new() { FightId = "0_1", Camp = 2, HeroId = 310000, Difficulty = difficulty }],
        });
        stage[1].Body.Skills.Clear();
        stage[1].Grenades.ForEach(slot => slot.ItemCount = 0);
        for (var tick = 0; tick < 6000; tick++)
        {
            stage.Place(0, -6, 0);
            stage.Place(1, 6, 0);
            stage[0].Body.Restore();
            stage.Tick();
        }

        var expected = Rows.NpcGuns[Rows.Npc(310000, difficulty).UseWeapon1].AiHitRate;
        Assert.InRange(100 * stage.Heard<OutShooted>(0).Count / stage.Heard<OutShoot>(0).Count, expected - 7, expected + 7);
    }

    [Theory]
    [InlineData("in the open", 6, 0, true), InlineData("behind a wall", 6, 0, false), InlineData("invisible", 6, 0, false)]
    [InlineData("under an awning", 6, 0, false), InlineData("too far down the screen", 0, 12, false)]
    public void ABotFiresOnlyAtAPersonWhomAPlayerCouldSeeAndWhoCouldSeeIt(string where, float x, float z, bool fires)
    {
        var stage = Duel([Shade, Nova], amend: order => order with
        {
            Seats = [order.Seats[0], new() { FightId = "0_1", Camp = 2, HeroId = 310000, Difficulty = 3 }],
        });
        stage.Place(1, 28, -18);
        stage.Run(3.5);
        var person = new Vector2(-3, where == "behind a wall" ? 15 : -5);
        stage.Place(0, person.X, person.Y);
        stage[0].Body.Restore();
        if (where == "invisible")
            stage.Room.Effects.Start(Rows.Effect(700811, 1), stage[0], EffectOrigin.Rule);
        if (where == "under an awning")
            stage.Room.Triggers.Drop(880010, person);
        stage.Players[0].Heard.Clear();
        for (var tick = 0; tick < 100; tick++)
        {
            stage.Place(1, person.X + x, person.Y + z);
            stage.Tick();
        }

        Assert.Equal(fires, stage.Heard<OutShoot>(0).Count > 0);
    }
}
