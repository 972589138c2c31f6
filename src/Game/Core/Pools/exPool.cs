namespace Vyr;

/// <summary>A last-in, first-out pool of plain objects.</summary>
public class exPool<T> where T : class, new()
{
    private readonly Stack<T> free = new();

    /// <summary>Grow by one object when the pool is empty.</summary>
    public bool isAutoIncrease;

    /// <summary>How many objects the pool has made.</summary>
    public int size { get; private set; }

    public void Init(int size)
    {
        this.size = size;
        free.Clear();
        for (var i = 0; i < size; i++)
            free.Push(new T());
    }

    public T? Request()
    {
        if (free.TryPop(out var item))
            return item;
        if (!isAutoIncrease)
        {
            EngineLog.Error(ObjectPool.Exhausted);
            return null;
        }
        size++;
        return new T();
    }

    public void Return(T item) => free.Push(item);

    /// <summary>Does nothing: the pool doesn't track objects in use, so each has to be returned by its user.</summary>
    public void Reset() { }
}

/// <summary>A ring buffer of plain objects: each request returns the next one, even if it is still in use.</summary>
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
