using System.Collections.Concurrent;
using System.Threading.Channels;

namespace Vyr.Servers.Battle;

/// <summary>
/// Holds all rooms and their connections. The lobby reaches it from any thread through <see cref="Open"/> and <see cref="Events"/>;
/// everything else belongs to the thread that calls <see cref="Step"/>: a <see cref="RoomServer"/>'s, or a test's.
/// </summary>
public sealed class RoomHost(ServerOptions options)
{
    /// <summary>The client's physics step.</summary>
    public const int TickMs = 20;

    private readonly ConcurrentQueue<RoomOrder> orders = [];
    private readonly Channel<RoomEvent> events = Channel.CreateUnbounded<RoomEvent>();

    public ChannelReader<RoomEvent> Events => events.Reader;

    /// <summary>Counts ticks, never a clock.</summary>
    public long NowMs { get; private set; }

    /// <summary>The room admits its players from the next tick on.</summary>
    public void Open(RoomOrder order) => orders.Enqueue(order);

    public void Accept(IRoomLink link) => link.Close();

    /// <summary>Advances every room by one tick.</summary>
    public void Step()
    {
        NowMs += TickMs;
        while (orders.TryDequeue(out var order))
        {
            options.Log($"Room {order.RoomId}: no rules for map {order.MapId}");
            events.Writer.TryWrite(new BattleEnded(order.RoomId, 0, 0, [0, 0], []) { Ending = BattleEnding.Failed });
        }
    }
}
