using Newtonsoft.Json.Linq;
using Vyr.Servers;

namespace Vyr.Tests;

/// <summary>Whatever happens to the line, the player ends in the lobby, or at the login and knows why.</summary>
public sealed class BrokenLineTests
{
    private static readonly string[] Chain =
    [
        "Login", "PlayerInfo", "GetHeros", "GetFreeHeros", "GetGuns", "GetItems", "PlayerFriends", "GetPageInfo",
        "GetBrawlData", "GetUsedPart", "GetGuides", "GetPlayerRoomInfo",
    ];

    public static IEnumerable<object[]> Steps => Chain.SelectMany(name => new object[][] { [name, true], [name, false] });

    [Theory, MemberData(nameof(Steps))]
    public void ALoginThatIsCutComesToItsEnd(string name, bool onTheWayThere)
    {
        using var world = new LobbyWorld();
        var isCut = false;
        world.Wires.Passes = (passing, toServer) => isCut || passing != name || toServer != onTheWayThere || !(isCut = true);
        world.LogIn();
        Assert.True(isCut);
        Assert.Equal(300000u, LobbyWorld.Account.player!.selectedHero!.Id);
        Assert.Equal(2, LobbyWorld.Account.BrawlDataList!.Count);
    }

    [Fact]
    public void AServerThatComesBackIsFoundAgain()
    {
        using var world = new LobbyWorld();
        world.LogIn();
        world.StopServer();
        world.Run(4);
        var tries = world.Wires.Tries;
        world.Run(2);
        Assert.Equal(tries + 1, world.Wires.Tries); // at 0, 5 and 10 seconds
        world.StartServer();
        Assert.True(world.RunUntil(() => LobbyWorld.IsInLobby));
        Assert.Equal(2000u, LobbyWorld.Account.player!.gold);
    }

    [Fact]
    public void ALobbyThatHasNumberedNothingIsNotToldANumber()
    {
        using var world = new LobbyWorld();
        world.ChooseAccount();
        var arguments = 0;
        world.Wires.Lobby!.Commands.Reads("Reconnection", request =>
        {
            arguments = request.Arguments.Count;
            return [];
        });
        world.Wires.Passes = (name, _) => name != "PlayerInfo";
        LobbyWorld.Client.StartConnectToSocket();
        Assert.True(world.RunUntil(() => arguments > 0));
        Assert.Equal(4, arguments);
    }

    [Fact]
    public void AfterThreeTriesThePlayerIsAsked()
    {
        using var world = new LobbyWorld();
        world.LogIn();
        world.StopServer();
        Assert.False(world.RunUntil(() => LobbyWorld.Shows(Language.GetValue("Popup_04")), 14.5));
        Assert.True(world.RunUntil(() => LobbyWorld.Shows(Language.GetValue("Popup_04")), 2));
        world.StartServer();
        LobbyWorld.Press(Language.GetValue("Popup_01"));
        Assert.True(world.RunUntil(() => LobbyWorld.IsInLobby));
    }

    [Fact]
    public void TheSecondOfTwoClientsStays()
    {
        using var world = new LobbyWorld();
        world.LogIn();
        var other = new OtherClient(world.Wires.Lobby!);
        var key = world.Ask("CheckUser", "mira", "secret1")["data"]!;
        Assert.Null(other.Try("Login", (uint)key[0]!, (string)key[1]!, 1, new JObject()));
        Assert.True(world.RunUntil(() => LobbyWorld.Shows(Language.GetValue("KickOut_06")), 2));
        world.Run(20);
        Assert.False(other.IsClosed);
        Assert.False(LobbyWorld.Client.isConnected);
    }

