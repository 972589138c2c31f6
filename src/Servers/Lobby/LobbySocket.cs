using System.Net.WebSockets;
using System.Threading.Channels;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace Vyr.Servers;

/// <summary>Lets clients into the lobby by WebSocket, at "/rpc".</summary>
internal sealed class LobbySocket(LobbyServer lobby, ServerOptions options)
{
    private static readonly TimeSpan SendTimeout = TimeSpan.FromSeconds(5);

    public void Serve(WebApplication site)
    {
        site.UseWebSockets();
        site.MapGet("/rpc", async context =>
        {
            if (!context.WebSockets.IsWebSocketRequest)
            {
                context.Response.StatusCode = StatusCodes.Status400BadRequest;
                return;
            }
            using var socket = await context.WebSockets.AcceptWebSocketAsync();
            await Run(socket, context.RequestAborted);
        });
    }

    internal async Task Run(WebSocket socket, CancellationToken stop)
    {
        var link = new Link(socket);
        var client = lobby.Connect(link);
        var sending = link.SendAll();
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(stop);
        patience.CancelAfter(options.SignInTimeout);
        try
        {
            var buffer = new byte[LobbyServer.LongestMessage + 1];
            while (await Read(socket, buffer, patience.Token) is { } message)
            {
                lobby.Receive(client, message);
                if (client.Account != 0)
                    patience.CancelAfter(Timeout.InfiniteTimeSpan);
            }
        }
        catch (Exception error) when (IsDisconnect(error))
        {
            options.Log("Lobby: a connection broke: " + error.Message);
        }
        lobby.Disconnect(client);
        link.Close();
        await sending;
    }

    private static bool IsDisconnect(Exception error) => error is WebSocketException or OperationCanceledException or IOException;

    /// <summary>A whole message, or as much of one as is too long. Null when the client has left.</summary>
    private static async Task<byte[]?> Read(WebSocket socket, byte[] buffer, CancellationToken stop)
    {
        var length = 0;
        while (true)
        {
            var part = await socket.ReceiveAsync(buffer.AsMemory(length), stop);
            if (part.MessageType == WebSocketMessageType.Close)
                return null;
            length += part.Count;
            if (part.EndOfMessage || length == buffer.Length)
                return buffer.AsSpan(0, length).ToArray();
        }
    }

    private sealed class Link(WebSocket socket) : ILobbyLink
    {
        /// <summary>In bytes: more than a client is ever owed after a reconnection.</summary>
        private const int MostWaiting = 2 << 20;

        private readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
        private int waiting;

        /// <summary>A client that asks faster than it reads loses its line, before its answers fill the memory.</summary>
        public void Send(byte[] message)
        {
            if (Interlocked.Add(ref waiting, message.Length) <= MostWaiting)
            {
                outgoing.Writer.TryWrite(message);
                return;
            }
            Close();
            socket.Abort();
        }

        public void Close() => outgoing.Writer.TryComplete();

        public async Task SendAll()
        {
            try
            {
                await foreach (var message in outgoing.Reader.ReadAllAsync())
                {
                    using var late = new CancellationTokenSource(SendTimeout);
                    await socket.SendAsync(message, WebSocketMessageType.Binary, true, late.Token);
                    Interlocked.Add(ref waiting, -message.Length);
                }
                using var end = new CancellationTokenSource(SendTimeout);
                await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, end.Token);
            }
            catch (Exception error) when (IsDisconnect(error) || error is ObjectDisposedException)
            {
                socket.Abort();
            }
        }
    }
}
