using System.Diagnostics.CodeAnalysis;
using System.Text;
using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>
/// A connection without sockets, on the room host's clock. Its public members are the client's end, with the means to delay, corrupt and
/// cut it.
/// </summary>
public sealed class MemoryLink : IRoomLink
{
    private readonly RoomHost host;
    private readonly Random jitter = new(1);
    private readonly Queue<Packet> toRoom = [];
    private readonly Queue<Packet> toClient = [];

    /// <summary>Connects at once.</summary>
    public MemoryLink(RoomHost host)
    {
        this.host = host;
        host.Accept(this);
    }

    /// <summary>One way.</summary>
    public int DelayMs { get; set; }

    /// <summary>Each packet takes up to this much longer. Packets never overtake each other.</summary>
    public int JitterMs { get; set; }

    /// <summary>Replaces the text of each packet on its way; null loses the packet.</summary>
    public Func<string, string?>? TamperToRoom { get; set; }
    public Func<string, string?>? TamperToClient { get; set; }

    /// <summary>False after either end has closed it. What the room sent before it closed the link can still be taken.</summary>
    public bool IsOpen { get; private set; } = true;

    public bool HasPacketsForClient => toClient.Count > 0;

    int IRoomLink.RoundTripMs => 2 * DelayMs + JitterMs;

    public void SendToRoom(string text) => Post(toRoom, TamperToRoom == null ? text : TamperToRoom(text));

    /// <param name="delayMs">How long the packet was under way.</param>
    public bool TryTakeFromRoom([NotNullWhen(true)] out string? text, out int delayMs)
    {
        var hasArrived = TryTake(toClient, out var packet);
        text = packet.Text;
        delayMs = packet.DelayMs;
        return hasArrived;
    }

    /// <summary>Breaks the link and loses what is under way.</summary>
    public void Cut()
    {
        IsOpen = false;
        toRoom.Clear();
        toClient.Clear();
    }

    bool IRoomLink.TryReceive([NotNullWhen(true)] out byte[]? packet)
    {
        packet = TryTake(toRoom, out var arrived) ? Encoding.ASCII.GetBytes(arrived.Text) : null;
        return packet != null;
    }

    void IRoomLink.Send(ReadOnlySpan<byte> packet)
    {
        var text = Encoding.ASCII.GetString(packet);
        Post(toClient, TamperToClient == null ? text : TamperToClient(text));
    }

    void IRoomLink.Close() => IsOpen = false;

    private void Post(Queue<Packet> queue, string? text)
    {
        if (IsOpen && text != null)
            queue.Enqueue(new(text, host.NowMs, DelayMs + jitter.Next(JitterMs + 1)));
    }

    private bool TryTake(Queue<Packet> queue, out Packet packet)
    {
        packet = default;
        return queue.TryPeek(out var next) && next.SentAtMs + next.DelayMs <= host.NowMs && queue.TryDequeue(out packet);
    }

    private readonly record struct Packet(string Text, long SentAtMs, int DelayMs);
}
