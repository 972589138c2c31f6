using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

/// <summary>The lobby's pages as a player meets them: logged in, with the real scripts, templates, tables and server.</summary>
public sealed class PagesTests : IDisposable
{
    private static readonly string[] MenuPages = ["Heroes", "Guns", "Friends"];

    private readonly LobbyWorld world = new();
    private readonly SceneObject root;

    public PagesTests()
    {
        root = UiRoot.Create().Object;
        root.SurvivesSceneLoads = true;
        // As in the game, the scripts are there before the account: some of what it owns is kept in tables of theirs.
        ScriptWorld.StartContent();
        MsgM.Init();
        world.LogIn();
        Assert.True(world.RunUntil(() => root.ChildCount > 1));
    }

    public void Dispose()
    {
        SystemSettings.instance.SystemLanguage = Language.DefaultLanguageId;
        world.Dispose();
    }

    /// <summary>By a path that begins with the page's name; the lobby's ready-made pages have numbers behind it.</summary>
    private SceneObject Find(string path)
    {
        var name = path.Split('/')[0];
        var page = root.Children.FirstOrDefault(child => child.Name.StartsWith(name, StringComparison.Ordinal));
        return (path == name ? page : page?.Find(path.AsSpan(name.Length + 1))) ?? throw new KeyNotFoundException(path);
    }

    private string Text(string path) => Find(path).Get<Label>()!.Text;

    private void Tap(SceneObject widget)
    {
        Assert.True(widget.ActiveInTree, widget.Path);
        UiEvents.Of(widget).Click.Raise(widget);
        world.Run(0.3);
    }

    private void Tap(string path) => Tap(Find(path));

    private SceneObject Entry(string page) => Find("Lobby/Menu/Entries").Children[Array.IndexOf(MenuPages, page)];

    private void Open(string page) => Tap(Entry(page));

    /// <summary>The one of many rows that shows a text.</summary>
    private SceneObject Row(string list, string text) =>
        Find(list).Children.FirstOrDefault(row => row.ActiveSelf && row.GetAllInChildren<Label>().Any(label => label.Text == text))
        ?? throw new KeyNotFoundException($"'{text}' in {list}");

    /// <summary>Every page with every tab. Returns all texts that were to be seen.</summary>
    private HashSet<string> Tour()
    {
        var seen = new HashSet<string>();
        void Look() => seen.UnionWith(root.GetAllInChildren<Label>().Where(label => label.Object.ActiveInTree).Select(label => label.Text));

        Look();
        foreach (var (page, button) in ((string, string?)[])
        [
            ("Heroes", null), ("Guns", null), ("Parts", "Guns/Parts"), ("Friends", null),
            ("Settings", "Lobby/Purse/Settings"), ("Play", "Lobby/Mode"), ("Profile", "Lobby/Player"),
        ])
        {
            Tap(button == null ? Entry(page) : Find(button));
            Assert.True(Find(page).ActiveInTree, page);
            Look();
            foreach (var list in new[] { "Body/Tabs", "Detail/Tabs", "Body/Modes" })
            {
                foreach (var tab in Find(page).Find(list)?.Children.ToArray() ?? [])
                {
                    if (tab.ActiveInTree)
                        Tap(tab);
                    Look();
                }
            }
            if (page == "Guns")
                continue; // the way to the parts
            Tap(page + "/Top/Back");
            Assert.False(Find(page).ActiveInTree);
            if (page == "Parts")
                Tap("Guns/Top/Back");
        }
        return seen;
    }

    [Fact]
    public void EveryPageOpensFromTheLobbyAndLeadsBack()
    {
        SystemSettings.instance.SystemLanguage = 1;
        Assert.DoesNotContain(Tour(), text => text.StartsWith("Language Id", StringComparison.Ordinal));
    }

    // Indonesian shares too many words with English.
    [Theory, InlineData(0), InlineData(2), InlineData(3)]
    public void ANewLanguageLeavesNoEnglishBehind(int language)
    {
        SystemSettings.instance.SystemLanguage = 1;
        var english = Tour();
        SystemSettings.instance.SystemLanguage = language;
        // Names and key caps are the same in every language.
        var own = File.ReadLines(Path.Combine(SourceTree.Content, "language", $"language_{language}.csv"))
            .Select(line => line[(line.IndexOf(',') + 1)..].Trim('"'))
            .Concat(Enum.GetValues<BattleCommand>().Select(KeyBindings.Of).SelectMany(binding => new[] { binding.KeyCap, binding.ButtonCap }))
            .Append(LobbyWorld.Account.player!.playerName).ToHashSet();
        var left = Tour().Intersect(english).Except(own).Where(text => Regex.IsMatch(text, "[A-Za-z]{3}")).ToArray();
        Assert.Empty(left);
    }

