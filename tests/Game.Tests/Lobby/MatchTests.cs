using Microsoft.Data.Sqlite;
using Newtonsoft.Json.Linq;
using Vyr.Servers;
using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>The lobby's share of a battle, with real rooms and players at protocol level.</summary>
public sealed class MatchTests : IDisposable
{
    private const int TeamBattle = 801011, FreeForAll = 801101, NewcomerBattle = 801020, Ranked = 801012, Bomb = 801041, FleetBattle = 801017;

    private static readonly string PackFolder = Path.Combine(SourceTree.Root, "out", "pack");

    private LocalServers servers;

    /// <summary>What the calendar is ahead of the clock.</summary>
    private TimeSpan ahead = TimeSpan.FromDays(400);
    private readonly List<ProtocolPlayer> fighters = [];

    public MatchTests() => servers = Start(accounts: null);

    private LocalServers Start(string? accounts, Func<string, string>? readTable = null) => LocalServers.Start(new()
    {
        AccountFile = accounts,
        ReadTable = readTable,
        OpensPorts = false,
        RunsRooms = false,
        Seed = 1,
        PackFolder = PackFolder,
        HasDeveloperCommands = true,
        Log = EngineLog.Error,
        Now = () => DateTimeOffset.UnixEpoch.AddMilliseconds(servers?.Rooms.NowMs ?? 0) + ahead,
        Uptime = () => TimeSpan.FromMilliseconds(servers?.Rooms.NowMs ?? 0),
    });

    public void Dispose() => servers.Dispose();

    [Theory]
    [InlineData(Ranked, 0, ErrorCode.LevelTooLow)]
    [InlineData(FleetBattle, 0, ErrorCode.NotPossible)]
    [InlineData(7, 0, ErrorCode.NotPossible)]
    [InlineData(TeamBattle, 2, ErrorCode.NotPossible)]
    [InlineData(Bomb, 1, ErrorCode.NotPossible)]
    [InlineData(TeamBattle, 1, null)]
    public void OnlyWhatIsOfferedTodayCanBeAskedFor(int map, int brawl, ErrorCode? refusal) =>
        Assert.Equal(refusal, LogIn("ann").Try(LobbyCommand.FindMatch, map, brawl));

    [Fact]
    public void PlayersWhoSearchTogetherMeetAndOneWhoCancelsStaysOut()
    {
        OtherClient ann = LogIn("ann"), bob = LogIn("bob"), cyd = LogIn("cyd");
        foreach (var player in (OtherClient[])[ann, cyd, bob])
            player.Ask(LobbyCommand.FindMatch, Bomb);
        Run(4);
        Assert.Null(cyd.Try(Opcode.LeaveRoom));
        Assert.Empty(Told(ann, Opcode.RoomBattleStart));
        Run(2);

        JToken first = Assert.Single(Told(ann, Opcode.RoomBattleStart)), second = Assert.Single(Told(bob, Opcode.RoomBattleStart));
        Assert.Empty(Told(cyd, Opcode.RoomBattleStart));
        Assert.Equal(first["roomId"], second["roomId"]);
        Assert.DoesNotContain((string)second["token"]!, string.Concat(ann.Told));
        var seats = ann.Ask(Opcode.GetRoomInfo)["data"]!["room"]!["Seats"]!.Select(seat => seat["Player"]!).ToArray();
        Assert.Equal(8, seats.Count(seat => (bool)seat["IsRobot"]!));
        Assert.Equal(10, seats.Select(seat => (string?)seat["Name"]).Distinct().Count());
        Assert.Equal(ErrorCode.NotPossible, ann.Try(Opcode.LeaveRoom));
    }

    [Theory]
    [InlineData(TeamBattle, "newcomer", "regular")]
    [InlineData(TeamBattle, "regular", "newcomer")]
    [InlineData(FreeForAll, "newcomer", "regular")]
    public void NewcomersAndRegularsMeet(int map, string first, string second)
    {
        OtherClient[] players = [LogIn(first), LogIn(second)];
        Change("regular", player => player.Battles = 3);
        foreach (var player in players)
            player.Ask(LobbyCommand.FindMatch, map);
        Run(6);
        Assert.Single(players.Select(player => (int)Assert.Single(Told(player, Opcode.RoomBattleStart))["roomId"]!).Distinct());
    }

    [Theory, InlineData(0, 2), InlineData(7, 1)]
    public void TheBossThatIsAnnouncedComes(int daysLater, int boss)
    {
        const int BossHunt = 801201, BossIds = 340000;
        ahead += TimeSpan.FromDays(daysLater);
        var ann = LogIn("ann");
        Assert.Equal(boss, (int)ann.Ask(Opcode.GetBrawlData)["data"]!["boss"]!);
        ann.Ask(LobbyCommand.FindMatch, BossHunt);
        Run(6);

        var record = ann.Ask(Opcode.GetRoomInfo)["data"]!["room"]!;
        Assert.Equal((boss, BossIds + boss), ((int)record["Boss"]!, servers.Rooms.FindRoom((int)record["Id"]!)!.Order.BossId));
    }

