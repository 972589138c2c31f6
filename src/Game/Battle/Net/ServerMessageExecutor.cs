namespace Vyr.Protocol;

/// <summary>Runs received messages in arrival order, a limited number per physics step, so that a burst doesn't stall a frame.</summary>
[Rank(Step = StepRank.MessageExecutor, AfterFrame = AfterFrameRank.MessageReturn)]
public sealed class ServerMessageExecutor : Component
{
    /// <summary>A pass ends once it has run more messages than this.</summary>
    public uint MaxExecutionPerThread = 50;

    // Executed messages stay in the queue until the frame's updates are over.
    private readonly List<BaseMessage> m_MessageQueue = [];

    public void PushIntoMessageQueue(BaseMessage data) => m_MessageQueue.Add(data);

    public void Clear() => m_MessageQueue.Clear();

    protected override void EachStep()
    {
        // A listener may end the battle and clear the queue, so the count is read anew each time.
        var executed = 0;
        for (var i = 0; i < m_MessageQueue.Count && executed <= MaxExecutionPerThread; i++)
        {
            if (!m_MessageQueue[i].IsSuccess && TryExecute(m_MessageQueue[i]))
                executed++;
        }
    }

    protected override void AfterFrame()
    {
        for (var i = m_MessageQueue.Count - 1; i >= 0; i--)
        {
            if (!m_MessageQueue[i].IsSuccess)
                continue;
            ServerMessageFactory.Return(m_MessageQueue[i]);
            m_MessageQueue.RemoveAt(i);
        }
    }

    /// <summary>
    /// A message whose listener throws keeps its place and is retried in the next step: what it refers to may still arrive.
    /// </summary>
    private static bool TryExecute(BaseMessage message)
    {
        try
        {
            message.Execute();
            return true;
        }
        catch (Exception error)
        {
            if (!message.HasFailed)
                EngineLog.Exception(error, message.GetType().Name);
            message.HasFailed = true;
            return false;
        }
    }
}