    /// <summary>A server that hangs closes nothing, and neither does a cable that was pulled out.</summary>
    [Fact]
    public void ALineThatFallsSilentIsGivenUp()
    {
        using var world = new LobbyWorld();
        world.LogIn();
        world.Wires.Hangs = true;
        Assert.True(world.RunUntil(() => LobbyWorld.Shows(Language.GetValue("Popup_05")), 30));
        world.Wires.Hangs = false;
        Assert.True(world.RunUntil(() => LobbyWorld.IsInLobby && !LoadingUI.instance!.isLoading));
    }

    /// <summary>An answer that was lost is heard after all; nothing is paid twice.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void APurchaseIsNeverLostInSilence(bool onTheWayThere)
    {
        using var world = new LobbyWorld();
        world.LogIn();
        var isCut = false;
        world.Wires.Passes = (passing, toServer) => isCut || passing != "BuyGoods" || toServer != onTheWayThere || !(isCut = true);
        var answers = 0;
        var reports = 0;
        NetController.SendPackage(LobbyCommand.BuyGoods, _ => answers++, () => reports++, E_SocketChannel.GameLogic, 28, 5);
        Assert.True(world.RunUntil(() => answers + reports > 0));
        world.Run(30);
        Assert.Equal(onTheWayThere ? (0, 1) : (1, 0), (answers, reports));
        Assert.Equal(onTheWayThere ? 2000u : 1700u, LobbyWorld.Account.player!.gold);
        Assert.Equal(onTheWayThere ? 0u : 5u, LobbyWorld.Account.items.GetValueOrDefault(261001u)?.amount ?? 0);
        Assert.Equal(onTheWayThere ? 0 : 1, world.Wires.Heard.Count(name => name == "BuyGoods"));
    }

    [Fact]
    public void ALostPurchaseIsNotAnsweredByTheOneBefore()
    {
        using var world = new LobbyWorld();
        world.LogIn();
        var outcomes = new List<string>();
        void Buy(int offer) => NetController.SendPackage(
            LobbyCommand.BuyGoods, _ => outcomes.Add($"{offer} granted"), () => outcomes.Add($"{offer} lost"),
            E_SocketChannel.GameLogic, offer, 1);
        Buy(28);
        world.Run(1);
        world.Wires.Passes = (passing, toServer) => passing != LobbyCommand.BuyGoods || !toServer;
        Buy(29);
        world.Run(30);
        Assert.Equal(["28 granted", "29 lost"], outcomes);
    }

    /// <summary>Half a message, a wrong type, too much, or an unknown name.</summary>
    [Fact]
    [Logs(
        "Get Receive Messgae Error",
        "The input string 'much' was not in a",
        "The given key '5' was not present in the",
        "Object reference not set to an instance of",
        "Value was either too large or too small for")]
    public void NonsenseFromTheServerIsSurvived()
    {
        using var world = new LobbyWorld();
        world.LogIn();
        string[] messages =
        [
            "", "{", "[]", "null", "{\"func_name\":", "{\"func_name\":7}", "{\"func_name\":{}}", "{\"func_name\":\"Nobody\"}",
            "{\"func_name\":\"PlayerAttr\",\"data\":[1]}",
            "{\"func_name\":\"PlayerAttr\",\"data\":{\"gold\":\"much\"}}",
            "{\"func_name\":\"Hero\",\"data\":{\"add_hero\":{\"hero_id\":5}}}", "{\"func_name\":\"Item\"}",
            "{\"func_name\":\"PlayerAttr\",\"data\":{\"gold\":-1}}", new string('[', 100_000),
            "{\"func_name\":\"X\",\"data\":{\"a\":\"" + new string('x', 3_000_000) + "\"}}",
        ];
        foreach (var message in messages)
            world.Wires.SayToClient(System.Text.Encoding.UTF8.GetBytes(message), isText: true);
        world.Wires.SayToClient([1, 2, 3]);
        world.Run(2);
        world.Wires.Lobby!.Push(LobbyWorld.Account.userId, "PlayerAttr", new() { ["gold"] = 77 });
        world.Run(1);
        Assert.True(LobbyWorld.Client.isConnected);
        Assert.Equal(77u, LobbyWorld.Account.player!.gold);
    }

