using Newtonsoft.Json.Linq;

namespace Vyr.Servers;

/// <summary>
/// One account's outgoing messages, across reconnections. Messages that must arrive are numbered and kept; a client that comes back
/// names the last number it got, and is sent exactly the rest.
/// </summary>
internal sealed class Presence
{
    /// <summary>Bounds the backlog of a client that never comes back.</summary>
    private const int MostKept = 200;

    private readonly Queue<(long Sequence, string Text)> kept = [];
    private long lastSequence;

    public LobbyClient? Client { get; set; }

    /// <summary>The day of the last heartbeat.</summary>
    public int Day { get; set; }

    public void SendReliably(string command, JObject? data)
    {
        var text = LobbyClient.Write(command, data, sequence: ++lastSequence);
        kept.Enqueue((lastSequence, text));
        if (kept.Count > MostKept)
            kept.Dequeue();
        Client?.Send(text);
    }

    public void RepeatAfter(long received)
    {
        // After a restart of the server the client's count is ahead; new messages must still be later than that.
        lastSequence = Math.Max(lastSequence, received);
        foreach (var (sequence, text) in kept)
            if (sequence > received)
                Client?.Send(text);
    }

    /// <summary>A new login reads the whole account, so it misses nothing.</summary>
    public void Forget() => kept.Clear();
}
