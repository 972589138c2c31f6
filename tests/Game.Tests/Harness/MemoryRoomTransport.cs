using System.Text;
using static Vyr.Battle.Net.RakNetManager.DefaultMessageIDTypes;

namespace Vyr.Tests;

/// <summary>The client's transport over a <see cref="MemoryLink"/>.</summary>
/// <param name="connect">Makes each link; null stands for a server that doesn't answer.</param>
internal sealed class MemoryRoomTransport(Func<MemoryLink?> connect) : QueuedRoomTransport
{
    private MemoryLink? link;
    private byte[] bytes = new byte[1024];

    public override bool Send(ReadOnlySpan<byte> stringBase64, RaknetUdpType type)
    {
        link?.SendToRoom(Encoding.ASCII.GetString(stringBase64));
        return link != null;
    }

    protected override bool Open(string address, int port)
    {
        link = connect();
        Enqueue(link == null ? ID_CONNECTION_ATTEMPT_FAILED : ID_CONNECTION_REQUEST_ACCEPTED);
        return true;
    }

    protected override void Poll()
    {
        if (link == null)
            return;
        while (link.TryTakeFromRoom(out var text, out var delayMs))
        {
            if (bytes.Length < text.Length)
                bytes = new byte[text.Length];
            Enqueue(ID_USER_PACKET_ENUM, bytes.AsSpan(0, Encoding.ASCII.GetBytes(text, bytes)), delayMs);
        }
        if (link.IsOpen || link.HasPacketsForClient)
            return;
        link = null;
        Enqueue(ID_CONNECTION_LOST);
    }

    protected override void Close()
    {
        link?.Cut();
        link = null;
    }
}
