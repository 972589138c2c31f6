using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Lobby.fsm;
using Vyr.Sdk;
using Vyr.Tables;
using Vyr.Ui;

namespace Vyr.Lobby;

/// <summary>
/// Login, reconnection and kick-out. <see cref="state"/> says what happened; in the next frame the machine follows and acts on it:
/// prepare → connect ⇄ unconnect ⇄ reconnect, and kickout, from where only the login leads on. A player in a battle or a lesson is
/// neither covered nor asked before he needs the lobby again.
/// </summary>
public sealed partial class NetController
{
    private const float ReconnectPauseSeconds = 5;

    /// <summary>The error of a login whose session key has expired: a retry would not help.</summary>
    private const string SignInExpired = "4";

    /// <summary>A lost socket is opened again without asking.</summary>
    private bool m_IsNeedToReconnectLogicServer = true;
    private bool isKickOut, bReconnecting;
    private E_KickOutErrorCode m_KickOutErrorCode;
    private Routine? reconnectToServerCoroutine;

    public enum State { Unknown, Prepare, Unconnected, Connected, Reconnect, Pause, KickOut, MAX_COUNT }

    public enum NetErrorCode { LoseGameLogic = 1000, LoseRoomServer, ReconnectFailed, KickOut }

    /// <summary>Hears every change of <see cref="state"/>.</summary>
    public Action<State>? HandleServerState { get; set; }

    public bool isNeedToReconnectLogicServer
    {
        get => m_IsNeedToReconnectLogicServer;
        set => m_IsNeedToReconnectLogicServer = value;
    }

