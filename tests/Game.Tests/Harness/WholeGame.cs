using System.Runtime.CompilerServices;
using Newtonsoft.Json.Linq;
using Vyr.Desktop;
using Vyr.Servers;
using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>
/// The whole game in one process and on one stepped clock: the client from its first frame with the real content pack, and the lobby
/// and the rooms behind links in memory. Nothing sleeps, and the same seed gives the same run. An error in any log ends the run with
/// an exception, unless the test has declared it.
/// <code>
/// using var game = WholeGame.InBattle(801011);
/// game.Hold(Key.W, seconds: 1);
/// </code>
/// </summary>
public sealed partial class WholeGame : IDisposable
{
    private const double TickSeconds = RoomHost.TickMs / 1000.0;

    /// <summary>Every run is at the login screen in this frame, whether or not it had to unpack the content.</summary>
    private const int LoginFrame = 30;

    private static readonly string PackFolder = Path.Combine(SourceTree.Root, "out", "pack");

    /// <summary>Kept between runs, so that the content is unpacked only when it has changed.</summary>
    private static readonly string DataFolder = Path.Combine(SourceTree.Root, "out", "test-data" + SideBySide.Worker);

    private static readonly string PlaythroughFolder = Path.Combine(SourceTree.Root, "tests", "Playthroughs");

    private readonly GameRun client;
    private readonly ScriptedHands hands = new();
    private double owedSeconds;

