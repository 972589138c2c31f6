using System.Net.WebSockets;
using System.Threading.Channels;

namespace Engine;

/// <summary>A connection over the network.</summary>
public sealed class WebSocketClient(string address) : WebSocketLink
{
    /// <summary>No honest server sends more in one message, and a broken one must not fill the memory.</summary>
    private const int LongestMessage = 4 * 1024 * 1024;

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    private readonly ClientWebSocket _socket = new();
    private readonly CancellationTokenSource _stop = new();
    private readonly Channel<byte[]> _outgoing = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    private int _state;

    private enum State { Connecting, Open, Ended }

    public override void Connect() => Task.Run(Run);

    public override void Send(byte[] message)
    {
        if (Volatile.Read(ref _state) == (int)State.Open)
            _outgoing.Writer.TryWrite(message);
    }

    public override void Close() => End("closed here", wasFailure: false);

    private async Task Run()
    {
        try
        {
            _socket.Options.Proxy = null;
            using (var late = CancellationTokenSource.CreateLinkedTokenSource(_stop.Token))
            {
                late.CancelAfter(Patience);
                await _socket.ConnectAsync(new Uri(address), late.Token).ConfigureAwait(false);
            }
            if (Interlocked.CompareExchange(ref _state, (int)State.Open, (int)State.Connecting) != (int)State.Connecting)
                return;
            TellOpened();
            var sending = Task.Run(SendAll);
            await ReceiveAll().ConfigureAwait(false);
            End(_socket.CloseStatusDescription ?? "closed by the server", wasFailure: false);
            // The server waits for a last word.
            await sending.ConfigureAwait(false);
        }
        catch (Exception error)
        {
            End(error.Message, wasFailure: true);
        }
        finally
        {
            _socket.Dispose();
        }
    }

    private async Task ReceiveAll()
    {
        var buffer = new byte[16384];
        using var message = new MemoryStream();
        while (true)
        {
            var part = await _socket.ReceiveAsync(buffer.AsMemory(), _stop.Token).ConfigureAwait(false);
            if (part.MessageType == WebSocketMessageType.Close)
                return;
            if (message.Length + part.Count > LongestMessage)
                throw new InvalidDataException("The server sent a message that is too long");
            message.Write(buffer, 0, part.Count);
            if (!part.EndOfMessage)
                continue;
            TellReceived(message.ToArray(), part.MessageType == WebSocketMessageType.Text);
            message.SetLength(0);
        }
    }

    private async Task SendAll()
    {
        try
        {
            await foreach (var message in _outgoing.Reader.ReadAllAsync(_stop.Token).ConfigureAwait(false))
                await _socket.SendAsync(message, WebSocketMessageType.Binary, true, _stop.Token).ConfigureAwait(false);
            using var late = new CancellationTokenSource(Patience);
            await _socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, late.Token).ConfigureAwait(false);
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or ObjectDisposedException or IOException)
        {
            // The receiving side tells how it ended.
        }
        finally
        {
            _stop.Cancel();
        }
    }

    private void End(string reason, bool wasFailure)
    {
        var before = (State)Interlocked.Exchange(ref _state, (int)State.Ended);
        if (before == State.Ended)
            return;
        _outgoing.Writer.TryComplete();
        if (before == State.Open)
            TellClosed(reason);
        else
        {
            _stop.Cancel();
            if (wasFailure)
                TellFailed(reason);
        }
    }
}
