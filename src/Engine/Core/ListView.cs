using System.Collections.ObjectModel;

namespace Engine;

/// <summary>
/// A list that others may read but not change. Unlike an <see cref="IReadOnlyList{T}"/>, it is walked without allocating.
/// </summary>
public sealed class ListView<T> : ReadOnlyCollection<T>
{
    private readonly List<T> list;

    public ListView(List<T> list) : base(list) => this.list = list;

    public new List<T>.Enumerator GetEnumerator() => list.GetEnumerator();
}
