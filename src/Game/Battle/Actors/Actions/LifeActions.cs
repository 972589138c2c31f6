/*
 * Carries the data of what changes a fighter's life and progress, such as hits, healing, death,
 * respawn, pickups and levels. A sender takes an action from AgentActionFactory, fills the fields
 * it knows and hands it to Agent.ActionAdd. Fields it leaves alone hold the defaults that Reset
 * wrote, so a new field must also be added to its class's Reset.
 */
using Vyr.Battle.Weapons;
using static Vyr.Battle.Actors.AgentActionFactory;

namespace Vyr.Battle.Actors;

public sealed class AgentActionInjury() : AgentAction(E_Type.Injury)
{
    public int damage;
    public bool isCrit;

    /// <summary>From the victim to the attacker, on the ground.</summary>
    public Vector3 dir;

    /// <summary>
    /// A listener must allow for null, since Agent.AddInjury leaves it unset.
    /// </summary>
    public BaseObject? attacker;

    /// <summary>The skill effect that did it; none for a gun.</summary>
    public BaseObject? inflictor;

    public string? damageDefName;
    /// <summary>
    /// Zero after Reset, not one, so a sender has to set it; Agent.AddInjury writes 1.
    /// </summary>
    public float damageScale;
    public int location;

    /// <summary>
    /// Without this, a reused action would show parts of an earlier hit: Agent.AddInjury sets just
    /// damage, dir and damageScale, and relies on the rest being empty.
    /// </summary>
    public override void Reset()
    {
        damage = 0;
        isCrit = false;
        dir = default;
        attacker = null;
        inflictor = null;
        damageDefName = null;
        damageScale = 0;
        location = 0;
    }
}

public sealed class AgentActionHeal() : AgentAction(E_Type.Heal)
{
    public Vector3 Dir;
    public int Location;
    public int HealAmount;
    public float HealScale;
    public BaseObject? Caster;
    public BaseObject? Inflictor;

    public override void Reset()
    {
        Dir = default;
        Location = 0;
        HealAmount = 0;
        HealScale = 0;
        Caster = null;
        Inflictor = null;
    }
}

/// <summary>
/// It adds no fields, so the empty Reset of the base is enough.
/// </summary>
public sealed class AgentActionDeath() : AgentAction(E_Type.Death);

public sealed class AgentActionFakeDeath() : AgentAction(E_Type.FakeDeath);

public sealed class AgentActionReborn() : AgentAction(E_Type.Reborn)
{
    public Vector3 Position;

    /// <summary>
    /// The zero has a meaning for a respawn: Agent.AddReborn takes it as the place where the
    /// fighter fell.
    /// </summary>
    public override void Reset() => Position = default;
}

public sealed class AgentActionResetStatus() : AgentAction(E_Type.ResetStatus)
{
    /// <summary>
    /// Agent.ReplayLifeInput copies it from the server's input.
    /// </summary>
    public Vector3 Position;

    public override void Reset() => Position = default;
}

public sealed class AgentActionPickup() : AgentAction(E_Type.Pickup)
{
    public ItemData? PickupItem;

    public override void Reset() => PickupItem = null;
}

public sealed class AgentActionExpUpdate() : AgentAction(E_Type.PlayerExpUpdate)
{
    public float CurrentExp;

    public override void Reset() => CurrentExp = 0;
}

public sealed class AgentActionLevelUpdate() : AgentAction(E_Type.PlayerLevelUpdate)
{
    /// <summary>The level that the fighter leaves.</summary>
    public float CurrentLevel;

    public override void Reset() => CurrentLevel = 0;
}

public sealed class AgentActionRoundStart() : AgentAction(E_Type.RoundStart);

public sealed class AgentActionBuffActive() : AgentAction(E_Type.BuffActive);

public sealed class AgentActionIOChoiceTalent() : AgentAction(E_Type.IOChoiceTalent);

public sealed class AgentActionRefreshStatistic() : AgentAction(E_Type.RefreshStatistic);