    [Fact]
    public void OpenListsFillAWindowThatChangesItsShape()
    {
        Tap("Lobby/Player");
        AssertFills("Profile/List", "Rows");
        Tap("Profile/Top/Back");
        Tap("Lobby/Help");
        AssertFills("Help/List", "Kinds");
        Tap("Help/Top/Back");
        Open("Guns");
        AssertFills("Guns/List", "Rows");
        Tap("Guns/Parts");
        AssertFills("Parts/Bench", "Kinds");

        void AssertFills(string list, string cells)
        {
            Screen.Width = Screen.Width == 1000 ? 1334 : 1000;
            world.Run(0.1);
            var room = Find(list).Get<UiRect>()!.LocalRect.Width;
            Assert.InRange(UiBounds.Of(Find($"{list}/{cells}"), Find(list)).Width, room - 16, room);
        }
    }

    [Fact]
    public void TheBackButtonClosesTheListOfLanguagesBeforeThePageBelow()
    {
        Tap("Lobby/Purse/Settings");
        LoginUI.ChooseLanguage(root);
        Assert.Contains(UiCamera.Selected, Find("Languages/Body/List").Children); // or Enter would press what lies below
        foreach (var (list, settings) in ((bool, bool)[])[(true, true), (false, true), (false, false)])
        {
            Assert.Equal((list, settings), (Find("Languages").ActiveInTree, Find("Settings").ActiveInTree));
            GameUtil.CallMethod("close_order_ui");
            world.Run(0.1);
        }
    }

    [Fact]
    public void TheBackButtonClosesADropDownBeforeItsPage()
    {
        Tap("Lobby/Purse/Settings");
        Find("Settings").GetInChildren<PopupList>()!.Open();
        foreach (var isOpen in (bool[])[true, false])
        {
            GameRoot.Instance!.OnSystemEscapeClick();
            world.Run(0.1);
            Assert.Null(PopupList.Opened);
            Assert.Equal(isOpen, Find("Settings").ActiveInTree);
        }
    }

    [Theory, InlineData(1, "2,000", "4.5 s"), InlineData(3, "2.000", "4,5 giây")]
    public void NumbersAreWrittenAsTheLanguageDoes(int language, string gold, string wait)
    {
        SystemSettings.instance.SystemLanguage = language;
        world.Run(0.1);
        Assert.Equal(gold, Text("Lobby/Purse/Gold"));
        Open("Heroes");
        Assert.Contains(Find("Heroes/Detail/Skills/Rows").GetAllInChildren<Label>(), label => label.Text == wait);
    }

    [Fact]
    public void AnotherHeroInAnotherOutfitIsChosenWithTheGunThatBelongsToIt()
    {
        Open("Heroes");
        Tap(Row("Heroes/List/Rows", "Vesper"));
        Assert.Equal("Buy · 4,000 gold", Text("Heroes/Detail/Choose/Label"));
        Assert.Equal("ButtonQuiet", Find("Heroes/Detail/Choose").Get<Sprite>()!.SpriteName);
        Tap(Row("Heroes/List/Rows", "Rook"));
        Assert.Equal("Button", Find("Heroes/Detail/Choose").Get<Sprite>()!.SpriteName);
        Tap(Row("Heroes/Detail/Tabs", "Talents 1"));
        Tap(Row("Heroes/Detail/Talents/Rows", "Vitality").Find("Learn")!);
        Assert.Contains("60", Row("Heroes/Detail/Talents/Rows", "Vitality").Find("Intro")!.Get<Label>()!.Text);
        Assert.Contains("100", Row("Heroes/Detail/Talents/Rows", "Vitality").Find("Next")!.Get<Label>()!.Text);
        Assert.Equal("Talent points: 0", Text("Heroes/Detail/Talents/Points"));
        Tap("Heroes/Detail/Choose");
        Assert.Equal("Rook", Text("Lobby/Hero/Name"));

        // The gun in hand is what the others are compared with.
        Open("Guns");
        Assert.Equal("Anchor", Text("Guns/Detail/Name"));
        Assert.True(Row("Guns/List/Rows", "Ember").Find("Lock")!.ActiveSelf);
        Tap(Row("Guns/List/Rows", "Longsight"));
        var (damage, reload) = (Find("Guns/Detail/Stats").Children[0], Find("Guns/Detail/Stats").Children[5]);
        Assert.Equal("480", damage.Find("Value")!.Get<Label>()!.Text);
        Assert.Equal("+453", damage.Find("Change")!.Get<Label>()!.Text);
        Assert.Equal("−0.8", reload.Find("Change")!.Get<Label>()!.Text);
        Assert.Equal((UiTheme.Good, UiTheme.Good),
            (damage.Find("Change")!.Get<Label>()!.Color, reload.Find("Change")!.Get<Label>()!.Color));

        MsgM.Execute("Hero", JObject.Parse("""{"add_skin": {"hero_id": 300001, "skin_id": 3000012, "expire_time": 0}}"""), null);
        Tap(Row("Guns/List/Rows", "Ember"));
        Assert.False(Row("Guns/List/Rows", "Ember").Find("Lock")!.ActiveSelf);
        Assert.Equal("Equip", Text("Guns/Detail/Choose/Label"));
    }

