using Vyr.Battle.Actors;
using Vyr.Tables;
using static Vyr.Tables.E_GunParamID;

namespace Vyr.Battle.Weapons;

public partial class GunData : IAttributed
{
    private static readonly E_GunParamID[] AttributeIds = Enum.GetValues<E_GunParamID>();

    /// <summary>The firing animation follows the rate of fire through this.</summary>
    public readonly OnVoidHandler<float> FireSpeedTrigger = new();

    private float m_FireSpd;

    public AttributeBlock Attributes { get; } = new((int)Crit, AttributeIds.Length);

    public virtual float Range { get; private set; }
    public virtual float Recoil { get; private set; }
    public virtual float MaxCrit { get; private set; }
    public virtual uint Magazine { get; private set; }
    public virtual float Accurate { get; private set; }
    public virtual float MaxDamage { get; private set; }
    public virtual float MaxPassDamage { get; private set; }
    public virtual float MaxArmorPass { get; private set; }

    /// <summary>In battle the seconds that reloading takes.</summary>
    public virtual float ReloadSpeed { get; private set; }

    /// <summary>Ten times the shots per second.</summary>
    public virtual float FireSpeed
    {
        get => m_FireSpd;
        set
        {
            if (m_FireSpd != value)
                FireSpeedTrigger.Raise(m_FireSpd = value);
        }
    }

    // For scripts, which read all results as floats.
    public float LuaMaxDamage => MaxDamage;
    public float LuaMaxPassDamage => MaxPassDamage;
    public float LuaMaxCrit => MaxCrit;
    public float LuaFireSpeed => FireSpeed;
    public float LuaMagazine => Magazine;
    public float LuaReloadSpeed => ReloadSpeed;
    public float LuaAccurate => Accurate;
    public float LuaRange => Range;
    public float LuaRecoil => Recoil;
    public float LuaMaxArmorPass => MaxArmorPass;

    /// <summary>A result; for an unknown attribute the integer 0.</summary>
    public object this[E_GunParamID id]
    {
        get => getterParam(id);
        set => setterParam(id, value);
    }

    public object this[E_GunParamID id, FuncParamType paramType]
    {
        get => getterParamByType(id, paramType);
        set => setterParamByType(id, paramType, value);
    }

    public object getterParam(E_GunParamID id) => id switch
    {
        Crit => MaxCrit,
        Dam => MaxDamage,
        PassDam => MaxPassDamage,
        BoxMagazine => (object)Magazine, // or it would become a float
        Accu => Accurate,
        E_GunParamID.Recoil => Recoil,
        E_GunParamID.Range => Range,
        Reload => ReloadSpeed,
        FireSpd => FireSpeed,
        ArmorPass => MaxArmorPass,
        _ => 0,
    };

    public void setterParam(E_GunParamID id, object value) => SetResult(id, Convert.ToSingle(value));

    public object getterParamByType(E_GunParamID id, FuncParamType paramType) => Attributes.Get((int)id, paramType);

    public void setterParamByType(E_GunParamID id, FuncParamType paramType, object value) => Attributes.Set((int)id, paramType, value);

    public void RefreshAttribute(int id) => SetResult((E_GunParamID)id, Attributes.Result(id));

    public void RefreshProperties()
    {
        foreach (var id in AttributeIds)
            RefreshAttribute((int)id);
        if (m_ConfigData != null)
        {
            BlastRange = m_ConfigData.BlastRange;
            BlastParam = m_ConfigData.BlastParam;
        }
    }

    private float Read(E_GunParamID id, FuncParamType input) => Attributes[(int)id, input];

    private void Write(E_GunParamID id, FuncParamType input, float value) => Attributes[(int)id, input] = value;

    private void SetResult(E_GunParamID id, float value)
    {
        switch (id)
        {
            case Crit: MaxCrit = value; break;
            case Dam: MaxDamage = value; break;
            case PassDam: MaxPassDamage = value; break;
            case BoxMagazine: Magazine = (uint)MathF.Round(Math.Max(value, 0)); break; // a half goes to the even neighbour
            case Accu: Accurate = value; break;
            case E_GunParamID.Recoil: Recoil = value; break;
            case E_GunParamID.Range: Range = value; break;
            case Reload: ReloadSpeed = value; break;
            case FireSpd: FireSpeed = value; break;
            case ArmorPass: MaxArmorPass = value; break;
        }
    }
}
