using System.Net.Sockets;
using LiteNetLib;
using static Vyr.Battle.RakNetManager.DefaultMessageIDTypes;

namespace Vyr.Battle;

/// <summary>Reliable, ordered UDP. LiteNetLib's own threads acknowledge and ping, so the link survives a long loading frame.</summary>
public sealed class UdpRoomTransport : QueuedRoomTransport
{
    /// <summary>
    /// Lets the server tell this game from stray packets. It is no secret: the room login authenticates the player. A server in the
    /// <see cref="AddressBook"/> may have a key of its own.
    /// </summary>
    public const string ConnectionKey = "Vyr";

    /// <summary>
    /// The library counts a lost ping as a round trip of this length, and waits twice the average before it resends. With its default
    /// of one second, a lossy link stalls for seconds; above 240 ms, lost pings also make position snapshots look stale, so that the
    /// client drops them. Longer round trips than this can't be measured.
    /// </summary>
    public const int PingIntervalMs = 200;

    private readonly EventBasedNetListener events = new();
    private NetManager? socket;
    private NetPeer? server;

    public UdpRoomTransport()
    {
        events.PeerConnectedEvent += _ => Enqueue(ID_CONNECTION_REQUEST_ACCEPTED);
        events.PeerDisconnectedEvent += (_, info) => Enqueue(IdentifierOf(info.Reason));
        events.NetworkReceiveEvent += (peer, reader, _, _) => Enqueue(ID_USER_PACKET_ENUM, reader.GetRemainingBytesSpan(), peer.Ping);
        events.ConnectionRequestEvent += request => request.Reject();
    }

    public override bool Send(ReadOnlySpan<byte> stringBase64, RaknetUdpType type)
    {
        if (server is not { ConnectionState: ConnectionState.Connected }) return false;
        server.Send(stringBase64, type == RaknetUdpType.Reliable ? DeliveryMethod.ReliableOrdered : DeliveryMethod.Unreliable);

        // Otherwise the packet would wait for the library's next 15 ms tick.
        socket!.TriggerUpdate();
        return true;
    }

    protected override bool Open(string address, int port)
    {
        socket = new(events) { AutoRecycle = true, IPv6Enabled = false, PingInterval = PingIntervalMs };
        try
        {
            if (port is <= 0 or > ushort.MaxValue || !socket.Start()) return false;
            var place = AddressBook.Find(new($"udp://{address}:{port}"));
            server = socket.Connect(place.Host, place.Port, place.UserInfo == "" ? ConnectionKey : place.UserInfo);
        }
        catch (Exception error) when (error is SocketException or ArgumentException or UriFormatException or IOException)
        {
            Log.Write(LogLevel.WARN, "The room server {0} can't be reached: {1}", address, error.Message);
        }
        return server != null;
    }

    protected override void Poll() => socket?.PollEvents();

    protected override void Close()
    {
        socket?.Stop();
        socket = null;
        server = null;
    }

    private static RakNetManager.DefaultMessageIDTypes IdentifierOf(DisconnectReason reason) => reason switch
    {
        DisconnectReason.RemoteConnectionClose or DisconnectReason.DisconnectPeerCalled => ID_DISCONNECTION_NOTIFICATION,
        DisconnectReason.ConnectionRejected => ID_NO_FREE_INCOMING_CONNECTIONS,
        DisconnectReason.InvalidProtocol => ID_INCOMPATIBLE_PROTOCOL_VERSION,
        DisconnectReason.ConnectionFailed or DisconnectReason.UnknownHost => ID_CONNECTION_ATTEMPT_FAILED,
        _ => ID_CONNECTION_LOST,
    };
}