    [Fact]
    public void AHeroWhoIsFreeTodayCanBePlayedOrBought()
    {
        Open("Heroes");
        Tap(Find("Heroes/List/Rows").Children.First(row => row.Find("Lent")!.ActiveSelf));
        Assert.Equal("Play this hero", Text("Heroes/Detail/Choose/Label"));
        Assert.StartsWith("Buy", Text("Heroes/Detail/Buy/Label"));
    }

    private SceneObject Slot(int kind, int place) => Find("Parts/Bench/Kinds").Children[kind].Find("Places")!.Children[place];
    private string Damage(string what) => Find("Parts/Detail/Stats").Children[0].Find(what)!.Get<Label>()!.Text;

    [Fact]
    public void PartsGoIntoThePageOfTheHero()
    {
        Open("Guns");
        Tap("Guns/Parts");
        Assert.Equal("38", Damage("Value"));
        Assert.Equal("+2%", Damage("Change"));
        Assert.Equal("Fit Plain Barrel", Text("Parts/Detail/Next/Label"));
        Tap("Parts/Detail/Next");
        Assert.Equal(("38.8", ""), (Damage("Value"), Damage("Change")));

        // On to the next empty place, and back.
        Assert.Equal("Fit Plain Scope", Text("Parts/Detail/Next/Label"));
        Tap(Slot(2, 0));
        Tap(Row("Parts/Bench/Store", "Take off"));
        Assert.Equal("38", Damage("Value"));

        // The login says nothing of places that were bought; the lobby does when it is asked.
        var second = Slot(4, 1).Find("Lock")!;
        Assert.True(second.ActiveSelf);
        MsgM.Execute("ServerInfo", JObject.Parse("""{"playerInfo": {"UnLockGrid_4": 8}}"""), null);
        Assert.False(second.ActiveSelf);
    }

    [Fact]
    public void TheListOfGunsCountsThePartsInToo()
    {
        Open("Guns");
        Tap("Guns/Parts");
        Tap("Parts/Detail/Next");
        Tap("Parts/Top/Back");
        Assert.Equal("38.8", Find("Guns/Detail/Stats").Children[0].Find("Value")!.Get<Label>()!.Text);
    }

    [Fact]
    public void ASecondPageOfPartsNeedsPartsOfItsOwn()
    {
        Open("Guns");
        Tap("Guns/Parts");
        Tap("Parts/Detail/Next");
        Tap(Row("Parts/Bench/Tabs/Row", "+"));
        LobbyWorld.Press("Buy");
        world.Run(0.5);
        Tap(Slot(2, 0));
        Tap(Row("Parts/Bench/Store", "500 gold"));
        Assert.Equal("38", Damage("Value"));
        Assert.Equal("+2%", Damage("Change"));
        Assert.Equal("Buy · 500 gold", Text("Parts/Detail/Next/Label"));
        Tap("Parts/Detail/Next");
        LobbyWorld.Press("Buy");
        world.Run(0.5);
        Assert.Equal(("38.8", "1,000"), (Damage("Value"), Text("Parts/Top/Purse/Gold")));
    }

    [Fact]
    public void TheOnlyApplicantLeavesTheListWithTheAnswer()
    {
        LobbyWorld.Account.applyListDatas.Add(7, new(7) { player_name = "Sailor", icon = 300000 });
        Open("Friends");
        Row("Friends/Body/List/Rows", "Sailor");
        MsgM.Execute("RefuseApply", new JObject { ["player_id"] = 7 }, null);
        world.Run(0.1);
        Assert.DoesNotContain(Find("Friends/Body/List/Rows").Children, row => row.ActiveSelf);
        Assert.True(Find("Friends/Body/Empty").ActiveSelf);
    }

    /// <summary>Both ask before either has seen the other's request.</summary>
    [Fact]
    public void WhoAsksSomebodyWhoHasAskedHasAFriend()
    {
        world.Ask("signup", "budi", "secret1", "test");
        var identity = world.Ask("CheckUser", "budi", "secret1")["data"]!;
        var budi = new OtherClient(world.Wires.Lobby!);
        budi.Ask("Login", identity[0], identity[1]);
        budi.Ask("PlayerInfo");
        Open("Friends");
        Find("Friends/Body/Search").Get<InputField>()!.Value = "budi";
        budi.Ask("ApplyFriend", LobbyWorld.Account.player!.Id, "");
        Tap("Friends/Body/Add");
        Assert.True(LobbyWorld.Shows("You and budi are friends now."));

        // A name that has changed meanwhile shows when the page opens again.
        Tap("Friends/Top/Back");
        LobbyWorld.Account.friendListDatas.Values.Single().player_name = "budiman";
        Open("Friends");
        Row("Friends/Body/List/Rows", "budi");
    }

