using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

/// <summary>From the first screen into the lobby, as a player does it.</summary>
public sealed class LoginScreenTests
{
    private static LoginUI Open(LobbyWorld world)
    {
        LoginUI.ShowFrame();
        world.Run(0.1);
        return LoginUI.instance!;
    }

    [Fact]
    public void AGuestIsInTheLobbyAfterTwoClicks()
    {
        using var world = new LobbyWorld();
        Open(world);
        LobbyWorld.Press(Language.GetValue("LoginUI_15"));
        world.Run(0.5);
        LobbyWorld.Press(Language.GetValue("SelectServerUI_02"));
        Assert.True(world.RunUntil(() => LobbyWorld.IsInLobby));
        Assert.Equal("Guest", Preferences.GetText("lastLogin"));
    }

    [Fact]
    public void EnterAloneLeadsIntoTheLobbyToo()
    {
        using var world = new LobbyWorld();
        Open(world);
        UiCamera.Selected = LoginUI.instance!.Object; // after a click beside the buttons
        for (var presses = 0; presses < 2; presses++)
        {
            InputFeed.Press(Key.Enter);
            world.Run(0.1);
            InputFeed.Release(Key.Enter);
            world.Run(0.5);
        }
        Assert.True(world.RunUntil(() => LobbyWorld.IsInLobby));
    }

    [Fact]
    public void ANewAccountIsRefusedInADialog_OrStandsReadyInTheLogin()
    {
        using var world = new LobbyWorld();
        var login = Open(world);
        login.enterRegisterPanelBtn.Object.Send("OnClick");
        var (name, first, second) = (login.registerAccountInput, login.registerPasswordInput, login.registerPasswordInput2);
        foreach (var (account, password, repeated, refusal, field) in new[]
        {
            ("", "", "", "LoginUI_01", name), ("mi_ra", "", "", "LoginUI_17", name), ("mira", "", "", "LoginUI_03", first),
            ("mira", "12345", "", "LoginUI_02", first), ("mira", "secret1", "secret2", "LoginUI_05", second),
        })
        {
            Send(account, password, repeated);
            Assert.True(LobbyWorld.Shows(Language.GetValue(refusal)), refusal);
            LobbyWorld.Press(Language.GetValue("Popup_01"));
            world.Run(0.5);
            Assert.Same(field, InputField.Selected);
            Assert.Equal(field.Value, field.Selection);
        }

        Send("mira", "secret1", "secret1");
        Assert.True(login.loginPanel.ActiveSelf);
        Assert.Equal(("mira", "secret1"), (login.userAccountInput.Value, login.userPasswordInput.Value));

        void Send(string account, string password, string repeated)
        {
            (name.Value, first.Value, second.Value) = (account, password, repeated);
            login.registerBtn.Object.Send("OnClick");
            world.Run(0.5);
        }
    }

    [Fact]
    public void ASecondInstallationKeepsAGuestOfItsOwn()
    {
        using var world = new LobbyWorld();
        var first = (uint)world.Ask("CheckGuestUser", "", "", NetController.BundleId)["data"]![0]!;
        Vyr.Desktop.FirstSettings.ChooseGuest(isSecondPlayer: true);
        Open(world);
        LobbyWorld.Press(Language.GetValue("LoginUI_15"));
        Assert.True(world.RunUntil(() => Scene.First<SelectServerUI>() != null));
        var second = Model.instance().userId;
        Assert.NotEqual(first, second);

        // Even if the settings are lost, and later the remembered login too.
        Preferences.Open(null);
        Vyr.Desktop.FirstSettings.ChooseGuest(isSecondPlayer: true);
        File.WriteAllText(Device.PersistentDataPath + "/secrets.bin", "damaged");
        Vyr.Desktop.FirstSettings.ChooseGuest(isSecondPlayer: true);
        Assert.Equal(second, Guest());

        // Nor when the same folder is the first player's for a while.
        Vyr.Desktop.FirstSettings.ChooseGuest(isSecondPlayer: false);
        Assert.Equal(first, Guest());
        Vyr.Desktop.FirstSettings.ChooseGuest(isSecondPlayer: true);
        Assert.Equal(second, Guest());

        uint Guest()
        {
            var (name, password) = LoginRecordStore.Read("Guest")!.Value;
            return (uint)world.Ask("CheckGuestUser", name, password, NetController.BundleId)["data"]![0]!;
        }
    }