    [Fact]
    public void AClockThatIsSetBackKeepsNobodyWaiting()
    {
        OtherClient ann = LogIn("ann"), bob = LogIn("bob");
        ann.Ask(LobbyCommand.FindMatch, TeamBattle);
        ahead = TimeSpan.Zero;
        Run(6);
        Assert.Single(Told(ann, Opcode.RoomBattleStart));
    }

    [Fact]
    public void FriendsFightInOneCamp()
    {
        OtherClient ann = LogIn("ann"), bob = LogIn("bob"), cyd = LogIn("cyd");
        bob.Ask(LobbyCommand.ApplyFriend, Id(ann), "");
        ann.Ask(LobbyCommand.ReplyApplyFriend, Id(bob), true);
        foreach (var player in (OtherClient[])[ann, bob, cyd])
            player.Ask(LobbyCommand.FindMatch, Bomb);
        Run(6);
        var seats = ann.Ask(Opcode.GetRoomInfo)["data"]!["room"]!["Seats"]!.Select(seat => seat["Player"]!).ToArray();
        var people = seats.Where(seat => !(bool)seat["IsRobot"]!).ToDictionary(seat => (string)seat["Name"]!, seat => (int)seat["Camp"]!);
        Assert.Equal(people["ann"], people["bob"]);
        Assert.NotEqual(people["ann"], people["cyd"]);
        Assert.Equal(5, seats.Count(seat => (int)seat["Camp"]! == people["ann"]));
    }

    [Fact]
    public void ThreeBattlesAreANewcomersAndEachPaysOnce()
    {
        var ann = LogIn("ann");
        var gold = Gold(ann);
        for (var battle = 0; battle < 4; battle++)
        {
            var announced = ann.Ask(LobbyCommand.GetNewcomerMaps)["data"]!["maps"]![$"{TeamBattle}"] ?? TeamBattle;
            var end = Play(ann, TeamBattle, wins: battle != 1);
            Assert.Equal((battle < 3 ? NewcomerBattle : TeamBattle, announced), ((int)end["result"]!["MapId"]!, end["result"]!["MapId"]!));
            gold += (int)end["awards"]![0]!["count"]!;
        }
        var rewards = Told(ann, Opcode.RoomBattleEnd).Select(end => (int)end["awards"]![0]!["count"]!).ToArray();
        Assert.InRange(rewards[1], 1, rewards[0] - 1);
        Assert.Equal(gold, Gold(ann));
        Assert.True((int)ann.Ask(Opcode.PlayerInfo)["data"]!["player_attr"]!["lv"]! > 1);
        Assert.Equal(0, (int)ann.Ask(Opcode.GetPlayerRoomInfo)["data"]!["room_id"]!);
    }

    [Fact]
    public void EveryPlaceHasAShortTeamBattleForNewcomers()
    {
        var rows = servers.Lobby.MatchTables.Maps;
        var shorter = LogIn("ann").Ask(LobbyCommand.GetNewcomerMaps)["data"]!["maps"]!;
        var teamBattles = rows.Values.Where(row =>
            row is { FightType: (int)FightMode.Battle, ModeType: (int)BattleMode.HeadMode, MatchRound: 1 });
        Assert.All(teamBattles, row =>
        {
            var played = rows[(int)shorter[$"{row.Id}"]!];
            Assert.Equal(row.MapId, played.MapId);
            Assert.True(played.MatchKNum < row.MatchKNum);
        });
    }

    [Fact]
    public void StarsRiseAndFallAcrossRanks()
    {
        var ann = LogIn("ann");
        ann.Ask("GMSetPlayerLv", 5);
        bool[] wins = [false, true, true, true, false, false];
        var way = wins.Select(win => Play(ann, Ranked, win)["after"]!).Select(after => ((int)after["rank_index"]!, (int)after["stars"]!));
        Assert.Equal([(1, 0), (1, 1), (1, 2), (2, 1), (2, 0), (1, 2)], way);
    }

