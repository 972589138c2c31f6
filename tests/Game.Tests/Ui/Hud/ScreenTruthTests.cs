using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>What the screen says in the later phases of a battle, against what the room knows.</summary>
public sealed class ScreenTruthTests
{
    private const int Rook = 300001, Cog = 300004;

    [Fact]
    public void ALeaversExperienceStillCountsForTheCrewAfterARejoin()
    {
        using var game = WholeGame.InBattle(801131, people: 2, amend: WholeGame.WithoutBots);
        var mate = game.Room!.Fighters[1];
        game.Room.Triggers.Drop(game.Room.Map.IoItem, mate.Position, exp: 900);
        game.Run(1);
        game.Others[0].Send(new InLogout());
        game.Run(1);
        string Truth() => game.Room.Results.Where(result => result.Seat.Camp == mate.Camp).Sum(result => result.Exp).ToString();
        string CrewsPoints() => CUIPage.allPages[nameof(CUIRankListPanel)].gameObject!.GetAllInChildren<TeamRankRender>()
            .First(crew => crew.Data!.campId == mate.Camp).teamData.Text;
        Assert.Equal(Truth(), CrewsPoints());

        LoseTheLineAndReturn(game);
        Assert.Equal(Truth(), CrewsPoints());
    }

    [Fact]
    public void AfterARejoinTheScoreBoardShowsTheHeroThatIsPlayed()
    {
        const int OwnChoice = 4;
        using var game = WholeGame.InBattle(hero: Rook, brawl: OwnChoice, people: 2, amend: WholeGame.WithoutBots);
        game.Room!.Combat.Kill(game.Room.Fighters[0], null, SERVER_OBJECT_TYPE.Wall, 0);
        WholeGame.Battle.SendChangeHeroRequest(Cog, 0, 0);
        game.Until(() => WholeGame.Hero is { IsDead: false, configData.Id: Cog });
        LoseTheLineAndReturn(game);
        Assert.Equal(Cog, BattleDataMgr.GetCharacterStats(WholeGame.Hero.fightId)!.heroId);
    }

    [Fact]
    public void TheBombsCountdownEndsWithTheRound()
    {
        using var game = WholeGame.InBattle(801043, people: 2, amend: WholeGame.WithoutBots);
        var room = game.Room!;
        var box = CUIPage.allPages[nameof(CUIBattleInfo)].gameObject!.Find("RoomBombMode/RoomBombBuff")!;
        room.Movement.Place(room.Fighters[0], new(16, 13));
        WholeGame.Hero.agent!.Get<PlayerInputLogic>()!.ResetStatus(new(16, 0, 13));
        game.Play("wait Explosive/Use\npress F");
        game.Until(() => box.ActiveInTree, seconds: 10);
        room.Combat.Kill(room.Fighters[1], room.Fighters[0], SERVER_OBJECT_TYPE.Gun, 0);
        game.Until(() => room.Phase == RoomPhase.RoundBreak);
        game.Run(0.5);
        Assert.False(box.ActiveInTree);
    }

    [Fact]
    public void TheFallenSeeTheBombsButtonsOnlyWhenTheNextFightBegins()
    {
        using var game = WholeGame.InBattle(801043, people: 2, amend: WholeGame.WithoutBots);
        var room = game.Room!;
        var page = CUIPage.allPages[nameof(CUIRoomBombOperatePanel)];
        room.Combat.Kill(room.Fighters[0], room.Fighters[1], SERVER_OBJECT_TYPE.Gun, 0);
        game.Until(() => room.Phase == RoomPhase.CountDown);
        game.Run(1);
        Assert.False(page.isActived);
        game.Until(() => room.IsFighting);
        game.Run(0.5);
        Assert.True(page.isActived);
    }

    [Fact]
    public void TheMapKeepsItsObjectsWhileARoundsWinnerIsAnnounced()
    {
        using var game = WholeGame.InBattle(801013, people: 2, amend: WholeGame.WithoutBots);
        var room = game.Room!;
        var objects = WholeGame.Battle.mapEntities.Count;
        room.Combat.Kill(room.Fighters[1], null, SERVER_OBJECT_TYPE.Wall, 0);
        game.Until(() => room.Phase == RoomPhase.RoundBreak);
        game.Run(0.5);
        Assert.Equal(objects, WholeGame.Battle.mapEntities.Count);
    }

