using System.Runtime.InteropServices;

namespace Vyr.Protocol;

/// <summary>The client's pools of received messages, one for each id, so that steady traffic allocates none.</summary>
public static class ServerMessageFactory
{
    private static readonly Dictionary<int, Queue<BaseMessage>> m_UnusedMessages = [];

    /// <summary>Null, with an error in the log, for an unknown id.</summary>
    public static BaseMessage? Create(int messageId)
    {
        if (m_UnusedMessages.TryGetValue(messageId, out var pool) && pool.TryDequeue(out var unused))
            return unused;
        var message = messageId == MessageTypes.BatchId ? new NestCommonMsg() : MessageTypes.New(messageId);
        if (message == null)
            Log.Write(LogLevel.ERROR, "no server message to create");
        return message;
    }

    public static void Return(BaseMessage node)
    {
        node.Reset();
        ref var pool = ref CollectionsMarshal.GetValueRefOrAddDefault(m_UnusedMessages, node.MessageId, out _);
        (pool ??= []).Enqueue(node);
    }
}
