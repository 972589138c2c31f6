namespace Vyr.Battle;

public enum E_HeroType
{
    None = 0,
    Normal = 1,
    Mecha = 5,
}
