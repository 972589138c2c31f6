using System.Collections.Concurrent;
using System.Threading.Channels;
using Vyr.Protocol;

namespace Vyr.Servers.Battle;

/// <summary>
/// Holds all rooms and their connections. The lobby reaches it from any thread through <see cref="Open"/> and <see cref="Events"/>;
/// everything else belongs to the thread that calls <see cref="Step"/>: a <see cref="RoomServer"/>'s, or a test's.
/// </summary>
public sealed class RoomHost
{
    /// <summary>The client's physics step.</summary>
    public const int TickMs = 20;

    /// <summary>How long a finished room still tells late logins that its battle is over.</summary>
    private const int FinishedRoomMs = 60_000;

    private readonly ConcurrentQueue<RoomOrder> orders = [];
    private readonly Channel<RoomEvent> events = Channel.CreateUnbounded<RoomEvent>();
    private readonly Dictionary<int, Room> rooms = [];
    private readonly Queue<(int RoomId, long UntilMs)> finished = [];
    private readonly List<RoomConnection> clients = [];
    private readonly Lazy<BattleTables> tables;

    public RoomHost(ServerOptions options) : this(() => BattleTables.FromPack(options.PackFolder), options.Log)
    {
    }

    /// <param name="loadTables">Runs at the first order, and again at the next one if it has failed.</param>
    internal RoomHost(Func<BattleTables> loadTables, Action<string> log)
    {
        tables = new(loadTables, LazyThreadSafetyMode.PublicationOnly);
        Log = log;
    }

    public ChannelReader<RoomEvent> Events => events.Reader;

    /// <summary>Counts ticks, never a clock.</summary>
    public long NowMs { get; private set; }

    internal Action<string> Log { get; }
    internal FrameCodec Codec { get; } = new();

    /// <summary>The room admits its players from the next tick on.</summary>
    public void Open(RoomOrder order) => orders.Enqueue(order);

    public void Accept(IRoomLink link) => clients.Add(new(this, link));

    /// <summary>Advances every room by one tick. A room that throws ends alone, as a draw.</summary>
    public void Step()
    {
        NowMs += TickMs;
        while (orders.TryDequeue(out var order))
            Build(order);
        foreach (var client in clients)
            client.Receive();
        foreach (var room in rooms.Values)
        {
            Guard(room, static room => room.Step());
            if (!room.IsOver)
                continue;
            rooms.Remove(room.Id);
            finished.Enqueue((room.Id, NowMs + FinishedRoomMs));
        }
        while (finished.TryPeek(out var oldest) && oldest.UntilMs <= NowMs)
            finished.Dequeue();
        foreach (var client in clients)
            client.Flush();
        clients.RemoveAll(static client => client.IsClosed);
    }

    /// <summary>Ends every battle as it stands, and tells its players.</summary>
    public void EndBattles()
    {
        foreach (var room in rooms.Values)
            Guard(room, static room => room.Interrupt());
        Step();
    }

    /// <summary>Null once its battle is over.</summary>
    internal Room? FindRoom(int id) => rooms.GetValueOrDefault(id);

    internal bool HasFinished(int roomId) => finished.Any(entry => entry.RoomId == roomId);

    private void Build(RoomOrder order)
    {
        try
        {
            rooms.Add(order.RoomId, new(order, tables.Value, Report));
        }
        catch (Exception error)
        {
            Log($"Room {order.RoomId} failed to open: {error}");
            Report(new BattleEnded(order.RoomId, 0, 0, [0, 0], [.. order.Seats.Select(seat => new PlayerResult(seat))])
            {
                Ending = BattleEnding.Failed,
            });
        }
    }

    private void Guard(Room room, Action<Room> work)
    {
        try
        {
            work(room);
        }
        catch (Exception error)
        {
            Log($"Room {room.Id} failed: {error}");
            room.Fail();
        }
    }

    private void Report(RoomEvent happened) => events.Writer.TryWrite(happened);
}
