/*
 * Starts the client at its first scene and lets a test drive it. Time passes only when a test asks
 * for frames, mostly through Until, on which LogIn is built as well. Meanwhile Listen gathers the
 * log, so a condition that is never met can be reported with the errors so far. Much of the state
 * is static, so a run has to be disposed before the next one starts.
 */
using Newtonsoft.Json.Linq;
using Vyr.Desktop;

namespace Vyr.Tests;

/// <summary>One run of the whole client on its phone, from the first frame on, without a window.</summary>
public sealed class GameRun : IDisposable
{
    internal GameRun(GameInstall game, params Lack[] without) : this(game, game.NewDataFolder(), without) { }

    internal GameRun(GameInstall game, string data, params Lack[] without) : this(game.Pack, data, keepsPreferences: true, without) =>
        SourceTree.ExpectMissingArt();

    /// <summary>
    /// Listening starts first so that errors during startup are recorded too. Without kept
    /// preferences, null is opened and no file in the data folder is used.
    /// </summary>
    internal GameRun(string pack, string data, bool keepsPreferences, params Lack[] without)
    {
        EngineLog.Written += Listen;
        Device.PersistentDataPath = data;
        Host.Start();
        Preferences.Open(keepsPreferences ? data + "/preferences.json" : null);
        Platform.Clear();
        Phone = new Phone(pack, without);
        ContentPack.OpenBuiltIn(pack);
        Scene.Load("Start");
    }

    internal Phone Phone { get; }
    public List<string> Errors { get; } = [];
    public List<string> Lines { get; } = [];

    public static string? Message => PopupMessageUI.instance.OrNull()?.contentLabel?.Text;
    public static string? Question => PopupPanelUI.instance.OrNull()?.contentLabel?.Text;
    public static LoadBarPanel Bar => LoadPanel.instance!.bar;

    /// <summary>The login screen is there and nothing lies over it.</summary>
    public static bool IsAtLogin =>
        GameRoot.isInit && GameRoot.Instance is { isStarting: false } && !NScene.IsHanding() && !Bar.Object.ActiveInTree;

    /// <summary>
    /// The condition is checked before each frame, so one that already holds costs no time. The
    /// limit of 20,000 frames of 0.01 equals 200 seconds of game time.
    /// </summary>
    public void Until(Func<bool> reached)
    {
        for (var frame = 0; !reached(); frame++)
        {
            Assert.True(frame < 20_000, $"This never happens. {Message}{Question} {string.Join("\n", Errors)}");
            Host.Frame(0.01);
            Thread.Sleep(1); // servers need time that is real
        }
    }

    /// <summary>As a guest, until the lobby is there.</summary>
    public void LogIn()
    {
        // Both answers arrive in callbacks while Until runs frames. An answer without data leaves
        // the variable null, so the wait ends in a failure at the frame limit.
        JArray? account = null, servers = null;
        NetController.SendHttpRequest(Opcode.MSG_TOURIST_IN, answer => account = (JArray?)answer?["data"], "", "", NetController.BundleId);
        Until(() => account != null);
        // The id and the key of the session have to be in the model before the socket connects.
        Model.instance().userId = (uint)account![0];
        Model.instance().sessionKey = (string?)account[1];
        NetController.SendHttpRequest(Opcode.MSG_GET_SERVER_LIST, answer => servers = (JArray?)answer?["data"]?["servers"], account[0]);
        Until(() => servers != null);
        Model.selectedServer = new((JObject)servers![0]);
        NetController.Instance!.StartConnectToSocket();
        Until(() => NScene.IsLoaded<MainScene>() && !NScene.IsHanding());
    }

    /// <summary>A message lies over a question.</summary>
    public void Press(string button) =>
        (PopupMessageUI.instance.OrNull()?.Object ?? PopupPanelUI.instance!.Object).Find("Panel/" + button)!.Send("OnClick");

    /// <summary>
    /// Missing art is expected in this pack: it stays in Lines but doesn't count as an error. The
    /// lock allows for lines from several threads.
    /// </summary>
    private void Listen(LogKind kind, string text)
    {
        lock (Lines)
        {
            Lines.Add(text);
            if (kind == LogKind.Error && !SourceTree.IsMissingArt(text))
                Errors.Add(text);
        }
    }

    public void Dispose()
    {
        StaticState.Reset();
        EngineLog.Written -= Listen;
    }
}
