using System.Buffers;
using System.Buffers.Binary;
using System.Buffers.Text;

namespace Vyr.Protocol;

/// <summary>
/// Turns messages into the packets that the transport carries, and packets back into frames. A frame is the message id (u16), its total
/// length (u32) and the body; a packet is the frame as Base64 text. Each result lies in the codec's own buffers until its next call.
/// </summary>
public sealed class FrameCodec
{
    public const int HeaderBytes = 6;

    /// <summary>Far more than a room's snapshot needs; a longer packet is refused before it can grow the buffer.</summary>
    public const int MaxFrameBytes = 256 * 1024;

    private readonly MessageWriter sent = new();
    private readonly MessageWriter text = new();
    private readonly MessageWriter received = new();

    public ReadOnlySpan<byte> Frame(BaseMessage message)
    {
        BeginFrame(message.MessageId);
        message.Encode(sent);
        return EndFrame();
    }

    /// <summary>A batch's body is the number of messages, their ids, and then their bodies.</summary>
    public ReadOnlySpan<byte> Frame(MessageBatch batch)
    {
        BeginFrame(MessageTypes.BatchId);
        sent.WriteCount(batch.Count);
        sent.WriteBytes(batch.Ids.Bytes);
        sent.WriteBytes(batch.Bodies.Bytes);
        return EndFrame();
    }

    public ReadOnlySpan<byte> Packet(BaseMessage message) => ToBase64(Frame(message));

    public ReadOnlySpan<byte> Packet(MessageBatch batch) => ToBase64(Frame(batch));

    public ReadOnlySpan<byte> ToBase64(ReadOnlySpan<byte> frame)
    {
        text.Clear();
        Base64.EncodeToUtf8(frame, text.Append(Base64.GetMaxEncodedToUtf8Length(frame.Length)), out _, out _);
        return text.Bytes;
    }

    /// <summary>
    /// False for a packet that is too long, no Base64, or shorter than a header. The header's length is not compared with the bytes
    /// present: a body is read as far as its fields reach.
    /// </summary>
    public bool TryOpen(ReadOnlySpan<byte> packet, out ushort messageId, out uint length, out MessageReader body)
    {
        messageId = 0;
        length = 0;
        body = default;
        var mostBytes = Base64.GetMaxDecodedFromUtf8Length(packet.Length);
        if (mostBytes > MaxFrameBytes)
            return false;

        received.Clear();
        var frame = received.Append(mostBytes);
        if (Base64.DecodeFromUtf8(packet, frame, out _, out var count) != OperationStatus.Done || count < HeaderBytes)
            return false;
        body = new MessageReader(frame[..count]);
        messageId = body.ReadUInt16();
        length = body.ReadUInt32();
        return true;
    }

    private void BeginFrame(int messageId)
    {
        sent.Clear();
        sent.Write((ushort)messageId);
        sent.Write(0u);
    }

    private Span<byte> EndFrame()
    {
        BinaryPrimitives.WriteUInt32LittleEndian(sent.Bytes[2..], (uint)sent.Length);
        return sent.Bytes;
    }
}

/// <summary>Collects messages for one frame. Each is encoded when it is added, so the sender may fill the same object again.</summary>
public sealed class MessageBatch
{
    internal MessageWriter Ids { get; } = new();
    internal MessageWriter Bodies { get; } = new();

    public int Count => Ids.Length / sizeof(ushort);

    public void Add(BaseMessage message)
    {
        Ids.Write((ushort)message.MessageId);
        message.Encode(Bodies);
    }

    public void Clear()
    {
        Ids.Clear();
        Bodies.Clear();
    }
}