    public State state
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            HandleServerState?.Invoke(value);
        }
    }

    public override void Init()
    {
        base.Init();
        var prepare = new fsm.State("prepare", stateMachine);
        var connect = new fsm.State("connect", stateMachine) { onEnter = EnterConnectState, onExit = (_, _) => isConnected = false };
        var reconnect =
            new fsm.State("reconnect", stateMachine) { onEnter = (_, _) => EnterReconnectState(), onExit = (_, _) => StopReconnecting() };
        var unconnect = new fsm.State("unconnect", stateMachine) { onEnter = (_, _) => EnterUnconnectState() };
        var kickout = new fsm.State("kickout", stateMachine) { onEnter = (_, _) => EnterKickOutState() };

        prepare.Add<Transition>(connect, cond_IsConnect);
        prepare.Add<Transition>(unconnect, cond_IsUnconnect);
        connect.Add<Transition>(unconnect, cond_IsUnconnect);
        reconnect.Add<Transition>(connect, cond_IsConnect);
        reconnect.Add<Transition>(prepare, cond_IsPrepare);
        unconnect.Add<Transition>(prepare, cond_IsPrepare);
        unconnect.Add<Transition>(connect, cond_IsConnect);
        unconnect.Add<Transition>(reconnect, cond_IsReconnect);
        unconnect.Add<Transition>(kickout, cond_IsKickOut);
        kickout.Add<Transition>(prepare, cond_IsPrepare);
    }

    private bool cond_IsPrepare() => state == State.Prepare;
    private bool cond_IsConnect() => state == State.Connected;
    private bool cond_IsUnconnect() => state == State.Unconnected;
    private bool cond_IsReconnect() => state == State.Reconnect;
    private bool cond_IsKickOut() => state == State.KickOut;

    /// <summary>Connects to <see cref="Model.selectedServer"/> and logs in. A connection that stands is given up for the new one.</summary>
    public void StartConnectToSocket()
    {
        if (m_pSocket != null || state is not (State.Unknown or State.Prepare))
            BeginAnew();
        BeginWait();
        state = State.Prepare;
        connectGameLogicSocket();
    }

    // The player may press the button again while a login hangs, and the machine knows no way from there to another login.
    private void BeginAnew()
    {
        StopHeartBeat();
        StopReconnecting();
        EndWait();
        CloseConnectWithServer();
        isConnected = bReconnecting = isKickOut = false;
        state = State.Prepare;
        RestartFSM();
    }

    // The socket

    private void OnSocketConnected()
    {
        bReconnecting = false;
        state = State.Connected;
    }

    private void OnSocketClose(string reason)
    {
        EngineLog.Info("游戏服务器连接关闭！" + reason);
        if (state != State.Reconnect)
            state = State.Unconnected;
    }

    private void OnSocketError(string error)
    {
        EngineLog.Info("游戏服务器连接错误：" + error);
        if (state != State.Reconnect)
            state = State.Unconnected;
    }

    // Login

    private void EnterConnectState(fsm.State from, fsm.State to)
    {
        isConnected = m_IsNeedToReconnectLogicServer = true;
        Log.Write("游戏服务器连接成功！===>>");
        var model = Model.instance();
        var device = JObject.Parse(UAndroid.GetDeviceInfo() ?? GetDeviceInfo());
        object?[] identity = [model.userId, model.sessionKey, Model.selectedServer?.id ?? 0, device];
        if (from.name == "reconnect")
        {
            // Only a lobby that numbers its messages knows what to do with the number.
            object?[] received = lastSequence == 0 ? [] : [lastSequence];
            SendPackage(Opcode.Reconnection, onReconnectionResult, onLoginTimeOut, E_SocketChannel.GameLogic, [.. identity, .. received]);
        }
        else
        {
            lastSequence = 0;
            SendPackage(Opcode.Login, onLoginResult, onLoginTimeOut, E_SocketChannel.GameLogic, identity);
        }
        onConnected?.Invoke();
    }

    /// <summary>The device record on platforms without the native plug-in.</summary>
    public static string GetDeviceInfo() => new JObject
    {
        ["pack_name"] = "com.dravlen.qelv",
        ["channel_id"] = " ",
        ["idfa"] = " ",
        ["android_id"] = " ",
        ["google_aid"] = " ",
        ["os_type"] = "android",
        ["os_version"] = " ",
        ["app_version"] = " ",
        ["device_model"] = " ",
        ["app_version_first"] = "0.2.0.63",
    }.ToString(Formatting.None);

    private void onLoginResult(JObject? para)
    {
        if (ErrorOf(para) is { } code)
        {
            Log.Write("Login in Game Logic Server Failed, code: {0}!", code);
            var message = $"{Language.GetValue("ErrorList_" + code)}(code:{code})";
            PopupM.ShowOneButtonPopup(message, PopupLevel.Error, code == SignInExpired ? onReturnLogin : null);
            GiveUp();
            return;
        }
        StartHeartBeat();
        Model.instance().RequestAccount();
    }

    private void onLoginTimeOut()
    {
        EndWait();
        Log.Write(LogLevel.ERROR, "Login in Game Logic Server Time out!");
        CreateRole.instance.OrNull()?.StartEndAnimation();
        GiveUp();
    }

    /// <summary>A request on the way into the lobby. An answer that can't be handled ends the login, and the player is told.</summary>
    internal static void AskForLogin(string opcode, Action<JObject?> take, Action? onTimeOut, params object?[] args)
    {
        SendPackage(opcode, TakeOrFail, onTimeOut ?? GiveUpUnlessReconnecting, E_SocketChannel.GameLogic, args);

        static void GiveUpUnlessReconnecting()
        {
            if (Instance is { state: State.Connected } lobby)
                lobby.onLoginTimeOut();
        }

        void TakeOrFail(JObject? para)
        {
            try
            {
                take(para);
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, $"Login, the answer to '{opcode}'");
                Instance?.onLoginTimeOut();
            }
        }
    }

    private void GiveUp()
    {
        m_IsNeedToReconnectLogicServer = false;
        state = State.Unconnected;
    }

    /// <summary>The code of an answer that tells of a failure.</summary>
    internal static string? ErrorOf(JObject? para) =>
        para?["error"] is { Type: not JTokenType.Null } error ? ((error as JObject)?["code"] ?? error).ToString() : null;

    // A lost connection

    private void EnterUnconnectState()
    {
        StopHeartBeat();
        MsgM.NoticeLuaFun?.Call(Opcode.CONNECT_BATTLESERVER_FAIL);
        if (!isKickOut && m_IsNeedToReconnectLogicServer)
            KeepLostRequests();
        CloseConnectWithServer();
        if (isKickOut)
        {
            EndWait();
            state = State.KickOut;
            isKickOut = false;
            m_IsNeedToReconnectLogicServer = true;
        }
        else if (m_IsNeedToReconnectLogicServer)
            state = State.Reconnect;
        else
        {
            EndWait();
            reconnectToServerCoroutine = StartRoutine(TellThatTheLineIsLost());
        }
    }

    private IEnumerator TellThatTheLineIsLost()
    {
        while (!Places.AwaitLobby)
            yield return null;
        PopupM.ShowOneButtonPopup(Language.GetValue("LogicServerConnectLose"), PopupLevel.Error, ReturnToLoginScene);
    }

    private void EnterReconnectState()
    {
        if (!bReconnecting)
            StartReconnecting();
    }

    private void StartReconnecting()
    {
        StopReconnecting();
        bReconnecting = true;
        BeginWait(Language.GetValue("Popup_05"));
        reconnectToServerCoroutine = StartRoutine(ReConnectToServer());
    }

    private void StopReconnecting()
    {
        reconnectToServerCoroutine?.Stop();
        reconnectToServerCoroutine = null;
    }

    private IEnumerator ReConnectToServer()
    {
        for (var count = 0; count < TryReconnectCount;)
        {
            if (state == State.Connected)
            {
                bReconnecting = false;
                yield break;
            }
            CloseConnectWithServer();
            connectGameLogicSocket();
            Log.Write("Try to Reconnect to Socket, time:{0}", ++count);
            for (var end = Clock.GameTime + ReconnectPauseSeconds; Clock.GameTime < end;)
            {
                // A player who fights on is neither covered nor, after three tries, asked.
                if (!Places.AwaitLobby)
                    count = 0;
                yield return null;
            }
        }
        bReconnecting = false;
        CloseConnectWithServer();
        EndWait();
        showReconnectFailPanel();
    }

    private void showReconnectFailPanel() =>
        PopupM.ShowTwoButtonsPopup(Language.GetValue("Popup_04"), PopupLevel.Error, StartReconnecting, ReturnToLoginScene);

    private void onReconnectionResult(JObject? para)
    {
        if (para == null || ErrorOf(para) != null)
        {
            Log.Write(LogLevel.ERROR, "Reconnect to Game Logic Server Failed, code: {0}!", para?["error"]);
            GiveUp();
            return;
        }
        var model = Model.instance();
        model.sessionKey = (string?)para["session_key"] ?? model.sessionKey;
        MsgM.NoticeLuaFun?.Call(Opcode.RECONNECTIONSUCCEED);
        if (!model.isLoaded)
            model.RequestAccount();
        else if (Places.IsPlaying)
            EndWait();
        else
            GetRoomInfo();
        StopReconnecting();
        StartHeartBeat();
        bReconnecting = false;
        state = State.Connected;
        ReportLostRequests();
        GuideM.SaveNext();
    }

    // Kick-out

    /// <summary>The server closes the socket next.</summary>
    private void OnKickout(string cmd, JObject? para)
    {
        isKickOut = true;
        if (para?["kick_out"] is { Type: JTokenType.Integer } reason)
            m_KickOutErrorCode = (E_KickOutErrorCode)(int)reason;
    }

    private void EnterKickOutState()
    {
        PopupM.Instance?.Clear();
        var known = Enum.IsDefined(m_KickOutErrorCode) ? (int)m_KickOutErrorCode : 0;
        var reason = Language.GetValue($"KickOut_{known:00}");
        PopupM.ShowOneButtonPopup($"{reason}(error code :{(int)m_KickOutErrorCode})", PopupLevel.Error, ReturnToLoginScene);
        state = State.Prepare;
    }

    /// <summary>Back to the login, which asks who the player is instead of letting the same one in again.</summary>
    public void SignOut()
    {
        Preferences.Delete(LoginUI.LastLogin);
        ReturnToLoginScene();
    }

    /// <summary>The one way back to the login, from everywhere.</summary>
    public void ReturnToLoginScene()
    {
        Places.ReturnToLogin();
        ClearCacheData();
        BeginAnew();
    }

    public void ReturnToMainScene() => Places.ReturnToLobby();

    /// <summary>The account had no role; now it has one, and the login goes on where it stopped. The screen goes with its scene.</summary>
    private void OnRoleCreated(string cmd, JObject? para)
    {
        LoadingUI.Close();
        if (ErrorOf(para) is { } code)
        {
            PopupM.ShowMessageDialog(Language.GetValue("ErrorList_" + code));
            return;
        }
        BeginWait();
        Model.instance().RequestAccount();
    }
}
