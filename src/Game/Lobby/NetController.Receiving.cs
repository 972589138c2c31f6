using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using Vyr.App;
using Vyr.Ui;

namespace Vyr.Lobby;

/// <summary>The socket, and what comes from it: one message in each physics step, in order of arrival.</summary>
public sealed partial class NetController
{
    /// <summary>A second's worth.</summary>
    private const int MostStepsWithoutTimeOutCheck = 50;

    private const char LobbyChannelDigit = (char)('0' + (int)E_SocketChannel.GameLogic);

    private readonly Queue<string> m_OtherThreadReceivedMsgs = new();
    private WebSocketLink? m_pSocket;

    /// <summary>Why the server closed the socket, kept until all its earlier messages are handled.</summary>
    private string? closeReason;

    private int stepsSinceTimeOutCheck;

    /// <summary>A room token lets its holder take the player's seat, so it stays out of the log.</summary>
    [GeneratedRegex("(?<=\"[Tt]oken\":\")[^\"]+")]
    private static partial Regex RoomToken { get; }

    /// <summary>On any thread.</summary>
    public void AddReceiveMsg(string data)
    {
        lock (m_OtherThreadReceivedMsgs)
            m_OtherThreadReceivedMsgs.Enqueue(data);
    }

    /// <summary>Pending requests are dropped without their callbacks, and with them what covers the screen for them.</summary>
    public void CloseConnectWithServer()
    {
        CloseSocket();
        LoadingUI.Close();
        foreach (var node in m_SendedActiveMsgPackages)
            MessageNodeFactory.Return(node);
        m_SendedActiveMsgPackages.Clear();
    }

    private void connectGameLogicSocket()
    {
        if (Model.selectedServer is not { } server)
        {
            EndWait();
            Log.Write(LogLevel.ERROR, "Selected Server is null!");
            return;
        }
        if (m_pSocket != null)
        {
            CloseSocket();
            Log.Write(LogLevel.ERROR, "Socket did not close normally!");
        }
        var socket = WebSocketLink.Create($"ws://{server.host}:{server.port}/rpc");
        socket.Opened += () => Notice(socket, OnSocketConnected);
        socket.Closed += reason => Notice(socket, () => closeReason = reason);
        socket.Failed += error => Notice(socket, () => OnSocketError(error));
        socket.Received += (message, isText) => OnReceiveGameLogicMessage(socket, message, isText);
        m_pSocket = socket;
        socket.Connect();
    }

    /// <summary>Events of an abandoned socket must not affect its successor.</summary>
    private void Notice(WebSocketLink socket, Action act) => MainThread.Post(() =>
    {
        if (socket == m_pSocket)
            act();
    });

    private void CloseSocket()
    {
        var socket = m_pSocket;
        if (socket == null)
            return;
        socket.Close();
        if (closeReason != null)
            OnSocketClose(closeReason);
        closeReason = null;
        lock (m_OtherThreadReceivedMsgs)
        {
            m_pSocket = null;
            m_OtherThreadReceivedMsgs.Clear();
        }
    }

    /// <summary>On the socket's thread.</summary>
    private void OnReceiveGameLogicMessage(WebSocketLink socket, byte[] message, bool isText)
    {
        try
        {
            var bytes = isText || !Config.IsEncryptWebMessage ? message : XXTEA.Decrypt(message, AppConst.WEBMSG_ENCRYPTBYTES);
            if (bytes == null || bytes.Length == 0)
                return;
            var isLogged = IsLogged(LobbyJson.NameOf(bytes));
            var text = ForQueue(bytes);
            if (isLogged)
                Log.AddNetLog($"===== Receive Message ===== \n {RoomToken.Replace(text[..^1], "***")} ");
            lock (m_OtherThreadReceivedMsgs)
                if (socket == m_pSocket)
                    AddReceiveMsg(text);
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            Log.AddNetLog("A message that can't be read was dropped: " + error.Message);
        }
    }

    /// <summary>The text and the digit of its channel, made in one piece: some messages are long.</summary>
    private static string ForQueue(byte[] message)
    {
        var length = Encoding.UTF8.GetCharCount(message) + 1;
        return string.Create(length, message, static (text, bytes) =>
        {
            Encoding.UTF8.GetChars(bytes, text);
            text[^1] = LobbyChannelDigit;
        });
    }

    /// <summary>Handles one message, so that a burst is spread over as many steps.</summary>
    private void Receive()
    {
        var received = globalMessageNode;
        received.Reset();
        string? text;
        bool isLast;
        lock (m_OtherThreadReceivedMsgs)
        {
            m_OtherThreadReceivedMsgs.TryDequeue(out text);
            isLast = m_OtherThreadReceivedMsgs.Count == 0;
        }
        received.DecodeReceiveData(text);
        if (received.Sequence != 0)
            lastSequence = received.Sequence;
        if (!string.IsNullOrEmpty(received.opcode))
            Answer(received);
        // After a long stall the answers may all be here already; but a queue that never empties must not keep requests waiting.
        if (isLast || ++stepsSinceTimeOutCheck > MostStepsWithoutTimeOutCheck)
            TimeOut();
        if (!string.IsNullOrEmpty(received.opcode))
            MsgM.Execute(received.opcode, received.jsonData, received.data);
        if (!isLast || closeReason is not { } reason)
            return;
        closeReason = null;
        OnSocketClose(reason);
    }

    /// <summary>Each answer of the account server belongs to the request that asked for it.</summary>
    private void ReceiveHttp()
    {
        for (var i = 0; i < m_SendedActiveMsgPackages.Count; i++)
        {
            var node = m_SendedActiveMsgPackages[i];
            if (!IsPending(node) || node.Exchange?.TakeAnswer() is not { } answer)
                continue;
            m_SendedActiveMsgPackages.RemoveAt(i--);
            node.DecodeReceiveData($"{answer}%{node.opcode}{(int)E_SocketChannel.HttpRequest}");
            var (name, content, text) = (node.opcode!, node.jsonData, node.data);
            Complete(node);
            MessageNodeFactory.Return(node);
            MsgM.Execute(name, content, text);
        }
    }

    /// <summary>There is at most one request of a name under way.</summary>
    private void Answer(MessageNode received)
    {
        var index = m_SendedActiveMsgPackages.FindIndex(sent =>
            IsPending(sent) && sent.opcode == received.opcode && sent.channel == received.channel);
        if (index < 0)
        {
            AnswerLost(received);
            return;
        }
        var node = m_SendedActiveMsgPackages[index];
        m_SendedActiveMsgPackages.RemoveAt(index);
        node.jsonData = received.jsonData;
        Complete(node);
        MessageNodeFactory.Return(node);
    }

    private static bool IsPending(MessageNode node) => node is { IsActive: true, IsTimeOut: false, IsSuccess: false };

    private static void Complete(MessageNode node)
    {
        try
        {
            node.SetDone();
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, $"The answer to '{node.opcode}'");
        }
    }

    private void TimeOut()
    {
        stepsSinceTimeOutCheck = 0;
        var now = Clock.RealTime;
        for (var i = 0; i < m_SendedActiveMsgPackages.Count; i++)
        {
            var node = m_SendedActiveMsgPackages[i];
            if (!IsPending(node) || node.BeginTimeStamp <= 0 || now < node.BeginTimeStamp + TimeOutCount)
                continue;
            ReportTimeOut(node);
        }
    }

    private static void ReportTimeOut(MessageNode node)
    {
        try
        {
            node.SetTimeOut();
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, $"The time-out of '{node.opcode}'");
        }
    }
}