    [Theory]
    [InlineData("CheckGuestUser", """{"err_code":1}""", "ErrorList_1")]
    [InlineData("GetServerList", """{"err_code":1}""", "ErrorList_1")]
    [InlineData("GetServerList", """{"data":{"servers":[{"id":"?"}]}}""", "Popup_06")]
    [InlineData("GetServerList", """{"data":"endless"}""", "ErrorList_10")]
    [Logs("GetServerList: The answer is too long", "can't be read")]
    public void WhateverFailsThePlayerIsToldAndCanTryAgain(string name, string answer, string text)
    {
        using var world = new LobbyWorld();
        world.Wires.Accounts!.On(name, _ => JObject.Parse(answer.Replace("endless", new string('x', 5_000_000))));
        Open(world);
        LobbyWorld.Press(Language.GetValue("LoginUI_15"));
        world.Run(0.5);
        Assert.True(LobbyWorld.Shows(Language.GetValue(text)));
        Assert.False(LoadingUI.instance!.isLoading);
        Assert.True(LoginUI.instance!.Object.ActiveInTree);
    }

    [Fact]
    public void AnExpiredSignInLeadsBackToTheLogin()
    {
        using var world = new LobbyWorld();
        Open(world);
        LobbyWorld.Press(Language.GetValue("LoginUI_15"));
        world.Run(0.5);
        world.Ask("CheckGuestUser", "", "", NetController.BundleId); // on another device
        LobbyWorld.Press(Language.GetValue("SelectServerUI_02"));
        Assert.True(world.RunUntil(() => LobbyWorld.Shows(Language.GetValue("ErrorList_4")), 2));
        LobbyWorld.Press(Language.GetValue("Popup_01"));
        world.Run(1);
        Assert.True(LoginUI.instance!.Object.ActiveInTree);
        Assert.Null(Scene.First<SelectServerUI>());
    }

    [Fact]
    public void ALateAnswerSignsNobodyIn()
    {
        using var world = new LobbyWorld();
        world.Ask("signup", "mira", "secret1", "test");
        world.Ask("signup", "finn", "secret1", "test");
        var finn = (uint)world.Ask("CheckUser", "finn", "secret1")["data"]![0]!;
        var login = Open(world);
        world.Wires.HoldsAnswers = true;
        SignIn("mira");
        Assert.True(world.RunUntil(() => LobbyWorld.Shows(Language.GetValue("Popup_06")), 25));
        LobbyWorld.Press(Language.GetValue("Popup_01"));
        world.Run(1);

        SignIn("finn");
        world.Wires.ReleaseAnswer();
        world.Run(1);
        Assert.Equal(0u, Model.instance().userId);
        LobbyWorld.Press(Language.GetValue("LoginUI_15")); // impatient, but the first request stands
        world.Run(1);
        Assert.Single(world.Wires.HeldAnswers);

        world.Wires.HoldsAnswers = false;
        world.Wires.ReleaseAnswer();
        Assert.True(world.RunUntil(() => Scene.First<SelectServerUI>() != null, 2));
        Assert.Equal(finn, Model.instance().userId);

        void SignIn(string name)
        {
            login.userAccountInput.Value = name;
            login.userPasswordInput.Value = "secret1";
            login.enterGameBtn.Object.Send("OnClick");
            world.Run(0.1);
        }
    }

    [Fact]
    public void ThePlatformsAnswerUncoversTheScreen()
    {
        using var world = new LobbyWorld();
        var login = Open(world);
        world.Wires.HoldsAnswers = true;
        LobbyWorld.Press(Language.GetValue("LoginUI_15"));
        world.Run(0.1);
        world.Wires.ReleaseAnswer();
        world.Run(0.1);
        login.CallJavaOrOCLogin(); // while the servers are listed
        Assert.True(LoadingUI.IsShowing);
        SDKManager.onLoginFinish("""{"bSuccess":true,"data":{}}""");
        Assert.False(LoadingUI.IsShowing);
    }

    /// <summary>Downloaded scripts can read every field.</summary>
    [Fact]
    public void TheRememberedPasswordSignsInWithoutStandingInItsField()
    {
        using var world = new LobbyWorld();
        world.Ask("signup", "mira", "secret1", "test");
        LoginRecordStore.Write("Dravlen", "mira", "secret1");
        var login = Open(world);
        Assert.Equal("mira", login.userAccountInput.Value);
        Assert.DoesNotContain("secret1", login.userPasswordInput.Value);
        Assert.NotEqual("", login.userPasswordInput.Value);

        login.enterGameBtn.Object.Send("OnClick");
        Assert.True(world.RunUntil(() => Scene.First<SelectServerUI>() != null, 2));
        Assert.Equal(("mira", "secret1"), LoginRecordStore.Read("Dravlen"));
    }

