using System.Net;
using System.Net.Sockets;

namespace Showcase.Benchmarks;

/// <summary>Stands between one UDP client and a server on loopback, and loses a share of the datagrams in both directions.</summary>
internal sealed class LossyRelay : IDisposable
{
    private readonly Socket socket = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    private readonly CancellationTokenSource stopping = new();
    private readonly Task relaying;

    public LossyRelay(int serverPort, double lossShare)
    {
        socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        relaying = Task.Run(() => Relay(new IPEndPoint(IPAddress.Loopback, serverPort), lossShare));
    }

    public int Port => ((IPEndPoint)socket.LocalEndPoint!).Port;
    public int Datagrams { get; private set; }
    public int Lost { get; private set; }

    public void Dispose()
    {
        stopping.Cancel();
        Task.WaitAny(relaying);
        socket.Dispose();
        stopping.Dispose();
    }

    private async Task Relay(EndPoint server, double lossShare)
    {
        var random = new Random(1);
        var buffer = new byte[ushort.MaxValue];
        var client = server;
        while (true)
        {
            var arrived = await socket.ReceiveFromAsync(buffer, server, stopping.Token);
            var isFromServer = arrived.RemoteEndPoint.Equals(server);
            if (!isFromServer)
                client = arrived.RemoteEndPoint;
            Datagrams++;
            if (random.NextDouble() < lossShare)
                Lost++;
            else
                socket.SendTo(buffer.AsSpan(0, arrived.ReceivedBytes), isFromServer ? client : server);
        }
    }
}
