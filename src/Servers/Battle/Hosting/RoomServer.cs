using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Net;
using LiteNetLib;
using Vyr.Protocol;

namespace Vyr.Servers.Battle;

/// <summary>Runs a <see cref="RoomHost"/> in real time: one thread polls one UDP port on loopback and steps all rooms.</summary>
public sealed class RoomServer : IDisposable
{
    /// <summary>After a longer stall the battles lose the time instead of racing through it.</summary>
    private const int MaxCatchUpTicks = 5;

    private const int MaxConnections = 2000;

    /// <summary>For the news of the battles' end to leave.</summary>
    private static readonly TimeSpan LastWords = TimeSpan.FromMilliseconds(50);

    private readonly RoomHost host;
    private readonly string key;
    private readonly NetManager net;
    private readonly Thread? thread;
    private readonly CancellationTokenSource stopping = new();

    /// <param name="port">0 takes any free one.</param>
    /// <param name="keepsTime">False when the caller runs <see cref="Tick"/>.</param>
    /// <param name="key">What a client must say to be connected.</param>
    /// <exception cref="IOException">The port is taken.</exception>
    public RoomServer(RoomHost host, int port, bool keepsTime = true, string key = RoomLink.DefaultKey)
    {
        this.host = host;
        this.key = key;
        var events = new EventBasedNetListener();
        var datagrams = new DatagramLog(host.Log);
        NetDebug.Logger = datagrams;
        net = new(events, datagrams)
        {
            IPv6Enabled = false,
            AutoRecycle = true,
            DisconnectTimeout = RoomLink.SilenceTimeoutMs,
            PingInterval = RoomLink.PingIntervalMs,
        };
        events.ConnectionRequestEvent += Admit;
        events.PeerConnectedEvent += Connect;
        events.NetworkReceiveEvent += static (peer, reader, _, _) => (peer.Tag as UdpLink)?.Arrived.Enqueue(reader.GetRemainingBytes());
        if (!net.Start(IPAddress.Loopback, IPAddress.IPv6Loopback, port))
            throw new IOException($"The battle port {port} is taken");
        Port = net.LocalPort;
        if (!keepsTime)
            return;
        thread = new(Run) { Name = "Rooms", IsBackground = true };
        thread.Start();
    }

    public int Port { get; }

    public void Tick()
    {
        net.PollEvents();
        host.Step();
        if (net.ConnectedPeersCount > 0)
            net.TriggerUpdate(); // or the tick's packets would wait for the library's own timer
    }

    public void Dispose()
    {
        if (stopping.IsCancellationRequested)
            return;
        stopping.Cancel();
        thread?.Join();
        host.EndBattles();
        if (net.ConnectedPeersCount > 0)
        {
            net.TriggerUpdate();
            Thread.Sleep(LastWords);
        }
        net.Stop();
    }

    private void Admit(ConnectionRequest request)
    {
        if (net.ConnectedPeersCount < MaxConnections)
            request.AcceptIfKey(key);
        else
            request.Reject();
    }

    private void Connect(NetPeer peer)
    {
        var link = new UdpLink(peer);
        peer.Tag = link;
        host.Accept(link);
    }

    private void Run()
    {
        var clock = Stopwatch.StartNew();
        var nextTickMs = 0L;
        do
        {
            nextTickMs = Math.Max(nextTickMs, clock.ElapsedMilliseconds - MaxCatchUpTicks * RoomHost.TickMs) + RoomHost.TickMs;
            Tick();
        }
        while (!stopping.Token.WaitHandle.WaitOne((int)Math.Max(nextTickMs - clock.ElapsedMilliseconds, 0)));
    }

    private sealed class UdpLink(NetPeer peer) : IRoomLink
    {
        public Queue<byte[]> Arrived { get; } = [];

        public bool IsOpen => peer.ConnectionState == ConnectionState.Connected;
        public int RoundTripMs => peer.RoundTripTime;

        public bool TryReceive([NotNullWhen(true)] out byte[]? packet) => Arrived.TryDequeue(out packet);
        public void Send(ReadOnlySpan<byte> packet) => peer.Send(packet, DeliveryMethod.ReliableOrdered);
        public void Close() => peer.Disconnect();
    }
}
