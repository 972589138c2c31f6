using System.Collections;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.App;

namespace Vyr.Lobby;

/// <summary>Requests and the heartbeat.</summary>
public sealed partial class NetController
{
    private const float HeartBeatSeconds = 5;

    private Routine? m_HeartBeatCoroutine;
    private int m_CurrentTick;

    /// <summary>Silently dropped while the lobby isn't connected, and while the same request waits for its answer.</summary>
    public static void SendPackage(
        string opcode, Action<JObject?>? resultCallBack, Action? timeOutCallBack, E_SocketChannel channel, params object?[]? args) =>
        Instance?.Send(opcode, resultCallBack, timeOutCallBack, channel, args);

    public static void SendPackage(string opcode, params object?[]? args) =>
        SendPackage(opcode, null, null, E_SocketChannel.GameLogic, args);

    public static void SendRoomServerPackage(string opcode, params object?[]? args) => SendPackage(opcode, args);

    /// <summary>Asks the account server, which needs no login.</summary>
    public static void SendHttpRequest(string opcode, Action<JObject?>? callBack, Action? timeOutCallBack, params object?[]? args) =>
        Instance?.Post(opcode, callBack, timeOutCallBack, args);

    public static void SendHttpRequest(string opcode, Action<JObject?>? callBack, params object?[]? args) =>
        SendHttpRequest(opcode, callBack, null, args);

    /// <summary>The arguments are the text of a JSON array.</summary>
    public static void SendGmPackage(string opcode, string? args)
    {
        if (Instance is not { isConnected: true } lobby)
            return;
        var parameters = string.IsNullOrEmpty(args) ? [] : JArray.Parse(args);
        var text = new JObject { ["func_name"] = opcode, ["params"] = parameters }.ToString(Formatting.None);
        if (!lobby.Transmit(opcode, Encoding.UTF8.GetBytes(text)))
            return;
        Log.AddNetLog("===== SendGMMessage =====\n" + text);
        lobby.AddSendMsgNode(MessageNodeFactory.Create(opcode, "", E_MessageType.Send, E_SocketChannel.GameLogic));
    }

    public bool checkHasSendSameOpcode(string opcode, E_SocketChannel channel)
    {
        foreach (var node in m_SendedActiveMsgPackages)
            if (node.opcode == opcode && node.channel == channel)
                return true;
        return false;
    }

    public void AddSendMsgNode(MessageNode node)
    {
        if (!checkHasSendSameOpcode(node.opcode!, node.channel))
            m_SendedActiveMsgPackages.Add(node);
    }

    public void StartHeartBeat()
    {
        StopHeartBeat();
        SendTime();
        m_HeartBeatCoroutine = StartRoutine(Beat());
    }

    public void StopHeartBeat()
    {
        m_HeartBeatCoroutine?.Stop();
        m_HeartBeatCoroutine = null;
    }

    private IEnumerator Beat()
    {
        while (isConnected)
        {
            yield return new WaitSeconds(HeartBeatSeconds);
            SendTime();
        }
    }

    private void SendTime()
    {
        SendPackage(Opcode.Time, OnServerTimeUpdata, OnSilence, E_SocketChannel.GameLogic);
        m_CurrentTick = GameTime.Tick;
    }

    /// <summary>A connection that misses a heartbeat is dead, even if it was never closed.</summary>
    private void OnSilence() => state = State.Unconnected;

    private void OnServerTimeUpdata(JObject? para)
    {
        DelayTime = GameTime.Tick - m_CurrentTick;
        GameTime.SetServerStartTime(unchecked((int)(long)(para?["time"] ?? 0)), para?["offset"].AsInt ?? 0);
    }

    private void Send(string opcode, Action<JObject?>? resultCallBack, Action? timeOutCallBack, E_SocketChannel channel, object?[]? args)
    {
        if (channel == E_SocketChannel.None || !isConnected || checkHasSendSameOpcode(opcode, channel))
            return;
        var node = MessageNodeFactory.Create(opcode, "", null, resultCallBack, timeOutCallBack, E_MessageType.Send, channel);
        node.EncodeData(out var body, args);
        if (body.Length == 0)
        {
            Drop(node, "Encode sending server package {0} Error!");
            return;
        }
        if (IsLogged(opcode))
            Log.AddNetLog("===== SendMessage =====\n" + Encoding.UTF8.GetString(body));
        if (channel != E_SocketChannel.GameLogic || Transmit(opcode, body))
            AddSendMsgNode(node);
        else
            MessageNodeFactory.Return(node);
    }

    private void Post(string opcode, Action<JObject?>? callBack, Action? timeOutCallBack, object?[]? args)
    {
        if (checkHasSendSameOpcode(opcode, E_SocketChannel.HttpRequest))
            return;
        var node = MessageNodeFactory.Create(opcode, "", null, callBack, timeOutCallBack, E_MessageType.Send, E_SocketChannel.HttpRequest);
        node.EncodeHttpData(out var body, opcode, args);
        if (body.Length == 0)
        {
            Drop(node, "Encode sending http server package {0} Error!");
            return;
        }
        node.Exchange = new(opcode, body);
        Log.AddNetLog($"===== Send Http Request :{opcode}=====");
        AddSendMsgNode(node);
    }

    private static void Drop(MessageNode node, string error)
    {
        Log.Write(LogLevel.ERROR, error, node.opcode);
        MessageNodeFactory.Return(node);
    }

    /// <summary>False, and a line in the log, for a message that can't be encrypted.</summary>
    private bool Transmit(string opcode, byte[] body)
    {
        if (Config.IsEncryptWebMessage)
            body = XXTEA.Encrypt(body, AppConst.WEBMSG_ENCRYPTBYTES);
        if (body.Length == 0)
        {
            Log.Write(LogLevel.ERROR, "Encrypt sending server package {0} Error!", opcode);
            return false;
        }
        m_pSocket?.Send(body);
        return true;
    }

    /// <summary>Heartbeats and messages that hold a session key stay out of the log.</summary>
    private static bool IsLogged(string? opcode) => opcode is not (Opcode.Time or Opcode.Login or Opcode.Reconnection or Opcode.CreateRole);
}