    [Fact]
    public void TheWheelReachesTheLastOfManyFriends()
    {
        for (uint id = 10; id < 40; id++)
            LobbyWorld.Account.friendListDatas.Add(id, new(id) { player_name = $"Mate{id}", icon = 300000 });
        Open("Friends");
        InputFeed.Pointer(UiCamera.CentreOf(Row("Friends/Body/List/Rows", "Mate12"))!.Value);
        for (var notch = 0; notch < 50; notch++)
        {
            InputFeed.Wheel(-1);
            world.Run(0.05);
        }
        Assert.True(Row("Friends/Body/List/Rows", "Mate39").ActiveInTree);
    }

    [Fact]
    public void AFriendWhoAsksForABondWaitsAmongTheRequests()
    {
        MsgM.Execute("NewFriend", new JObject { ["player_id"] = 7 }, null);
        LobbyWorld.Account.friendListDatas[7].player_name = "Sailor";
        LobbyWorld.Account.friendListDatas[7].icon = 300000;
        MsgM.Execute("NewApplyRelation", JObject.Parse("""{"player_id": 7, "relationship_type": 1, "relation_status": -1}"""), null);
        Assert.Equal("1", Entry("Friends").Find("News/Count")!.Get<Label>()!.Text);

        Open("Friends");
        Row("Friends/Body/Tabs", "Requests 1");
        Assert.Contains("Shipmates", Row("Friends/Body/List/Rows", "Sailor").Find("State")!.Get<Label>()!.Text);
        Tap(Row("Friends/Body/List/Rows", "Sailor").Find("Second")!);
        Assert.Contains("ReplyApplyRelation", world.Wires.Heard);
        MsgM.Execute("NewRelation", JObject.Parse("""{"player_id": 7, "relationship_type": 1, "relation_status": 0}"""), null);
        world.Run(0.1);
        Assert.True(Find("Friends/Body/Empty").ActiveSelf);
    }

    [Fact]
    public void FiveHundredApplicantsFitOnTheScreen()
    {
        for (uint id = 1000; id < 1500; id++)
            LobbyWorld.Account.applyListDatas.Add(id, new(id) { player_name = $"Sailor {id}", icon = 300000 });
        Open("Friends");
        Tap(Row("Friends/Body/Tabs", "Friends 0"));
        Assert.Contains("No friends yet", Text("Friends/Body/Empty/Title"));
        Tap(Row("Friends/Body/Tabs", "Requests 500"));
        var rows = Find("Friends/Body/List/Rows");
        Assert.InRange(rows.ChildCount, 8, 12);
        Row("Friends/Body/List/Rows", "Sailor 1000");
        var view = rows.GetInParents<ScrollView>()!;
        Assert.True(world.RunUntil(() =>
        {
            view.SetPosition(0, 1);
            return rows.GetAllInChildren<Label>().Any(label => label.Text == "Sailor 1499");
        }));

        // A refused request leaves the list.
        MsgM.Execute("RefuseApply", new JObject { ["player_id"] = 1499 }, null);
        world.Run(0.1);
        Assert.Equal("Requests 499", Find("Friends/Body/Tabs").Children[1].GetInChildren<Label>()!.Text);
    }

    [Fact]
    public void TheSearchForAMatchSaysThatThereIsNoFightServer()
    {
        Tap("Lobby/Play");
        Tap(Row("Play/Body/Modes", "Bomb"));
        Tap("Play/Body/Detail/Start");
        Assert.Contains("No battle server", Text("Play/Body/Detail/Notice"));
        Tap("Play/Top/Back");
        Assert.Equal("Bomb", Text("Lobby/Mode/Name"));
    }

    [Fact]
    public void TheBrawlSaysWhatWinsIt()
    {
        Tap("Lobby/Mode");
        Tap(Row("Play/Body/Modes", "Brawl of the Day"));
        Assert.Contains("first team to 40 points wins", Text("Play/Body/Detail/Rules"));
    }

    [Fact]
    public void TheLobbySaysThatPlayStartsARankedBattle()
    {
        LobbyWorld.Account.player!.lv = 5;
        Tap("Lobby/Mode");
        Tap(Row("Play/Body/Modes", "Bomb"));
        Tap(Row("Play/Body/Detail/Sizes/Rows", "Ranked"));
        Tap("Play/Body/Detail/Start");
        Tap("Play/Top/Back");
        Assert.StartsWith("Ranked", Text("Lobby/Mode/Place"));
    }
}
