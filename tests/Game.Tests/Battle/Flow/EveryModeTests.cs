using Newtonsoft.Json.Linq;
using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>Whole battles with the whole client, played by a monkey among bots while an audit watches for desyncs.</summary>
public sealed class EveryModeTests : IDisposable
{
    private const int FirstHero = 300000, Heroes = 8;
    private const int ShortRoundMs = 20_000;
    private const double LongestBattleSeconds = 1200;

    private readonly WholeGame game = new() { FrameSeconds = 0.1 };
    private readonly RoomAudit audit;
    private readonly Monkey monkey;

    public EveryModeTests()
    {
        audit = new(game);
        monkey = new(game);
    }

    public void Dispose()
    {
        audit.Dispose();
        game.Dispose();
    }

    /// <summary>
    /// One after another in one run, so that each also starts from what the last one left behind. The first row of each set of rules is
    /// played at full length; for the others the round's time is up early.
    /// </summary>
    [Fact]
    public void EveryBattleRowEndsWithTheRoomsScoreAndWinner()
    {
        game.LogIn();
        JObject? result = null;
        MsgM.RegisterDoneHook(Opcode.RoomBattleEnd, null, (_, para) => result = para?["result"] as JObject);
        var roundWinners = game.Record(Model.instance().BattleRoundEnd, camp => (int)camp);
        var rows = MapCfgMgr.instance.ItemTable.Values
            .Where(row => (FightMode)row.FightType is not (FightMode.None or FightMode.NewcomerGuide));
        var playedRules = new HashSet<Type>();
        var isShort = false;
        game.AfterFrame += () =>
        {
            if (isShort && game.Room is { RoundTimeMs: >= ShortRoundMs } room)
                room.Mode.OnTimeUp();
        };
        foreach (var (index, row) in rows.ToArray().Index())
        {
            result = null;
            roundWinners.Clear();
            game.StartBattle(row.Id, FirstHero + index % Heroes);
            isShort = !playedRules.Add(game.Room!.Mode.GetType());
            monkey.PlayUntil(() => result != null, LongestBattleSeconds);

            var scores = result!["Score"]!.Values<int>().ToArray();
            var shown = Enumerable.Range(1, scores.Length).Select(camp => ShownScore(row, camp, roundWinners)).ToArray();
            var leaders = Enumerable.Range(1, shown.Length).Where(camp => shown[camp - 1] == shown.Max()).ToArray();
            Assert.Equal((row.Id, string.Join(':', scores)), (row.Id, string.Join(':', shown)));
            var winner = row.ModeType == (int)BattleMode.BossMode ? roundWinners[0] : leaders is [var only] ? only : 0;
            Assert.Equal((row.Id, (int)result["WinCamp"]!), (row.Id, winner));

            game.Play("until Back\n try click RankChange/Next\n wait 0.5\n end\n click Back");
            game.Until(() => WholeGame.IsInLobby);
        }
    }

    [Fact]
    public void APlayerWhoRejoinsInMidRoundSeesTheModeAsItStands()
    {
        game.LogIn();
        foreach (var (row, isWorthSeeing) in ((int, Func<bool>)[])
        [
            (801041, () => WholeGame.Battle.roomBombData?.Status == E_RoomBombStatus.Put),
            (801051, () => WholeGame.Battle.ResourceModeData!.TempOccupyAreaTriggers.Values.Any(area => area.IsActive)),
            (801101, () => game.Room!.Fighters.Exists(fighter => fighter.Body.IsMecha)),
            (801201, () => game.Room!.Mode.Scores[0] > 30),
        ])
        {
            game.StartBattle(row);
            if (game.Room!.Mode is BombMode)
                LeaveTheBombToTheBots(game.Room);
            monkey.PlayUntil(isWorthSeeing, LongestBattleSeconds);
            if (game.Room.Mode is AreaMode)
                ClearTheAreas(game.Room);

            // The room waits meanwhile, or it would be somewhere else by the time that the client is back.
            game.Link.Cut();
            game.ServersAreStalled = true;
            game.Confirm();
            game.Until(() => WholeGame.IsAtLogin);
            game.ServersAreStalled = false;
            game.Rejoin();
            Assert.True(isWorthSeeing(), $"Map {row}");
            game.Run(4);

            RakNetManager.instance.SendServerPackage(new InLogout());
            game.Until(() => WholeGame.IsInLobby);
        }
    }

