using System.Diagnostics;
using System.Globalization;
using Vyr.Content;
using Vyr.Lobby;
using Vyr.Rendering;
using Vyr.Sdk;
using Vyr.Tables;
using Vyr.Ui;

namespace Vyr.App;

/// <summary>
/// The object that carries the client's long-lived services. They live as long as the program; the return to the login only resets them.
/// </summary>
public sealed partial class GameRoot : Singleton<GameRoot>
{
    private static readonly Stopwatch Since = Stopwatch.StartNew();

    private TimeSpan recordTime;

    /// <summary>The script host; each start-up creates a new one.</summary>
    public LuaClient? luaClient { get; private set; }
    public LoadPanel? loadPanel { get; private set; }
    public PopupM popupManager { get; private set; } = null!;
    public PanelManager panelMgr { get; private set; } = null!;
    public NetController netController { get; private set; } = null!;
    public SceneDirector sceneDirector { get; private set; } = null!;
    public VersionManager versionManager { get; private set; } = null!;
    public DownloadManager downloadManager { get; private set; } = null!;
    public LuaScriptsInitManager luaScriptInitMgr { get; private set; } = null!;
    public UIAudioManager uiAudioManager { get; private set; } = null!;

    /// <summary>The running script host; unlike <see cref="luaClient"/> it is already set while the start scripts run.</summary>
    public static LuaClient? luaScriptMgr => LuaClient.Instance.OrNull();

    protected override void WhenCreated()
    {
        Device.Orientation = ScreenOrientation.AnyLandscape;
        recordTime = Since.Elapsed;
        popupManager = Object.Add<PopupM>();
        panelMgr = Object.Add<PanelManager>();
        sceneDirector = Object.Add<SceneDirector>();
        netController = Object.Add<NetController>();
        versionManager = Object.Add<VersionManager>();
        uiAudioManager = Object.Add<UIAudioManager>();
        downloadManager = Object.Add<DownloadManager>();
        luaScriptInitMgr = Object.Add<LuaScriptsInitManager>();
        versionManager.onVersionFinished += OnVersionFinished;

        loadPanel = Assets.TryFind<Template>("LoadPanel")?.Instantiate(Object).Get<LoadPanel>();
        Report("[init]创建加载面板耗时：");
        InAppWeb.Create();
        if (!Config.isUseSdk)
            return;
        SDKManager.Init();
        Report("[init]初始化sdk耗时：");
    }

    protected override void EachFrame()
    {
        if (Input.WentDown(Key.Escape))
            OnSystemEscapeClick();
        WatchStart();
    }

    /// <summary>The phone's back button closes the topmost window.</summary>
    public void OnSystemEscapeClick()
    {
        if (CloseWindow())
            Input.Use(Key.Escape); // or the screen below would go, too
        else if (GuideM.curGuiding != null)
            PopupM.ShowBoolDialog(
                "", Language.GetValue("Popup_08"), Language.GetValue("Popup_01"), Language.GetValue("Popup_02"), Host.Quit, null);
        else
            luaScriptMgr?.CallLuaFunction("close_order_ui");
    }

    /// <summary>False when no window is open. Dialogs that need an answer and wait overlays stay open.</summary>
    private bool CloseWindow()
    {
        if (popupManager.HasPopupByLevel(PopupLevel.Error) || PopupPanelUI.MustBeAnswered || PopupMessageUI.MustBeAnswered)
            return true;
        if (InAppWeb.instance.OrNull()?.GoAway() == true)
            return true;
        if (PopupList.Opened is { } list)
        {
            list.Close();
            return true;
        }
        if (PopupM.IsBoolDialogShowing())
            PopupM.CloseBoolDialog();
        else if (PopupM.IsMessageDialogShowing())
            PopupM.CloseMessageDialog();
        else if (PopupM.IsPriceDialogPlayAnimation())
            PopupM.ClosePriceDialog();
        else
            return LoadingUI.IsMasking;
        return true;
    }

    public void DebugLog()
    {
        EngineLog.Info($"游戏质量 : {QualityProfile.Current.Name}");
        EngineLog.Info($"分辨率 : {Screen.Width}x{Screen.Height}");
        EngineLog.Info($"系统内存 : {Device.Hardware.SystemMemory}");
        EngineLog.Info($"显存 : {Device.Hardware.GraphicsMemory}");
    }

    /// <summary>Logs the time of the start-up step that ends here, and restarts the timer if the step is over.</summary>
    private void Report(string step, bool isOver = true)
    {
        var now = Since.Elapsed;
        EngineLog.Info(step + (now - recordTime).TotalSeconds.ToString("0.000", CultureInfo.InvariantCulture));
        if (isOver)
            recordTime = now;
    }
}
