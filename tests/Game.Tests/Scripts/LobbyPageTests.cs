using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

public sealed class LobbyPageTests
{
    [Fact]
    public void ThePlayerFindsAccountAndHeroInTheLobby()
    {
        using var world = new LobbyWorld();
        var root = Enter(world);
        var page = root.Children[1];
        string Text(string path) => page.Find(path)!.Get<Label>()!.Text;
        Assert.Equal("mira", Text("Player/Name"));
        Assert.Equal("Level 1", Text("Player/Level"));
        Assert.Equal("2,000", Text("Purse/Gold"));
        Assert.Equal("Nova", Text("Hero/Name"));

        Tap(page.Find("Hero/Next"));
        world.Run(1);
        Assert.Equal(("Rook", 300001u), (Text("Hero/Name"), LobbyWorld.Account.player!.selectedHero!.Id));
        MsgM.Execute("PlayerAttr", new JObject { ["gold"] = 1234567 }, null);
        Assert.Equal("1,234,567", Text("Purse/Gold"));

        // Another page takes its place until it is closed; the first one stays.
        Tap(page.Find("Menu/Entries")!.Children[0]);
        Assert.Equal((false, true), (page.ActiveSelf, root.Children[2].ActiveSelf));
        GameUtil.CallMethod("close_order_ui");
        GameUtil.CallMethod("close_order_ui");
        Assert.Equal((true, false), (page.ActiveSelf, root.Children[2].ActiveSelf));
    }

    [Fact]
    public void ThePlayerDecidesHowOthersSeeHim()
    {
        using var world = new LobbyWorld();
        var root = Enter(world);
        Tap(root.Children[1].Find("Player"));
        var (page, player) = (root.Children[2], LobbyWorld.Account.player!);
        foreach (var (tab, choice) in ((int, int)[])[(0, 3), (1, 1), (2, 4)])
        {
            Tap(page.Find("Tabs/Row")!.Children[tab]);
            Tap(page.Find("List/Rows")!.Children[choice]);
            world.Run(0.5);
        }
        // the second frame is for level 5
        Assert.Equal(300003u, player.iconId);
        Assert.Equal(1u, player.headFrame);
        Assert.Equal(5u, player.CountryId);

        NetController.SendPackage("GMAddMoney", 2, 400);
        world.Run(0.5);
        page.Find("Card/NewName")!.Get<InputField>()!.Value = "Seewolf";
        Tap(page.Find("Card/Rename"));
        world.Run(0.5);
        LobbyWorld.Press(Language.GetValue("Lobby_Buy"));
        world.Run(0.5);
        Assert.Equal("Seewolf", player.playerName);
        GameUtil.CallMethod("NewSystemSettingUI.ShowFrame");
        Assert.True(LobbyWorld.Shows("Account: mira"));
        Assert.Equal(380u, player.stone);
        Assert.False(LobbyWorld.Account.items.ContainsKey(265001));
    }

    [Fact]
    public void ShowingASettingDoesNotChangeIt()
    {
        using var world = new LobbyWorld();
        Enter(world);
        var changes = 0;
        SystemSettings.instance.ChangeBgmSwitches.Add(_ => changes++);
        GameUtil.CallMethod<object?, int>("NewSystemSettingUI.ShowFrame", null, 3);
        Assert.True(LobbyWorld.Shows(Language.GetValue("Setting_Music")));
        Assert.Equal(0, changes);
    }

    [Fact]
    public void TheModesPageShowsTheBattleThatANewcomerWillPlay()
    {
        using var world = new LobbyWorld();
        var root = Enter(world);
        Assert.Equal("5:00", TimeOfAFreeForAll());
        for (var battle = 0; battle < 3; battle++)
        {
            NetController.SendPackage("GMBattleBalance", true, 1, 0);
            world.Run(0.5);
        }
        GameUtil.CallMethod("close_order_ui");
        Assert.Equal("7:00", TimeOfAFreeForAll());

        string TimeOfAFreeForAll()
        {
            Tap(root.Children[1].Find("Mode"));
            world.Run(1);
            var page = root.Children[2];
            Tap(page.Find("Body/Modes")!.Children.First(row => row.Find("Name")!.Get<Label>()!.Text == "Free-for-All"));
            var facts = page.Find("Body/Detail/Facts")!.Children;
            return facts.First(row => row.Find("Label")!.Get<Label>()!.Text == "Time per round").Find("Value")!.Get<Label>()!.Text;
        }
    }

    [Fact]
    public void NoMoreTalentPointsArePromisedThanAHeroHasTalentsFor()
    {
        using var world = new LobbyWorld();
        var root = Enter(world);
        NetController.SendPackage("GMSetPlayerLv", 40);
        world.Run(0.5);
        Tap(root.Children[1].Find("Menu/Entries")!.Children[0]);
        var page = root.Children[2];
        Tap(page.Find("Detail/Tabs")!.Children[2]);
        Assert.Equal("Talent points: 15", page.Find("Detail/Talents/Points")!.Get<Label>()!.Text);
    }

