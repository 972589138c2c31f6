namespace Vyr.Protocol;

/// <summary>A received batch. Decoding it queues the messages inside; the room server writes one with <see cref="MessageBatch"/>.</summary>
public sealed class NestCommonMsg() : BaseMessage(MessageTypes.BatchId)
{
    public const string name = nameof(NestCommonMsg);

    /// <summary>Bodies carry no lengths, so nothing can be read behind an unknown id; what came before it stays queued.</summary>
    public override void Decode(ref MessageReader reader)
    {
        int count = reader.ReadUInt16();
        var ids = reader;
        for (var i = 0; i < count; i++)
            reader.ReadUInt16();
        for (var i = 0; i < count; i++)
        {
            var id = ids.ReadUInt16();
            if (id == MessageId)
            {
                Log.Write(LogLevel.ERROR, "A batch of room messages contains a batch");
                return;
            }
            if (!ReceivedMessages.Receive(id, ref reader))
                return;
        }
    }

    public override void Execute() => IsSuccess = true;
}