    /// <summary>
    /// Without its content an answer of the login chain leads nowhere, so the player is told instead of waiting for ever.
    /// </summary>
    [Theory]
    [InlineData("GetHeros"), InlineData("GetItems"), InlineData("GetPageInfo"), InlineData("GetGuides"), InlineData("GetPlayerRoomInfo")]
    [Logs("Login, the answer to", "Login in Game Logic Server Time out")]
    public void ALoginThatCantGoOnSaysSo(string name)
    {
        using var world = new LobbyWorld();
        world.ChooseAccount();
        world.Wires.Lobby!.Commands.Reads(name, _ => JObject.Parse("""{"info": {"x": 1}, "guide": {"x": 1}, "room_id": null}"""));
        LobbyWorld.Client.StartConnectToSocket();
        Assert.True(world.RunUntil(() => LobbyWorld.Shows(Language.GetValue("LogicServerConnectLose"))));
        Assert.False(LobbyWorld.Client.isConnected);
    }

    [Fact]
    [Logs("Login in Game Logic Server Time out")]
    public void ALoginWithoutAnAnswerEndsToo()
    {
        using var world = new LobbyWorld();
        world.ChooseAccount();
        world.Wires.Loses = "GetItems";
        LobbyWorld.Client.StartConnectToSocket();
        Assert.True(world.RunUntil(() => LobbyWorld.Shows(Language.GetValue("LogicServerConnectLose"))));
        Assert.False(LoadingUI.IsShowing);
    }

    [Fact]
    public void ABurstIsSpreadOverTheStepsAndRequestsStillTimeOut()
    {
        using var world = new LobbyWorld();
        world.LogIn();
        var timeOuts = 0;
        NetController.SendPackage("Unanswered", null, () => timeOuts++, E_SocketChannel.GameLogic);
        world.Wires.DropUnderWay();
        for (var gold = 1; gold <= 2500; gold++)
        {
            world.Wires.Lobby!.Push(LobbyWorld.Account.userId, "PlayerAttr", new() { ["gold"] = gold });
            if (gold % 2 == 0)
                world.Run(0.02);
        }
        Assert.InRange(LobbyWorld.Account.player!.gold, 1240u, 1250u);
        Assert.Equal(1, timeOuts);
    }

    [Theory, InlineData("GetItems"), InlineData("PlayerInfo")]
    [Logs("Login, the answer to", "Login in Game Logic Server Time out")]
    public void AfterAFailedLoginTheNextOneWorks(string refused)
    {
        using var world = new LobbyWorld();
        world.ChooseAccount();
        world.Wires.Lobby!.Commands.Reads(refused, _ => throw new Refusal(ErrorCode.Busy));
        LobbyWorld.Client.StartConnectToSocket();
        Assert.True(world.RunUntil(() => LobbyWorld.Shows(Language.GetValue("LogicServerConnectLose"))));
        LobbyWorld.Press(Language.GetValue("Popup_01"));
        world.Run(2);
        Assert.Null(Model.selectedServer);
        world.StopServer();
        world.StartServer();
        world.LogIn();
    }

    /// <summary>The button may be pressed again while a login hangs.</summary>
    [Fact]
    public void TheLastOfSeveralLoginsCounts()
    {
        using var world = new LobbyWorld();
        world.ChooseAccount();
        world.Wires.Passes = (_, toServer) => !toServer || world.Wires.Tries > 2;
        LobbyWorld.Client.StartConnectToSocket();
        world.Run(0.1);
        LobbyWorld.Client.StartConnectToSocket();
        LobbyWorld.Client.StartConnectToSocket();
        Assert.True(world.RunUntil(() => LobbyWorld.IsInLobby));
        Assert.Single(world.Wires.Heard, name => name is "Login" or "Reconnection");
    }
}