    [Fact]
    public void ALeaverGetsNothingAndAnAbsentPlayerIsPaid()
    {
        OtherClient ann = LogIn("ann"), bob = LogIn("bob");
        var gold = Gold(ann);
        ann.Ask(LobbyCommand.FindMatch, TeamBattle);
        bob.Ask(LobbyCommand.FindMatch, TeamBattle);
        Run(6);
        var leaver = Enter(ann);
        Enter(bob);
        Run(12);
        leaver.Send(new InLogout());
        Run(1);
        Assert.Equal(0, (int)ann.Ask(Opcode.GetPlayerRoomInfo)["data"]!["room_id"]!);
        Assert.Equal(ErrorCode.RoomIsGone, ann.Try(LobbyCommand.RoomChat, "bye", 0));

        bob.Disconnect();
        End(bob, winCamp: 2);
        Assert.Empty(Told(ann, Opcode.RoomBattleEnd));
        Assert.Equal(gold, Gold(ann));
        bob = LogIn("bob");
        Assert.True(Gold(bob) > gold);
        Assert.Equal(Gold(bob) - gold, (int)bob.Ask(LobbyCommand.TakeResult)["data"]!["awards"]![0]!["count"]!);
        Assert.All([ann, bob], player => Assert.Empty(player.Ask(LobbyCommand.TakeResult)["data"]!));
    }

    /// <summary>Another program locks them, or they are damaged and there is no space for their copy.</summary>
    [Theory]
    [InlineData("BEGIN IMMEDIATE", "ROLLBACK")]
    [InlineData("UPDATE player SET record = '[' || record || ']'", "UPDATE player SET record = trim(record, '[]')")]
    [Logs("can't be paid yet", "nobody can note when")]
    public void ABattleIsPaidOnceTheAccountsCanBeReadAndWrittenAgain(string fault, string mend)
    {
        var folder = Directory.CreateTempSubdirectory();
        var file = Path.Combine(folder.FullName, "accounts.db");
        servers.Dispose();
        servers = Start(file);
        OtherClient ann = LogIn("ann"), bob = LogIn("bob");
        var gold = Gold(ann);
        ann.Ask(LobbyCommand.FindMatch, TeamBattle);
        Run(6);
        Enter(ann);
        Run(12);
        using (var program = new SqliteConnection($"Data Source={file};Pooling=False"))
        {
            program.Open();
            var obstacle = Directory.CreateDirectory(file + ".new");
            program.Run(fault);
            bob.Disconnect();
            End(ann, winCamp: 1);
            Assert.Empty(Told(ann, Opcode.RoomBattleEnd));
            program.Run(mend);
            obstacle.Delete();
        }
        Run(3);
        var pay = (int)Assert.Single(Told(ann, Opcode.RoomBattleEnd))["awards"]![0]!["count"]!;
        Assert.Equal(gold + pay, Gold(ann));
        servers.Dispose();
        folder.Delete(recursive: true);
    }

    /// <summary>As when a designer takes out again what he has tried, or an update does.</summary>
    [Fact]
    public void WhatTheTablesLackIsAbsentUntilItReturns()
    {
        const int Hero = 300000, Outfit = 3000009, Gun = 113099, Item = 260099;
        (string Table, int Like, int Id)[] tried = [("skin", 3000002, Outfit), ("gun", 113012, Gun), ("item", 260011, Item)];
        var folder = Directory.CreateTempSubdirectory();
        var file = Path.Combine(folder.FullName, "accounts.db");
        var highest = 0;

        Restart(hasTried: true);
        LogIn("ann");
        Change("ann", player =>
        {
            player.Heroes[Hero].Skins.Add(player.Heroes[Hero].Skin = Outfit);
            player.Guns[50] = Gun;
            player.GunExp[50] = 100;
            player.Items[Item] = 3;
            player.Level = highest + 1;
        });

        Restart(hasTried: false);
        var ann = LogIn("ann");
        string[] pages = [Opcode.GetHeroes, Opcode.GetGuns, Opcode.GetItems];
        var shown = string.Concat(pages.Select(page => ann.Ask(page).ToString()));
        Assert.DoesNotContain(tried, row => shown.Contains($"{row.Id}", StringComparison.Ordinal));
        Assert.True((int)Play(ann, TeamBattle, wins: true)["awards"]![0]!["count"]! > 0);

        Restart(hasTried: true);
        Change("ann", player =>
        {
            Assert.Contains(Outfit, player.Heroes[Hero].Skins);
            Assert.Equal((Gun, 100, 3, highest + 1), (player.Guns[50], player.GunExp[50], player.Items[Item], player.Level));
        });
        servers.Dispose();
        folder.Delete(recursive: true);

        void Restart(bool hasTried)
        {
            servers.Dispose();
            servers = Start(file, table =>
            {
                var rows = PackFiles.ReadText(PackFolder, $"Database/{table}").TrimEnd().Split("\r\n");
                if (table == "level")
                    highest = rows.Length - 1;
                string[] more = table == "level" ? [$"{highest + 1},99999"]
                    : [.. tried.Where(row => row.Table == table).Select(row => Copy(rows, row.Like, row.Id))];
                return string.Join("\r\n", hasTried ? [.. rows, .. more] : rows) + "\r\n";
            });
        }

        static string Copy(string[] rows, int like, int id) =>
            $"{id},{rows.Single(row => row.StartsWith($"{like},", StringComparison.Ordinal)).Split(',', 2)[1]}";
    }

