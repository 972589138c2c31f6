using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>What only a real map and a real room can show.</summary>
public sealed class HudInBattleTests
{
    [Fact]
    public void TheBarStandsOverTheHeroAndATappedCardIsSentOnce()
    {
        using var game = WholeGame.InBattle(801101, people: 2, amend: WholeGame.WithoutBots);
        var hero = WholeGame.Hero;
        var bar = hero.agent!.Get<Health>()!.flyTextBar!;
        var feet = GameCamera.Instance!.MainCamera.WorldToScreen(hero.agent.Position);
        Assert.InRange(UiCamera.For(bar.Layer)!.WorldToScreen(bar.Position).Y - feet.Y, 60, 100);

        var requests = game.RecordRequests();
        var room = game.Servers.Rooms.FindRoom(game.Order.RoomId)!;
        room.Triggers.Drop(room.Map.IoItem, room.Fighters[0].Position, exp: 120);
        game.Play("wait Talent2\nwait 0.1");
        var card = CUIPage.allPages[nameof(CUIPlayerInfoPanel)].gameObject!.FindDeep("Talent2")!;
        card.Send("OnClick");
        game.Run(0.1);
        card.Send("OnClick");
        game.Run(1);

        var choice = Assert.Single(requests.OfType<InChoiceGrowAltTalent>());
        Assert.Equal((2, 2), (choice.expLv, choice.talentIndex));
    }

    [Fact]
    public void EachRoundsKillsCountFromZeroWhileTheScoreBoardKeepsTheBattles()
    {
        using var game = WholeGame.InBattle(801013, people: 2, amend: WholeGame.WithoutBots);
        var room = game.Room!;
        var enemy = room.Fighters[1];
        var score = CUIPage.allPages[nameof(CUIBattleInfo)].gameObject!.Find("Score/LeftScore")!.Get<Label>()!;
        var onTheBoard = BattleDataMgr.GetCharacterStats(enemy.Id)!;
        for (var round = 1; round <= 2; round++)
        {
            Assert.Equal("0", score.Text);
            room.Combat.Kill(enemy, room.Fighters[0], SERVER_OBJECT_TYPE.Gun, 0);
            game.Run(0.3);
            Assert.Equal("1", score.Text);

            game.Until(() => room.Phase == RoomPhase.CountDown);
            game.Run(1);
            Assert.Equal(round, (int)onTheBoard.deathsCount);
            game.UntilRoundStarts();
        }
    }

    [Fact]
    public void InThreeCrewsTheVoiceSwitchesStandInAColumnOnTheScreen_AndThePadHasItsStick()
    {
        OutsideKits.Voice = new VoiceChatTests.Engine();
        using var game = new WholeGame();
        game.LogIn();
        game.AfterFrame += () => BattleDataMgr.battleRoomData?.VoiceRooms = [7, 7, 7];
        game.StartBattle(801131, amend: WholeGame.WithoutBots);
        var switches = CUIOperatePanel.instance!.gameObject!.Find("Operate/Grid")!.Children
            .Select(button => UiCamera.For(button.Layer)!.WorldToScreen(button.Position)).ToList();
        Assert.Equal(switches[0].X, switches[1].X);
        Assert.All(switches, place => Assert.InRange(place.X, Screen.Width * 0.9f, Screen.Width));
        Assert.Same(CUIJoyStickPanel.instance!.rightJoystick, PXNJoystick.instance!.rightJoystick);
    }

    [Fact]
    public void WithoutAVoiceEngineNobodyIsAskedForAMicrophone()
    {
        using var game = WholeGame.InBattle(amend: WholeGame.WithoutBots);
        Assert.False(CUIOperatePanel.instance!.gameObject!.Find("Operate")!.ActiveSelf);
    }

    [Fact]
    public void ACriticalFloatTextIsLargerThanAHitAndBothGoBackToThePool()
    {
        using var game = WholeGame.InBattle(801101, people: 2, amend: WholeGame.WithoutBots);
        var hero = WholeGame.Hero.agent!.Object;
        FloatTextManager.instance!.CreateFloatText(hero, "38", FloatTextManager.Hit);
        FloatTextManager.instance.CreateFloatText(hero, "76", FloatTextManager.Crit);
        game.Run(0.4);
        var texts = CUIRoot.instance!.normalRoot!.GetAllInChildren<FloatTextCtrl>().ToDictionary(text => text.FlyText);
        var hit = texts["38"].numLabel!.Object;
        var crit = texts["76"].numLabel!.Object;
        var feet = GameCamera.Instance!.MainCamera.WorldToScreen(hero.Position);
        var shown = UiCamera.For(hit.Layer)!.WorldToScreen(hit.Position);
        Assert.InRange(shown.X - feet.X, -5, 5);
        Assert.InRange(shown.Y - feet.Y, 30, 250);
        Assert.True(crit.LocalScale.X > hit.LocalScale.X * 1.3f);

        game.Run(0.6);
        Assert.All(texts.Values, text => Assert.False(text.Object.ActiveSelf));
        FloatTextManager.instance.CreateFloatText(hero, "12", FloatTextManager.Hit);
        Assert.Single(texts.Values, text => text.Object.ActiveSelf);
    }

    [Fact]
    public void AScopesLaserPointsAtTheCursorWhileItsChargeFills()
    {
        const int Vesper = 300002;
        using var game = WholeGame.InBattle(hero: Vesper, people: 2, amend: WholeGame.WithoutBots);
        var hero = WholeGame.Hero.agent!;
        var mark = hero.Position + new Vector3(7, 0, 4);
        game.Play(FormattableString.Invariant($"aim {mark.X} {mark.Z}\nhold @Fire\nwait 1.2"));

        var laser = Mathx.Normalize(Scene.First<SightguidLine>()!.WeakLockDirection);
        Assert.InRange(Vector3.Dot(laser, Mathx.Normalize(mark - hero.Position)), 0.995f, 1.001f);
        var charge = hero.Get<Health>()!.flyTextBar!.GetInChildren<BloodBarCtrl>()!.chargeSld;
        Assert.True(charge is { IsActiveAndEnabled: true, Value: > 0 });
    }

    [Fact]
    public void ThePlantingBarKeepsPaceWithTheRoom()
    {
        using var game = WholeGame.InBattle(801043, people: 2, amend: WholeGame.WithoutBots);
        var room = game.Servers.Rooms.FindRoom(game.Order.RoomId)!;
        room.Movement.Place(room.Fighters[0], new(16, 13));
        WholeGame.Hero.agent!.Get<PlayerInputLogic>()!.ResetStatus(new(16, 0, 13));
        var bar = CUIPage.allPages[nameof(CUIBattleInfo)].gameObject!.Find("RoomBombMode/RoomBombProcess")!.Get<ProgressBar>()!;

        game.Play("wait Explosive/Use\npress F");
        game.Until(() => bar.IsActiveAndEnabled && bar.Value > 0.9f, seconds: 5);
        Assert.Equal(E_RoomBombStatus.Equip, WholeGame.Battle.roomBombData!.Status);
        game.Until(() => WholeGame.Battle.roomBombData.Status == E_RoomBombStatus.Put, seconds: 0.6);
        Assert.False(bar.IsActiveAndEnabled);
    }
}
