using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using Vyr.Protocol;
using static Vyr.Battle.Net.RakNetManager.DefaultMessageIDTypes;

namespace Vyr.Battle.Net;

/// <summary>Reliable, ordered UDP. LiteNetLib's own threads acknowledge and ping, so the link survives a long loading frame.</summary>
internal sealed class UdpRoomTransport : QueuedRoomTransport
{
    private readonly EventBasedNetListener events = new();
    private NetManager? socket;
    private NetPeer? server;
    private Uri? name;
    private Uri? place;
    private bool hasHeard;

    public UdpRoomTransport()
    {
        events.PeerConnectedEvent += _ => Enqueue(ID_CONNECTION_REQUEST_ACCEPTED);
        events.PeerDisconnectedEvent += (_, info) =>
        {
            // A server under load says that it lets somebody in a moment before it knows him. What arrives in between it sends away.
            if (info.Reason == DisconnectReason.PeerNotFound && !hasHeard)
                Call();
            else
                Enqueue(IdentifierOf(info.Reason));
        };
        events.NetworkReceiveEvent += (peer, reader, _, _) =>
        {
            hasHeard = true;
            Enqueue(ID_USER_PACKET_ENUM, reader.GetRemainingBytesSpan(), peer.Ping);
        };
        events.ConnectionRequestEvent += request => request.Reject();
    }

    /// <summary>A server that is silent for longer may have been killed. Then another game runs the rooms, at another place.</summary>
    internal float DoubtMs { get; init; } = 5000;

    public override bool Send(ReadOnlySpan<byte> stringBase64, RaknetUdpType type)
    {
        if (server is not { ConnectionState: ConnectionState.Connected })
            return false;
        server.Send(stringBase64, type == RaknetUdpType.Reliable ? DeliveryMethod.ReliableOrdered : DeliveryMethod.Unreliable);

        // Otherwise the packet would wait for the library's next 15 ms tick.
        socket!.TriggerUpdate();
        return true;
    }

    public override int GetSilence() => (int)(server?.TimeSinceLastPacket ?? 0);

    protected override bool Open(string address, int port)
    {
        socket = new(events)
        {
            AutoRecycle = true,
            IPv6Enabled = false,
            PingInterval = RoomLink.PingIntervalMs,
            DisconnectTimeout = RoomLink.SilenceTimeoutMs,
        };
        try
        {
            if (port is <= 0 or > ushort.MaxValue)
                return false;
            name = new($"udp://{address}:{port}");
            place = AddressBook.Find(name);
            // Nobody else can reach the port while the room is on this machine.
            var listensAt = place.IsLoopback ? IPAddress.Loopback : IPAddress.Any;
            if (!socket.Start(listensAt, IPAddress.IPv6Loopback, port: 0))
                return false;
            hasHeard = false;
            Call();
        }
        catch (Exception error) when (error is SocketException or ArgumentException or UriFormatException or IOException)
        {
            Log.Write(LogLevel.WARN, "The room server {0} can't be reached: {1}", address, error.Message);
        }
        return server != null;
    }

    protected override void Poll()
    {
        socket?.PollEvents();
        if (server == null || server.TimeSinceLastPacket < DoubtMs || !HasMoved())
            return;
        Close();
        Enqueue(ID_CONNECTION_LOST);
    }

    protected override void Close()
    {
        socket?.Stop();
        socket = null;
        server = null;
    }

    private void Call() =>
        server = socket!.Connect(place!.Host, place.Port, place.UserInfo == "" ? RoomLink.DefaultKey : place.UserInfo);

    /// <summary>Servers that have ended are nowhere, or their successors have another port.</summary>
    private bool HasMoved()
    {
        try
        {
            return AddressBook.Find(name!) != place;
        }
        catch (IOException)
        {
            return true;
        }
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
