/*
 * Drives the developer menu, the console and the debug keys and checks what reaches the account,
 * the room and the clock. Where the tools are wanted, a test first calls TurnOn, then works
 * through Open, SendAndClose or Submit, which put in text and press buttons as a person would.
 * These helpers also run the game for a while, because the results come back from the servers. The
 * remaining tests show that the same windows, keys and commands do nothing while the tools are off
 * or the server refuses them.
 */
using Vyr.Servers;

namespace Vyr.Tests;

public class DeveloperToolsTests
{
    private static Player Player => Model.instance().player!;

    /// <summary>
    /// The flag has to be set before Install, which brings up no GDWindow while it is off.
    /// </summary>
    private static void TurnOn()
    {
        DeveloperTools.AreOn = true;
        DeveloperTools.Install();
    }

    /// <summary>
    /// The type must be the one that the caption opens. A wrong pair gives null here, which the
    /// exclamation mark hides until the caller uses the window.
    /// </summary>
    private static TWindow Open<TWindow>(WholeGame game, string caption) where TWindow : class
    {
        game.Press("GD");
        game.Press(caption);
        game.Frame();
        return GDWindow.instance!.Get<TWindow>()!;
    }

    /// <summary>
    /// The run between the two presses gives the request time to reach the server and be answered
    /// before the window goes away.
    /// </summary>
    private static void SendAndClose(WholeGame game, string caption)
    {
        game.Press(caption);
        game.Run(0.2);
        game.Press("关闭");
        game.Frame();
    }

    /// <summary>
    /// Returns only what the console wrote during the call itself. Answers that arrive in the run
    /// afterwards are found in DeveloperConsole.LogText, not in the result.
    /// </summary>
    private static string Submit(WholeGame game, string line)
    {
        DeveloperConsole.LogText = "";
        DeveloperConsole.Submit(line);
        var log = DeveloperConsole.LogText;
        game.Run(0.2);
        return log;
    }

    [Fact]
    public void APlayersGameHasNoToolsWhereverTheyArePlaced()
    {
        using var world = new World();
        DeveloperTools.Install();
        Assert.Null(GDWindow.instance);

        // A GDWindow that is placed by hand switches its own object off.
        Assert.False(new SceneObject("menu").Add<GDWindow>().Object.ActiveSelf);
        new SceneObject("overlay").Add<DevHelper>();
        // With the tools on, this key would set the time scale to 0.
        InputFeed.Press(Key.Digit0);
        World.Run(2);
        Assert.Equal(1, Clock.TimeScale);
    }

    [Fact]
    public void OnlyADevelopmentLobbyKnowsTheCommands()
    {
        using var lobby = new LobbyServer(new());
        // The commands are read by reflection, so a new field of GmCommand is covered without a
        // change here. Each field must be a static string, or GetValue(null) and the cast fail.
        Assert.All(typeof(GmCommand).GetFields(), command => Assert.Null(lobby.Commands.Find((string)command.GetValue(null)!)));
    }

    [Fact]
    public void TheMenusWindowsChangeTheAccount()
    {
        using var game = new WholeGame();
        game.LogIn();
        TurnOn();

        Open<GDLv>(game, "战队等级").class_name = "7";
        SendAndClose(game, "升级");
        // The account stands at level 7 now. Paying that level's full price plus 3 lifts it to
        // level 8 with 3 points left over.
        Open<GDAddPlayerExp>(game, "战队经验").class_name = $"{LevelCfgMgr.instance.GetConfig(7)!.UpgExp + 3}";
        SendAndClose(game, "增加");
        Assert.Equal((8u, 3u), (Player.lv, Player.exp));

        // Two ranks of three stars and one more; the won battle adds another.
        var gold = Player.gold;
        Open<GmAddFightStar>(game, "添加星星").class_name = "7";
        SendAndClose(game, "增加");
        Open<GDBattle>(game, "战斗结算").stringValue2 = "2";
        SendAndClose(game, "确定");
        var rank = game.Request(LobbyCommand.GetRank)!;
        Assert.Equal((3, 2), ((int)rank["rank_index"]!, (int)rank["stars"]!));
        Assert.True(Player.gold > gold);

        Open<GDGun>(game, "一键造枪").gun_num = "3";
        SendAndClose(game, "获取所有");
        var guns = game.Request(Opcode.GetGuns)!["guns"]!.Select(gun => (int)gun["gun_id"]!);
        // Several copies of a gun may be listed, hence Distinct: the check is that each gun of the
        // table is there, not how many.
        Assert.Equal(GunCfgMgr.instance.ItemTable.Keys.Order(), guns.Distinct().Order());

        // Rows after an empty one are left out.
        gold = Player.gold;
        var mail = Open<GDMail>(game, "创造邮件");
        // An award reads as kind, id and amount. Row 2 stays empty, so the 7 gold of row 3 never
        // arrive and the sum is 100, not 107.
        mail.award[0, 0] = "4_0_100";
        mail.award[1, 0] = "3_300005_1";
        mail.award[3, 0] = "4_0_7";
        SendAndClose(game, "全服发送");
        Assert.Equal(gold + 100, Player.gold);
        Assert.True(Model.instance().heroes[300005].HasObtained);

        // The window's preset call is sent unchanged and brings 1000 gold on top of the mail's
        // 100.
        Open<GDCustom>(game, "自由调用");
        SendAndClose(game, "调用");
        Assert.Equal(gold + 1100, Player.gold);

        var item = Open<GDClone>(game, "获取物品");
        item.class_id = "265001";
        item.item_num = "5";
        // Pressed directly because the window has to stay open for the second button: 5 copied
        // less 2 deleted leaves 3.
        game.Press("复制");
        game.Run(0.2);
        item.item_num = "2";
        SendAndClose(game, "删除");
        Assert.Equal(3u, Model.instance().items[265001].amount);

        Open<GDVipLv>(game, "VIP").item_num = "4";
        SendAndClose(game, "确定");
        Assert.Equal(4u, Player.vipLevel);

        // The mecha is a row of the hero table, but the client's account has no place for it.
        foreach (var hero in (string[])["300100", "300006"])
        {
            Open<GDHero>(game, "获取英雄").class_name = hero;
            SendAndClose(game, "获取");
        }
        // Asks the server and not the client's model, so the list shows what the account really
        // holds.
        var owned = game.Request(Opcode.GetHeroes)!["heros"]!.Select(hero => (int)hero["hero_id"]!).ToList();
        Assert.Contains(300006, owned);
        Assert.DoesNotContain(300100, owned);

        Open<GDModifyGuide>(game, "引导");
        SendAndClose(game, "重置所有引导");
        Assert.Empty(game.Request(Opcode.GET_GUIDES)!["guide"]!);

        game.Expect("GDStone");
        // The amount is not a number, so the gold stays where the mail and the free call left it.
        Open<GDStone>(game, "获取资源").item_num = "many";
        SendAndClose(game, "复制");
        Assert.Equal(gold + 1100, Player.gold);
    }