    /// <summary>Ends at the login screen. A newcomer's login leads into the first tutorial, any other into the lobby.</summary>
    public WholeGame(int seed = 1, bool isNewcomer = false)
    {
        if (!File.Exists(Path.Combine(PackFolder, PackLayout.Expansion)))
            throw new FileNotFoundException("Pack the content first: ./test does.");
        Servers = LocalServers.Start(new()
        {
            OpensPorts = false,
            RunsRooms = false,
            Seed = seed,
            TeachesNewPlayers = isNewcomer,
            PackFolder = PackFolder,
            HasDeveloperCommands = true,
            Log = EngineLog.Error,
            Now = () => new DateTimeOffset(2026, 12, 24, 12, 0, 0, TimeSpan.Zero).AddMilliseconds(Servers?.Rooms.NowMs ?? 0),
            Uptime = () => TimeSpan.FromMilliseconds(Servers?.Rooms.NowMs ?? 0),
        });
        Wires = new() { Lobby = Servers.Lobby, Accounts = Servers.Accounts };
        RakNetManager.CreateTransport = () => new MemoryRoomTransport(ConnectToRooms);
        Campaign.FixedSeed = seed;
        client = new(PackFolder, Directory.CreateDirectory(DataFolder).FullName, keepsPreferences: false);
        DesktopControls.Attach();
        Rand.Seed(seed);
        try
        {
            Start();
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public LocalServers Servers { get; }

    /// <summary>The lobby's connection, to cut or to stall.</summary>
    public LobbyWires Wires { get; }

    /// <summary>One frame for each physics step, unless a test wants another frame rate.</summary>
    public double FrameSeconds { get; set; } = TickSeconds;

    /// <summary>What the client alone has allocated in the last frame.</summary>
    public long LastFrameBytes { get; private set; }

    /// <summary>Time stands still for rooms and matches, while the client's goes on.</summary>
    public bool ServersAreStalled { get; set; }

    /// <summary>Called after every frame, for checks that must always hold and for players that act all the time.</summary>
    public event Action? AfterFrame;

    /// <summary>The text of the dialog that is open.</summary>
    public static string? Dialog => GameRun.Message ?? GameRun.Question;

    public static bool IsAtLogin => GameRun.IsAtLogin && LoginUI.instance.IsAlive();

    public static bool IsInLobby => NScene.IsLoaded<MainScene>() && !NScene.IsHanding();

    /// <summary>Error lines that contain this text are part of the test.</summary>
    public void Expect(string error) => ErrorLog.Expect(error);

    public void Frame()
    {
        for (owedSeconds += FrameSeconds; owedSeconds >= TickSeconds; owedSeconds -= TickSeconds)
            if (!ServersAreStalled)
                Servers.Step();
        foreach (var other in Others)
            other.Poll();
        Wires.Deliver();
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        Host.Frame(FrameSeconds);
        LastFrameBytes = GC.GetAllocatedBytesForCurrentThread() - allocated;
        AfterFrame?.Invoke();
        if (client.Errors.Count > 0)
            CheckErrors();
    }

    public void Run(double seconds)
    {
        for (var end = Clock.PreciseRealTime + seconds - 1e-6; Clock.PreciseRealTime < end;)
            Frame();
    }

    /// <exception cref="TimeoutException">It did not happen within so many seconds of the game's time.</exception>
    public void Until(Func<bool> isSo, double seconds = 30, [CallerArgumentExpression(nameof(isSo))] string what = "")
    {
        for (var end = Clock.PreciseRealTime + seconds; !isSo(); Frame())
            if (Clock.PreciseRealTime > end)
                throw new TimeoutException($"Not within {seconds} s: {what}\nScene: {NScene.GetCurrentScene()}, dialog: {Dialog}");
    }

    /// <summary>Presses a key, plays on, and lets it go.</summary>
    public void Hold(Key key, double seconds)
    {
        InputFeed.Press(key);
        Run(seconds);
        InputFeed.Release(key);
        Frame();
    }

    /// <summary>Plays steps as the program's --script does; pictures are skipped. Keys that they leave held stay held.</summary>
    public void Play(string steps)
    {
        // The harness checks the error log itself.
        var playthrough = Playthrough.Parse("allow errors\n" + steps, Path.Combine(PlaythroughFolder, "test"));
        using var runner = new PlaythroughRunner(playthrough, hands);
        while (runner.Advance())
            Frame();
    }

    /// <summary>Clicks the button that shows a text.</summary>
    public void Press(string caption)
    {
        Until(() => LobbyWorld.Shows(caption), what: $"'{caption}' shows");
        LobbyWorld.Press(caption);
        Frame();
    }

    /// <summary>Waits for a dialog, clicks its button, and returns what it said.</summary>
    public string Confirm(double seconds = 30)
    {
        Until(() => Dialog != null, seconds);
        var text = Dialog!;
        Run(1);
        Press(Language.GetValue("Popup_01"));
        Until(() => Dialog == null);
        return text;
    }

    /// <summary>From the login screen, as the same player every time. It ends in the lobby, or on the way into a running battle.</summary>
    public void LogIn()
    {
        Until(() => IsAtLogin);
        var (id, session) = SignIn("mira");
        Model.instance().userId = id;
        Model.instance().sessionKey = session;
        Model.selectedServer = new((JObject)Ask(Opcode.MSG_GET_SERVER_LIST, id)["servers"]![0]!);
        NetController.Instance!.StartConnectToSocket();
        Until(() => IsInLobby || BattleDataMgr.instance != null || Dialog != null);
    }

    /// <summary>A request of the client to the lobby, and its answer.</summary>
    public JObject? Request(string command, params object?[] arguments)
    {
        var isAnswered = false;
        JObject? answer = null;
        void OnAnswer(JObject? data)
        {
            isAnswered = true;
            answer = data;
        }
        NetController.SendPackage(command, OnAnswer, null, E_SocketChannel.GameLogic, arguments);
        Until(() => isAnswered, what: $"an answer to {command}");
        return answer;
    }

    public void Dispose()
    {
        recorders.Clear();
        client.Dispose();
        Wires.Dispose();
        Servers.Dispose();
    }

    private void Start()
    {
        var expansion = client.Phone.Expansion;
        if (expansion.IsUnpackedIn(GamePath.LOCAL_ROOT_PATH))
            Preferences.Set(VersionManager.obblastModifiedKey, expansion.LastModified.ToString());
        Until(() =>
        {
            // The phone unpacks on a thread of its own. The game's time stands still meanwhile, as if it took none.
            expansion.WaitUntilUnpacked();
            return IsAtLogin;
        });

        // Unpacking still costs a frame. A clock that is a frame ahead rounds differently, and that grows into another battle.
        if (Clock.FrameNumber > LoginFrame)
            throw new InvalidOperationException($"The start took more than {LoginFrame} frames.");
        while (Clock.FrameNumber < LoginFrame)
            Frame();
    }

    private (uint Id, string Session) SignIn(string name)
    {
        const string Password = "secret1";
        Ask(Opcode.MSG_SIGN_UP, name, Password, "test");
        var identity = Ask(Opcode.MSG_CHECK_USER, name, Password);
        return ((uint)identity[0]!, (string)identity[1]!);
    }

    private JToken Ask(string name, params object[] arguments) =>
        JObject.Parse(Servers.Accounts.Answer(name, new JObject { ["params"] = new JArray(arguments) }.ToString()))["data"]!;

    private void CheckErrors()
    {
        var errors = ErrorLog.TakeUnexpected();
        client.Errors.Clear();
        lock (client.Lines)
            client.Lines.Clear();
        if (errors.Length > 0)
            throw new InvalidOperationException($"Errors at {Clock.RealTime:0.00} s:\n{string.Join('\n', errors)}");
    }
}
