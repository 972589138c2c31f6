using Newtonsoft.Json.Linq;

namespace Vyr.Lobby;

/// <summary>Called with the command's name in lower case, after the hooks and the scripts have handled it.</summary>
public delegate void MsgExecutedHook(string cmd);

/// <summary>A command that waits for its frame.</summary>
public sealed class MsgNode(string msg, JObject? para, string? strMsg, MsgExecutedHook? f)
{
    public readonly string msg = msg;
    public readonly JObject? para = para;
    public readonly string? strMsg = strMsg;
    public readonly MsgExecutedHook? f = f;
}
