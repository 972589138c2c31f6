namespace Vyr.Battle;

/// <summary>A side of the battle. Free-for-alls have more camps than have names.</summary>
public enum CAMP_ENUM
{
    None,
    CAMP_ATTACK,
    CAMP_DEFENSE,
}
