namespace Vyr.Tables;

/// <summary>The attributes of a gun, by the codes that effects and scripts use.</summary>
public enum E_GunParamID
{
    Crit = 10000,
    Dam,
    PassDam,
    BoxMagazine,
    Accu,
    Recoil,
    Range,
    Reload,
    FireSpd,
    ArmorPass,
}
