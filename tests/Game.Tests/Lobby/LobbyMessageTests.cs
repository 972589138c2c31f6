/*
 * Checks the client's half of the lobby: how requests and answers are turned to and from text, how
 * the state machine moves, how the server's clock and dates are read, which battle server is
 * chosen and how sign-ins are stored. Tests that need a running game make a World or LobbyWorld
 * first and dispose of it at the end. The ping probe, the server's zone and the TZ variable
 * outlive a single test, so the tests that change them set them again before they leave.
 */
using System.Text;
using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

public sealed class LobbyMessageTests
{
    /// <summary>
    /// A collection among the arguments is opened by one level, but a string or a JObject stays
    /// whole although both can be enumerated. In row B the array gives 1,2 while "yz" stays one
    /// text, and the list gives [3],4 with its inner JArray still closed.
    /// </summary>
    public static TheoryData<string, object?[]?, string> Requests => new()
    {
        { "Time", null, """{"func_name":"Time","params":[]}""" },
        { "A", [1u, "x", true, null, 1.5], """{"func_name":"A","params":[1,"x",true,null,1.5]}""" },
        { "B", [new[] { 1, 2 }, "yz", new List<object> { new JArray(3), 4 }], """{"func_name":"B","params":[1,2,"yz",[3],4]}""" },
        { "C", [new JObject { ["k"] = "2026-01-01T00:00:00Z" }], """{"func_name":"C","params":[{"k":"2026-01-01T00:00:00Z"}]}""" },
    };

    [Theory, MemberData(nameof(Requests))]
    public void RequestsAreWritten(string name, object?[]? arguments, string text)
    {
        new MessageNode { opcode = name }.EncodeData(out var body, arguments);
        Assert.Equal(text, Encoding.UTF8.GetString(body));
    }

    [Fact]
    [Logs("Encode sending server package Odd", "Encode sending http server package Odd")]
    public void ARequestThatCantBeWrittenIsReportedAndAwaitsNothing()
    {
        using var world = new LobbyWorld();
        world.LogIn();
        // A bare object can't be put into a request, so neither channel sends anything. The opcode
        // must not be left among those awaiting an answer, as none will come for it.
        NetController.SendPackage("Odd", new object());
        NetController.SendHttpRequest("Odd", null, new object());
        Assert.False(LobbyWorld.Client.checkHasSendSameOpcode("Odd", E_SocketChannel.GameLogic));
        Assert.False(LobbyWorld.Client.checkHasSendSameOpcode("Odd", E_SocketChannel.HttpRequest));
    }

    /// <summary>The last digit is the way by which it came: 1 the lobby, 2 the account server.</summary>
    [Theory]
    [InlineData("""{"func_name":"A","data":{"x":1}}1""", "A", """{"x":1,"error":null}""")]
    [InlineData("""{"func_name":"A","error":{"code":3}}1""", "A", """{"error":{"code":3}}""")]
    [InlineData("""{"func_name":"A","data":null}1""", "A", """{"error":null}""")]
    [InlineData("""{"func_name":"A","data":[1]}1""", "A", null)]
    [InlineData("""{"data":{}}1""", null, """{"error":null}""")]
    [InlineData("1", "", null)]
    [InlineData("2", "", null)]
    [InlineData("""{"a":"50% of %s"}%GetX2""", "GetX", """{"a":"50% of %s"}""")]
    [InlineData("<html>%GetX2", "GetX", null)]
    [Logs("Get Receive Messgae Error", "Decode http receive string error, lose")]
    public void AnswersAreRead(string text, string? name, string? data)
    {
        using var log = new LoggedLines();
        var node = new MessageNode();
        node.Reset();
        // The account server's answers carry their name behind the last percent sign, the lobby's
        // inside the JSON. In the "50% of %s" row a split at the first sign would cut the JSON
        // itself. Where data is no object, or the text no JSON, jsonData is null, yet a name that
        // could be read is kept.
        node.DecodeReceiveData(text);
        Assert.Equal((name, data), (node.opcode, node.jsonData?.ToString(Newtonsoft.Json.Formatting.None)));
        Assert.Equal(text[^1] - '0', (int)node.channel);
    }

