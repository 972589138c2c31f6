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
    /// <summary>0 until the login.</summary>
    public uint Account { get; internal set; }

    internal bool IsClosed { get; private set; }

    /// <summary>Answers are encrypted if the client's last request was.</summary>
    internal bool IsEncrypted { get; set; }

    internal void Send(string text)
    {
        if (IsClosed)
            return;
        var bytes = Encoding.UTF8.GetBytes(text);
        link.Send(IsEncrypted ? XXTEA.Encrypt(bytes, AppConst.WEBMSG_ENCRYPTBYTES) : bytes);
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
