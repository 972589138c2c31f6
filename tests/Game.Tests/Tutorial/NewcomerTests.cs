namespace Vyr.Tests;

/// <summary>A new player's way from the first login to the first battles, also on bad days.</summary>
public sealed class NewcomerTests : IDisposable
{
    private const int FirstLesson = 2, FirstBattleGuide = 20, HeroesGuide = 21, Duel = 22, ModesGuide = 23;

    private const string LeaveLesson = """
        wait ui_Guide/Skip
        press Escape
        click "OK"
        """;

    private readonly WholeGame game = new(isNewcomer: true);

    public NewcomerTests()
    {
        game.LogIn();
        game.Play("wait ui_Guide/Dialog/Tap");
    }

    public void Dispose() => game.Dispose();

    private int SavedStep(int guide) => (int?)game.Request(Opcode.GET_GUIDES)!["guide"]![guide.ToString()] ?? 0;

    private void Reconnect()
    {
        game.Wires.CutAll();
        game.Until(() => NetController.Instance is { isConnected: false });
        game.Play("""
            repeat 10
              try click "OK"
              wait 0.5
            end
            """);
        game.Until(() => NetController.Instance is { isConnected: true });
        game.Run(1);
    }

    private void StartDuel()
    {
        GameUtil.CallMethod("GuideBattleOperate.play", 3);
        game.Until(() => NewbieTaskManager2.Instance != null);
        game.Play("include dismiss-dialog.txt");
    }

    [Fact]
    public void ALostConnectionNeitherRestartsTheLessonNorEndsTheLobbysGuide()
    {
        var lesson = NewbieScene.Instance;
        Reconnect();
        Assert.Same(lesson, NewbieScene.Instance);

        game.Play(LeaveLesson + "\nwait ui_Guide/Bubble");
        Reconnect();
        Assert.NotEqual(0, SavedStep(FirstLesson));
        Assert.True(WholeGame.IsInLobby);

        // A click beside the highlight goes nowhere; one on the wide button's very edge counts.
        game.Play("mouse 120 285\npress MouseLeft\nwait 1\nwait ui_Guide/Bubble");
        Assert.False(GuideM.IsFinish(FirstBattleGuide));
        game.Play("mouse 1026 680\npress MouseLeft\nwait fight");
        Assert.Equal(-1, SavedStep(FirstBattleGuide));
        Assert.Null(GuideUI.instance);
    }

    [Fact]
    public void AControllerAloneGetsFromTheLessonThroughTheTour()
    {
        game.Play("press PadStart\nwait 1\npress PadA\nwait ui_Guide/Bubble\nwait 0.5\npress PadA\nwait fight");
        game.Servers.Rooms.FindRoom((int)BattleDataMgr.battleRoomData!.Id)!.Decide(1);
        game.Play("""
            wait Sheet/Back
            wait 1
            press PadLeft
            press PadA
            wait ui_Guide/Bubble
            wait 0.5
            press PadA
            wait Heroes/Top/Back
            wait 2
            wait no ui_Guide/Bubble
            press PadB
            wait ui_Guide/Bubble
            wait 0.5
            press PadA
            wait Play/Start
            wait 0.5
            press PadB
            wait Lobby/Play
            """);
        Assert.Equal((-1, -1), (SavedStep(HeroesGuide), SavedStep(ModesGuide)));
    }

    [Fact]
    public void WhatWasLearnedWithoutALineIsSavedWhenItReturns()
    {
        game.Wires.Lobby = null;
        game.Wires.CutAll();
        game.Until(() => NetController.Instance is { isConnected: false });
        game.Play(LeaveLesson);
        game.Until(() => WholeGame.IsInLobby);

        game.Wires.Lobby = game.Servers.Lobby;
        game.Until(() => NetController.Instance is { isConnected: true });
        game.Run(2);
        Assert.NotEqual(0, SavedStep(FirstLesson));
    }

    [Fact]
    public void ADuelThatBreaksOffInItsCountDownLeavesAWayOut()
    {
        GameUtil.CallMethod("GuideBattleOperate.play", 3);
        game.Until(() => BattleDataMgr.instance is { IsLocalInitSucceeded: true });
        game.Run(1);
        Assert.Null(NewbieTaskManager2.Instance);
        game.Link.Cut();
        game.Until(() => WholeGame.Battle.HasRecievedBattleResult, seconds: 90);
        game.Run(1);
        Assert.Equal(Language.GetValue("RakNetManager_10"), game.Confirm());
    }

