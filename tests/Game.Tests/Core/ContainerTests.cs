namespace Vyr.Tests;

public class ContainerTests
{
    [Fact]
    public void TheCacheDropsWhatWasLeftAloneLongest()
    {
        var cache = new LRUCache<string, int>(2);
        cache.Add("a", 1);
        cache.Add("b", 2);
        cache.Add("b", 3);
        Assert.True(cache.Get("a", out _));
        cache.Add("c", 4);
        Assert.True(cache.Get("a", out _));
        Assert.False(cache.Get("b", out _));
        Assert.True(cache.Get("c", out _));
    }

    [Fact]
    public void AViewShowsChangesAndAllowsNone()
    {
        var source = new Dictionary<int, int>();
        IDictionary<int, int> view = new ReadOnlyDictionary<int, int>(source);
        source[1] = 2;
        Assert.Equal((1, 2), (view.Count, view[1]));
        Assert.Equal("This dictionary is read-only", Assert.Throws<NotSupportedException>(() => view.Add(2, 3)).Message);
    }

    [Fact]
    public void BoardEventsReachEachListenerOnce()
    {
        var dispatcher = new EventDispatcher();
        var listener = new Listener(dispatcher);
        foreach (var boardEvent in new[] { BoardEvent.PlayerDead, BoardEvent.PlayerDead, BoardEvent.OnPveAction })
            dispatcher.registEvent(boardEvent, listener);
        dispatcher.dispatchEvent(BoardEvent.PlayerDead, 5);
        dispatcher.dispatchEvent(BoardEvent.OnPveAction, 6);
        Assert.Equal([5], listener.Heard);
    }

    /// <summary>Leaves at the first event, in the middle of its dispatch.</summary>
    private sealed class Listener(EventDispatcher dispatcher) : IEventDispatcher
    {
        public readonly List<object?> Heard = [];

        public void onEventCalled<T>(BoardEvent boardEvent, T argument)
        {
            Heard.Add(argument);
            dispatcher.unRegistEvent(this);
        }
    }
}
