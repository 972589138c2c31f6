using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.Lobby;

namespace Vyr.Servers;

/// <summary>How the lobby reaches one client. Both calls return at once.</summary>
public interface ILobbyLink
{
    void Send(byte[] message);

    /// <summary>After what was sent before.</summary>
    void Close();
}

/// <summary>One connection and its account.</summary>
public sealed class LobbyClient(ILobbyLink link)
{
    /// <summary>Answers are, if the last request was.</summary>
    private bool isEncrypted;

    /// <summary>0 until the login.</summary>
    public uint Account { get; internal set; }

    internal bool IsClosed { get; private set; }

    /// <summary>Null for nonsense.</summary>
    internal JObject? Read(byte[] message)
    {
        if (message.Length is 0 or > LobbyServer.LongestMessage)
            return null;
        // One cipher text in 256 begins like a plain one.
        if (message[0] == '{' && Parse(message) is { } plain)
        {
            isEncrypted = false;
            return plain;
        }
        if (XXTEA.Decrypt(message, AppConst.WEBMSG_ENCRYPTBYTES) is not { Length: > 0 } bytes)
            return null;
        isEncrypted = true;
        return Parse(bytes);
    }

    private static JObject? Parse(byte[] text)
    {
        try
        {
            return LobbyJson.Parse(Encoding.UTF8.GetString(text));
        }
        catch (JsonException)
        {
            return null;
        }
    }

    internal void Send(string text)
    {
        if (IsClosed)
            return;
        var bytes = Encoding.UTF8.GetBytes(text);
        link.Send(isEncrypted ? XXTEA.Encrypt(bytes, AppConst.WEBMSG_ENCRYPTBYTES) : bytes);
    }

    internal void Close()
    {
        if (IsClosed)
            return;
        IsClosed = true;
        link.Close();
    }

    /// <param name="sequence">The number of a message that is resent after a disconnect; 0 for any other.</param>
    internal static string Write(string command, JObject? data, ErrorCode? error = null, long sequence = 0)
    {
        var message = new JObject
        {
            ["func_name"] = command,
            ["data"] = data ?? [],
            ["error"] = error == null ? JValue.CreateNull() : new JObject { ["code"] = (int)error },
        };
        if (sequence != 0)
            message["seq"] = sequence;
        return message.ToString(Formatting.None);
    }
}
