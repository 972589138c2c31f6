using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

/// <summary>What surrounds the fight itself: the operate bar, the result, and the way on from there.</summary>
public sealed class ResultTests
{
    [Theory]
    [InlineData(801011, 1, "Victory")]
    [InlineData(801011, 0, "Draw")]
    [InlineData(801012, 2, "Defeat")]
    [InlineData(801201, 2, "Still Awake")]
    public void TheResultSaysWhoWonAndPaysOnce(int mapRow, int winCamp, string outcome)
    {
        using var game = WholeGame.InBattle(mapRow);
        var gold = Model.instance().player!.gold;
        End(game, winCamp);
        if (mapRow == 801012)
            game.Play("wait RankChange/Next\nwait 1\npress Enter");
        game.Play($"wait Sheet/Back\nwait \"{outcome}\"\nwait 2");
        var paid = Model.instance().player!.gold - gold;
        Assert.True(paid > 0 && LobbyWorld.Shows($"+{paid}"));

        game.Wires.CutAll();
        game.Until(() => !NetController.Instance!.isConnected);
        game.Until(() => NetController.Instance!.isConnected);
        game.Play("wait 1\nclick Sheet/Back");
        game.Until(() => WholeGame.IsInLobby);
        Assert.Equal(gold + paid, Model.instance().player!.gold);
    }

    /// <summary>As when the first game is closed in the middle of a battle.</summary>
    [Fact]
    public void AResultThatComesAsTheLineBreaksShowsOnce()
    {
        using var game = WholeGame.InBattle();
        var isAsked = false;
        game.Wires.Passes = (name, _) => isAsked || name != LobbyCommand.TakeResult || !(isAsked = true);
        End(game, winCamp: 1);
        game.Until(() => !NetController.Instance!.isConnected);
        game.Until(() => NetController.Instance!.isConnected);
        game.Run(1);
        Assert.False(LobbyWorld.Shows($"({LobbyCommand.TakeResult})"));
        Assert.Null(game.Request(LobbyCommand.TakeResult)!["result"]);
    }

    /// <summary>As when the player's machine slept: the room has closed the line, and the lobby tells of the battle's end.</summary>
    [Theory, InlineData(0), InlineData(3)]
    public void ALostConnectionDoesNotCoverTheResult(double secondsBefore)
    {
        using var game = WholeGame.InBattle();
        game.Link.Cut();
        game.Run(secondsBefore);
        Assert.Equal(secondsBefore > 2, WholeGame.Dialog != null);
        End(game, winCamp: 1);
        game.Play("wait Sheet/Back\nwait 3");
        Assert.Null(WholeGame.Dialog);
        game.Play("click Sheet/Back");
        game.Until(() => WholeGame.IsInLobby);
    }

    [Fact]
    public void AResultThatComesLateTakesTheDialogsPlace()
    {
        using var game = WholeGame.InBattle();
        JObject? record = null;
        MsgM.RemoveDoneHook(Opcode.RoomBattleEnd, WholeGame.Battle.ShowBattleEndPanel);
        MsgM.RegisterDoneHook(Opcode.RoomBattleEnd, null, (_, data) => record = data);
        End(game, winCamp: 1);
        game.Until(() => WholeGame.Dialog == Language.GetValue("RakNetManager_10"));

        WholeGame.Battle.ShowBattleEndPanel(Opcode.RoomBattleEnd, record);
        game.Play("click Sheet/Back");
        game.Until(() => WholeGame.IsInLobby);
    }

    [Theory]
    [InlineData(801011, "Victory")]
    [InlineData(801012, "Victory")]
    [InlineData(801101, "Experience")]
    [InlineData(801201, "It Sleeps Again")]
    public void WhoeverWasAwayAtTheEndSeesTheResultInTheLobby(int mapRow, string outcome)
    {
        using var game = WholeGame.InBattle(mapRow);
        var gold = Model.instance().player!.gold;
        game.Link.Cut();
        game.Confirm();
        game.Until(() => WholeGame.IsAtLogin);
        End(game, winCamp: 1);
        game.Run(1);
        game.LogIn();
        if (mapRow == 801012)
            game.Play("click RankChange/Next");
        game.Play($"wait Sheet/Back\nwait \"{outcome}\"\nwait 2");
        var paid = Model.instance().player!.gold - gold;
        Assert.True(paid > 0 && LobbyWorld.Shows($"+{paid}"));

        game.Play("click Sheet/Back\nwait Lobby/Play");
        Assert.Null(game.Request(LobbyCommand.TakeResult)!["result"]);
    }