    [Fact]
    public void AStateMachineMovesOnceATick()
    {
        using var world = new World();
        var machine = new Lobby.fsm.Machine();
        var told = new List<string>();
        // Entering is noted as "from>name" and leaving as "name<to", so one list shows both the
        // order and the partner of each move.
        Lobby.fsm.State Make(string name, Lobby.fsm.State parent) =>
            new(name, parent) { onEnter = (from, _) => told.Add($"{from.name}>{name}"), onExit = (_, to) => told.Add($"{name}<{to.name}") };
        var a = Make("a", machine);
        var b = Make("b", machine);
        var inner = Make("inner", b);
        // Both conditions always hold, so the one added first decides: the list shows a<b and
        // never a<a.
        a.Add<Lobby.fsm.Transition>(b, () => true);
        a.Add<Lobby.fsm.Transition>(a, () => true);
        var back = b.Add<Lobby.fsm.TimerTransition>(a);
        back.duration = 0.5f;
        machine.Start();
        machine.Tick();
        Assert.Equal(["fsm_start>a", "a<b", "a>b", "a>inner"], told);
        told.Clear();
        // The way back has a duration, so leaving and entering fall into different ticks. After
        // four ticks inner and then b have been left, and a counts as active only as the target;
        // the fifth tick enters it.
        a.trigger = true;
        World.Run(1);
        for (var i = 0; i < 4; i++)
            machine.Tick();
        Assert.Equal(["inner<a", "b<a"], told);
        Assert.True(machine.IsActiveState(a, containsTransTarget: true) && !a.trigger);
        machine.Tick();
        Assert.Equal("b>a", told[^1]);
        a.parent = inner;
        inner.parent = a; // below itself: refused
        Assert.Equal(b, inner.parent);
    }

    [Fact]
    public void TheServersClockRunsOn()
    {
        using var world = new World();
        // Eight o'clock at second 0 puts the server 28800 seconds ahead of UTC. Eight o'clock a
        // day later is therefore second 86400.
        GameTime.SetServerStartTime("19700101080000", 0);
        Assert.Equal((28800, 86400), (GameTime.ServerZoneTime, GameTime.GetSeconds(new(1970, 1, 2, 8, 0, 0))));
        GameTime.SetServerStartTime(4 * 3600, 7);
        Assert.Equal(TimeSpan.FromHours(17), GameTime.GetTimeSpanToHour(5)); // it is noon there
        Assert.Equal(TimeSpan.Zero, GameTime.GetTimeSpanToHour(12));
        // A time scale of 0 halts game time, but the server's seconds must still go up, with the
        // offset of 7 unchanged.
        Clock.TimeScale = 0;
        World.Run(2);
        Assert.Equal(4 * 3600 + 1, GameTime.ServerTime);
        World.Run(13);
        Assert.Equal((4 * 3600 + 2, 7), (GameTime.ServerTime, GameTime.ServerTimeOffset));
        // The zone is static and would stay at eight hours for later tests; midnight at second 0
        // makes it zero.
        GameTime.SetServerStartTime("19700101000000", 0);
    }

    [Fact]
    public void TheHeartbeatOutlivesTheYear2038()
    {
        using var world = new LobbyWorld(hasServer: false);
        // This moment is second 2220868800, more than a signed 32-bit number can hold
        // (2147483647). The world starts without a server so that the first one already has this
        // clock.
        world.StartServer(world.Options with { Now = () => new DateTimeOffset(2040, 5, 17, 12, 0, 0, TimeSpan.Zero) });
        world.LogIn();
        world.Run(1);
        Assert.Equal(new DateTime(2040, 5, 17), GameTime.GetServerTime(GameTime.ServerTime).ToUniversalTime().Date);
    }

