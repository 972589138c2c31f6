using Vyr.Servers.Battle;
using static Vyr.Tests.RoomStage;

namespace Vyr.Tests;

/// <summary>Coming, going and ending.</summary>
public sealed class RoomLifeTests
{
    [Fact]
    public void ASecondLoginTakesTheSeatAndHearsOfNoCastThatItMissed()
    {
        var stage = Duel([Nova, Lumen]);
        stage.Cast(1, 520001, new(-3, 0));
        stage.Cast(0, 500102, new(3, 0));
        stage.Run(0.1);
        stage[0].Brain = null;

        var again = stage.Connect("1_0", "secret0");
        stage.Run(3);

        Assert.Equal(10001, Assert.Single(stage.Heard<OutError>(0)).errorId);
        var own = again.Heard.OfType<OutPlayerInfo>().First();
        Assert.Equal(stage[0].Id, own.playerId);
        Assert.Equal([4, 4], own.heros[0].buffs.Select(buff => (int)buff.sourceType));
        Assert.DoesNotContain(again.Heard, message => message is OutDoActionProcess or OutEffected);
        Assert.Equal((uint)stage[0].Body.Health, Assert.Single(again.Heard.OfType<OutShooted>()).hp);
        Assert.Equal(0, again.Heard.OfType<OutGetSkillActionInfo>().Single().skills.Single(skill => skill.skillId == 500102).remainTimes);
    }

    [Fact]
    public void ALeaverTakesAlongWhatItPlacedAndABotTakesItsPlace()
    {
        var stage = Duel([Cog, Nova]);
        stage.Cast(0, 500501, new(-3, 4));
        stage.Run(1);
        stage.Cast(0, 500502, new(3, 0));
        var leaver = stage[0];

        stage.Send(0, new InLogout());

        Assert.Equal(leaver.Id, Assert.Single(stage.Heard<OutLogout>(0)).playerId);
        var heard = stage.Players[1].Heard.Where(message => message is OutPlayerDie or OutLeaveRoom or OutMidWayJoin);
        Assert.Equal([typeof(OutPlayerDie), typeof(OutLeaveRoom), typeof(OutMidWayJoin)], heard.Select(message => message.GetType()));
        Assert.Equal((byte)E_SkillActionPhase.Cancel, stage.Heard<OutDoActionProcess>(1)[^1].process);
        Assert.Equal(1, Assert.IsType<PlayerLeft>(Assert.Single(stage.Events)).Replacement.Camp);

        var again = stage.Connect("1_0", "secret0");
        stage.Room.Decide(2);
        stage.Run(0.1);
        Assert.IsType<OutError>(Assert.Single(again.Heard));
        Assert.Equal([true, false, false], Assert.IsType<BattleEnded>(stage.Events[^1]).Players.Select(player => player.Escaped));
    }

    [Fact]
    public void WhoeverClosesTheLinkRightAfterLeavingHasLeft()
    {
        var stage = Duel([Nova, Nova]);
        stage.Players[0].Send(new InLogout());
        ((IRoomLink)stage.Players[0].Link).Close();
        stage.Run(0.1);
        Assert.IsType<PlayerLeft>(Assert.Single(stage.Events));
    }

    [Theory, InlineData(2, false), InlineData(4, true)]
    public void WhereTheFallenChooseAHeroWhoChoosesNothingStaysTheSame(int brawl, bool isSame)
    {
        var stage = Duel([Rook, Nova], amend: order => order with { BrawlId = brawl });
        stage.Kill(0);
        stage.Run(6);
        Assert.True(stage[0].IsAlive);
        Assert.Equal(isSame, stage[0].Body.RowId == Rook);
    }

    [Theory, InlineData(1), InlineData(3)]
    public void WhoeverStandsInPlaysLikeTheOtherBots(int difficulty)
    {
        var stage = new RoomStage(TeamBattle, [Nova], order => order with
        {
            Seats = [.. order.Seats, new() { FightId = "0_1", Camp = 2, HeroId = 310001, Difficulty = difficulty }],
        });
        Assert.Equal(BotSkill.Of(difficulty), Assert.IsType<Bot>(stage[0].Brain).Skill);
        stage.Send(0, new InLogout());
        Assert.Equal(difficulty, Assert.IsType<PlayerLeft>(Assert.Single(stage.Events)).Replacement.Difficulty);
    }

    [Fact]
    public void WhoeverReplacesALeaverSharesNoWordOfAName()
    {
        var words = Yard.BotNames;
        var others = words[1..].Select((name, i) =>
            new Seat { FightId = $"0_{i}", Camp = 1 + i % 2, HeroId = 310001, Difficulty = 1, Name = $"{name.Firstname} {name.Lastname}" });
        var stage = new RoomStage(TeamBattle, [Nova], order => order with { Seats = [.. order.Seats, .. others] });
        stage.Send(0, new InLogout());
        var replacement = Assert.IsType<PlayerLeft>(Assert.Single(stage.Events)).Replacement;
        Assert.Equal($"{words[0].Firstname} {words[0].Lastname}", replacement.Name);
    }

