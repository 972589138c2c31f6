/*
 * Recycles MessageNode objects through one static queue. Create takes a waiting node or builds
 * one, wipes it, fills it and starts its timeout clock; Return ends its HTTP exchange and queues
 * it again.
 */
using Newtonsoft.Json.Linq;

namespace Vyr.Lobby;

/// <summary>A pool of request nodes. Main thread only.</summary>
public static class MessageNodeFactory
{
    public static readonly Queue<MessageNode> m_UnusedMessages = new();

    public static MessageNode Create(
        string opcode, string data, JObject? jsonData, Action<JObject?>? resultCallBack, Action? timeoutCallBack,
        E_MessageType type, E_SocketChannel channel)
    {
        if (!m_UnusedMessages.TryDequeue(out var node))
            node = new();
        // Has to come before the assignments, since it clears the callbacks too. It leaves
        // Exchange alone; Return has already dropped that.
        node.Reset();
        node.opcode = opcode;
        node.data = data;
        node.jsonData = jsonData;
        node.type = type;
        node.channel = channel;
        node.ResultCallBack = resultCallBack;
        node.TimeOutCallBack = timeoutCallBack;
        node.SetActive();
        return node;
    }

    public static MessageNode Create(string opcode, string data, E_MessageType type, E_SocketChannel channel) =>
        Create(opcode, data, null, null, null, type, channel);

    public static MessageNode Create(string opcode, string data, JObject? jsonData, E_MessageType type, E_SocketChannel channel) =>
        Create(opcode, data, jsonData, null, null, type, channel);

    /// <summary>
    /// Call it once per node: the queue doesn't look for duplicates, and a second entry would give
    /// two requests the same node.
    /// </summary>
    public static void Return(MessageNode node)
    {
        node.IsActive = false;
        node.Exchange?.Dispose();
        node.Exchange = null;
        m_UnusedMessages.Enqueue(node);
    }

    public static void Clear() => m_UnusedMessages.Clear();
}
