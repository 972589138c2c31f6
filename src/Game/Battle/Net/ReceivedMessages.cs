using Vyr.Battle.Net;

namespace Vyr.Protocol;

/// <summary>The client's side of a message from the room: it is decoded into a pooled object and queued.</summary>
public static class ReceivedMessages
{
    extension(BaseMessage)
    {
        /// <summary>Queues the messages of a packet from the room server. A damaged packet is logged and dropped; this never throws.</summary>
        public static void DecodePacket(FrameCodec codec, ReadOnlySpan<byte> packet)
        {
            if (codec.TryOpen(packet, out var messageId, out var length, out var body))
                DecodeServerPackage(messageId, ref body, length);
            else
                Log.Write(LogLevel.ERROR, "Dropped a room packet of {0} bytes that holds no frame", packet.Length);
        }

        /// <summary>Decodes the body at the reader's position and queues the message. A body that ends early is logged and dropped.</summary>
        public static void DecodeServerPackage(ushort messageId, ref MessageReader reader, uint len)
        {
            try
            {
                Receive(messageId, ref reader);
            }
            catch (EndOfStreamException)
            {
                Log.Write(LogLevel.ERROR, "Dropped the room message {0}: its frame, said to have {1} bytes, ends early", messageId, len);
            }
        }
    }

    internal static bool Receive(ushort messageId, ref MessageReader reader)
    {
        if (ServerMessageFactory.Create(messageId) is not { } message)
            return false;
        message.Decode(ref reader);
        RakNetManager.instance.ReceiveMessage(message);
        return true;
    }
}
