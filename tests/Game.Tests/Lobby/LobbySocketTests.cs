using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;
using Vyr.Servers;
using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>What one connection can cost the others.</summary>
public sealed class LobbySocketTests : IDisposable
{
    private readonly LobbyWorld world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public async Task AClientThatAsksAndNeverReadsLosesItsLine()
    {
        var client = new Peer { Asks = true };
        await Serve(client, signInTimeout: TimeSpan.FromHours(1));
        Assert.Equal(WebSocketState.Aborted, client.State);
    }

    [Fact]
    public async Task AConnectionThatNeverSignsInIsClosed() => await Serve(new Peer(), signInTimeout: TimeSpan.FromMilliseconds(50));

    [Fact]
    public void DamagedDatagramsMakeOneLineForEachSender()
    {
        var lines = new List<string>();
        using var rooms = new RoomServer(new(() => throw new NotSupportedException(), lines.Add), port: 0, keepsTime: false);
        using UdpClient ann = new(), bob = new();
        var damaged = Enumerable.Repeat((byte)0xFF, 20).ToArray();
        for (var sent = 0; sent < 50; sent++)
            foreach (var peer in (UdpClient[])[ann, bob])
                peer.Send(damaged, new IPEndPoint(IPAddress.Loopback, rooms.Port));

        Assert.True(SpinWait.SpinUntil(() => lines.Count >= 2, 10_000));
        Thread.Sleep(100); // the others are under way
        Assert.Equal(2, lines.Count);
    }

    private async Task Serve(Peer peer, TimeSpan signInTimeout)
    {
        var options = world.Options with { SignInTimeout = signInTimeout, Log = _ => { } };
        await new LobbySocket(world.Wires.Lobby!, options).Run(peer, CancellationToken.None).WaitAsync(TimeSpan.FromSeconds(30));
    }

    /// <summary>Takes no answer. It says nothing, or asks without end.</summary>
    private sealed class Peer : WebSocket
    {
        private readonly TaskCompletionSource aborted = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public bool Asks { get; init; }
        public override WebSocketState State => aborted.Task.IsCompleted ? WebSocketState.Aborted : WebSocketState.Open;
        public override WebSocketCloseStatus? CloseStatus => null;
        public override string? CloseStatusDescription => null;
        public override string? SubProtocol => null;

        public override void Abort() => aborted.TrySetResult();

        public override async Task<WebSocketReceiveResult> ReceiveAsync(ArraySegment<byte> buffer, CancellationToken stop)
        {
            if (!Asks)
                await aborted.Task.WaitAsync(stop);
            if (aborted.Task.IsCompleted)
                throw new WebSocketException(WebSocketError.ConnectionClosedPrematurely);
            var request = Encoding.UTF8.GetBytes("""{"func_name":"PlayerInfo","params":[]}""");
            request.CopyTo(buffer.AsSpan());
            return new(request.Length, WebSocketMessageType.Text, endOfMessage: true);
        }

        public override async Task SendAsync(ArraySegment<byte> buffer, WebSocketMessageType type, bool isEnd, CancellationToken stop)
        {
            await aborted.Task;
            throw new WebSocketException(WebSocketError.ConnectionClosedPrematurely);
        }

        public override Task CloseAsync(WebSocketCloseStatus status, string? description, CancellationToken stop) => Task.CompletedTask;
        public override Task CloseOutputAsync(WebSocketCloseStatus status, string? description, CancellationToken stop) => Task.CompletedTask;
        public override void Dispose() => Abort();
    }
}
