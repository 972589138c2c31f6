using System.Text;
using Newtonsoft.Json.Linq;
using Packer;
using Vyr.Servers;

namespace Vyr.Tests;

/// <summary>The client as it is at the login, the lobby server, and the wires between them. All of them live in the host's time.</summary>
public sealed class LobbyWorld : IDisposable
{
    private static readonly Lazy<string> Pack = new(() =>
    {
        var folder = Directory.CreateTempSubdirectory("vyr-lobby-pack").FullName;
        new Pack(folder).Write(SourceTree.WithoutArt.Select(Settle));
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, true);
        return folder;
    });

    /// <summary>What the tests count with; the game's own figures change with every balancing.</summary>
    private static readonly (string Table, string Row, string Column, string Value)[] Figures =
    [
        ("global_var", "START_GOLD", "v_string", "2000"), ("global_var", "START_PEARLS", "v_string", "100"),
        ("global_var", "GUN_MAX_LV", "v_string", "5"), ("global_var", "GUN_LV_EXP", "v_string", "300"), ("item", "263001", "para", "100"),
        ("shop", "1", "price", "4000"), ("shop", "6", "price", "300"), ("shop", "28", "price", "60"),
        ("shop", "31", "price", "500"), ("shop", "37", "price", "120"),
        ("goods2", "2", "price", "500"), ("part_attr", "1", "dam", "2"), ("skill", "7", "cd_time", "4500"),
        ("gun", "113011", "dam", "38"), ("gun", "113021", "dam", "27"), ("gun", "113021", "reload", "3.2"),
        ("gun", "113031", "dam", "480"), ("gun", "113031", "reload", "2.4"),
    ];

    private readonly World world = new();
    private readonly string root = Directory.CreateTempSubdirectory("vyr-lobby").FullName;

    public LobbyWorld(bool hasServer = true)
    {
        SourceTree.ExpectMissingArt();
        Device.PersistentDataPath = root;
        Preferences.Open(null);
        ContentPack.Open(Pack.Value);
        ConfigDataManager.instance.Clear();
        for (var load = ConfigDataManager.instance.Init(); load.MoveNext();)
        {
        }
        for (var load = Language.Initialize(); load.MoveNext();)
        {
        }
        Config.authUrl = "http://accounts/";
        if (hasServer)
            StartServer();
        Run(0.1);
    }

    public LobbyWires Wires { get; } = new();

    public static NetController Client => NetController.Instance!;
    public static Model Account => Model.instance();

    /// <summary>What the account server said about the player who is to log in.</summary>
    public JArray Identity { get; private set; } = [];

    /// <summary>What the calendar is ahead of the clock.</summary>
    public TimeSpan Ahead { get; set; }

    public ServerOptions Options => new()
    {
        AccountFile = root + "/accounts.db",
        PackFolder = Pack.Value,
        HasDeveloperCommands = true,
        Log = EngineLog.Error,
        Now = () => new DateTimeOffset(2026, 12, 24, 12, 0, 0, TimeSpan.Zero).AddSeconds(Clock.PreciseRealTime) + Ahead,
        Uptime = () => TimeSpan.FromSeconds(Clock.PreciseRealTime),
    };

    public void StartServer(ServerOptions? options = null)
    {
        options ??= Options;
        Wires.Lobby = new(options);
        Wires.Accounts = new(options);
        new AccountCommands(Wires.Lobby).Add(Wires.Accounts);
    }

    public void StopServer()
    {
        var lobby = Wires.Lobby;
        Wires.Lobby = null;
        Wires.Accounts = null;
        Wires.CutAll();
        lobby?.Dispose();
    }

    private static Source Settle(Source source)
    {
        var own = Figures.Where(figure => source.Path == "Database/" + figure.Table).ToArray();
        if (own.Length == 0)
            return source;
        var rows = Encoding.UTF8.GetString(source.Read()).Split("\r\n").Select(row => row.Split(',')).ToArray();
        foreach (var (_, row, column, value) in own)
            rows.Single(cells => cells[0] == row)[Array.IndexOf(rows[0], column)] = value;
        return source with { Read = () => Encoding.UTF8.GetBytes(string.Join("\r\n", rows.Select(cells => string.Join(',', cells)))) };
    }

    /// <summary>In steps of one frame, about a second of the world for a millisecond of ours.</summary>
    public void Run(double seconds)
    {
        for (var left = seconds; left > 0; left -= 0.02)
        {
            Wires.Deliver();
            Host.Frame(0.02);
        }
    }

    public bool RunUntil(Func<bool> isSo, double seconds = 60)
    {
        for (var left = seconds; left > 0 && !isSo(); left -= 0.02)
            Run(0.02);
        return isSo();
    }

    /// <summary>An answer of the account server.</summary>
    public JObject Ask(string name, params object[] arguments) =>
        JObject.Parse(Wires.Accounts!.Answer(name, new JObject { ["params"] = new JArray(arguments) }.ToString()));

    /// <summary>As the login screen does it.</summary>
    public void ChooseAccount(string name = "mira")
    {
        Ask("signup", name, "secret1", "test");
        Identity = (JArray)Ask("CheckUser", name, "secret1")["data"]!;
        Account.userId = (uint)Identity[0];
        Account.sessionKey = (string?)Identity[1];
        Model.selectedServer = new((JObject)Ask("GetServerList", Identity[0])["data"]!["servers"]![0]!);
    }

    public void LogIn(string name = "mira")
    {
        ChooseAccount(name);
        Client.StartConnectToSocket();
        Assert.True(RunUntil(() => IsInLobby), $"The login stopped after {Wires.Heard.LastOrDefault()}");
    }

    /// <summary>The account is there, the line stands, and the lobby's scene has been called for.</summary>
    public static bool IsInLobby => Account.isLoaded && Client.isConnected && NScene.IsLoaded<MainScene>()
        && !Client.checkHasSendSameOpcode(Opcode.GetPlayerRoomInfo, E_SocketChannel.GameLogic);

    /// <summary>Some text that stands on the screen.</summary>
    public static bool Shows(string text) => Scene.All<Label>().Any(label => label.Text.Contains(text, StringComparison.Ordinal));

    public static void Press(string caption)
    {
        var label = Scene.All<Label>().Last(label => label.Text == caption);
        label.Object.GetInParents<Button>()!.Object.Send("OnClick");
    }

    public void Dispose()
    {
        StopServer();
        Wires.Dispose();
        world.Dispose();
        Directory.Delete(root, true);
    }
}
