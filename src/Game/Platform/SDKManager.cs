using System.Collections;
using Vyr.App;
using Vyr.Battle.Flow;
using Vyr.Lobby;

namespace Vyr.Sdk;

/// <summary>
/// Requests to the native platform: a name and a JSON text go out, and the response arrives later through <see cref="SDKReciver"/>. The
/// last callback registered under a name receives every response to it.
/// </summary>
public static class SDKManager
{
    private const string Class = "qelv.dravlen.com.uandroidlib.SdkJavaBridge";
    private const string Notification = "kelvoasdk_onreceivenotification";

    private static readonly Dictionary<string, Action<string>> m_CsSdkInterfaceCallBacks = [];
    private static readonly Dictionary<string, ScriptFunction> m_LuaSdkInterfaceCallBacks = [];
    private static ISdkInterface[] m_SdkComponents = [];
    private static INativeClass? m_SdkJavaClass;
    private static ScriptFunction? noticeLuaFun;
    private static ScriptTable? opcode;

    public static SceneObject? SdkManagerGo { get; private set; }

    /// <summary>Told by the version server, and sent along with the login.</summary>
    public static int CurrentChannelId { get; set; }

    public static ScriptTable? SDKOpcode => opcode;

    private static bool bInit => SdkManagerGo.IsAlive();

    public static void Init()
    {
        if (bInit)
            return;
        SdkManagerGo = new SceneObject("SDKReciver") { SurvivesSceneLoads = true };
        SdkManagerGo.Add<SDKReciver>();
        ForgetCallBacks();
        if (SceneDirector.Instance is { } director)
        {
            director.OnSceneExitHandler.Add(HandleSceneExit);
            director.OnSceneReadyHandler.Add(HandleSceneReady);
            director.OnSceneEnterHandler.Add(HandleSceneEnter);
        }
        foreach (var kit in SDKPlatformConfig.GetSDKComponents().Values)
            if (kit != null)
                SdkManagerGo.Add(kit);
        List<ISdkInterface> kits = [];
        SdkManagerGo.GetAll(kits);
        m_SdkComponents = [.. kits];
        foreach (var kit in m_SdkComponents)
            kit.Activate();
        CrashReportManager.Init();
        m_SdkJavaClass = NativeBridge.Bind(Class);
        m_SdkJavaClass?.Call("SdkInit", "");
    }

    /// <summary>Looks up the script's handler, which may be defined only some frames later.</summary>
    public static void InitLuaMsg()
    {
        if (!FindScripts())
            MyCoroutine.DispatchService(Retry(), true);

        static IEnumerator Retry()
        {
            do
                yield return null;
            while (!FindScripts());
        }
    }

    private static bool FindScripts()
    {
        var scripts = LuaClient.GetMainState();
        opcode = scripts?.FindTable("SDKOpcode");
        noticeLuaFun = scripts?.FindFunction("SDKMsgM.CSDispatch");
        return opcode != null && noticeLuaFun != null;
    }

    public static void Destroy()
    {
        ForgetCallBacks();
        foreach (var kit in m_SdkComponents)
            kit.Destroy();
        m_SdkComponents = [];
        SceneObject.DestroyNow(SdkManagerGo);
        SdkManagerGo = null;
        if (SceneDirector.Instance is not { } director)
            return;
        director.OnSceneExitHandler.Remove(HandleSceneExit);
        director.OnSceneReadyHandler.Remove(HandleSceneReady);
        director.OnSceneEnterHandler.Remove(HandleSceneEnter);
    }

    private static void ForgetCallBacks()
    {
        m_CsSdkInterfaceCallBacks.Clear();
        foreach (var function in m_LuaSdkInterfaceCallBacks.Values)
            function.Dispose();
        m_LuaSdkInterfaceCallBacks.Clear();
    }

    // Requests

    /// <summary>Keeps the callback that was registered under this name before.</summary>
    public static void CallJavaOrOCBridge(string funcName, string jsonData) =>
        m_SdkJavaClass?.Call("CallJavaBridgeFun", funcName, jsonData);

    public static void CallJavaOrOCBridge(string funcName, string jsonData, Action<string>? callBack)
    {
        m_CsSdkInterfaceCallBacks.Remove(funcName);
        if (callBack != null)
            m_CsSdkInterfaceCallBacks.Add(funcName, callBack);
        CallJavaOrOCBridge(funcName, jsonData);
    }

    public static void CallJavaOrOCBridge(string funcName, string jsonData, ScriptFunction? luaCallBack)
    {
        if (m_LuaSdkInterfaceCallBacks.Remove(funcName, out var old) && old != luaCallBack)
            old.Dispose();
        if (luaCallBack != null)
            m_LuaSdkInterfaceCallBacks.Add(funcName, luaCallBack);
        CallJavaOrOCBridge(funcName, jsonData);
    }

    // Responses

    public static void onLoginFinish(string json) => Answer("StartLogin", json);
    public static void onPayFinish(string json) => Answer("StartPay", json);
    public static void onBindFinish(string json) => Answer("BindAccount", json);
    public static void onSwitchAccountFinish(string json) => Answer("SwitchAccount", json);
    public static void onBindOrSwitchAccountFinish(string json) => Answer("SwitchOrBindAccount", json);
    public static void OnPermissionPass(string json) => Answer("ReqPermissionDlg", json);
    public static void onGoogleGameSignIn(string json) => Answer("GoogleGameSignIn", json);
    public static void onGoogleGameSignOut(string json) => Answer("GoogleGameSignOut", json);
    public static void IsGoogleGameAutoSignIn(string json) => Answer("IsGoogleGameAutoSignIn", json);
    public static void onReceiveNotification(string json) => noticeLuaFun?.Call(Notification, json);
    public static void onAction(string json) { }

    private static void Answer(string funcName, string json)
    {
        m_CsSdkInterfaceCallBacks.GetValueOrDefault(funcName)?.Invoke(json);
        m_LuaSdkInterfaceCallBacks.GetValueOrDefault(funcName)?.Call(json);
    }

    // Scenes

    public static void HandleSceneExit(NScene? scene) => Tell(scene, "Exit", static (kit, scene) => kit.HandleSceneExit(scene));
    public static void HandleSceneReady(NScene? scene) => Tell(scene, "Ready", static (kit, scene) => kit.HandleSceneReady(scene));
    public static void HandleSceneEnter(NScene? scene) => Tell(scene, "Enter", static (kit, scene) => kit.HandleSceneEnter(scene));

    private static void Tell(NScene? scene, string what, Action<ISdkInterface, NScene?> call)
    {
        foreach (var kit in m_SdkComponents)
            call(kit, scene);
        var name = scene switch { MainScene => "SceneMain", BattleScene => "SceneBattle", _ => null };
        if (name != null)
            m_SdkJavaClass?.Call(name + what, Model.instance().player?.ToString() ?? "null");
    }

    // Voice chat

    public static void SwitchMic(bool enable) => Voice?.OnOpenMic(enable);
    public static void SwitchSpeaker(bool enable, int voiceRoomId, Action<bool>? callBack) =>
        Voice?.OnOpenSpeaker(enable, voiceRoomId, callBack);
    public static void SetSpeakerVolume(float volume) => Voice?.SetSpeakerVolume(volume);

    private static VoiceChatStart? Voice => SdkManagerGo.OrNull()?.Get<VoiceChatStart>();
}
