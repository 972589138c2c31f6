using System.Collections;

namespace Vyr;

/// <summary>
/// The results of physics queries, in room that is made once and used by every query of its owner. Read what you need before
/// the next query.
/// </summary>
public abstract class PreAllocatedListBase<T>(int capacity) : IReadOnlyList<T>, ICloneable
{
    public const int defaultCapacity = 8;

    private int count;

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

    public void Clear() => count = 0;

    public int IndexOf(T item) => Array.IndexOf(Results, item);

    public bool Contains(T item) => IndexOf(item) >= 0;

    public void CopyTo(T[] array, int arrayIndex)
    {
        ArgumentNullException.ThrowIfNull(array);
        Array.Copy(Results, 0, array, arrayIndex, Math.Min(array.Length - arrayIndex, count));
    }

    public IEnumerator<T> GetEnumerator()
    {
        for (var i = 0; i < count; i++) yield return Results[i];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public object Clone()
    {
        var copy = (PreAllocatedListBase<T>)MemberwiseClone();
        copy.Results = [.. Results];
        return copy;
    }

    public override string ToString() => $"[{string.Join(", ", this)}]";
}
