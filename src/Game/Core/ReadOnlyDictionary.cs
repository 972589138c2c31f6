// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Vyr;

/// <summary>A live read-only view of a dictionary.</summary>
public class ReadOnlyDictionary<TKey, TValue>(IDictionary<TKey, TValue> dictionary) : IDictionary<TKey, TValue>
{
    private readonly IDictionary<TKey, TValue> _dictionary = dictionary;

    public TValue this[TKey key] => _dictionary[key];
    public ICollection<TKey> Keys => _dictionary.Keys;
    public ICollection<TValue> Values => _dictionary.Values;
    public int Count => _dictionary.Count;
    public bool IsReadOnly => true;

    public bool ContainsKey(TKey key) => _dictionary.ContainsKey(key);
    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => _dictionary.TryGetValue(key, out value);
    public bool Contains(KeyValuePair<TKey, TValue> item) => _dictionary.Contains(item);
    public void CopyTo(KeyValuePair<TKey, TValue>[] array, int arrayIndex) => _dictionary.CopyTo(array, arrayIndex);
    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() => _dictionary.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    TValue IDictionary<TKey, TValue>.this[TKey key] { get => this[key]; set => throw ReadOnlyException(); }
    void IDictionary<TKey, TValue>.Add(TKey key, TValue value) => throw ReadOnlyException();
    bool IDictionary<TKey, TValue>.Remove(TKey key) => throw ReadOnlyException();
    void ICollection<KeyValuePair<TKey, TValue>>.Add(KeyValuePair<TKey, TValue> item) => throw ReadOnlyException();
    bool ICollection<KeyValuePair<TKey, TValue>>.Remove(KeyValuePair<TKey, TValue> item) => throw ReadOnlyException();
    void ICollection<KeyValuePair<TKey, TValue>>.Clear() => throw ReadOnlyException();

    public static Exception ReadOnlyException() => new NotSupportedException("This dictionary is read-only");
}
