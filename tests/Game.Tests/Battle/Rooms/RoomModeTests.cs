using Vyr.Servers.Battle;
using static Vyr.Tests.RoomStage;

namespace Vyr.Tests;

/// <summary>What wins a round.</summary>
public sealed class RoomModeTests
{
    private const uint Plant = 521001, Defuse = 521002;

    [Theory]
    [InlineData("time runs out", 2), InlineData("the planter falls", 1)]
    [InlineData("it is defused", 2), InlineData("the defuser walks off", 1)]
    [InlineData("it is planted off the site", 2), InlineData("it is planted at the last moment", 1)]
    public void ABombRoundGoesTo(string story, int winner)
    {
        var stage = Duel([Nova, Nova], Bomb);
        stage.Place(0, 16, story == "it is planted off the site" ? 8 : 13.5f);
        stage.Place(1, 15, 13.5f);
        if (story == "it is planted at the last moment")
            stage.Until(() => stage.Room.Mode.RoundLengthMs - stage.Room.RoundTimeMs < 3500, 200);
        if (story != "time runs out")
            stage.Send(0, new InDoMapModeSkill { skillId = Plant });
        stage.Run(3.2);

        if (story == "the planter falls")
            stage.Kill(0);
        if (story.Contains("defuse"))
            stage.Send(1, new InDoMapModeSkill { skillId = Defuse });
        stage.Run(4);
        if (story == "the defuser walks off")
            stage.Send(1, new InMove { angle = 180, locX = 15, locY = 13.5f });
        stage.Until(() => !stage.Room.IsFighting, 200);

        Assert.Equal(winner, Assert.Single(stage.Heard<OutRoundEnd>(0)).winCamp);
        Assert.Equal(winner == 1, stage.Heard<OutRoomBombExplode>(1).Count == 1);
    }

    [Fact]
    public void TheBombPassesAmongAttackersAndTheRolesSwapAtHalfTime()
    {
        var stage = new RoomStage(Bomb, [Nova, Nova, Nova], tables: Yard);
        stage.Place(0, -3, 0);
        stage.Place(2, -3, 8);
        stage.Kill(Assert.Single(stage.Heard<OutObtainRoomBomb>(1)).playerId == stage[0].Id ? 0 : 2);
        stage.Players[1].Heard.Clear();
        stage.Tick();
        var survivor = stage[0].IsAlive ? 0 : 2;
        var drop = Assert.Single(stage.Heard<OutDropRoomBomb>(1));
        stage.Place(1, drop.locX, drop.locY);
        stage.Run(1);
        stage.Place(survivor, drop.locX, drop.locY);
        stage.Tick();
        Assert.Equal(stage[survivor].Id, Assert.Single(stage.Heard<OutObtainRoomBomb>(1)).playerId);

        stage.Send(survivor, new InThrowRoomBomb { locX = -29, locY = drop.locY });
        Assert.InRange(drop.locX - Assert.Single(stage.Heard<OutThrowRoomBomb>(1)).locX, 7, Rows.Settings.BombThrowDistance);

        for (var round = 1; round <= 3; round++)
        {
            stage.Room.Decide(1 + round % 2);
            stage.Tick();
            stage.UntilFight();
        }
        Assert.Equal([1, 1, 1, 2], stage.Heard<OutChangeBombCampId>(0).Select(change => (int)change.bombCampId));
        Assert.Equal(stage[1].Id, stage.Heard<OutObtainRoomBomb>(0)[^1].playerId);
        Assert.True(stage[1].Position.X < 0 && stage[0].Position.X > 0);

        // The count-down's banner shows the role.
        var heard = stage.Players[0].Heard;
        Assert.True(heard.FindLastIndex(message => message is OutChangeBombCampId)
            < heard.FindLastIndex(message => message is OutRoundStart { timeStamp: > 0 }));
    }

    [Theory, InlineData("never there", true), InlineData("away after a step", true)]
    [InlineData("holds a corner and fires", false), InlineData("the last one standing", false), InlineData("has just come back", false)]
    [InlineData("keeps aiming until a stun", false)]
    public void WhoeverIsAwayLeavesTheBombToTheOthers(string story, bool isThrown)
    {
        var stage = new RoomStage(Bomb, [Nova, Nova, Nova]);
        var carrier = stage.Heard<OutObtainRoomBomb>(1)[0].playerId == stage[0].Id ? 0 : 2;
        if (story == "away after a step")
        {
            stage.Send(carrier, new InMove { angle = 90, indexId = 1, locX = stage[carrier].Position.X, locY = stage[carrier].Position.Y });
            stage.Run(0.2);
            stage.Send(carrier, new InMoveStop { indexId = 2, locX = stage[carrier].Position.X, locY = stage[carrier].Position.Y });
        }
        if (story == "keeps aiming until a stun")
            stage.Send(carrier, new InWeaponLiftUp { angle = 90 });
        if (story == "the last one standing")
            stage.Kill(2 - carrier);
        if (story == "has just come back")
        {
            stage[carrier].Brain = null;
            stage.Players[carrier].Link.Cut();
        }
        for (var second = 0; second < 16; second++)
        {
            if (story == "holds a corner and fires")
                stage.Send(carrier, new InDoShoot());
            stage.Run(1);
        }
        if (story == "has just come back")
            stage.Connect($"1_{carrier}", $"secret{carrier}");
        if (story == "keeps aiming until a stun")
            stage.Room.Effects.Start(Rows.Effect(700222, 1), stage[carrier], EffectOrigin.Rule);
        stage.Run(1);
        Assert.Equal(isThrown ? [stage[carrier].Id] : [], stage.Heard<OutThrowRoomBomb>(1).Select(toss => toss.playerId));
        stage.Run(5);
        Assert.Single(stage.Heard<OutObtainRoomBomb>(1));
    }

