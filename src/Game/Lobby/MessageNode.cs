using System.Collections;
using System.Globalization;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Tables;
using Vyr.Ui;

namespace Vyr.Lobby;

/// <summary>The transport of a request or a message.</summary>
public enum E_SocketChannel
{
    None,
    /// <summary>The lobby's WebSocket.</summary>
    GameLogic,
    /// <summary>A POST to the account server.</summary>
    HttpRequest,
}

public enum E_MessageType { None, Send, Receive }

/// <summary>
/// A request that waits for its answer, and the reader of everything that the servers send. A request is
/// {"func_name": NAME, "params": [...]}, an answer or a push {"func_name": NAME, "data": {...}, "error": {"code": N} or null}.
/// </summary>
public class MessageNode
{
    public string? opcode;
    public string? data;
    public E_MessageType type;
    public E_SocketChannel channel;

    /// <summary>What callbacks and handlers get: the answer's "data", with its "error" as one more member.</summary>
    public JObject? jsonData;

    public Action<JObject?>? ResultCallBack;
    public Action? TimeOutCallBack;

    /// <summary>Of a request to the account server.</summary>
    public LobbyHttp? Exchange;

    public MessageNode() { }

    public MessageNode(string opcode, string data, E_MessageType type, E_SocketChannel channel)
        : this(opcode, data, null, type, channel) { }

    public MessageNode(string opcode, string data, JObject? jsonData, E_MessageType type, E_SocketChannel channel)
    {
        this.opcode = opcode;
        this.data = data;
        this.jsonData = jsonData;
        this.type = type;
        this.channel = channel;
    }

    /// <summary>The sequence number of a message that the lobby resends after a disconnect; 0 for any other.</summary>
    public uint Sequence { get; private set; }

    public bool IsActive { get; set; }
    public bool IsSuccess { get; set; }
    public bool IsTimeOut { get; set; }

    /// <summary>When it was sent, in real time; 0 never times out.</summary>
    public float BeginTimeStamp { get; private set; }

    /// <summary>Empty if an argument is nothing that JSON can hold.</summary>
    public void EncodeData(out byte[] rData, object?[]? args) => EncodeHttpData(out rData, opcode ?? "", args);

    /// <inheritdoc cref="EncodeData"/>
    public void EncodeHttpData(out byte[] rData, string opcode, object?[]? args)
    {
        try
        {
            rData = Encode(opcode, args ?? []);
        }
        catch (JsonException)
        {
            rData = [];
        }
    }

    private static byte[] Encode(string opcode, object?[] args)
    {
        var text = new StringBuilder(128);
        using (var writer = new JsonTextWriter(new StringWriter(text)))
        {
            writer.WriteStartObject();
            writer.WritePropertyName("func_name");
            writer.WriteValue(opcode);
            writer.WritePropertyName("params");
            writer.WriteStartArray();
            foreach (var argument in args)
                WriteArgument(writer, argument);
            writer.WriteEndArray();
            writer.WriteEndObject();
        }
        return Encoding.UTF8.GetBytes(text.ToString());
    }

    // A list is flattened into the parameters.
    private static void WriteArgument(JsonWriter writer, object? argument)
    {
        switch (argument)
        {
            case JToken token: token.WriteTo(writer); break;
            // Lua has only doubles, and the lobby expects integer ids.
            case double number when Math.Floor(number) == number && Math.Abs(number) < 1L << 53: writer.WriteValue((long)number); break;
            case string or byte[] or not IEnumerable: writer.WriteValue(argument); break;
            case IEnumerable list:
                foreach (var item in list)
                    WriteArgument(writer, item);
                break;
        }
    }

    /// <summary>
    /// Reads what waited in the receive queue: the text and one digit for its channel. After an HTTP answer stand "%" and the request's
    /// name.
    /// </summary>
    public void DecodeReceiveData(string? receiveMsgData)
    {
        if (string.IsNullOrEmpty(receiveMsgData))
            return;
        channel = (E_SocketChannel)(receiveMsgData[^1] - '0');
        data = receiveMsgData[..^1];
        try
        {
            if (channel == E_SocketChannel.HttpRequest)
                DecodeHttp(data);
            else
                DecodeMessage(data);
        }
        catch (Exception error) when (error is JsonException or InvalidCastException or ArgumentException or FormatException)
        {
            jsonData = null;
            Log.Write(LogLevel.ERROR, "Get Receive Messgae Error:{0}!", error.Message);
        }
    }

    private void DecodeHttp(string text)
    {
        // The answer may hold "%" itself, a name never does.
        var end = text.LastIndexOf('%');
        if (end < 0)
        {
            Log.Write(LogLevel.ERROR, "Decode http receive string error, lose spliter %}!");
            return;
        }
        opcode = text[(end + 1)..];
        data = text[..end];
        jsonData = LobbyJson.Parse(data);
    }

    private void DecodeMessage(string text)
    {
        var message = LobbyJson.Parse(text);
        opcode = (string?)message["func_name"];
        if (message["seq"] is JValue { Value: long and > 0 and <= uint.MaxValue } sequence)
            Sequence = (uint)sequence;
        var content = message["data"];
        if (content is null or { Type: JTokenType.Null })
            content = new JObject();
        var result = (JObject)content;
        result["error"] = message["error"] ?? JValue.CreateNull();
        jsonData = result;
    }

    public void SetDone()
    {
        IsSuccess = true;
        var callback = ResultCallBack;
        ResultCallBack = null;
        callback?.Invoke(jsonData);
    }

    public void SetTimeOut()
    {
        IsTimeOut = true;
        LoadingUI.Close();
        var callback = TimeOutCallBack;
        TimeOutCallBack = null;
        if (callback != null)
        {
            callback();
            return;
        }
        var prompt = string.Format(CultureInfo.InvariantCulture, Language.GetValue("NetRequestTimeOut"), opcode);
        GameRoot.luaScriptMgr?.CallLuaFunction("PromptBox.ShowMessage", prompt);
        Log.AddNetLog($"========= Net Request ({opcode}) TimeOut Message ========");
    }

    public void Reset()
    {
        IsActive = IsSuccess = IsTimeOut = false;
        opcode = data = "";
        BeginTimeStamp = 0;
        Sequence = 0;
        type = E_MessageType.None;
        channel = E_SocketChannel.None;
        jsonData = null;
        ResultCallBack = null;
        TimeOutCallBack = null;
    }

    public void SetActive()
    {
        IsActive = true;
        // A request of the very first frame must time out too.
        BeginTimeStamp = Math.Max(Clock.RealTime, float.Epsilon);
    }

    public void SetUnused() => IsActive = false;
}

/// <summary>Marks a request's number. Nothing reads it.</summary>
[AttributeUsage(AttributeTargets.All)]
public class NetWorkProperty(int ID) : Attribute
{
    public int ID { get; set; } = ID;
}
