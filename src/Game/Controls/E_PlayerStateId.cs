namespace Vyr.Controls;

/// <summary>The local player's states. Each layer owns some bits of one integer; within a layer the ids are numbers, not flags.</summary>
public enum E_PlayerStateId
{
    None = 0,

    Stand = 1,
    Move = 2,
    MovementMask = 7,

    WeaponIdle = 1 << 3,
    Switch = 2 << 3,
    Aim = 3 << 3,
    SniperAim = 4 << 3,

    /// <summary>One scoped shot. Other guns fire within <see cref="Aim"/>.</summary>
    Fire = 5 << 3,

    Reload = 6 << 3,

    /// <summary>Only ever requested: the reload is over.</summary>
    ReloadInterrupt = 7 << 3,

    WeaponRelatedMask = 255 << 3,

    GeneralIdle = 1 << 11,
    AbilityAction = 2 << 11,
    Dead = 4 << 11,

    /// <summary>Only ever requested.</summary>
    Reborn = 5 << 11,

    ActionRelatedMask = 255 << 11,
}

/// <summary>The layers of the local player's state machine, in the order in which they update.</summary>
public enum E_StateType
{
    Movement,
    WeaponRelated,
    ActionRelated,

    /// <summary>Also stands for no layer.</summary>
    StateMaxCount,
}
