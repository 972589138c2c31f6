using Newtonsoft.Json.Linq;

namespace Vyr.Lobby;

/// <summary>Told the command's name in lower case, once everybody has heard of it.</summary>
public delegate void MsgExecutedHook(string cmd);

/// <summary>A command that waits for its frame.</summary>
public sealed class MsgNode(string msg, JObject? para, string? strMsg, MsgExecutedHook? f)
{
    public readonly string msg = msg;
    public readonly JObject? para = para;
    public readonly string? strMsg = strMsg;
    public readonly MsgExecutedHook? f = f;
}
