// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr;

public enum BoardEvent
{
    None,
    MonsterUnitDead,
    OnPveAction,
    OnPveActionBreak,
    OnPveEffect,
    OnPveBuffStart,
    OnPveBuffDispear,
    MonsterUnitEscaped,
    PlayerDead,
}

public interface IEventDispatcher
{
    void onEventCalled<T>(BoardEvent boardEvent, T argument);
}

/// <summary>Tells registered listeners of board events. A dispatch reaches those that were registered when it began.</summary>
public class EventDispatcher
{
    private static EventDispatcher? _instance;
    private readonly Dictionary<BoardEvent, IEventDispatcher[]> datamap = [];

    public static EventDispatcher instance => _instance ??= new();

    public void registEvent(BoardEvent boardEvent, IEventDispatcher listener)
    {
        var listeners = datamap.GetValueOrDefault(boardEvent, []);
        if (!listeners.Contains(listener))
            datamap[boardEvent] = [.. listeners, listener];
    }

    public void unRegistEvent(BoardEvent boardEvent, IEventDispatcher listener)
    {
        if (datamap.TryGetValue(boardEvent, out var listeners))
            datamap[boardEvent] = [.. listeners.Where(other => !ReferenceEquals(other, listener))];
    }

    public void unRegistEvent(IEventDispatcher listener)
    {
        foreach (var boardEvent in datamap.Keys)
            unRegistEvent(boardEvent, listener);
    }

    public void dispatchEvent<T>(BoardEvent boardEvent, T argument)
    {
        foreach (var listener in datamap.GetValueOrDefault(boardEvent, []))
            listener.onEventCalled(boardEvent, argument);
    }
}
