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

    private async Task Run(WebSocket socket, CancellationToken stop)
    {
        var link = new Link();
        var client = lobby.Connect(link);
        var sending = link.SendAll(socket);
        try
        {
            var buffer = new byte[LobbyServer.LongestMessage + 1];
            while (await Read(socket, buffer, stop) is { } message) lobby.Receive(client, message);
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
            if (part.MessageType == WebSocketMessageType.Close) return null;
            length += part.Count;
            if (part.EndOfMessage || length == buffer.Length) return buffer.AsSpan(0, length).ToArray();
        }
    }

    private sealed class Link : ILobbyLink
    {
        private readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });

        public void Send(byte[] message) => outgoing.Writer.TryWrite(message);

        public void Close() => outgoing.Writer.TryComplete();

        public async Task SendAll(WebSocket socket)
        {
            try
            {
                await foreach (var message in outgoing.Reader.ReadAllAsync())
                {
                    using var late = new CancellationTokenSource(SendTimeout);
                    await socket.SendAsync(message, WebSocketMessageType.Binary, true, late.Token);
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