    [Fact]
    public void TheConsoleReachesLobbyAndRoom()
    {
        using var game = WholeGame.InBattle(801011, amend: WholeGame.WithoutBots);
        TurnOn();
        game.Frame();
        var gold = Player.gold;
        Submit(game, "showmethemoney");
        Submit(game, "send GMAddMoney 1 5");
        Assert.Equal(gold + 100_005, Player.gold);

        Assert.EndsWith("The trigger id you input is invalid!", Submit(game, "gm_t 7"));
        // The two numbers are an offset from the fighter, not a place on the map.
        Submit(game, "gm_t 890001 2 -1");
        var target = Assert.Single(game.Room!.Triggers.All, thing => thing.Row.TriggerId == 890001);
        Assert.Equal(game.Room.Fighters[0].Position + new Vector2(2, -1), target.Position);

        // The net log holds the room's record, but not the token to its seat.
        Assert.Contains(Opcode.RoomBattleStart, Log.GetNetLog());
        Assert.DoesNotContain(game.Room.Order.Seats[0].Token!, Log.GetNetLog());

        Assert.EndsWith("Create Mark Cube on (1.0, 2.5, -3.0)", Submit(game, "css 1 2.5 -3"));
    }

    [Fact]
    public void APlayersRoomRefusesScripts()
    {
        // The tools are on in the client, so the refusal has to come from the room.
        using var game = WholeGame.InBattle(801011, amend: order => WholeGame.WithoutBots(order) with { HasDeveloperCommands = false });
        TurnOn();
        game.Frame();
        Submit(game, "gm_t 890001 2 -1");
        Assert.Contains("This server runs no scripts.", DeveloperConsole.LogText);
        Assert.DoesNotContain(game.Room!.Triggers.All, thing => thing.Row.TriggerId == 890001);
    }

    [Fact]
    public void TypingDigitsLeavesTheTimeScaleAlone()
    {
        using var world = new World();
        TurnOn();
        InputFeed.Press(Key.Backquote);
        World.Run(2);
        // The console is open now and takes the digit. The key is not released, which matters
        // below.
        InputFeed.Press(Key.Digit0);
        World.Run(2);
        Assert.Equal(1, Clock.TimeScale);

        // A key has to go up before it can be pressed anew. The second press closes the console,
        // and the digit that is still held then stops the clock.
        InputFeed.Release(Key.Backquote);
        World.Run(1);
        InputFeed.Press(Key.Backquote);
        World.Run(3);
        Assert.Equal(0, Clock.TimeScale);
    }

    [Fact]
    [Logs("File :")]
    public void AFailedAssertionNamesItsCallerAndThrows()
    {
        using var world = new World();
        var lines = new List<string>();
        EngineLog.Written += Note;
        Diagnose.Assert(true);
        var error = Record.Exception(() => Diagnose.Assert(false));
        // The event is static, so the listener is taken off before a failing check could leave it
        // there.
        EngineLog.Written -= Note;
        Assert.NotNull(error);
        Assert.Contains(nameof(AFailedAssertionNamesItsCallerAndThrows), lines[0]);

        void Note(LogKind kind, string line) => lines.Add(line);
    }
}
