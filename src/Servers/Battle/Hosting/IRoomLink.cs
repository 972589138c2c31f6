using System.Diagnostics.CodeAnalysis;

namespace Vyr.Servers.Battle;

/// <summary>
/// The server's end of a reliable, ordered connection to one client. A packet is the Base64 text of one frame, in ASCII. Only the thread
/// that steps the <see cref="RoomHost"/> calls it.
/// </summary>
public interface IRoomLink
{
    bool IsOpen { get; }
    int RoundTripMs { get; }

    bool TryReceive([NotNullWhen(true)] out byte[]? packet);
    void Send(ReadOnlySpan<byte> packet);
    void Close();
}