    [Fact]
    public void PeopleHearOfEachOthersDodgesHeroChangesAndLeaving()
    {
        const int AllChange = 4;
        const uint Rook = 300001;
        game.LogIn();
        game.StartBattle(people: 3, brawl: AllChange, amend: WholeGame.WithoutBots);
        var watcher = game.Others[0];
        var leaver = game.Others[1];
        game.Play("press Space\nwait 1");
        Assert.NotEmpty(watcher.Heard.OfType<OutBattleCountDown>());
        Assert.NotEmpty(watcher.Heard.OfType<OutCastSkillActionNext>());

        game.Room!.Combat.Kill(game.Room.Fighters[0], null, SERVER_OBJECT_TYPE.Wall, 0);
        WholeGame.Battle.SendChangeHeroRequest(Rook, 0, 0);
        game.Until(() => WholeGame.Hero is { IsDead: false, configData.Id: (int)Rook });
        Assert.Equal(Rook, watcher.Heard.OfType<OutChangeHero>().Last().heroId);

        var line = BattleDataMgr.GetCharacterStats(leaver.UnitId)!;
        leaver.Send(new InLogout());
        game.Run(4);
        Assert.Equal(StatsCharacterBase.Away, line.status);
        Assert.Null(WholeGame.Battle.FindFighter(leaver.UnitId));
        var standIn = Assert.Single(WholeGame.Battle.mapCharacters.Values.OfType<Npc>());
        Assert.True(standIn.model.IsAlive());
        Assert.NotNull(HudText.HeroIcon(BattleDataMgr.GetCharacterStats(standIn.fightId)!));
    }

    [Fact]
    public void TheLoadingScreenIsSeenOnlyOnceItsCardsAreInTheirPlaces()
    {
        game.LogIn();
        List<int> placesSeen = [];
        game.AfterFrame += () =>
        {
            if (Scene.First<TeamBattleLoadingPanel>() is not { LoadItemRenders: { } cards } screen)
                return;
            if (screen.Get<UiRect>()!.FinalAlpha > 0)
                placesSeen.Add(cards.DistinctBy(card => card.Object.Position).Count());
        };
        game.StartBattle();
        Assert.NotEmpty(placesSeen);
        Assert.All(placesSeen, places => Assert.Equal(10, places));
    }

    [Fact]
    public void ABattleOpensAtItsHero()
    {
        game.LogIn();
        List<float> metresOff = [];
        game.AfterFrame += () =>
        {
            if (BattleDataMgr.instance is not { IsLocalInitSucceeded: true, BattleHero.agent: { } hero })
                return;
            metresOff.Add(Vector3.Distance(GameCamera.Instance!.Object.Position, hero.Position + GameCamera.Instance.targetOffset));
        };
        game.StartBattle();
        Assert.NotEmpty(metresOff);
        Assert.All(metresOff, metres => Assert.InRange(metres, 0, 1));
    }

    [Fact]
    public void TheBossMapLoadsWithoutARoom()
    {
        game.LogIn();
        NScene.Load<BossScene>();
        Assert.NotNull(Scene.First<TangleBattleLoadingPanel>());
        game.Until(() => !NScene.IsHanding());
        game.Frame();
        Assert.True(NScene.IsLoaded<BossScene>());
        Assert.NotEmpty(Scene.Find("Colliders")!.GetAllInChildren<Collider>());
        Assert.Null(Scene.First<TangleBattleLoadingPanel>());
    }

    /// <summary>The monkey would never plant it, and defenders might win every round before a bot has.</summary>
    private static void LeaveTheBombToTheBots(Room room)
    {
        room.Combat.Kill(room.Fighters[0], null, SERVER_OBJECT_TYPE.Wall, 0);
        foreach (var defender in room.Fighters.Where(fighter => fighter.Camp == 2))
            defender.Brain = null;
    }

    /// <summary>A fighter in the extra area would capture and close it while the client loads.</summary>
    private static void ClearTheAreas(Room room)
    {
        foreach (var fighter in room.Fighters.FindAll(fighter => fighter is { IsPlayer: true, IsAlive: true }))
            room.Combat.Kill(fighter, null, SERVER_OBJECT_TYPE.Wall, 0);
    }

    /// <summary>What the client has counted for a camp, from nothing but the room's messages.</summary>
    private static int ShownScore(MapVo row, int camp, List<int> roundWinners)
    {
        var stats = BattleDataMgr.mapStatsCharacters.Values;
        switch ((BattleMode)row.ModeType)
        {
            case BattleMode.HeadMode when row.MatchRound == 1:
                return (int)stats.Where(line => line.campId != camp).Sum(line => line.deathsCount);
            case BattleMode.HeadMode or BattleMode.RoomBombMode:
                return roundWinners.Count(winner => winner == camp || winner == 0);
            case BattleMode.ResourcesMode:
                return (int)WholeGame.Battle.ResourceModeData!.CampScores[(CAMP_ENUM)camp];
            case BattleMode.BossMode:
                var boss = WholeGame.Battle.mapCharacters.Values.Single(fighter => fighter is Npc { NpcType: EAgentType.Boss });
                var leftPercent = (int)MathF.Ceiling(100f * boss.health / boss.CHp);
                return camp == 1 ? 100 - leftPercent : leftPercent;
            default:
                return (int)stats.Where(line => line.campId == camp).Sum(line => line.exp);
        }
    }
}