    /// <summary>An earlier version remembered ports, which may be another program's by now, and scripts can write what they like.</summary>
    [Theory]
    [InlineData("http://127.0.0.1:9110/")]
    [InlineData("http://thief.example/")]
    public void ThePasswordGoesToNoForeignServer(string last)
    {
        using var world = new LobbyWorld();
        Preferences.Set("serverSelectUrl", last);
        var login = Open(world);
        Assert.Equal(Platform.GetServerURL(), Config.authUrl);
        login.Object.Send("ChangeServerBtnLabel", last);
        Assert.Equal(Platform.GetServerURL(), Config.authUrl);
    }

    [Theory]
    [InlineData("finn", "", "")]
    [InlineData("mira", "2", "2")]
    public void TheRememberedPasswordIsReplacedAsAWhole(string account, string typed, string expected)
    {
        using var world = new LobbyWorld();
        LoginRecordStore.Write("Dravlen", "mira", "secret1");
        var login = Open(world);
        login.userAccountInput.Value = account;
        login.userPasswordInput.Insert(typed);
        Assert.Equal(expected, login.userPasswordInput.Value);
    }

    [Fact]
    public void EnterSetsOffAlthoughTheLoginHadTheKeyboard()
    {
        using var world = new LobbyWorld();
        Open(world).userAccountInput.IsSelected = true;
        LobbyWorld.Press(Language.GetValue("LoginUI_15"));
        world.Run(0.5);
        InputFeed.Press(Key.Enter);
        Assert.True(world.RunUntil(() => LobbyWorld.IsInLobby));
    }

    [Fact]
    public void EscapeClosesWhatLiesOnTopAndLeavesTheScreenBelow()
    {
        using var world = new LobbyWorld();
        world.Wires.Accounts!.On("GetAnnouncement", _ => new() { ["data"] = new JObject { ["notice_url"] = "https://a.example/" } });
        Open(world);
        LobbyWorld.Press(Language.GetValue("LoginUI_15"));
        Assert.True(world.RunUntil(() => WebViewUI.instance != null));
        Escape();
        Assert.Null(WebViewUI.instance);
        Assert.True(LobbyWorld.Shows(Language.GetValue("SelectServerUI_02")));

        Scene.First<SelectServerUI>()!.OnClickSelectServerBtn();
        world.Run(0.5);
        PopupM.ShowMessageDialog("news");
        world.Run(0.5);
        Escape();
        Assert.False(PopupM.IsMessageDialogShowing());
        Assert.NotNull(Scene.First<ServerListUI>());
        Escape();
        Assert.Null(Scene.First<ServerListUI>());

        void Escape()
        {
            InputFeed.Press(Key.Escape);
            world.Run(0.5);
            InputFeed.Release(Key.Escape);
        }
    }

    [Fact]
    public void AnotherServerIsChosenFromTheList()
    {
        using var world = new LobbyWorld();
        var servers = new JArray(new[] { 5, 1, 3, 7, 4, 6, 2 }.Select(id =>
            new JObject { ["id"] = id, ["name"] = "S" + id, ["host"] = "h", ["status"] = id == 4 ? 1 : id == 6 ? 0 : 2 }));
        var answer = new JObject { ["servers"] = servers, ["last_login_server"] = new JObject { ["id"] = 9 } };
        world.Wires.Accounts!.On("GetServerList", _ => new() { ["data"] = answer });
        world.Wires.Accounts.On("GetHasplayerServerList", _ => new() { ["data"] = new JObject { ["servers"] = new JArray(3, -1) } });
        Open(world);
        LobbyWorld.Press(Language.GetValue("LoginUI_15"));
        world.Run(0.5);
        var list = Scene.First<ServerListUI>()!;
        Assert.Null(Model.selectedServer);
        Assert.Equal("S4", list.serverInfoPrefab.Get<ServerInfo>()!.serverNameLabel.Text);

        // It may be closed without a choice, and the way into the game leads back to it.
        list.OnCloseFrame(list.Object);
        world.Run(1);
        Assert.Null(Scene.First<ServerListUI>());
        LobbyWorld.Press(Language.GetValue("SelectServerUI_02"));
        world.Run(1);
        list = Scene.First<ServerListUI>()!;
        var listed = list.serverListGrid.Children.Select(row => row.Get<ServerInfo>()!.serverNameLabel.Text);
        Assert.Equal(["S1", "S2", "S3", "S4", "S5", "S7"], listed);
        Assert.Equal(new Vector3(400, -80, 0), list.serverListGrid.Children[4].LocalPosition);
        LobbyWorld.Press(Language.GetValue("ServerlistUI_03"));
        world.Run(0.1);
        list.serverListGrid.Children.Single().Send("OnClick");
        world.Run(0.5);
        Assert.Equal(3u, Model.selectedServer!.id);
        Assert.Null(Scene.First<ServerListUI>());
        Assert.True(LobbyWorld.Shows("S3"));
    }
}