    [Fact]
    public void TheClockStandsStillOnceARoundIsDecided()
    {
        using var game = WholeGame.InBattle(801013, people: 2, amend: WholeGame.WithoutBots);
        var room = game.Room!;
        var clock = CUIPage.allPages[nameof(CUIBattleInfo)].gameObject!.Find("RoundTime/Time")!.Get<Label>()!;
        game.Run(2);
        room.Combat.Kill(room.Fighters[1], null, SERVER_OBJECT_TYPE.Wall, 0);
        game.Until(() => room.Phase == RoomPhase.RoundBreak);
        var decidedAt = clock.Text;
        game.Run(3);
        Assert.Equal((RoomPhase.RoundBreak, decidedAt), (room.Phase, clock.Text));
        game.Until(() => room.IsFighting);
        game.Run(2);
        Assert.Equal("01:28", clock.Text);

        game.FrameSeconds = 0.1;
        room.Fighters[1].Brain = null;
        game.Until(() => room.Phase == RoomPhase.RoundBreak, seconds: 90);
        game.Run(1);
        Assert.Equal("00:00", clock.Text);
    }

    [Fact]
    public void ATitleNamesTheRightKillerEvenIfHeHasLeft()
    {
        using var game = WholeGame.InBattle(people: 4, amend: WholeGame.WithoutBots);
        var fighters = game.Room!.Fighters;
        var (own, leaver, mate, enemy) = (fighters[0], fighters[1], fighters[2], fighters[3]);
        game.Room.Combat.Kill(enemy, own, SERVER_OBJECT_TYPE.Gun, 0);
        game.Run(4);
        game.Room.Combat.Kill(own, leaver, SERVER_OBJECT_TYPE.Gun, 0);
        game.Room.Combat.Kill(mate, leaver, SERVER_OBJECT_TYPE.Gun, 0);
        game.Run(0.2);
        game.Others[0].Send(new InLogout());
        var title = CUIPage.allPages[nameof(CUIBattleCommonInfo)].gameObject!.Find("TitleWord")!.Get<CUIShowTimer>()!;
        game.Until(() => title.mParentObj.Get<UiRect>()!.Alpha > 0);
        Assert.Equal(leaver.Seat.Name, title.killerName!.PlainText);
    }

    [Fact]
    public void TheMapShowsEnemiesAsLongAsAnyScoutingLasts()
    {
        const int Flare = 700321, Trap = 720026;
        using var game = WholeGame.InBattle(people: 2, amend: WholeGame.WithoutBots);
        var room = game.Room!;
        var own = room.Fighters[0];
        var dots = MiniMapCtr.instance!.playerArrow.Parent!;
        bool ShowsTheEnemy() => dots.GetAllInChildren<Sprite>().Any(sprite => sprite.SpriteName == "Main_icon_enemyspot");
        room.Effects.Start(room.Tables.Effect(Flare, 1), own, EffectOrigin.Rule);
        game.Run(2);
        Assert.True(ShowsTheEnemy());
        room.Effects.Start(room.Tables.Effect(Trap, 1), own, EffectOrigin.Rule);
        game.Until(() => own.Buffs.Count(buff => buff.Effect.Kind == SkillEffectType.Investigate) == 1);
        game.Run(0.5);
        Assert.True(own.Is(Condition.Scouting) && ShowsTheEnemy());
    }

    [Fact]
    public void TheTipLineSaysOneThingAtATime()
    {
        using var game = WholeGame.InBattle(801101, people: 2, amend: WholeGame.WithoutBots);
        game.FrameSeconds = 0.1;
        var tip = CUIPage.allPages[nameof(CUIBattleInfo)].gameObject!.Find("BattleEnd/Count")!.Get<Label>()!;
        var said = new List<string>();
        game.AfterFrame += () =>
        {
            var words = string.Concat(tip.Text.Where(letter => !char.IsDigit(letter)));
            if (tip.Object.ActiveInTree && said.LastOrDefault() != words)
                said.Add(words);
        };
        game.Run(game.Room!.Mode.RoundLengthMs / 1000 - 40);
        Assert.Equal(said.Distinct().Count(), said.Count(words => words != said[0]) + 1);
    }

    private static void LoseTheLineAndReturn(WholeGame game)
    {
        game.Link.Cut();
        game.Confirm();
        game.Until(() => WholeGame.IsAtLogin);
        game.Rejoin();
        game.Run(2);
    }
}
