namespace Vyr.Protocol;

/// <summary>What both ends of the link to a room agree on.</summary>
public static class RoomLink
{
    /// <summary>
    /// Lets the server tell this game from stray packets. It is no secret: the room login authenticates the player. A server may have a
    /// key of its own.
    /// </summary>
    public const string DefaultKey = "Vyr";

    /// <summary>
    /// The library counts a lost ping as a round trip of this length, and waits twice the average before it resends. With its default
    /// of one second, a lossy link stalls for seconds; above 240 ms, lost pings also make position snapshots look stale, so that the
    /// client drops them. Longer round trips than this can't be measured.
    /// </summary>
    public const int PingIntervalMs = 200;

    /// <summary>
    /// How long either end waits for the other's silence to end. A machine that loads a scene under load answers nothing for many seconds.
    /// </summary>
    public const int SilenceTimeoutMs = 30_000;

    /// <summary>A player's requests may come to the room this early, because packets are not all equally fast.</summary>
    public const int JitterSlackMs = 100;

    /// <summary>
    /// Between two reports of a fighter's direction, on the way up and on the way down. The client smooths others' movement over it.
    /// </summary>
    public const int MoveIntervalMs = 150;
}