    [Fact]
    public void TheDuelConfirmsTheBrokenGatesOnceAndEndsInTheLessonsPopup()
    {
        StartDuel();
        var requests = game.RecordRequests();
        var player = Model.instance().player!;
        Assert.Equal((int)player.selectedHero!.configData!.Id, BattleDataMgr.battleRoomData!.GetHeroIdByPlayerId(player.fightId));
        game.Play("wait \"Shoot both iron gates down.\"\nwalk -17 0\naim -9 2.5\nhold MouseLeft 8");
        Assert.Empty(requests.OfType<InSetRoomAIProcess>());
        game.Play("aim -9 -2.5\nhold MouseLeft 8\nwait \"Take your opponent out once, and you have won.\"");
        var confirmation = Assert.Single(requests.OfType<InSetRoomAIProcess>());
        Assert.Equal(("confirm_2", "1"), (confirmation.process, confirmation.value));

        // Only now the opponent comes.
        game.Play("wait enemy");
        var room = game.Servers.Rooms.FindRoom((int)BattleDataMgr.battleRoomData!.Id)!;
        room.Combat.Kill(room.Fighters.Single(fighter => fighter.Camp == 2), null, SERVER_OBJECT_TYPE.Wall, 0);
        game.Play("click LessonOver/Lobby\nwait ui_Guide/Bubble");
        Assert.Equal(-1, SavedStep(Duel));
    }

    [Fact]
    public void ADuelThatIsNotWonGetsNoTick()
    {
        StartDuel();
        game.Servers.Rooms.FindRoom((int)BattleDataMgr.battleRoomData!.Id)!.Decide(0);
        game.Play("wait \"Time is up\"\nclick LessonOver/Lobby\nwait ui_Guide/Bubble");
        Assert.Equal(0, SavedStep(Duel));
    }

    [Fact]
    public void ADuelThatWasLeftDoesNotBlockTheNextBattle()
    {
        StartDuel();
        game.Play(LeaveLesson + "\nwait ui_Guide/Bubble\nwait 0.5\npress Space\nwait fight");
        Assert.Equal(FightMode.NewbieTeamBattle, BattleDataMgr.battleRoomData!.FightTypeMode);
        Assert.Equal(0, SavedStep(Duel));
    }

    [Fact]
    public void ADuelThatWasLeftPaysNothing()
    {
        StartDuel();
        var room = game.Servers.Rooms.FindRoom((int)BattleDataMgr.battleRoomData!.Id)!;
        game.Run(20);
        var gold = Gold();
        game.Play(LeaveLesson + "\nwait ui_Guide/Bubble");

        // The room still waits for its player, whose stand-in beats the opponent. Then the game is closed.
        room.Combat.Kill(room.Fighters.Single(fighter => fighter.Camp == 2), null, SERVER_OBJECT_TYPE.Wall, 0);
        game.Run(20);
        game.Servers.Rooms.EndBattles();
        game.Run(1);
        Assert.Equal(gold, Gold());

        int Gold() => game.Servers.Lobby.WithAccounts(store => store.PlayerOf(1))!.MoneyOf(GoodsType.Gold);
    }

    [Fact]
    public void TheHandbookNamesTheKeysOfTheDeviceInUse()
    {
        string Explanation() => CUIGuideHandbook.instance!.guideLanguageContent.PlainText;

        game.Play("include dismiss-dialog.txt");
        GuideUI.instance!.OnHandbookClick(null);
        game.Play("click \"Reloading\"\nwait \"Press R\"");
        Assert.StartsWith("Press R ", Explanation());
        game.Play("press PadY");
        Assert.StartsWith("Press X ", Explanation());

        game.Play("wait 0.5\npress PadLeft\npress PadA\nwait \"Team Battle\"");

        // A lesson's single entry replaces the list of the page that is open.
        GuideUI.instance.ShowHandbookBtn(CUIGuideHandbook.ControlsTab, 16);
        Assert.Equal(GuideTypeEnum.SniperShoot, CUIGuideHandbook.instance!.nowGuideType);
        Assert.Equal(1, CUIGuideHandbook.instance.guideTypeGrid.Object.ChildCount);
        game.Play("wait 0.5\npress PadB\nwait fight");
        Assert.Null(CUIGuideHandbook.instance);
    }

    [Fact]
    [Logs("引导等待 Nowhere 超时")]
    public void AGuideThatWaitsInVainGivesTheLobbyBack()
    {
        game.Play(LeaveLesson + "\nwait ui_Guide/Bubble");
        GuideM.DispatchService(GuideM.WaitAndClickUI("Nowhere", 1, null));
        game.Run(9.5);
        Assert.NotNull(GuideUI.instance);
        game.Play("wait 1\nclick Lobby/Mode\nwait Play/Start");
    }
}
