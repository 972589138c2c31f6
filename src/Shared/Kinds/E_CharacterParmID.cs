namespace Vyr.Battle;

/// <summary>The attributes of a fighter, by the codes that effects and scripts use.</summary>
public enum E_CharacterParmID
{
    Hp = 20000,
    Def,
    Crit,
    Spd,
    Inte,
}
