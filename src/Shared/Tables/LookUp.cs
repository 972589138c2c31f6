namespace Vyr.Tables;

/// <summary>
/// What a table has worked out from its rows: made at its first use, and again after the table was loaded anew.
/// <see cref="ConfigTable{TManager, TItem}.LookUp{T}"/> gives one.
/// </summary>
public sealed class LookUp<T>(Func<T> make) where T : class
{
    private T? made;

    public T Value => made ??= make();

    public void Renew() => made = make();

    public void Clear() => made = null;
}
