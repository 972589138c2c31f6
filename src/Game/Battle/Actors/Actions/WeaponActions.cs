/*
 * Carries the data of aiming, firing, reloading, changing guns and casting or throwing a weapon.
 * Agent.AddAim and Agent.AddAutoFire show the usual path: take an action from the factory, fill
 * it, and pass it to ActionAdd. The kinds without fields need no Reset of their own; the others
 * clear what they declare, because the same objects are used again.
 */
using Vyr.Battle.Weapons;
using static Vyr.Battle.Actors.AgentActionFactory;

namespace Vyr.Battle.Actors;

public sealed class AgentActionAim() : AgentAction(E_Type.Aim)
{
    public Vector3 Dir;
    public ushort Angle;
    /// <summary>
    /// Agent.AddAim writes its own position plus Dir here, not the place where it stands: at (2, 0,
    /// 3) with Dir (1, 0, 0) it gives (3, 0, 3).
    /// </summary>
    public Vector3 Position;

    public override void Reset()
    {
        Dir = default;
        // Zero lies outside the range of 1 to 360 that Agent.AngleOf gives, so it can't be
        // mistaken for a real direction.
        Angle = 0;
        Position = default;
    }
}

public sealed class AgentActionAimLeave() : AgentAction(E_Type.AimLeave)
{
    public Vector3 Position;

    public override void Reset() => Position = default;
}

public sealed class AgentActionSniperAim() : AgentAction(E_Type.SniperAim)
{
    public Vector3 Dir;
    public ushort Angle;
    public Vector3 Position;

    public override void Reset()
    {
        Dir = default;
        Angle = 0;
        Position = default;
    }
}

public sealed class AgentActionSniperAimLeave() : AgentAction(E_Type.SniperAimLeave)
{
    public Vector3 Dir;
    public ushort Angle;
    public Vector3 FirePos;
    public Vector3 Position;

    public override void Reset()
    {
        Dir = default;
        Angle = 0;
        FirePos = default;
        Position = default;
    }
}

public sealed class AgentActionAutoFire() : AgentAction(E_Type.AutoFire)
{
    public Vector3 Dir;
    /// <summary>
    /// Filled by Agent.AddAutoFire in the same way as for an aim, as position plus Dir. There is no
    /// Angle here, so a listener that needs one must work it out from Dir.
    /// </summary>
    public Vector3 Position;

    public override void Reset()
    {
        Dir = default;
        Position = default;
    }
}

public sealed class AgentActionAutoFireLeave() : AgentAction(E_Type.AutoFireLeave);

public sealed class AgentActionFire() : AgentAction(E_Type.Fire)
{
    public Vector3 Dir;
    public Vector3 Position;

    public override void Reset()
    {
        Dir = default;
        Position = default;
    }
}

public sealed class AgentActionFireLeave() : AgentAction(E_Type.FireLeave)
{
    public Vector3 Position;

    public override void Reset() => Position = default;
}

public sealed class AgentActionReload() : AgentAction(E_Type.Reload);

public sealed class AgentActionReloadLeave() : AgentAction(E_Type.ReloadLeave);

public sealed class AgentActionSwitchGun() : AgentAction(E_Type.SwitchGun)
{
    public uint Id;
    public int GunEffectId;

    public override void Reset()
    {
        Id = 0;
        GunEffectId = 0;
    }
}

public sealed class AgentActionSwitchLeave() : AgentAction(E_Type.SwitchLeave);

public sealed class AgentActionRequestThrowBomb() : AgentAction(E_Type.RequestThrowBomb);

public sealed class AgentActionWeaponCast() : AgentAction(E_Type.WeaponCast)
{
    public WeaponBase? weapon;
    public bool isPlayer;

    /// <summary>
    /// Clears the reference too, so that a reused action can't point to the weapon of an earlier
    /// cast.
    /// </summary>
    public override void Reset()
    {
        weapon = null;
        isPlayer = false;
    }
}

/// <summary>
/// Has the same fields as AgentActionWeaponCast, but its own kind and therefore its own pool;
/// listeners tell the two apart by Type or class.
/// </summary>
public sealed class AgentActionWeaponThrow() : AgentAction(E_Type.WeaponThrow)
{
    public WeaponBase? weapon;
    public bool isPlayer;

    public override void Reset()
    {
        weapon = null;
        isPlayer = false;
    }
}
