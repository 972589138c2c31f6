using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.Battle.Flow;
using Vyr.Battle.Net;
using Vyr.Content;
using Vyr.DevTools;
using Vyr.Lobby;
using Vyr.Sdk;
using Vyr.Tables;
using Vyr.Ui;

namespace Vyr.App;

/// <summary>
/// The start-up sequence, from the first frame to the login screen: storage permission, content update, tables, languages, scripts. It
/// runs again on each return to the login.
/// </summary>
public sealed partial class GameRoot
{
    private const int StorageRequest = 1006;
    private const string StoragePermission = "android.permission.WRITE_EXTERNAL_STORAGE";

    private static int shownWorld = -1;

    private Routine? startUp;
    private bool isVersion;

    /// <summary>The login screen has been shown in this run.</summary>
    public static bool isInit => shownWorld == Host.Generation;

    /// <summary>True from the start of the sequence until the login screen shows; the loading bar is in use meanwhile.</summary>
    public bool isStarting { get; private set; }

    public IEnumerator Initialize()
    {
        isStarting = true;
        EngineLog.Info("[init]开始初始化游戏");
        recordTime = Since.Elapsed;
        Language.LoadLanguageBeforeAB();
        Report("[init]@1加载本地语言耗时：", isOver: false);
        isVersion = false;
        // After a scene change the bar is already showing.
        if (loadPanel is { bar.Object.ActiveSelf: false })
            loadPanel.StartProgress(Language.GetValue("Resource_02"));
        DebugLog();
        if (Platform.GetURL() == null)
        {
            PopupMessageUI.ShowBuildinFrame(Language.GetValue("Resource_06"), Language.GetValue("Popup_01"), Host.Quit);
            yield break;
        }
        Config.authUrl = Platform.GetServerURL();
        Config.IsShowLoginUI = Platform.IsShowLoginUI();
        Config.IsOpenCreateRoom = Platform.IsOpenCreateRoom();
        DeveloperTools.Install();
        var request =
            new JObject { ["reqID"] = StorageRequest, ["permissionCode"] = StorageRequest, ["strPermission"] = StoragePermission };
        SDKManager.CallJavaOrOCBridge("ReqPermissionDlg", request.ToString(Formatting.None), handlePermissionResult);
        yield return null;
    }

    /// <summary>The content needs storage, so a refusal asks again until the permission is granted.</summary>
    public void handlePermissionResult(string jsonData)
    {
        int result;
        try
        {
            var answer = JObject.Parse(jsonData);
            if ((int?)answer["permissionCode"] != StorageRequest || (int?)answer["result"] is not { } given)
                return;
            result = given;
        }
        catch (Exception error)
            when (error is JsonException or FormatException or ArgumentException or OverflowException or InvalidCastException)
        {
            return;
        }
        switch (result)
        {
            case 1:
                Begin();
                break;
            case 3:
                Ask("AndroidPermission_Storage_ForbiddenError", false, () =>
                {
                    if (!UAndroid.CheckSelfPermission(StoragePermission))
                    {
                        UAndroid.StartAppSettings();
                        return;
                    }
                    PopupPanelUI.CloseFrameWithoutCallBack();
                    Begin();
                });
                break;
            default:
                Ask("AndroidPermission_Storage_NormalError", true,
                    () => SDKManager.CallJavaOrOCBridge("PopupReqPermission", jsonData, handlePermissionResult));
                break;
        }

        static void Ask(string text, bool confirmCloses, Action confirm) =>
            PopupPanelUI.ShowBuildinFrame(Language.GetValue("AndroidPermission_ExplanationTitle"), Language.GetValue(text),
                PopupLevel.Error, confirm, Host.Quit, confirmCloses);
    }

    /// <summary>Guarded, so that a repeated permission result doesn't start the sequence twice.</summary>
    private void Begin()
    {
        if (startUp is not { IsDone: false })
            startUp = StartRoutine(gameInitProcess());
    }

    public IEnumerator gameInitProcess()
    {
        versionManager.Initialize();
        loadPanel?.RefreshVersion();
        while (!isVersion)
            yield return null;
        loadPanel?.RefreshVersion();
        Report("[init]@版本检查耗时：");
        if (!VersionManager.IsInstallationWhole())
        {
            EngineLog.Error("Some of the installed content is missing or damaged");
            StartAgain();
            yield break;
        }

        var loaded = new LoadingShare();
        yield return loaded.Show(ConfigDataManager.instance.Init(), loadPanel);
        Report("[init]@配置表加载耗时：");
        yield return WaitEndOfFrame.Instance;

        yield return loaded.Show(Language.Initialize(), loadPanel);
        if (!Language.IsInitialized)
        {
            Report("[init]Language Initialize failed, cost time :");
            StartAgain();
            yield break;
        }
        Report("[init]Language Initialize cost time :");

        luaClient = new SceneObject("Lua Related", Object).Add<LuaClient>();
        Util.LoadLuaFiles("PRE_LOAD_LUA_NAMES_AND_DIRECTORYS");
        Report("[init]@初始化lua耗时：");
        loadPanel?.SetProgress(1, Language.GetValue("LoadingPrompt_02"));
        yield return WaitEndOfFrame.Instance;

        if (Config.isUseSdk)
            SDKManager.InitLuaMsg();
        MsgM.Init();
        loadPanel?.SetProgress(1, Language.GetValue("LoadingPrompt_05"));
        yield return WaitEndOfFrame.Instance;

        LoginUI.ShowFrame();
        shownWorld = Host.Generation;
        Report("[init]@显示登录界面耗时：");
        yield return null;
        isStarting = false;
        loadPanel?.EndProgress();
        EngineLog.Info("游戏初始化完成，显示登录界面");
    }

    /// <summary>The number of remaining steps is unknown, so each yield fills a fraction of what is left of the bar.</summary>
    private sealed class LoadingShare
    {
        private const float PerStop = 0.18f;

        private float part = 0.1f;

        public IEnumerator Show(IEnumerator steps, LoadPanel? panel)
        {
            panel?.SetProgress(part, Language.GetValue("LoadingPrompt_02"));
            while (steps.MoveNext())
            {
                yield return steps.Current;
                panel?.SetProgress(part += (1 - part) * PerStop, Language.GetValue("LoadingPrompt_02"));
            }
        }
    }

    private void WatchStart()
    {
        if (startUp is not { IsDone: true } ended)
            return;
        startUp = null;
        if (ended.Error != null)
            StartAgain();
    }

    /// <summary>Content that the client can't start with counts as corrupt: shows a message and reinstalls it.</summary>
    private void StartAgain() => PopupMessageUI.ShowBuildinFrame(Language.GetValue("LoadingError_02"), Language.GetValue("Popup_01"), () =>
    {
        ClearGameCache();
        VersionManager.ForgetInstallation();
        isVersion = false;
        Begin();
    });

    /// <summary>Clears the last session's state: scripts, dialogs, downloads, coroutines, the battle connection and the tables.</summary>
    public void ClearGameCache()
    {
        startUp?.Stop();
        startUp = null;
        if (luaClient.IsAlive())
            EngineExtends.Destroy(luaClient.Object);
        luaClient = null;
        GuideM.Clear();
        popupManager.Clear();
        versionManager.Reset();
        downloadManager.StopAll();
        MyCoroutine.StopAllCoroutines();
        BattleDataMgr.instance?.Destroy();
        RakNetManager.instance.Destroy();
        ConfigDataManager.instance.Clear();
        Util.ClearMemory();
    }
}