    [Fact]
    [Logs("can't start", "can't be paid to player")]
    public void AFailingMatchStopsNoOther()
    {
        OtherClient ann = LogIn("ann"), bob = LogIn("bob");
        ann.Ask(LobbyCommand.FindMatch, Bomb);
        bob.Ask(LobbyCommand.FindMatch, TeamBattle);
        var seat = servers.Lobby.Matches.Find(1)!.Value;
        seat.Match.Seats[0] = seat.Player with { Seat = seat.Player.Seat with { Name = null! } };
        Run(6);
        Assert.NotNull(Assert.Single(Told(ann, Opcode.LeaveRoom))["reason"]);
        Assert.Null(servers.Lobby.Matches.Find(1));
        Assert.Single(Told(bob, Opcode.RoomBattleStart));
    }

    [Fact]
    public void WhenTheServersCloseABattlePaysWhatWasPlayed()
    {
        var ann = LogIn("ann");
        var whole = (int)Play(ann, TeamBattle, wins: true)["awards"]![0]!["count"]!;
        ann.Ask(LobbyCommand.FindMatch, TeamBattle);
        Run(0.1);
        Enter(ann);
        Run(60);
        servers.Dispose();

        var end = Told(ann, Opcode.RoomBattleEnd).Last();
        Assert.True((bool)end["result"]!["IsCutShort"]!);
        Assert.InRange((int)end["awards"]![0]!["count"]!, 1, whole / 2);
        Assert.True(ann.IsClosed);
    }

    [Fact]
    public void TeamChatStaysInTheCamp()
    {
        OtherClient[] players = [LogIn("ann"), LogIn("bob"), LogIn("cyd")];
        foreach (var player in players)
            player.Ask(LobbyCommand.FindMatch, TeamBattle);
        Run(6);
        players[0].Ask(LobbyCommand.RoomChat, "hello", 0);
        players[0].Ask(LobbyCommand.RoomChat, "go left", 1);
        players[1].Ask(Opcode.ROOM_FASTMSG, 101);
        Assert.Equal([2, 1, 2], players.Select(player => Told(player, Opcode.ROOM_CHATMSG).Count()));
        Assert.Equal([0, 1, 0], players.Select(player => Told(player, Opcode.ROOM_FASTMSGCMD).Count()));
    }

    private static IEnumerable<JToken> Told(OtherClient player, string name) =>
        player.Told.Where(told => (string?)told["func_name"] == name).Select(told => told["data"]!);

    private static int Gold(OtherClient player) => (int)player.Ask(Opcode.PlayerInfo)["data"]!["player_money"]!["gold"]!;

    private static uint Id(OtherClient player) => (uint)player.Ask(Opcode.PlayerInfo)["data"]!["player_attr"]!["player_id"]!;

    private OtherClient LogIn(string name)
    {
        var form = new JObject { ["params"] = new JArray(name, "secret1", "test") }.ToString();
        servers.Accounts.Answer(Opcode.MSG_SIGN_UP, form);
        var identity = JObject.Parse(servers.Accounts.Answer(Opcode.MSG_CHECK_USER, form))["data"]!;
        var player = new OtherClient(servers.Lobby);
        player.Ask(Opcode.Login, identity[0], identity[1]);
        player.Ask(Opcode.PlayerInfo);
        return player;
    }

    private void Change(string name, Action<PlayerRecord> change) => servers.Lobby.WithAccounts(store =>
    {
        var player = store.FindPlayer(name)!;
        change(player);
        store.Save([player]);
        return 0;
    });

    private JToken Play(OtherClient player, int map, bool wins)
    {
        player.Ask(LobbyCommand.FindMatch, map);
        Run(0.1);
        Enter(player);
        Run(12);
        End(player, wins ? 1 : 2);
        return Told(player, Opcode.RoomBattleEnd).Last();
    }

    private ProtocolPlayer Enter(OtherClient player)
    {
        var start = Told(player, Opcode.RoomBattleStart).Last();
        var fightId = $"{LobbyServer.ServerId}_{Id(player)}";
        fighters.Add(new(servers.Rooms, (int)start["roomId"]!, fightId, (string)start["token"]!, (int)start["fight_type"]!));
        return fighters[^1];
    }

    private void End(OtherClient player, int winCamp)
    {
        servers.Rooms.FindRoom((int)Told(player, Opcode.RoomBattleStart).Last()["roomId"]!)!.Decide(winCamp);
        Run(8);
    }

    private void Run(double seconds)
    {
        for (var ms = 0; ms < seconds * 1000; ms += RoomHost.TickMs)
        {
            servers.Step();
            foreach (var fighter in fighters)
                fighter.Poll();
        }
    }
}
