namespace Vyr.Tests;

/// <summary>The lobby's line and the room's come and go on their own. What the player does meanwhile ends only when he ends it.</summary>
public sealed class LineTests
{
    private static bool IsOnline => NetController.Instance!.isConnected;

    private static bool IsCovered => LoadingUI.IsShowing;

    private static void CutLobby(WholeGame game)
    {
        game.Wires.CutAll();
        game.Until(() => !IsOnline);
    }

    private static void Reconnect(WholeGame game)
    {
        CutLobby(game);
        game.Until(() => IsOnline);
        game.Run(1);
    }

    [Fact]
    public void ALostBattleCanBeLeftWhateverElseHappens()
    {
        using var game = WholeGame.InBattle();
        PopupM.ShowBoolDialog("", "Something else");
        game.Link.Cut();
        game.Until(() => GameRun.Message != null);
        var lost = GameRun.Message;

        Reconnect(game);
        PopupM.CloseBoolDialog();
        game.Run(1);
        game.Hold(Key.Escape, 0.1);
        game.Run(1);
        Assert.Equal(lost, GameRun.Message);

        game.Confirm();
        game.Until(() => WholeGame.IsAtLogin);
    }

    [Fact]
    public void ARoomThatNoLongerAnswersKeepsNobody()
    {
        using var game = WholeGame.InBattle();
        game.Link.TamperToRoom = game.Link.TamperToClient = _ => null;
        CUIOperatePanel.instance!.onExitBattle();
        game.Confirm();
        game.Until(() => WholeGame.IsInLobby, seconds: 5);
    }

    [Fact]
    public void TheFightGoesOnWithoutTheLobby()
    {
        using var game = WholeGame.InBattle();
        var away = Language.GetValue("LogicServerAway");
        game.Wires.Lobby = null;
        CutLobby(game);
        for (var second = 0; second < 20; second++)
        {
            game.Run(1);
            Assert.False(IsCovered);
            Assert.Null(WholeGame.Dialog);
            Assert.True(LobbyWorld.Shows(away));
        }
        game.Wires.Lobby = game.Servers.Lobby;
        game.Until(() => IsOnline);
        game.Run(1);
        Assert.False(LobbyWorld.Shows(away));
        Assert.True(NScene.IsLoaded<BattleScene>());
    }

    /// <summary>As when the game that runs the servers is closed.</summary>
    [Fact]
    public void NoBattleGoesOnAfterItsRoomHasClosed()
    {
        using var game = WholeGame.InBattle();
        game.Servers.Rooms.EndBattles();
        game.Wires.Lobby = null;
        game.Wires.CutAll();
        for (var frame = 0; frame < 60; frame++)
        {
            game.Run(0.05);
            Assert.False(LobbyWorld.Shows(Language.GetValue("LogicServerAway")));
        }
    }

    /// <summary>The cover appears in the lobby, while the room is still being called or its scene has just begun to load.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void ABattleThatBeginsWithoutTheLobbyCanBePlayed(bool isLoading)
    {
        using var game = WholeGame.InLobby();
        game.OpenRoom();
        if (isLoading)
            game.Until(() => BattleScene.instance != null);
        game.Wires.Lobby = null;
        game.Wires.CutAll();
        game.UntilRoundStarts();
        Assert.False(IsCovered);
    }

    [Fact]
    public void SigningOutWithoutTheLobbyLeadsToALoginThatWorks()
    {
        using var game = WholeGame.InLobby();
        game.Wires.Lobby = null;
        CutLobby(game);
        game.Until(() => IsCovered);
        NetController.Instance!.SignOut();
        game.Until(() => WholeGame.IsAtLogin);
        game.Run(10);
        Assert.False(IsCovered);

        game.Wires.Lobby = game.Servers.Lobby;
        game.LogIn();
        game.Until(() => WholeGame.IsInLobby && !IsCovered);
    }

    /// <summary>The room answers after its player has gone.</summary>
    [Fact]
    public void SigningOutOnTheWayToABattleEndsAtTheLogin()
    {
        using var game = WholeGame.InLobby();
        game.OnLink = link => link.DelayMs = 2000;
        game.OpenRoom();
        game.Until(() => BattleDataMgr.instance != null);
        NetController.Instance!.SignOut();
        game.Until(() => WholeGame.IsAtLogin);
        Assert.False(IsCovered);
        game.Run(25);
        Assert.True(WholeGame.IsAtLogin);
        Assert.Null(WholeGame.Dialog);
    }

    /// <summary>As when the game that runs the servers ends.</summary>
    [Fact]
    public void ASearchThatBreaksOffSaysSo()
    {
        using var game = WholeGame.InLobby();
        game.CreatePlayer(2);
        game.Play("click Lobby/Play");
        game.Run(1);
        Reconnect(game);
        Assert.True(LobbyWorld.Shows(Language.GetValue("Play_BrokenOff")));
    }

    [Fact]
    public void TheTrainingCampNoticesNothing()
    {
        using var game = WholeGame.InLobby();
        TrainingCampUnit.Load((int)TrainingCampType.low, (uint)MapCfgMgr.instance.GetConfig((int)TrainingCampType.low)!.MapId);
        game.Until(() => TrainingCampScene.Instance is { isReady: true } && !NScene.IsHanding());
        Reconnect(game);
        Assert.True(NScene.IsLoaded<TrainingCampScene>());
    }

    [Fact]
    public void AResultStaysUntilThePlayerHasSeenIt()
    {
        using var game = WholeGame.InBattle();
        game.Wires.Lobby = null;
        CutLobby(game);
        game.Room!.Decide(1);
        game.Run(10);
        Assert.Null(WholeGame.Dialog);
        Assert.True(IsCovered);

        game.Wires.Lobby = game.Servers.Lobby;
        game.Until(() => Scene.First<ResultUIMgr>() != null);
        game.Run(10);
        Assert.False(IsCovered);
        Assert.Null(WholeGame.Dialog);
        Reconnect(game);
        Assert.True(NScene.IsLoaded<BattleScene>());
    }

    /// <summary>The notice of the room and the answer about a running battle arrive together.</summary>
    [Fact]
    public void ARoomThatOpensAsTheLineReturnsIsEnteredOnce()
    {
        using var game = WholeGame.InLobby();
        var isOpen = false;
        game.Wires.Passes = (name, _) =>
        {
            if (name == Opcode.GetPlayerRoomInfo && !isOpen)
            {
                isOpen = true;
                game.Servers.Lobby.StartBattle([Model.instance().userId], WholeGame.TeamBattle);
            }
            return true;
        };
        game.Wires.CutAll();
        game.UntilRoundStarts();
        Assert.True(isOpen);
    }

    [Fact]
    public void ASilentLineIsReportedOnce()
    {
        using var game = WholeGame.InLobby();
        game.Wires.Hangs = true;
        game.Until(() => LobbyWorld.Shows(Language.GetValue("Popup_05")));
        game.Run(1);
        Assert.False(LobbyWorld.Shows($"({Opcode.Time})"));
    }

    [Fact]
    public void AnUnreachableRoomIsReportedOnceAndTheLoginWorks()
    {
        using var game = WholeGame.InBattle();
        game.Link.Cut();
        game.Confirm();
        game.Until(() => WholeGame.IsAtLogin);

        game.RoomsAreReachable = false;
        game.LogIn();
        game.Confirm();
        game.Run(30);
        Assert.Null(WholeGame.Dialog);
        Assert.True(WholeGame.IsAtLogin);

        game.RoomsAreReachable = true;
        game.Rejoin();
    }
}
