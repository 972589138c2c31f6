namespace Vyr;

/// <summary>Plain objects for reuse. The one that came back last goes out first.</summary>
public class exPool<T> where T : class, new()
{
    private readonly Stack<T> free = new();

    /// <summary>Make one more when none is free.</summary>
    public bool isAutoIncrease;

    /// <summary>How many objects the pool has made.</summary>
    public int size { get; private set; }

    public void Init(int size)
    {
        this.size = size;
        free.Clear();
        for (var i = 0; i < size; i++) free.Push(new T());
    }

    public T? Request()
    {
        if (free.TryPop(out var item)) return item;
        if (!isAutoIncrease)
        {
            EngineLog.Error(ObjectPool.Exhausted);
            return null;
        }
        size++;
        return new T();
    }

    public void Return(T item) => free.Push(item);

    /// <summary>The objects that are out come back one by one.</summary>
    public void Reset() { }
}

/// <summary>A fixed ring of plain objects: each request gives the next one, whoever still uses it.</summary>
public class exAutoPool<T> where T : class, new()
{
    private T[] data = [];
    private int idx;

    public void Init(int size)
    {
        data = [.. Enumerable.Range(0, size).Select(_ => new T())];
        idx = 0;
    }

    public T? Request() => data.Length == 0 ? null : data[idx++ % data.Length];

    public void Reset() => idx = 0;
}