    [Fact]
    public void WhoeverWasCutOffFromARankedBattleLearnsWhatItCost()
    {
        using var game = WholeGame.InBattle(801012);
        game.Link.Cut();
        game.Confirm();
        game.Until(() => WholeGame.IsAtLogin);
        game.Run(70);
        game.LogIn();
        game.Play("wait RankChange/Next\nwait 1\nclick RankChange/Next\nwait \"Counts as Left\"\nclick Sheet/Back\nwait Lobby/Play");
    }

    [Fact]
    public void TheQuestionWhetherToLeaveDoesNotCoverTheResult()
    {
        using var game = WholeGame.InBattle();
        game.Play("press Escape\nclick Settings/Leave");
        game.Until(() => WholeGame.Dialog != null);
        End(game, winCamp: 1);
        game.Play("click Sheet/Back");
        game.Until(() => WholeGame.IsInLobby);
    }

    [Fact]
    public void OnceMoreLeadsIntoTheNextBattle()
    {
        using var game = WholeGame.InBattle();
        var room = BattleDataMgr.battleRoomData!.Id;
        End(game, winCamp: 1);
        game.Play("click Sheet/Again\nwait fight");
        Assert.NotEqual(room, BattleDataMgr.battleRoomData!.Id);
    }

    [Fact]
    public void ChatComesBackAsPlainTextAndLeavingAsksFirst()
    {
        using var game = WholeGame.InBattle();
        game.Play("wait fight\npress Enter\nwait 0.3\ntype \"[ff0000]{0} %p\"\npress Enter\nwait 0.5");
        var chat = Scene.Find("BattleUI Root")!.FindDeep("ChatInfo")!.GetInChildren<Label>()!;
        Assert.EndsWith("mira: [ff0000]{0} %p", chat.PlainText);
        game.Run(10);
        Assert.Equal("", chat.PlainText);

        game.Play("press Escape\nclick Settings/Leave");
        Assert.Equal(Language.GetValue("Popup_09"), game.Confirm());
        game.Until(() => WholeGame.IsInLobby);
    }

    [Fact]
    public void TheFallenChooseAnotherHeroInThatBrawl()
    {
        using var game = WholeGame.InBattle(brawl: 4, amend: WholeGame.WithoutBots, people: 2);
        var other =
            Model.instance().heroes.Values.First(hero => hero.HasObtained && hero.configData != WholeGame.Hero.configData).configData!;
        var room = game.Servers.Rooms.FindRoom(game.Order.RoomId)!;
        room.Combat.Kill(room.Fighters[0], room.Fighters[1], SERVER_OBJECT_TYPE.Gun, 113011);
        game.Play($"wait HeroChoice/Board\nclick \"{other.Name}\"\nwait no HeroChoice/Board\nwait fight");
        Assert.Same(other, WholeGame.Hero.configData);
    }

    [Theory]
    [InlineData(801011, typeof(CUIResult), typeof(ResultPlayerRender), 10)]
    [InlineData(801201, typeof(CUIBossResult), typeof(ResultBossPlayerRender), 5)]
    [InlineData(801101, typeof(CUITangledResult), typeof(ResultTangledPlayerRender), 10)]
    [InlineData(801131, typeof(CUITangledResult), typeof(ResultTangledTeamRender), 3)]
    public void TheClientsOwnPagesReadTheLobbysRecord(int mapRow, Type pageType, Type rowType, int rows)
    {
        using var game = WholeGame.InBattle(mapRow);
        JObject? record = null;
        MsgM.RemoveDoneHook(Opcode.RoomBattleEnd, WholeGame.Battle.ShowBattleEndPanel);
        MsgM.RegisterDoneHook(Opcode.RoomBattleEnd, null, (_, data) => record = data);
        WholeGame.Battle.HasRecievedBattleResult = true;
        End(game, winCamp: 1);
        game.Until(() => record != null);

        var page = (CUIPage)Activator.CreateInstance(pageType)!;
        CUIPage.ShowPage(pageType.Name, page, record);
        game.Until(() => page.gameObject!.ActiveSelf, seconds: 6);
        Assert.Equal(rows, page.gameObject!.GetAllInChildren<Component>().Count(rowType.IsInstanceOfType));
        if (rowType != typeof(ResultTangledTeamRender))
            return;
        game.Play("click ResultTeamItem/Unfold\nwait 0.5");
        Assert.Equal(3, page.gameObject.GetAllInChildren<ResultTangledPlayerRender>().Count);
    }

    private static void End(WholeGame game, int winCamp) => game.Servers.Rooms.FindRoom(game.Order.RoomId)!.Decide(winCamp);
}
