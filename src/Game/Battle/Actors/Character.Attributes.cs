/*
 * Keeps a character's attributes as inputs and results. The inputs live in Attributes, and
 * properties such as HpBase read and write them there; the results are CHp, CDef, CSpd, CCrit and
 * CInte. Writing an input doesn't touch the result: RefreshAttribute or RefreshProperties must
 * follow to compute it. Both refreshing and setParam store through SetResult.
 */
using static Vyr.Battle.E_CharacterParmID;
using static Vyr.Battle.FuncParamType;

namespace Vyr.Battle.Actors;

public partial class Character : IAttributed
{
    private static readonly E_CharacterParmID[] AttributeIds = Enum.GetValues<E_CharacterParmID>();

    // The maxima of the lobby's attribute bars.
    public float MaxHp, MaxDef, MaxSpeed, MaxCrit, MaxIntense;

    /// <summary>
    /// Built from the id of Hp and the number of enum members, so renumbering or extending
    /// E_CharacterParmID changes this block as well.
    /// </summary>
    public AttributeBlock Attributes { get; } = new((int)Hp, AttributeIds.Length, (int)Crit, (int)Inte);

    public float HpBase { get => Read(Hp, PARAM1); set => Write(Hp, PARAM1, value); }
    public float HpBasePlus { get => Read(Hp, PARAM2); set => Write(Hp, PARAM2, value); }
    public float HpRatioPlus { get => Read(Hp, PARAM3); set => Write(Hp, PARAM3, value); }
    public float DefBase { get => Read(Def, PARAM1); set => Write(Def, PARAM1, value); }
    public float DefBasePlus { get => Read(Def, PARAM2); set => Write(Def, PARAM2, value); }
    public float DefRatioPlus { get => Read(Def, PARAM3); set => Write(Def, PARAM3, value); }
    public float SpdBase { get => Read(Spd, PARAM1); set => Write(Spd, PARAM1, value); }
    public float SpdBasePlus { get => Read(Spd, PARAM2); set => Write(Spd, PARAM2, value); }
    public float SpdRatioPlus { get => Read(Spd, PARAM3); set => Write(Spd, PARAM3, value); }
    public float CritBase { get => Read(Crit, PARAM1); set => Write(Crit, PARAM1, value); }
    public float InteBase { get => Read(Inte, PARAM1); set => Write(Inte, PARAM1, value); }

    /// <summary>Full health.</summary>
    public int CHp { get; set; }

    public float CDef { get; set; }
    public virtual float CSpd { get; set; }
    public float CCrit { get; set; }
    public float CInte { get; set; }

    /// <summary>A result; for an unknown attribute the integer 0.</summary>
    public object this[E_CharacterParmID id]
    {
        get => getParam(id);
        set => setParam(id, value);
    }

    public object this[E_CharacterParmID id, FuncParamType paramType]
    {
        get => getParamByType(id, paramType);
        set => setParamByType(id, paramType, value);
    }

    /// <summary>
    /// Hp comes back as a boxed int and the others as boxed floats. Unboxing needs the exact type,
    /// so a direct (float) cast of the Hp result throws.
    /// </summary>
    public object getParam(E_CharacterParmID id) => id switch
    {
        Hp => (object)CHp, // without the cast, the switch would convert it to float
        Def => CDef,
        Crit => CCrit,
        Spd => CSpd,
        Inte => CInte,
        _ => 0,
    };

    /// <summary>
    /// Overwrites the result and leaves the inputs alone, so the value lasts only until the next
    /// refresh of that attribute. Null converts to 0, and a value that can't be converted throws.
    /// Large integers lose precision as floats: 16777217 becomes 16777216.
    /// </summary>
    public void setParam(E_CharacterParmID id, object value) => SetResult(id, Convert.ToSingle(value));

    public object getParamByType(E_CharacterParmID id, FuncParamType paramType) => Attributes.Get((int)id, paramType);

    public void setParamByType(E_CharacterParmID id, FuncParamType paramType, object value) => Attributes.Set((int)id, paramType, value);

    public void RefreshAttribute(int id) => SetResult((E_CharacterParmID)id, Attributes.Result(id));

    /// <summary>
    /// Also run after Attributes.Clear when a pooled fighter is reset; without it the previous
    /// life's results would remain.
    /// </summary>
    public void RefreshProperties()
    {
        foreach (var id in AttributeIds)
            RefreshAttribute((int)id);
    }

    private float Read(E_CharacterParmID id, FuncParamType input) => Attributes[(int)id, input];

    private void Write(E_CharacterParmID id, FuncParamType input, float value) => Attributes[(int)id, input] = value;

    /// <summary>
    /// An id without a case is ignored. For Hp, 100.5 is stored as 100 and 101.5 as 102.
    /// </summary>
    private void SetResult(E_CharacterParmID id, float value)
    {
        switch (id)
        {
            case Hp: CHp = (int)MathF.Round(value); break; // a half goes to the even neighbour
            case Def: CDef = value; break;
            case Crit: CCrit = value; break;
            case Spd: CSpd = value; break;
            case Inte: CInte = value; break;
        }
    }
}
