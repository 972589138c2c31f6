/*
 * TakeRow casts the table's integer straight to this enum, so member order must match the rows.
 */
namespace Vyr.Battle.Weapons;

/// <summary>How a shot flies.</summary>
public enum E_ProjectileType
{
    None,
    Rifle,
    Machinegun,
    Strafe,
    Shotgun,
    Sniper,
    Grenade,
    FlashBang,
    NormalStraight,
    NormalParabola,
    MissileNav,
    StraightFlyBack,
    FlameThrower,
    TargetTracer,
    MAX_Projectiles,
}
