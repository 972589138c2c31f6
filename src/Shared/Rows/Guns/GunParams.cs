namespace Vyr.Tables;

/// <summary>
/// The columns of a row that hold a gun's attributes, by <see cref="E_GunParamID"/>. A column is named as its attribute;
/// a suffix selects a second set.
/// </summary>
internal sealed class GunParams<TRow>(string suffix = "")
{
    private static readonly E_GunParamID[] Ids = Enum.GetValues<E_GunParamID>();

    private readonly Func<TRow, float>[] get =
        [.. Ids.Select(id => typeof(TRow).GetProperty(id + suffix)!.GetMethod!.CreateDelegate<Func<TRow, float>>())];

    private readonly Action<TRow, float>[] set =
        [.. Ids.Select(id => typeof(TRow).GetProperty(id + suffix)!.SetMethod!.CreateDelegate<Action<TRow, float>>())];

    public float Get(TRow row, E_GunParamID id) => get[id - Ids[0]](row);

    /// <summary>For scripts: a float, or the integer 0 for a code that is none.</summary>
    public object Get(TRow row, int id) => IsParam(id) ? (object)Get(row, (E_GunParamID)id) : 0;

    public void Set(TRow row, int id, object value)
    {
        // Scripts have one kind of number only.
        if (IsParam(id))
            set[id - (int)Ids[0]](row, value is double number ? (float)number : (float)value);
    }

    private static bool IsParam(int id) => id >= (int)Ids[0] && id <= (int)Ids[^1];
}