    [Fact]
    public void ARoomWithoutPeopleEndsAfterAMinute()
    {
        var stage = Duel([Nova, Nova]);
        foreach (var player in stage.Players)
            player.Link.Cut();

        stage.Run(59);
        Assert.Empty(stage.Events);
        stage.Run(2);
        Assert.Equal(BattleEnding.Abandoned, Assert.IsType<BattleEnded>(Assert.Single(stage.Events)).Ending);

        var late = stage.Connect("1_0", "secret0");
        stage.Run(0.1);
        Assert.Equal(10003, Assert.IsType<OutError>(Assert.Single(late.Heard)).errorId);
    }

    [Fact]
    public void ARoomThatThrowsOrCannotOpenEndsAloneAsADraw()
    {
        var stage = Duel([Nova, Nova]);
        stage.Host.Open(BotMatch.Order(Yard, TeamBattle, seed: 8, _ => 1));
        stage.Host.Open(new(RoomId: 9, MapId: 1, []));
        stage[0].Body.Traits.Add(null!);
        stage.Run(5);

        Assert.Equal([(7, 0), (9, 0)], stage.Events.Cast<BattleEnded>().Select(ended => (ended.RoomId, ended.WinCamp)).Order());
        Assert.Single(stage.Heard<OutBattleEnd>(1));
        Assert.True(stage.Host.FindRoom(8)!.IsFighting);
    }

    [Theory, InlineData(TeamBattle, true), InlineData(801012, false)]
    public void WhatAnAccountHasGainedIsInTheBaseValuesExceptInRankedBattles(int mapId, bool counts)
    {
        var vitality = new Dictionary<int, int> { [400201] = 2 };
        var stage = new RoomStage(mapId, [Rook, Rook], order => order with
        {
            Seats = [order.Seats[0] with { Level = 11, GunLevel = 3, Parts = [260043], Talents = vitality }, order.Seats[1]],
        });

        var heroes = stage.Heard<OutPlayerInfo>(0).ConvertAll(player => player.heros[0]);
        Assert.Equal(counts ? 20u + 100 : 0, heroes[0].baseHp - heroes[1].baseHp);
        Assert.Equal(counts ? 1.1f : 1, heroes[0].guns[0].dam / heroes[1].guns[0].dam, 0.001f);
        Assert.Equal(counts ? 1.22f : 1, heroes[0].guns[0].box_magazine / heroes[1].guns[0].box_magazine, 0.001f);
    }

    [Theory, InlineData(2, 0.85f), InlineData(1, 0.35f)]
    public void ABotWearsItsOutfitAndFightsWithThatOutfitsGun(int difficulty, float share)
    {
        var stage = new RoomStage(TeamBattle, [Nova], order => order with
        {
            Seats = [.. order.Seats, new() { FightId = "0_1", Camp = 2, HeroId = 310001, SkinId = 3000012, Difficulty = difficulty }],
        });

        Assert.Equal(3000012u, stage.Heard<OutPlayerInfo>(0)[1].heros[0].skinId);
        Assert.Equal(WeaponType.FlameProjector, stage[1].Body.Gun!.Model.Type);
        Assert.Equal(share, stage[1].Body.Gun![E_GunParamID.Dam] / Rows.Guns[113051].Dam, 0.01f);
    }

    [Fact]
    public void WhatAnEasyBotRidesOrBuildsIsWeakerThanAPersons()
    {
        var stage = Duel([Juno, Cog]);
        var person = stage[0].Seat;
        var bot = person with { HeroId = 310005, SkinId = 0, Difficulty = 1 };
        var turret = new Seat { FightId = "0_1", Camp = 1, HeroId = 330001, Difficulty = 1 };
        var bodies = stage.Room.Bodies;
        foreach (var (whole, weak) in ((Body, Body)[])
            [(bodies.Mecha(300100, person), bodies.Mecha(300100, bot)), (bodies.For(turret, person), bodies.For(turret, bot))])
        {
            Assert.InRange((float)weak.Health / whole.Health, 0.8f, 0.95f);
            Assert.InRange(weak.Gun![E_GunParamID.Dam] / whole.Gun![E_GunParamID.Dam], 0.5f, 0.7f);
        }
    }

    [Fact]
    public void ASpareGunFiresOnlyWhenTheSwitchIsOver()
    {
        var stage =
            Duel([Nova, Nova], amend: order => order with { Seats = [order.Seats[0] with { SpareGunId = 113041 }, order.Seats[1]] });
        var spare = stage[0].Body.Guns[1];

        stage.Send(0, new InChangeWeapon { weaponId = spare.Id });
        stage.Send(0, new InDoShoot { angle = 90 });
        stage.Run(1.4);
        stage.Send(0, new InDoShoot { angle = 90 });

        Assert.Equal(spare.Id, Assert.Single(stage.Heard<OutChangeWeapon>(1)).weaponId);
        Assert.Equal(spare.MagazineSize - 1, Assert.Single(stage.Heard<OutShoot>(1)).bulletRemain);
    }
}
