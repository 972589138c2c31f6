namespace Vyr.Battle;

/// <summary>The game mode of a map row.</summary>
public enum BattleMode
{
    None = 0,
    HeadMode = 1,
    TeamMode = 2,
    HostageMode = 3,
    RoomBombMode = 4,
    ResourcesMode = 5,
    IOMode = 10,
    NewbieMode = 11,
    NewbieGuide = 12,
    TeamIOMode = 13,
    BossMode = 20,
    NewbieGuide2 = 21,
    TestMode = 99,
}