    /// <summary>Most zones have moved their clocks since 1970, and many do so twice a year.</summary>
    [Theory]
    [InlineData("2026-07-01T12:00:00Z", 1782907200)]
    [InlineData("2026-01-01T12:00:00Z", 1767268800)]
    [InlineData("2026-07-01T14:00:00", 1782907200)]
    public void ADateMeansTheSameMomentInEveryZone(string text, int seconds)
    {
        var zone = Environment.GetEnvironmentVariable("TZ");
        try
        {
            MoveTo("Europe/Berlin");
            // The row without a zone is read as local time: 14:00 in Berlin's summer, two hours
            // ahead, is 12:00 UTC. In winter the distance is one hour, so a fixed one would fail.
            Assert.Equal(seconds, GameTime.ConvertDateTime(text));
        }
        finally
        {
            MoveTo(zone);
        }

        static void MoveTo(string? zone)
        {
            Environment.SetEnvironmentVariable("TZ", zone);
            // TimeZoneInfo caches the local zone, so a changed TZ has no effect until the cache is
            // cleared.
            TimeZoneInfo.ClearCachedData();
        }
    }

    /// <summary>Three pings each; one that is lost counts 300 ms.</summary>
    [Fact]
    public void TheNearestBattleServerIsFound()
    {
        using var world = new LobbyWorld();
        var ask = EchoPing.Probe;
        var lost = 0;
        // "shaky" loses its first ping only and comes to 300 + 50 + 50 = 400 ms, against 900 for
        // "far". Three answers of 300 ms are no better than three lost ones, so "far" and "dead"
        // together give no server. The guarded arm has to stand before the plain "shaky".
        EchoPing.Probe = (host, _) => Task.FromResult<(int, string)?>(host switch
        {
            "near" => (0, host),
            "shaky" when Interlocked.Increment(ref lost) == 1 => null,
            "shaky" => (50, host),
            "far" => (300, host),
            _ => null,
        });
        try
        {
            Assert.Equal("shaky", Find("far", "shaky", "dead"));
            Assert.Null(Find("far", "dead"));
            Assert.Equal("near", Find("far", "near", "near2"));
            Assert.Null(Find());
        }
        finally
        {
            EchoPing.Probe = ask;
        }

        string? Find(params string[] hosts)
        {
            LobbyWorld.Client.OnGetFightAreaListCallback(new()
            {
                ["data"] = new JObject
                {
                    ["area_list"] = new JArray(hosts.Select((host, i) => new JObject { ["id"] = i, ["name"] = host, ["host"] = host })),
                },
            });
            LobbyWorld.Client.SendMinPingFightServer();
            for (var i = 0; i < 100; i++)
            {
                world.Run(0.1);
                Thread.Sleep(1); // the pings are answered elsewhere
            }
            if (hosts.Length == 0)
                world.Run(25);
            LobbyWorld.Client.StopMinPingFightServer();
            return LobbyWorld.Client.CurrentOptimalFightServer?.host;
        }
    }

    [Fact]
    public void PasswordsAreNowhereToBeRead()
    {
        using var world = new LobbyWorld();
        var folder = Device.PersistentDataPath;
        Assert.Null(LoginRecordStore.Read("Guest"));
        LoginRecordStore.Write("Dravlen", "mi,ra", "secret1");
        // The older form keeps name and password as plain text with a comma between. Reading it
        // once must move it out of the preferences, and a comma within a name must not split the
        // newer record.
        Preferences.Set("Guest", "old,secret2");
        Assert.Equal(("old", "secret2"), LoginRecordStore.Read("Guest"));
        Assert.False(Preferences.Has("Guest"));
        Assert.Equal(("mi,ra", "secret1"), LoginRecordStore.Read("Dravlen"));
        world.ChooseAccount();
        world.StopServer();
        string[] files = [.. Directory.GetFiles(folder, "secrets*"), folder + "/accounts.db"];
        foreach (var file in files)
        {
            Assert.DoesNotContain("secret", File.ReadAllText(file));
            if (!OperatingSystem.IsWindows())
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        }
        // A damaged file reads like a missing record, not as an exception.
        File.WriteAllText(folder + "/secrets.bin", "damaged");
        Assert.Null(LoginRecordStore.Read("Dravlen"));
    }
}
