/*
 * Runs one WebSocket connection on the thread pool. Connect starts Run, which opens the socket and
 * then reads messages itself while a second task, SendAll, drains the queue that Send fills. The
 * state only moves forward, by atomic exchanges, and whichever call of End comes first decides how
 * the connection is reported. Run disposes the socket when it leaves, so an instance serves for
 * one Connect.
 */
using System.Net.WebSockets;
using System.Threading.Channels;

namespace Engine;

/// <summary>The <see cref="WebSocketLink"/> over a real socket.</summary>
public sealed class WebSocketClient(string address) : WebSocketLink
{
    /// <summary>Bounds the memory that a faulty server can make the client allocate.</summary>
    private const int MaxMessageBytes = 4 * 1024 * 1024;

    private static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(10);

    private readonly ClientWebSocket socket = new();
    private readonly CancellationTokenSource stop = new();
    /// <summary>
    /// Unbounded, so Send never waits. Completing the writer is also the signal for SendAll to
    /// finish.
    /// </summary>
    private readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    private int state;

    private enum State { Connecting, Open, Ended }

    public override void Connect() => Task.Run(Run);

    public override void Send(byte[] message)
    {
        if (Volatile.Read(ref state) == (int)State.Open)
            outgoing.Writer.TryWrite(message);
    }

    public override void Close() => End("closed here", wasFailure: false);

    private async Task Run()
    {
        try
        {
            socket.Options.Proxy = null;
            // Linked, so that either the time limit or Close during connecting aborts the attempt.
            using (var timeout = CancellationTokenSource.CreateLinkedTokenSource(stop.Token))
            {
                timeout.CancelAfter(ConnectTimeout);
                await socket.ConnectAsync(AddressBook.Find(new(address)), timeout.Token).ConfigureAwait(false);
            }
            // Close may have set Ended while the connect was finishing; then Opened must not be
            // raised.
            if (Interlocked.CompareExchange(ref state, (int)State.Open, (int)State.Connecting) != (int)State.Connecting)
                return;
            RaiseOpened();
            var sending = Task.Run(SendAll);
            await ReceiveAll().ConfigureAwait(false);
            End(socket.CloseStatusDescription ?? "closed by the server", wasFailure: false);
            // Let the send loop answer the close handshake.
            await sending.ConfigureAwait(false);
        }
        catch (Exception error)
        {
            // Does nothing if End has already run, as when a local Close leads to a cancelled
            // read.
            End(error.Message, wasFailure: true);
        }
        finally
        {
            socket.Dispose();
        }
    }

    private async Task ReceiveAll()
    {
        var buffer = new byte[16384];
        using var message = new MemoryStream();
        while (true)
        {
            var frame = await socket.ReceiveAsync(buffer.AsMemory(), stop.Token).ConfigureAwait(false);
            if (frame.MessageType == WebSocketMessageType.Close)
                return;
            // Checked before the write and over all frames of a message, so exactly 4,194,304
            // bytes still pass.
            if (message.Length + frame.Count > MaxMessageBytes)
                throw new InvalidDataException("The server sent a message that is too long");
            message.Write(buffer, 0, frame.Count);
            if (!frame.EndOfMessage)
                continue;
            // ToArray copies, because the stream is emptied and reused for the next message.
            RaiseReceived(message.ToArray(), frame.MessageType == WebSocketMessageType.Text);
            message.SetLength(0);
        }
    }

    private async Task SendAll()
    {
        try
        {
            await foreach (var message in outgoing.Reader.ReadAllAsync(stop.Token).ConfigureAwait(false))
                await socket.SendAsync(message, WebSocketMessageType.Binary, true, stop.Token).ConfigureAwait(false);
            // Reached once the queue is completed and drained; the close frame gets a time limit
            // of its own.
            using var timeout = new CancellationTokenSource(ConnectTimeout);
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, timeout.Token).ConfigureAwait(false);
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or ObjectDisposedException or IOException)
        {
            // The receive loop reports how the connection ended.
        }
        finally
        {
            // Ends a receive loop that is still waiting, whether the sending finished or failed.
            stop.Cancel();
        }
    }

    private void End(string reason, bool wasFailure)
    {
        // The exchange hands the earlier state to one caller only, so racing calls cannot raise
        // two events.
        var before = (State)Interlocked.Exchange(ref state, (int)State.Ended);
        if (before == State.Ended)
            return;
        outgoing.Writer.TryComplete();
        if (before == State.Open)
            RaiseClosed(reason);
        else
        {
            // No send loop exists yet, so the pending connect is cancelled here. An open
            // connection is left running to send what is queued.
            stop.Cancel();
            if (wasFailure)
                RaiseFailed(reason);
        }
    }
}
