// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Tables;

/// <summary>
/// A row of a binary table. Its cells stay encoded until one other than the key is asked for, so looking rows up in a large
/// table decodes nothing.
/// </summary>
public sealed class CsvRow(Csv owner)
{
    private LPCValue?[] mProperties = new LPCValue?[owner.columns.Count];

    /// <summary>The encoded cells, until they are decoded.</summary>
    public byte[]? rowData { get; set; }

    /// <summary>The next row with the same primary key.</summary>
    public CsvRow? next { get; set; }

    public CsvRow? Next() => next;

    public LPCValue?[] properties
    {
        get
        {
            Deserialize();
            return mProperties;
        }
        set => mProperties = value;
    }

    public bool Deserialize()
    {
        if (rowData is not { } data)
            return true;
        rowData = null;
        try
        {
            var offset = 0;
            for (var i = 0; i < owner.columns.Count; i++)
            {
                offset += LPCValue.RestoreFromBuffer(data, offset, out var value);
                mProperties[i] = value;
            }
            return true;
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, owner.name + ".csv");
            return false;
        }
    }

    public void Unload()
    {
        rowData = null;
        mProperties = [];
    }

    public void Add(int column, LPCValue value) => mProperties[column] = value;

    public bool Contains(string column) => owner.columns.ContainsKey(column);

    public int QueryInt(string column, int fallback = 0) => Query(column)?.AsInt ?? fallback;
    public float QueryFloat(string column, float fallback = 0) => Query(column)?.AsFloat ?? fallback;
    public string QueryString(string column, string fallback = "") => Query(column)?.AsString ?? fallback;
    public LPCValue? QueryLPC(string column, LPCValue? fallback = null) => Query(column) ?? fallback;
    public LPCValue? QueryArray(string column, LPCValue? fallback = null) => Query(column) ?? fallback;

    private LPCValue? Query(string column)
    {
        if (column != owner.primaryKey && !Deserialize())
            return null;
        if (owner.columns.TryGetValue(column, out var index))
            return mProperties.ElementAtOrDefault(index);
        EngineLog.Error($"{owner.name}.csv 没有列 {column}，是否没有在列上标记*？");
        return null;
    }
}
