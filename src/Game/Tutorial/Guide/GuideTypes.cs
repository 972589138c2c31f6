namespace Vyr.Tutorial;

/// <summary>The controls that a hand can demonstrate. Animators take the number as "GuideType", text keys take the name.</summary>
public enum GuideTypeEnum
{
    AutoShoot = 1,
    Shoot = 2,
    Move = 3,
    Roll = 4,
    Reload = 5,
    Grenade = 6,
    Skill = 7,
    SniperShoot = 8,
    Move2 = 9,
}

/// <summary>The modes that the handbook explains.</summary>
public enum GuideModeEnum
{
    TeamMode = 1,
    TangledMode = 2,
    BombMode = 3,
    ResourcesMode = 4,
}

/// <summary>The phases of a demonstration. Text keys take the number.</summary>
public enum GuideHandOperateType
{
    Init = 1,
    Press = 2,
    Drag = 3,
    Release = 4,
    AimDrag = 5,
    ShootDrag = 6,
}
