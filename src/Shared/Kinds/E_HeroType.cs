namespace Vyr.Battle;

/// <summary>The hero table also holds mechas, which no account may own.</summary>
public enum E_HeroType
{
    None = 0,
    Normal = 1,
    Mecha = 5,
}
