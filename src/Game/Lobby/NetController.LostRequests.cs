namespace Vyr.Lobby;

/// <summary>
/// Requests that were under way when the connection broke. The lobby resends what the client has missed, so an answer can still
/// come; a request that has none after that is reported, never sent again: it may have been a purchase.
/// </summary>
public sealed partial class NetController
{
    private readonly List<MessageNode> m_LostRequests = [];

    /// <summary>The number of the last message that was handled. A reconnection names it, so that nothing arrives twice.</summary>
    private uint lastSequence;

    private void KeepLostRequests()
    {
        if (!Model.instance().isLoaded)
            return;
        foreach (var node in m_SendedActiveMsgPackages)
        {
            if (node.channel != E_SocketChannel.GameLogic || node.IsTimeOut || node.IsSuccess || IsSentAgain(node.opcode))
                continue;
            m_LostRequests.Add(node);
        }
        m_SendedActiveMsgPackages.RemoveAll(m_LostRequests.Contains);
    }

    /// <summary>What the connection asks by itself after every reconnection.</summary>
    private static bool IsSentAgain(string? opcode) =>
        opcode is Opcode.Time or Opcode.Login or Opcode.Reconnection or Opcode.GetPlayerRoomInfo or Opcode.GetRoomInfo;

    private void AnswerLost(MessageNode received)
    {
        var node = m_LostRequests.Find(lost => lost.opcode == received.opcode);
        if (node == null || received.channel != E_SocketChannel.GameLogic)
            return;
        m_LostRequests.Remove(node);
        node.jsonData = received.jsonData;
        Complete(node);
        MessageNodeFactory.Return(node);
    }

    private void ReportLostRequests()
    {
        foreach (var node in m_LostRequests.ToArray())
        {
            m_LostRequests.Remove(node);
            ReportTimeOut(node);
            MessageNodeFactory.Return(node);
        }
    }
}
