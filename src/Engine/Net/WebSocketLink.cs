namespace Engine;

/// <summary>
/// One WebSocket connection as its user sees it. Notices come on any thread. The connection ends once: with <see cref="Closed"/> after it
/// was open, with <see cref="Failed"/> when it never opened.
/// </summary>
public abstract class WebSocketLink
{
    /// <summary>Makes every connection; a test may put one without wires here.</summary>
    public static Func<string, WebSocketLink> Create { get; set; } = address => new WebSocketClient(address);

    public event Action? Opened;
    public event Action<string>? Closed;
    public event Action<string>? Failed;

    /// <summary>One whole message, and whether it came as text.</summary>
    public event Action<byte[], bool>? Received;

    /// <summary>Returns at once.</summary>
    public abstract void Connect();

    /// <summary>As one binary message, after those before it. A connection that isn't open takes nothing.</summary>
    public abstract void Send(byte[] message);

    /// <summary>An open connection tells that it closed before this returns; one that never opened says nothing more.</summary>
    public abstract void Close();

    protected void RaiseOpened() => Opened?.Invoke();
    protected void RaiseClosed(string reason) => Closed?.Invoke(reason);
    protected void RaiseFailed(string error) => Failed?.Invoke(error);
    protected void RaiseReceived(byte[] message, bool isText) => Received?.Invoke(message, isText);
}
