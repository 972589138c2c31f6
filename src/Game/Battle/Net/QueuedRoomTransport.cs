using System.Buffers;
using Identifier = Vyr.Battle.Net.RakNetManager.DefaultMessageIDTypes;

namespace Vyr.Battle.Net;

/// <summary>What all transports share: the queue of received packets in rented buffers, and the engine's clock.</summary>
internal abstract class QueuedRoomTransport : IRoomTransport
{
    private readonly Queue<Packet> waiting = [];
    private Packet inHand;

    public bool Connect(string ipAddress, int port)
    {
        ShutDown(0);
        return Open(ipAddress, port);
    }

    public bool Receive()
    {
        DeallocatePacket();
        if (waiting.Count == 0)
            Poll();
        return waiting.TryDequeue(out inHand);
    }

    public Identifier GetPacketIdentifier() => inHand.Identifier;

    public ReadOnlySpan<byte> GetPacketData() => inHand.Buffer.AsSpan(0, inHand.Length);

    public int GetTimeStamp() => inHand.DelayMs;

    public void DeallocatePacket()
    {
        if (inHand.Buffer != null)
            ArrayPool<byte>.Shared.Return(inHand.Buffer);
        inHand = default;
    }

    public abstract bool Send(ReadOnlySpan<byte> stringBase64, RaknetUdpType type);

    public uint GetTime() => RakNetManager.RealTime;

    public virtual int GetSilence() => 0;

    public void ShutDown(int blockDuration)
    {
        Close();
        waiting.Clear();
    }

    protected abstract bool Open(string address, int port);

    /// <summary>Calls <see cref="Enqueue"/> for each packet and event since the last poll.</summary>
    protected abstract void Poll();

    /// <summary>Harmless without a connection.</summary>
    protected abstract void Close();

    protected void Enqueue(Identifier identifier, ReadOnlySpan<byte> payload = default, int delayMs = 0)
    {
        var buffer = ArrayPool<byte>.Shared.Rent(payload.Length);
        payload.CopyTo(buffer);
        waiting.Enqueue(new(identifier, buffer, payload.Length, delayMs));
    }

    private readonly record struct Packet(Identifier Identifier, byte[]? Buffer, int Length, int DelayMs);
}
