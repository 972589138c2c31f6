namespace Vyr.Battle;

/// <summary>What a trigger is for. All but mechas and training targets may own a skill.</summary>
public enum TRIGGER_TYPE
{
    SKILL = 1,
    AreaEffectZone = 8,
    HideZone = 9,
    Mecha = 10,
    AreaEffect = 11,
    NewbieTargetMark = 21,
}

/// <summary>Bits for what a trigger's body blocks.</summary>
public static class TriggerCollisionEnum
{
    public const int Actor = 1;
    public const int Bullet = 2;
}

/// <summary>Bits for what sets a trigger off.</summary>
public static class TriggerContactEnum
{
    public const int Actor = 1;
    public const int Bullet = 2;
    public const int Timer = 4;
}

/// <summary>The trigger ids of the pick-ups.</summary>
public enum MapEntityType
{
    builder = 850004,
    smallFlashBox = 850006,
    smallMedicalBox = 850007,
    smallGrenadeBox = 850008,
    smallNapalmBox = 850009,
    bigMedicalBox = 850010,
    midMedicalBox = 850033,
}

/// <summary>What a row of the map entity table places.</summary>
public enum E_MapEntityType
{
    Trigger,
    Bunker,
    boss,
    Monster,
}
