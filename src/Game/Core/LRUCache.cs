// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Diagnostics.CodeAnalysis;

namespace Vyr;

/// <summary>A thread-safe least-recently-used cache.</summary>
public class LRUCache<TKey, TValue>(int capacity) where TKey : notnull
{
    private readonly LinkedList<KeyValuePair<TKey, TValue>> lruList = new();
    private readonly Dictionary<TKey, LinkedListNode<KeyValuePair<TKey, TValue>>> cacheMap = [];
    private readonly Lock gate = new();

    public void Add(TKey key, TValue value)
    {
        lock (gate)
        {
            if (cacheMap.Remove(key, out var old))
                lruList.Remove(old);
            if (cacheMap.Count >= capacity)
                Dequeue();
            cacheMap[key] = lruList.AddLast(KeyValuePair.Create(key, value));
        }
    }

    public bool Get(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        lock (gate)
        {
            value = default;
            if (!cacheMap.TryGetValue(key, out var entry))
                return false;
            value = entry.Value.Value;
            lruList.Remove(entry);
            lruList.AddLast(entry);
            return true;
        }
    }

    /// <summary>Evicts the least recently used entry; the cache must not be empty.</summary>
    public void Dequeue()
    {
        lock (gate)
        {
            cacheMap.Remove(lruList.First!.Value.Key);
            lruList.RemoveFirst();
        }
    }
}