    [Fact]
    public void AGunShowsTheUpgradesThatItSharesWithItsClass()
    {
        using var world = new LobbyWorld();
        var root = Enter(world);
        NetController.SendPackage("GMAddItem", 263001, 6);
        var anchor = LobbyWorld.Account.weapons.Values.Single(gun => gun.configData!.Name == "Anchor");
        NetController.SendPackage("UpgradeGun", anchor.Id, 263001, 6);
        world.Run(0.5);
        Tap(root.Children[1].Find("Menu/Entries")!.Children[1]);
        var page = root.Children[2];
        Tap(page.Find("List/Rows")!.Children.First(row => row.Find("Name")!.Get<Label>()!.Text == "Spark"));
        Assert.Equal("Level 3 / 5", page.Find("Detail/Level")!.Get<Label>()!.Text);
    }

    [Fact]
    public void WhoeverLacksPearlsHearsThePriceAndWhereTheyComeFrom()
    {
        using var world = new LobbyWorld();
        var root = Enter(world);
        Tap(root.Children[1].Find("Player"));
        var page = root.Children[2];
        var price = "120 " + Language.GetValue("Lobby_Pearls");
        Assert.EndsWith(price, page.Find("Card/Rename/Label")!.Get<Label>()!.Text);

        page.Find("Card/NewName")!.Get<InputField>()!.Value = "Seewolf";
        Tap(page.Find("Card/Rename"));
        world.Run(0.5);
        Assert.True(LobbyWorld.Shows($"{price}\n{Language.GetValue("ErrorList_9")}"));
    }

    [Fact]
    public void TheAssistantGivesATipEachHalfMinuteAndTakesItBack()
    {
        using var world = new LobbyWorld();
        var bubble = Enter(world).Children[1].Find("Help/Assistant/Tip")!;
        world.Run(30);
        Assert.False(bubble.ActiveSelf);
        world.Run(2);
        Assert.True(bubble.ActiveSelf);
        world.Run(10);
        Assert.False(bubble.ActiveSelf);
        world.Run(20);
        Assert.True(bubble.ActiveSelf);
    }

    [Theory, InlineData(0), InlineData(1), InlineData(2), InlineData(3), InlineData(4)]
    public void TipsAndAnswersFitInEachLanguage(int language)
    {
        var playersLanguage = Language.CurrentLanguageId;
        using var world = new LobbyWorld();
        var root = Enter(world);
        Language.CurrentLanguageId = () => language;
        Screen.Width = 1000; // 4:3, where the columns are narrowest
        try
        {
            var assistant = root.Children[1].Find("Help/Assistant")!.Get<GameHelperBtnCtr>()!;
            HashSet<string> tips = [];
            for (var i = 0; i < 500; i++)
            {
                assistant.ShowTips();
                tips.Add(assistant.tipsLab.Text);
                Assert.InRange(assistant.tipsLab.LineCount, 1, 2);
            }
            Assert.Equal(12, tips.Count);

            Tap(root.Children[1].Find("Help"));
            var answers = root.Children[2].Find("List/Kinds")!.GetAllInChildren<Label>();
            Assert.Equal(3 + 2 * 12, answers.Count);
            Assert.All(answers, answer => Assert.Equal(answer.FontSize, answer.FinalFontSize));
            Assert.All(answers, answer => Assert.DoesNotContain('{', answer.Text));
        }
        finally
        {
            Screen.Width = 1334;
            Language.CurrentLanguageId = playersLanguage;
        }
    }

    public static TheoryData<string> OtherPages =>
    [
        .. Directory.GetFiles(SourceTree.Content + "/Lua/Pages")
            .Select(file => Path.GetFileNameWithoutExtension(file)).Where(name => name != "LobbyPage"),
    ];

    [Theory, MemberData(nameof(OtherPages))]
    [Logs("unexpected symbol near '='", "attempt to index", "attempt to call")]
    public void AFaultyPageCostsOnlyItself(string name)
    {
        using var world = new LobbyWorld();
        var root = Enter(world, "Pages/" + name);
        var page = root.Children[1];
        Assert.True(page.ActiveSelf);
        Assert.Equal("2,000", page.Find("Purse/Gold")!.Get<Label>()!.Text);
    }

    [Theory, InlineData("Lobby/GameManager"), InlineData("Pages/LobbyPage")]
    public void ALobbyThatCannotOpenSaysSoInThePlayersLanguage(string script)
    {
        using var game = new WholeGame();
        game.Expect("unexpected symbol");
        game.Expect("attempt to index global 'LobbyPage'");
        var file = $"{Util.LuaDir()}{script}.lua";
        var whole = File.ReadAllBytes(file);
        try
        {
            File.WriteAllBytes(file, XXTEA.EncryptAsset("local page = = 1"u8.ToArray(), AppConst.ENCRYPTKEY));
            game.LogIn();
            game.Until(() => WholeGame.Dialog != null);
        }
        finally
        {
            File.WriteAllBytes(file, whole);
        }
        Assert.Equal(Language.GetValue("LoadingError_03"), game.Confirm());
        game.Until(() => WholeGame.IsAtLogin);
    }

    private static SceneObject Enter(LobbyWorld world, string broken = "")
    {
        var root = UiRoot.Create().Object;
        root.SurvivesSceneLoads = true;
        ScriptWorld.StartContent(broken);
        MsgM.Init();
        world.LogIn();
        Assert.True(world.RunUntil(() => root.ChildCount > 1));
        return root;
    }

    private static void Tap(SceneObject? target) => UiEvents.Of(target!).Click.Raise(target!);
}
