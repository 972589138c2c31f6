namespace Vyr.Battle;

/// <summary>
/// The attributes of a fighter or a gun. Each is made of a base, a flat bonus and a bonus in percent; an effect on an
/// attribute changes one of the three and has the result recomputed.
/// </summary>
/// <param name="first">The attributes' codes follow one another from here.</param>
/// <param name="baseOnly">Attributes that take no bonus.</param>
public sealed class AttributeBlock(int first, int count, params int[] baseOnly)
{
    private const int Inputs = 3;

    // Sums of floats are exact in double, so bonuses that come and go in any order leave no rounding error.
    private readonly double[] inputs = new double[count * Inputs];

    public float this[int id, FuncParamType input]
    {
        get => (float)inputs[IndexOf(id, input)];
        set => inputs[IndexOf(id, input)] = value;
    }

    public void Add(int id, FuncParamType input, float amount) => inputs[IndexOf(id, input)] += amount;

    /// <summary>Single precision and this order of operations: client and server must agree to the last bullet.</summary>
    public float Result(int id) =>
        (this[id, FuncParamType.PARAM1] + this[id, FuncParamType.PARAM2]) * (this[id, FuncParamType.PARAM3] * 0.01f + 1f);

    public bool Has(int id, FuncParamType input) => id >= first && id < first + count
        && (input == FuncParamType.PARAM1 || input is FuncParamType.PARAM2 or FuncParamType.PARAM3 && !baseOnly.Contains(id));

    /// <summary>For scripts: a float, or the integer 0 for an input that doesn't exist.</summary>
    public object Get(int id, FuncParamType input) => Has(id, input) ? this[id, input] : (object)0;

    public void Set(int id, FuncParamType input, object value)
    {
        if (Has(id, input))
            this[id, input] = Convert.ToSingle(value); // scripts know doubles only
    }

    public void Clear() => Array.Clear(inputs);

    private int IndexOf(int id, FuncParamType input) => (id - first) * Inputs + (int)input;
}

/// <summary>A fighter or a gun, as effects see it.</summary>
public interface IAttributed
{
    AttributeBlock Attributes { get; }

    /// <summary>Recomputes one result.</summary>
    void RefreshAttribute(int id);
}

/// <summary>The inputs of an attribute.</summary>
public enum FuncParamType
{
    /// <summary>Base.</summary>
    PARAM1,

    /// <summary>Flat bonus.</summary>
    PARAM2,

    /// <summary>Bonus in percent.</summary>
    PARAM3,

    PARAM4,
    PARAM5,
    PARAM6,
    PARAM7,
    PARAM8,
    PARAM9,
    PARAM10,
}