    [Theory, InlineData("more survivors", 1), InlineData("more health", 2), InlineData("both fall", 0)]
    public void ALastTeamRoundGoesTo(string story, int winner)
    {
        var stage = Duel(story == "more survivors" ? [Nova, Nova, Nova] : [Nova, Nova], LastTeam);
        stage.Until(() => stage.Room.Mode.RoundLengthMs - stage.Room.RoundTimeMs < 200, 200);
        stage[0].Body.Health = 100;
        if (story == "both fall")
            Array.ForEach([0, 1], stage.Kill);
        stage.Run(1);

        Assert.Equal(winner, Assert.Single(stage.Heard<OutRoundEnd>(0)).winCamp);
        Assert.Equal([winner == 2 ? 0 : 1, winner == 1 ? 0 : 1], stage.Room.RoundsWon);
        stage.UntilFight();
        Assert.All(stage.Room.Fighters, fighter => Assert.Equal(fighter.Body.MaxHealth, fighter.Body.Health));
    }

    [Fact]
    public void AnAreaMovesOnlyForACampThatStandsInItAlone()
    {
        var stage = Duel([Nova, Nova], Areas);
        stage.Players[0].Heard.Clear();
        stage.Run(8);
        Assert.Empty(stage.Heard<OutAreaOccupyProcess>(0));

        stage.Place(0, -20, 0);
        stage.Run(10);

        Assert.Equal(-1000, stage.Heard<OutAreaOccupyProcess>(0)[^1].process);
        Assert.InRange(stage.Room.Mode.Scores[1], 10, 12);
        Assert.Equal(stage.Room.Mode.Scores[1], stage.Heard<OutFixedAreaPointAdd>(0)
            .Sum(points => points.campId == 2 ? (int)points.point : -1));
    }

    /// <summary>Clients hide a taken area two seconds later, so it would open unseen.</summary>
    [Fact]
    public void AnExtraAreaThatWasJustTakenIsNotTheNextToOpen()
    {
        var stage = Duel([Nova, Nova], Areas);
        stage.Place(0, -20, 0);
        stage.Place(1, 20, 0);
        for (var minute = 2; minute <= 5; minute++)
        {
            stage.Until(() => stage.Room.RoundTimeMs >= minute * 60_000 - 6000, seconds: 120);
            var open = stage.Heard<OutTempAreaInfo>(0)[^1];
            stage.Place(0, open.locX, open.locY);
            stage.Run(6.5);
            stage.Place(0, -20, 0);

            Assert.Equal(open.id, stage.Heard<OutTempAreaOccupied>(0)[^1].id);
            Assert.NotEqual(open.id, stage.Heard<OutTempAreaInfo>(0)[^1].id);
        }
    }

    [Fact]
    public void TheGuidesBotWaitsBehindTheGatesAndItsFallEndsTheBattle()
    {
        var stage = new RoomStage(800002, [Nova], order => order with
        {
            Seats = [.. order.Seats, new() { FightId = "0_1", Camp = 2, HeroId = 310000, Difficulty = 1 }],
        });
        var post = stage[1].Position;
        for (var z = -4.5f; z <= 4.5f; z += 0.5f)
            Assert.False(stage.Room.Field.CanWalkStraight(new(-11, z), new(-7, z), 0.35f), $"a gap at {z}");
        stage.Send(0, new InGetRoomAIProcess { process = "confirm_2" });
        stage.Run(15);
        Assert.InRange(stage[1].Position.DistanceTo(post), 0, 8);

        foreach (var gate in stage.Room.Triggers.All.FindAll(thing => thing.Row.TriggerId == 890002))
            stage.Room.Triggers.Damage(gate, 9999, stage[0]);
        stage.Send(0, new InSetRoomAIProcess { process = "confirm_2", value = "1" });
        stage.Send(0, new InGetRoomAIProcess { process = "confirm_2" });
        stage.Until(() => stage[1].Position.DistanceTo(post) > 15, seconds: 10);
        stage.Kill(1);
        stage.Tick();

        Assert.Equal(["", "1"], stage.Heard<OutGetRoomAIProcess>(0).Select(step => step.value));
        Assert.Equal(1, Assert.IsType<BattleEnded>(Assert.Single(stage.Events)).WinCamp);
    }

    /// <summary>Alone, everybody has a place of their own; a crew keeps what a member earned who has left.</summary>
    [Theory, InlineData(FreeForAll, new[] { 1, 2, 3 }), InlineData(ThreeCrews, new[] { 1, 2, 1 })]
    public void WhoeverLeavesAFreeForAllKeepsTheirPlace(int map, int[] places)
    {
        var stage = Duel([Nova, Nova], map);
        for (var seat = 0; seat < 2; seat++)
        {
            stage.Room.Triggers.Drop(stage.Room.Map.IoItem, stage[seat].Position, exp: seat == 0 ? 90 : 40);
            stage.Run(0.1);
        }
        stage.Send(0, new InLogout());
        stage.Room.Decide(stage.Room.Mode.Leader);
        stage.Run(0.1);

        var ended = Assert.IsType<BattleEnded>(stage.Events[^1]);
        Assert.Equal((1, 90, 40), (ended.WinCamp, ended.Scores[0], ended.Scores[1]));
        Assert.Equal(places, ended.Players.Select(player => player.Rank));
    }
}
