namespace Engine;

/// <summary>
/// A WebSocket connection. Events are raised on any thread. It ends exactly once: with <see cref="Closed"/> if it was open, with
/// <see cref="Failed"/> if it never opened.
/// </summary>
public abstract class WebSocketLink
{
    /// <summary>The factory for all connections. Tests replace it with an in-memory link.</summary>
    public static Func<string, WebSocketLink> Create { get; set; } = address => new WebSocketClient(address);

    public event Action? Opened;
    public event Action<string>? Closed;
    public event Action<string>? Failed;

    /// <summary>A complete message, and whether it came as a text frame.</summary>
    public event Action<byte[], bool>? Received;

    /// <summary>Starts connecting and returns immediately.</summary>
    public abstract void Connect();

    /// <summary>Queues one binary message. Ignored unless the connection is open.</summary>
    public abstract void Send(byte[] message);

    /// <summary>An open connection raises <see cref="Closed"/> before this returns; one that never opened raises nothing.</summary>
    public abstract void Close();

    protected void RaiseOpened() => Opened?.Invoke();
    protected void RaiseClosed(string reason) => Closed?.Invoke(reason);
    protected void RaiseFailed(string error) => Failed?.Invoke(error);
    protected void RaiseReceived(byte[] message, bool isText) => Received?.Invoke(message, isText);
}
