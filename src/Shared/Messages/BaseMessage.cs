namespace Vyr.Protocol;

/// <summary>
/// A message between the client and the room server: "In…" goes to the room, "Out…" comes from it. Received messages are pooled, so a
/// listener must not keep one, nor its lists. It may keep the records inside, which every decoding allocates anew.
/// </summary>
public abstract partial class BaseMessage(int messageId)
{
    public readonly int MessageId = messageId;

    /// <summary>False while the message waits in the queue; true once all its listeners have run.</summary>
    public bool IsSuccess;

    /// <summary>A failing message is retried in every step, but logged only once.</summary>
    internal bool HasFailed;

    /// <exception cref="EndOfStreamException">The body ends before the last field.</exception>
    public virtual void Decode(ref MessageReader reader) { }

    /// <summary>Writes the body. Only the batch keeps this empty version: clients never send one.</summary>
    public virtual void Encode(MessageWriter writer) { }

    /// <summary>Dispatches the class's signal. A listener's exception reaches the caller.</summary>
    public virtual void Execute() { }

    public virtual void Reset()
    {
        IsSuccess = false;
        HasFailed = false;
    }
}

/// <summary>
/// Declares a room message: a partial class whose public fields, in alphabetical order, are its body. The compiler writes its decoding,
/// encoding and reset, its signal in <see cref="BaseMessage"/> and its entry in <see cref="MessageTypes"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RoomMessageAttribute(int id) : Attribute
{
    public int Id { get; } = id;
}

/// <summary>All message classes by id. It holds no state, so the room server may use it on its own thread.</summary>
public static partial class MessageTypes
{
    /// <summary>The id of a frame that carries several messages.</summary>
    public const int BatchId = 65534;

    /// <summary>Null for an unknown id and for the batch.</summary>
    public static partial BaseMessage? New(int messageId);
}
