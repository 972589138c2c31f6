using System.Buffers.Binary;
using System.Text;

namespace Showcase.Benchmarks;

/// <summary>
/// A mutation fuzzer for room frames. It keeps the latest real frame of each kind, so that rare messages are damaged as often as
/// frequent ones, and so that their ids refer to things that exist.
/// </summary>
/// <param name="isOffLimits">Messages that rightly end a battle or its set-up. Damage that spells one is rolled anew.</param>
internal sealed class FrameSpoiler(Predicate<BaseMessage> isOffLimits)
{
    private static readonly uint[] EdgeValues = [0, 1, 0x7FFFFFFF, 0x80000000, 0xFFFFFFFF, 0x7F800000, 0x7FC00000, 0x7F7FFFFF];

    private readonly Random random = new(1);
    private readonly FrameCodec codec = new();
    private readonly SortedList<int, byte[]> samples = [];

    public int Kinds => samples.Count;

    /// <summary>How many of the damaged frames still held a whole message.</summary>
    public int Readable { get; private set; }

    /// <summary>A tap for a link: learns from a packet and passes it on.</summary>
    public string Learn(string packet)
    {
        var frame = Convert.FromBase64String(packet);
        samples[BinaryPrimitives.ReadUInt16LittleEndian(frame)] = frame;
        foreach (var message in ProtocolPlayer.Decode(packet))
            Learn(message);
        return packet;
    }

    public void Learn(BaseMessage message) => samples[message.MessageId] = codec.Frame(message).ToArray();

    public byte[] NextPacket()
    {
        while (true)
        {
            var sample = PickSample();
            var frame = Damage([.. sample]);
            if (frame.AsSpan().SequenceEqual(sample))
                continue;
            var packet = codec.ToBase64(frame).ToArray();
            if (packet.Length > 0 && random.Next(20) == 0)
                packet[random.Next(packet.Length)] = (byte)random.Next(128);
            var messages = Read(packet);
            if (messages.Exists(isOffLimits))
                continue;
            if (messages.Count > 0)
                Readable++;
            return packet;
        }
    }

    public string NextText() => Encoding.ASCII.GetString(NextPacket());

    private byte[] PickSample() => samples.GetValueAtIndex(random.Next(samples.Count));

    private byte[] Damage(byte[] frame)
    {
        var at = random.Next(FrameCodec.HeaderBytes, frame.Length);
        switch (random.Next(6))
        {
            case 0:
                return frame[..random.Next(frame.Length)];
            case 1:
                frame[at] ^= (byte)(1 << random.Next(8));
                break;
            case 2:
                random.NextBytes(frame.AsSpan(at));
                break;
            case 3:
                var edge = BitConverter.GetBytes(EdgeValues[random.Next(EdgeValues.Length)]);
                edge.AsSpan(0, Math.Min(edge.Length, frame.Length - at)).CopyTo(frame.AsSpan(at));
                break;
            case 4:
                PickSample().AsSpan(0, sizeof(ushort)).CopyTo(frame);
                break;
            default:
                random.NextBytes(frame);
                break;
        }
        return frame;
    }

    /// <summary>The messages up to the first that is unknown or ends early.</summary>
    private List<BaseMessage> Read(byte[] packet)
    {
        var messages = new List<BaseMessage>();
        if (!codec.TryOpen(packet, out var id, out _, out var body))
            return messages;
        try
        {
            var ids = new int[id == MessageTypes.BatchId ? body.ReadUInt16() : 1];
            for (var i = 0; i < ids.Length; i++)
                ids[i] = id == MessageTypes.BatchId ? body.ReadUInt16() : id;
            foreach (var message in ids.Select(MessageTypes.New).TakeWhile(message => message != null))
            {
                message!.Decode(ref body);
                messages.Add(message);
            }
        }
        catch (EndOfStreamException)
        {
            // The receiver stops here too.
        }
        return messages;
    }
}
