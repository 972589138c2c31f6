namespace Vyr.Battle.Net;

/// <summary>
/// One connection to a room server, used from the main thread only. Everything that happens to it, its opening and its loss included,
/// arrives as a packet; one packet at a time is in hand. A payload is the Base64 text of a frame.
/// </summary>
public interface IRoomTransport
{
    /// <summary>Ends an earlier connection and drops its packets. False when the attempt can't even start.</summary>
    bool Connect(string ipAddress, int port);

    /// <summary>Takes the next packet in hand; false when none waits.</summary>
    bool Receive();

    RakNetManager.DefaultMessageIDTypes GetPacketIdentifier();

    /// <summary>Valid until <see cref="DeallocatePacket"/>.</summary>
    ReadOnlySpan<byte> GetPacketData();

    /// <summary>How long the packet in hand was on its way, in milliseconds.</summary>
    int GetTimeStamp();

    void DeallocatePacket();

    bool Send(ReadOnlySpan<byte> stringBase64, RaknetUdpType type);

    /// <summary>Milliseconds.</summary>
    uint GetTime();

    /// <summary>Milliseconds since the server's last sign of life. Without a fault that is a fraction of a second.</summary>
    int GetSilence();

    /// <param name="blockDuration">Milliseconds that the call may wait for the last packets to leave.</param>
    void ShutDown(int blockDuration);
}

public enum RaknetUdpType
{
    Reliable = 0,
    UnReliable = 1,
}
