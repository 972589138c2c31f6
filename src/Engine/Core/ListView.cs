using System.Collections.ObjectModel;

namespace Engine;

/// <summary>A read-only view of a list that, unlike <see cref="IReadOnlyList{T}"/>, enumerates without allocating.</summary>
public sealed class ListView<T> : ReadOnlyCollection<T>
{
    private readonly List<T> list;

    public ListView(List<T> list) : base(list) => this.list = list;

    public new List<T>.Enumerator GetEnumerator() => list.GetEnumerator();
}
