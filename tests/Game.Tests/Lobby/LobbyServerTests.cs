/*
 * Plays clients against a lobby and an account server to see what is refused, what is pushed to
 * other players and what outlasts a restart. Enter signs a name up with the account server through
 * world.Ask, then takes the key it gets into the lobby with an OtherClient. From there Ask gives a
 * whole answer, Try only its error code, or null for none, and Told gathers what the client was
 * sent. Players are numbered from 1 in the order they enter, and the tests use these numbers
 * directly, so the order of the Enter calls matters.
 */
using System.Collections.Concurrent;
using System.Text;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json.Linq;
using Vyr.Servers;

namespace Vyr.Tests;

/// <summary>The lobby by itself: what it lets players do, and what it keeps.</summary>
public sealed class LobbyServerTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test and each row of a theory, so worlds and player
    /// numbers aren't shared between them.
    /// </summary>
    private readonly LobbyWorld world = new();

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Looked up at each use, because some tests stop the server and start another.
    /// </summary>
    private LobbyServer Lobby => world.Wires.Lobby!;

    private OtherClient Enter(string name)
    {
        // The answer to signup is ignored on purpose: a test may enter the same name twice, and
        // then the account exists already. CheckUser has to succeed both times, since its data
        // holds the user id and the session key that Login needs.
        world.Ask("signup", name, "secret1", "test");
        var key = (JArray)world.Ask("CheckUser", name, "secret1")["data"]!;
        var client = new OtherClient(Lobby);
        Assert.Null(client.Try("Login", key[0], key[1], 1, new JObject()));
        Assert.Null(client.Try("PlayerInfo"));
        return client;
    }

    [Fact]
    public void WhatIsNotPaidOrOwnedIsRefused()
    {
        // The rows build on each other and can't be reordered. Goods 1 cost 4000, so they are
        // refused with the first 2000 gold, bought once GMAddMoney has run, and refused again as
        // owned. In the same way the gun learns from 11 items only after 99 were granted.
        var mira = Enter("mira");
        (string Name, object[] Arguments, ErrorCode? Refused)[] cases =
        [
            ("Nonsense", [], ErrorCode.NotPossible),
            ("ChooseHero", [], ErrorCode.NotPossible),
            ("ChooseHero", ["300001"], ErrorCode.NotPossible),
            ("ChooseHero", [1e99], ErrorCode.NotPossible),
            ("ChooseHero", [300002], ErrorCode.NotPossible),
            ("ChooseHero", [300001], null),
            ("BuyGoods", [1, 1], ErrorCode.NotEnoughGold),
            ("BuyGoods", [6, 1], ErrorCode.NotEnoughPearls),
            ("BuyGoods", [28, 0], ErrorCode.NotPossible),
            ("BuyGoods", [28, -5], ErrorCode.NotPossible),
            ("BuyGoods", [28, int.MaxValue], ErrorCode.NotPossible),
            ("BuyGoods", [28, 2], null),
            ("GMAddMoney", [1, 4000], null),
            ("BuyGoods", [1, 1], null),
            ("BuyGoods", [1, 1], ErrorCode.OwnedAlready),
            ("EnsureSkin", [300000, 3000002], ErrorCode.NotPossible),
            ("AddHeroTalent", [300000, 400101], null),
            ("AddHeroTalent", [300000, 400101], ErrorCode.LevelTooLow),
            ("AddHeroTalent", [300000, 400201], ErrorCode.NotPossible),
            ("AddHeroTalent", [300000, 400104], ErrorCode.NotPossible), // a trait, which can't be learned
            ("ResetHerTalent", [300000], null),
            ("MountTransformPart", [1, 1, 260011], null),
            ("MountTransformPart", [1, 3, 260011], ErrorCode.NotPossible),
            ("MountTransformPart", [1, 1, 260012], ErrorCode.NotPossible),
            ("UpgradeGun", [1, 263001, 1], ErrorCode.NotPossible),
            ("GMAddItem", [263001, 99], null),
            ("UpgradeGun", [1, 263001, 11], null),
            ("UpgradeGun", [1, 263001, 2], ErrorCode.NotPossible), // it has one more to learn from
            ("UpgradeGun", [9, 263001, 1], ErrorCode.NotPossible),
            ("UnLockTransformGrid", [2], ErrorCode.LevelTooLow),
            ("ChangeName", ["Mi]ra"], ErrorCode.NameNotAllowed),
            ("ChangeName", ["\u3164\u3164"], ErrorCode.NameNotAllowed),
            ("ChangeName", ["Mi\u202Ear"], ErrorCode.NameNotAllowed),
            ("ChangeName", ["Miranda"], ErrorCode.NotPossible),
            ("ChangePlayerIcon", [300007], ErrorCode.NotPossible),
            ("ChangePlayerHeadFrame", [2], ErrorCode.LevelTooLow),
            ("UpdateGuide", [99, 1], ErrorCode.NotPossible),
            ("GetRoomInfo", [], ErrorCode.RoomIsGone),
        ];
        // Assert.All goes on after a failure, so one wrong row can make later ones fail too; look
        // at the first. The name stands on both sides only to show up in the message.
        Assert.All(cases, c => Assert.Equal((c.Name, c.Refused), (c.Name, mira.Try(c.Name, c.Arguments))));
        var money = mira.Ask("PlayerInfo")["data"]!["player_money"]!;
        // Two of goods 28 cost 120 together, and the 4000 that were granted went into goods 1.
        // Refused purchases must have taken nothing, so the 80 pearls are untouched.
        Assert.Equal((2000 - 120 + 4000 - 4000, 80), ((int)money["gold"]!, (int)money["stone"]!));
    }

    [Fact]
    public void AFreeHeroPlaysUntilTheNextLoginWhichBringsTheOwnChoiceBack()
    {
        const int Rook = 300001;
        var mira = Enter("mira");
        Assert.Null(mira.Try("ChooseHero", Rook));
        var free = (int)mira.Ask("GetFreeHeros")["data"]!["heros"]![0]!;
        Assert.DoesNotContain(mira.Ask("GetHeros")["data"]!["heros"]!, hero => (int)hero["hero_id"]! == free);
        Assert.Null(mira.Try("ChooseHero", free));
        // A lent hero can be played but isn't owned, so even its own first skin is refused. A
        // skin's number is the hero's with a digit added: hero 300001 has skin 3000011.
        Assert.Equal(ErrorCode.NotPossible, mira.Try("EnsureSkin", free, free * 10 + 1));
        Assert.Equal(free, Chosen());
        world.LogIn();
        // The login has to change the stored choice as well as the one the game shows, so both are
        // compared. Chosen reads straight from the store for that reason.
        Assert.Equal((Rook, Rook), ((int)LobbyWorld.Account.player!.selectedHero!.Id, Chosen()));

        int Chosen() => Lobby.WithAccounts(store => store.PlayerOf(1))!.ChosenHero;
    }

    [Fact]
    public void EveryDayLendsHeroesThatANewcomerLacks()
    {
        var mira = Enter("mira");
        var owned = mira.Ask("GetHeros")["data"]!["heros"]!.Select(hero => (int)hero["hero_id"]!).ToArray();
        for (var day = 0; day < 8; day++)
        {
            world.Ahead = TimeSpan.FromDays(day);
            var free = mira.Ask("GetFreeHeros")["data"]!["heros"]!.Select(id => (int)id).ToArray();
            // Except also drops duplicates, so these are two different heroes that the player
            // lacks, on each of eight days in a row.
            Assert.Equal(2, free.Except(owned).Count());
        }
    }

    [Fact]
    public void HeadFramesAreWonByBattlesSeasonsAndRanks()
    {
        const int Plain = 1, TenWins = 4, LanternSeason = 6, Captain = 7;
        // Each step goes on from the one before: the defeat must not count as the tenth win, and
        // one battle in the new season is enough even when lost. Captain needs 42 stars here, 41
        // and then 1, and its frame stays after 9 are lost again.
        var mira = Enter("mira");
        (string Step, Action Take, int[] Won)[] steps =
        [
            ("nine wins", () => Fight(true, 9), [Plain]),
            ("a defeat", () => Fight(false, 1), [Plain]),
            ("the tenth win", () => Fight(true, 1), [Plain, TenWins]),
            ("a battle in the next season", FightInTwoWeeks, [Plain, TenWins, LanternSeason]),
            ("a star short of Captain", () => AddStars(41), [Plain, TenWins, LanternSeason]),
            ("Captain, and down again", () => AddStars(1, -9), [Plain, TenWins, LanternSeason, Captain]),
        ];
        foreach (var (step, take, won) in steps)
        {
            take();
            Assert.Equal((step, string.Join(' ', won)), (step, string.Join(' ', mira.Ask(LobbyCommand.GetHeadFrames)["data"]!["frames"]!)));
        }
        Assert.Null(mira.Try("ChangePlayerHeadFrame", Captain));
        Assert.Equal(ErrorCode.NotPossible, mira.Try("ChangePlayerHeadFrame", Captain + 1));

        void Fight(bool isWin, int times)
        {
            for (var i = 0; i < times; i++)
                mira.Ask(GmCommand.BattleBalance, isWin, (int)FightMode.Battle, 0);
        }

        void FightInTwoWeeks()
        {
            world.Ahead = TimeSpan.FromDays(14);
            Fight(false, 1);
        }

        // One request per change, because a sum of 1 and -9 would never touch Captain.
        void AddStars(params int[] changes) => Array.ForEach(changes, change => mira.Ask(GmCommand.AddFightStar, change));
    }

    [Fact]
    public void ADayBeginsAtMidnightWhereTheServerStands()
    {
        var now = new DateTimeOffset(2026, 12, 24, 23, 59, 0, TimeSpan.FromHours(8));
        world.StopServer();
        // The server asks the lambda for the time, and the lambda reads the variable, so setting
        // now later moves the running server's clock.
        world.StartServer(world.Options with { Now = () => now });
        var mira = Enter("mira");
        // The minutes lead to 23:59, 00:01, 08:19 and, a day later, 00:00 exactly. At 08:19
        // midnight has passed in UTC but not at the server, so a day counted in UTC would wrongly
        // dawn there.
        var days = new[] { 0, 2, 500, 1441 }.Select(minutes =>
        {
            now = new DateTimeOffset(2026, 12, 24, 23, 59, 0, TimeSpan.FromHours(8)).AddMinutes(minutes);
            // Told keeps everything since the client was made; without clearing it an earlier dawn
            // would be found again.
            mira.Told.Clear();
            mira.Ask("Time");
            var hasDawned = mira.Told.Exists(told => (string?)told["func_name"] == "OnDayDawn");
            // ToArray makes the four visits happen once and in order. Left lazy, each of the
            // checks below would move the clock and ask the server again.
            return (hasDawned, mira.Ask("GetFreeHeros")["data"]!["heros"]!.ToString());
        }).ToArray();
        Assert.Equal([false, true, false, true], days.Select(day => day.Item1));
        Assert.Equal(days[1].Item2, days[2].Item2);
        Assert.Equal(3, days.DistinctBy(day => day.Item2).Count());
    }

    [Fact]
    public void WhatAPlayerChangesIsThereAfterARestart()
    {
        var mira = Enter("mira");
        // The order matters. The gold pays for goods 1, which bring hero 300002, and only then can
        // he be chosen. Item 265001 has to come before ChangeName, as the same new name is refused
        // to a player without it. The second AddHeroTalent learns again what the reset took away.
        foreach (var (name, arguments) in ((string, object[])[])
        [
            ("GMAddMoney", [1, 9000]), ("BuyGoods", [1, 1]), ("ChooseHero", [300002]), ("AddHeroTalent", [300002, 400301]),
            ("ResetHerTalent", [300002]), ("AddHeroTalent", [300002, 400301]),
            ("MountTransformPart", [1, 1, 260011]), ("GMAddItem", [263001, 7]), ("UpgradeGun", [1, 263001, 7]),
            ("ChangePageName", [1, "Reef"]), ("UpdateGuide", [4, 3]), ("SetCountryByCountryId", [3]),
            ("GMAddItem", [265001, 1]), ("ChangeName", ["Miranda"]),
        ])
            Assert.Null(mira.Try(name, arguments));
        Enter("budi").Ask("ApplyFriend", 1, "");
        mira.Ask("ReplyApplyFriend", 2, true);
        world.StopServer();
        world.StartServer();

        // The game itself now signs in to mira's account, so what follows is read through the
        // client's own data and not from the lobby's store.
        world.LogIn();
        var account = LobbyWorld.Account;
        var player = LobbyWorld.Account.player!;
        world.Run(1);
        Assert.Equal("Miranda", player.playerName);
        // 2000 at the start, 9000 granted and 4000 paid for the hero.
        Assert.Equal(7000u, player.gold);
        Assert.Equal(3u, player.CountryId);
        var chosen = player.selectedHero!;
        Assert.Equal(300002u, chosen.Id);
        Assert.Equal(1, chosen.TalentList![400301].Level);
        Assert.Equal(1, chosen.resetTalentTime);
        Assert.Equal(("Reef", 260011u), (account.remouldItems[0].Name, account.remouldItems[0].AllRemouldItem![1].itemData!.Id));
        // Seven items of 100 points each make 700, which is level 3.
        Assert.Equal((3u, 700), (account.weapons[1].level, account.weapons[1].exp));
        Assert.Equal(3, GuideM.GetStep(4));
        Assert.Equal([2u], account.friendListDatas.Keys);
    }

    [Fact]
    public void FriendshipHasTwoSides()
    {
        var mira = Enter("mira");
        var budi = Enter("budi");
        Assert.Equal(ErrorCode.OnlyYou, mira.Try("ApplyFriend", 1, ""));
        Assert.Equal(ErrorCode.NoSuchPlayer, mira.Try("ApplyFriend", 77, ""));
        mira.Ask("ApplyFriend", 2, "");
        Assert.Equal(1, (int)Last(budi, "NewFriendApply")["player_id"]!);
        budi.Ask("ReplyApplyFriend", 1, true);
        Assert.Equal((2, 1), ((int)Last(mira, "NewFriend")["player_id"]!, (int)Last(budi, "NewFriend")["player_id"]!));

        // Friends may be rivals besides. Only who was asked can agree.
        Assert.Equal(ErrorCode.NotPossible, mira.Try("ApplyRelation", 2, 9));
        mira.Ask("ApplyRelation", 2, 2);
        Assert.Equal(ErrorCode.NotPossible, mira.Try("ReplyApplyRelation", 2, true));
        // Status -1 marks a relation that was asked for, and 0 one that both have agreed to. The
        // type, 2, is the same in both.
        Assert.Equal((2, -1), Relation(Last(budi, "NewApplyRelation")));
        budi.Ask("ReplyApplyRelation", 1, true);
        Assert.Equal((2, 0), Relation(Last(mira, "NewRelation")));
        Assert.Equal((2, 0), Relation(mira.Ask("PlayerFriends")["data"]!["friends"]![0]!));

        // DeFriend does more than end the friendship. The other is told of the break, and his next
        // application doesn't reach the list.
        mira.Ask("DeFriend", 2);
        Assert.Equal(1, (int)Last(budi, "NewBreakOffFriend")["player_id"]!);
        budi.Ask("ApplyFriend", 1, "");
        Assert.Empty(mira.Ask("PlayerFriends")["data"]!["applys"]!);

        mira.Ask("UnDeFriend", 2);
        mira.Ask("ApplyFriend", 2, "");
        // Shutting someone out also withdraws one's own open application; otherwise budi could
        // still accept it and be a friend again.
        mira.Ask("DeFriend", 2);
        Assert.Equal(ErrorCode.NotPossible, budi.Try("ReplyApplyFriend", 1, true));

        // Last throws when there is no such message, so a push that never came fails the test
        // here.
        static JToken Last(OtherClient client, string name) => client.Told.Last(told => (string?)told["func_name"] == name)["data"]!;
        static (int, int) Relation(JToken told) => ((int)told["relationship_type"]!, (int)told["relation_status"]!);
    }

    /// <summary>A friend's game ran the servers, and was killed. He can't sign out from those that take over.</summary>
    [Fact]
    public void AFriendWhoEndedWithTheServersIsNoLongerOnline()
    {
        world.LogIn();
        Enter("budi").Ask("ApplyFriend", 1, "");
        NetController.SendPackage("ReplyApplyFriend", 2, true);
        world.Run(0.5);
        // The second entry comes after the friendship, so the game hears that this friend is
        // online.
        Enter("budi");
        world.Run(0.5);
        var budi = LobbyWorld.Account.friendListDatas[2];
        Assert.Equal(1u, budi.online);

        world.StopServer();
        world.StartServer();
        // The same friend object is watched across the restart, so the client has to update it in
        // place once it has the new server's answer.
        Assert.True(world.RunUntil(() => budi.online == 0));
    }

    [Fact]
    [Logs("takes their place")]
    public void WhoeverComesBackToDamagedAccountsIsToldOnce()
    {
        var mira = Enter("mira");
        Lobby.Step();
        // The step leads to a copy of the accounts, which is written in the background. It has to
        // exist before the damage is done, or there would be nothing to restore from.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(world.Options.AccountFile + ".copy"), 10_000));
        // Without Pooling=False the connection would stay open in the pool after the block and
        // keep hold of the file.
        using (var other = new SqliteConnection($"Data Source={world.Options.AccountFile};Pooling=False"))
        {
            other.Open();
            other.Run("UPDATE player SET record = ''");
        }

        Assert.Null(mira.Try("PlayerInfo"));
        // The request that meets the damage has no error code; after the next step the connection
        // is closed. The first sign-in then gets AccountsRestored, and the next one, made by
        // Enter, works as usual.
        Lobby.Step();
        Assert.True(mira.IsClosed);
        Assert.Equal((int)ErrorCode.AccountsRestored, (int?)world.Ask("CheckUser", "mira", "secret1")["err_code"]);
        Assert.Null(Enter("mira").Try("Time"));
    }

    [Theory, InlineData("{"), InlineData("[]"), InlineData("{\"params\":[]}"), InlineData("{\"func_name\":1}"), InlineData("")]
    public void WhoeverTalksNonsenseIsSentAway(string text)
    {
        var mira = Enter("mira");
        // Broken JSON, an array, a missing name, a name that is a number and an empty text all end
        // alike: a last message with the reason, then the closed connection. The account isn't
        // barred and can enter again.
        mira.Say(text);
        Assert.True(mira.IsClosed);
        Assert.Equal(2, (int)mira.Told[^1]["data"]!["kick_out"]!);
        Assert.Null(Enter("mira").Try("Time"));
    }

    [Fact]
    public void WithoutAKeyThereIsNoWayIn()
    {
        var mira = Enter("mira");
        var stranger = new OtherClient(Lobby);
        Assert.Equal(ErrorCode.SignInExpired, stranger.Try("PlayerInfo"));
        Assert.Equal(ErrorCode.SignInExpired, stranger.Try("Login", 1, "", 1, new JObject()));
        Assert.Equal(ErrorCode.SignInExpired, stranger.Try("Reconnection", 99, "x", 1, new JObject()));
        // The stranger used mira's number with an empty key, and that must not push her out.
        Assert.False(mira.IsClosed);
        (string Name, object[] Arguments, ErrorCode Refused)[] cases =
        [
            ("CheckUser", ["mira", "secret2"], ErrorCode.WrongPassword),
            ("CheckUser", ["nobody", "secret1"], ErrorCode.WrongPassword),
            ("CheckUser", ["guest of test", ""], ErrorCode.WrongPassword),
            ("CheckUser", [], ErrorCode.NotPossible),
            ("signup", ["MIRA", "secret1", "test"], ErrorCode.AccountExists),
            ("signup", ["guest of x", "secret1", "test"], ErrorCode.NotPossible),
            ("platform_unlashing", ["x", "1"], ErrorCode.NotPossible),
        ];
        // The guest account must exist before the cases run, so that its name with an empty
        // password is refused for the right reason. An unknown name and a wrong password get the
        // same answer, which doesn't give away the accounts there are.
        world.Ask("CheckGuestUser", "", "", "test");
        Assert.All(cases, c => Assert.Equal((c.Name, (int)c.Refused), (c.Name, (int?)world.Ask(c.Name, c.Arguments)["err_code"])));
        Assert.Equal(world.Ask("CheckGuestUser", "", "", "test")["data"]![0], world.Ask("CheckGuestUser", "", "", "test")["data"]![0]);
    }

    [Theory]
    [InlineData("database or disk is full", 13, ErrorCode.DiskFull)]
    [InlineData("attempt to write a readonly database", 8, ErrorCode.DiskNotWritable)]
    [InlineData("disk I/O error", 10, ErrorCode.DiskNotWritable)]
    [Logs("database", "disk")]
    public void ADiskThatTakesNothingIsNamedAsTheCause(string text, int code, ErrorCode reason)
    {
        const string Change = "Change";
        // Both servers get a command that fails the way SQLite does: 13 is a full disk, 8 a
        // read-only database and 10 a failed read or write. The player is to hear the cause on
        // either way.
        JObject Fail() => throw new SqliteException(text, code);
        world.Wires.Accounts!.On(Change, _ => Fail());
        Lobby.Commands.Changes(Change, _ => Fail());
        Assert.Equal(reason, (ErrorCode)(int)world.Ask(Change)["err_code"]!);
        Assert.Equal(reason, Enter("mira").Try(Change));
    }

    [Fact]
    public void GuessesThatArriveTogetherDontPassTheBrake()
    {
        world.Ask("signup", "mira", "secret1", "test");
        var answers = new ConcurrentBag<ErrorCode?>();
        var guessers = Enumerable.Range(0, 30).Select(number =>
            new Thread(() => answers.Add((ErrorCode?)(int?)world.Ask("CheckUser", "mira", $"guess{number}")["err_code"]))).ToList();
        // All are started before the first is joined, so the guesses overlap. If checking the
        // brake and counting a failure were separate steps, more than five could slip through
        // between them.
        guessers.ForEach(guesser => guesser.Start());
        guessers.ForEach(guesser => guesser.Join());
        Assert.Equal(5, answers.Count(answer => answer == ErrorCode.WrongPassword));
    }

    [Fact]
    public void RepeatedWrongGuessesHaveToWait()
    {
        Enter("mira");
        Enter("budi");
        // The query is lazy: the seven guesses are made inside the first Assert.Equal, one after
        // the other. The brake belongs to the account, so budi gets in meanwhile, and mira's right
        // password is taken again after a wait.
        var guesses = Enumerable.Range(0, 7).Select(number => (ErrorCode?)(int?)world.Ask("CheckUser", "mira", $"guess{number}")["err_code"]);
        Assert.Equal(
            [.. Enumerable.Repeat<ErrorCode?>(ErrorCode.WrongPassword, 5), ErrorCode.TooManyGuesses, ErrorCode.TooManyGuesses], guesses);
        Assert.Null(world.Ask("CheckUser", "budi", "secret1")["err_code"]);
        world.Run(3);
        Assert.Null(world.Ask("CheckUser", "mira", "secret1")["err_code"]);
    }

    [Fact]
    public void AnAccountWithoutARoleMakesOne()
    {
        world.StopServer();
        world.StartServer(world.Options with { MakesRoles = false });
        world.ChooseAccount();
        LobbyWorld.Client.StartConnectToSocket();
        Assert.True(world.RunUntil(() => world.Wires.Heard.Contains("PlayerInfo")));
        // Hearing PlayerInfo shows only that the question arrived; this leaves time for the
        // answer, which must not bring a player.
        world.Run(1);
        Assert.Null(LobbyWorld.Account.player);
        var account = LobbyWorld.Account;
        NetController.SendPackage("CreateRole", account.userId, account.sessionKey, 1, "Nova7", 300003);
        Assert.True(world.RunUntil(() => LobbyWorld.IsInLobby));
        Assert.Equal(("Nova7", 300003u), (account.player!.playerName, account.player.selectedHero!.Id));
        // CreateRole carried the session key, so it has been through the log's hands and must not
        // be readable there.
        Assert.DoesNotContain(account.sessionKey!, Log.GetNetLog());
    }

    [Theory, InlineData("Facebook", "12"), InlineData("guest", "of test")]
    public void APlatformsNumberAloneOpensNoAccount(string platform, string number)
    {
        // Both numbers lead to something real, so the refusal can't come from a missing account:
        // "guest" and "of test" together make the guest account's name, and 12 is bound to an
        // account below.
        world.Ask("CheckGuestUser", "", "", "test");
        world.ChooseAccount();
        world.Ask(Opcode.MSG_BINDING, "mira", "secret1", "Facebook", "12");
        Assert.Equal((int)ErrorCode.NotPossible, (int?)world.Ask(Opcode.MSG_PLATFORM_IN, platform, number, "test")["err_code"]);
    }

    /// <summary>Over the machine's own network, in cipher, with a message that is too long at the end.</summary>
    [Fact]
    public async Task RealSocketsCarryTheSame()
    {
        using var servers = LocalServers.Start(world.Options with { AccountFile = null, Log = _ => { } });
        var address = servers.Address.Locate(new(ServerAddress.Url)).ToString();
        var key = (JArray)JObject.Parse(servers.Accounts.Answer("CheckGuestUser", """{"params":["","","test"]}"""))["data"]!;
        var line = new WebSocketClient(address.Replace("http:", "ws:") + "rpc");
        // The line's events are queued in the order they come, so the test can wait for each in
        // turn. The handlers are set before Connect, or "open" might be missed.
        var heard = System.Threading.Channels.Channel.CreateUnbounded<string>();
        line.Opened += () => heard.Writer.TryWrite("open");
        line.Closed += _ => heard.Writer.TryWrite("closed");
        line.Received += (bytes, _) =>
        {
            var text = Encoding.UTF8.GetString(XXTEA.Decrypt(bytes, AppConst.WEBMSG_ENCRYPTBYTES)!);
            heard.Writer.TryWrite((string)JObject.Parse(text)["func_name"]!);
        };
        line.Connect();
        Assert.Equal("open", await Next());
        new MessageNode().EncodeHttpData(out var login, "Login", [key[0], key[1], 1, new JObject()]);
        line.Send(XXTEA.Encrypt(login, AppConst.WEBMSG_ENCRYPTBYTES));
        Assert.Equal("Login", await Next());
        // Three times the longest message allowed: the server has to say why before it closes, so
        // Kickout comes first.
        line.Send(new byte[LobbyServer.LongestMessage * 3]);
        Assert.Equal("Kickout", await Next());
        Assert.Equal("closed", await Next());

        // A web page from another origin must not reach the account server, even with a request
        // that would otherwise open a guest account.
        using var browser = new HttpClient { DefaultRequestHeaders = { { "Origin", "http://elsewhere" } } };
        var refused = await browser.PostAsync(address + "?api=CheckGuestUser", new StringContent("{}"));
        Assert.Equal(System.Net.HttpStatusCode.Forbidden, refused.StatusCode);

        // Each wait has its own limit of 20 seconds, after which it throws instead of hanging.
        async Task<string> Next() => await heard.Reader.ReadAsync(new CancellationTokenSource(20_000).Token);
    }
}
