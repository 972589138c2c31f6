namespace Vyr.Battle;

public enum WeaponType
{
    None,
    Rifle,
    Automatic,

    /// <summary>Sniper rifles.</summary>
    Lens,

    ShotGun,
    FlameProjector,
    Crossbow,
    Electric,
    Shrapnel,
    Funnel,
}

/// <summary>The parts of a gun that have levels of their own.</summary>
public enum GunPartType
{
    Butt,
    Scope,
    Barrel,
    Muzzle,
    Clip,
    Bullet,
}

/// <summary>How a gun is held, and which clips its fighter moves with.</summary>
public enum E_WeaponAssortedAnimationSlot
{
    None,
    Rifle,
    Machinegun,
    Sniper,
    Shotgun,
    Flat,
    Double,
    Fire,
    Crossbow,
    Electric,
    Shrapnel,
    Funnel,
    Count,
}
