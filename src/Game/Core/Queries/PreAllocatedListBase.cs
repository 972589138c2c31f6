using System.Collections;

namespace Vyr;

/// <summary>A preallocated result buffer that all physics queries of its owner share. The next query overwrites it.</summary>
public abstract class PreAllocatedListBase<T>(int capacity) : IList<T>, IReadOnlyList<T>, ICloneable
{
    public const int defaultCapacity = 8;

    private int count;

    protected PreAllocatedListBase() : this(defaultCapacity)
    {
    }

    public bool IsReadOnly => true;

    public T[] Results { get; private set; } = capacity > 0 ? new T[capacity] : throw new ArgumentOutOfRangeException(nameof(capacity));

    public int Count
    {
        get => count;
        protected set
        {
            ArgumentOutOfRangeException.ThrowIfNegative(value, nameof(count));
            count = value;
        }
    }

    public T this[int index] => Results[index];

    T IList<T>.this[int index]
    {
        get => Results[index];
        set => throw OnlyQueriesWrite();
    }

    void ICollection<T>.Add(T item) => throw OnlyQueriesWrite();

    bool ICollection<T>.Remove(T item) => throw OnlyQueriesWrite();

    void IList<T>.Insert(int index, T item) => throw OnlyQueriesWrite();

    void IList<T>.RemoveAt(int index) => throw OnlyQueriesWrite();

    public void Clear() => count = 0;

    public int IndexOf(T item) => Array.IndexOf(Results, item);

    public bool Contains(T item) => IndexOf(item) >= 0;

    public void CopyTo(T[] array, int arrayIndex)
    {
        ArgumentNullException.ThrowIfNull(array);
        Array.Copy(Results, 0, array, arrayIndex, Math.Min(array.Length - arrayIndex, count));
    }

    public IEnumerator<T> GetEnumerator() => new Enumerator(this);

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public object Clone()
    {
        var copy = (PreAllocatedListBase<T>)MemberwiseClone();
        copy.Results = [.. Results];
        return copy;
    }

    public override string ToString() => $"[{string.Join(", ", this)}]";

    private static NotSupportedException OnlyQueriesWrite() => new("Only a query changes its results");

    public sealed class Enumerator(PreAllocatedListBase<T> parent) : IEnumerator<T>
    {
        private int index = -1;

        public T Current => parent.Results[index];

        object? IEnumerator.Current => Current;

        public bool MoveNext() => ++index < parent.Count;

        public void Reset() => index = -1;

        void IDisposable.Dispose()
        {
            // Holds nothing to release.
        }
    }
}
