/*
 * Holds the base of the action layer with its idle and dead states. GeneralIdle is the resting
 * point, from which a cast or death can begin. Death blocks the movement and weapon layers from
 * its entry to its exit, and rebirth leads back to GeneralIdle.
 */
using Vyr.Battle.Actors;
using Vyr.Battle.Skills;
using static Vyr.Controls.E_PlayerStateId;

namespace Vyr.Controls;

/// <summary>The action layer: casts and death, which involve the whole body.</summary>
public abstract class BaseActionState(E_PlayerStateId current) : LayerState(current, idle: GeneralIdle, afterDeath: Dead)
{
    public override E_StateType StateType => E_StateType.ActionRelated;
    public override E_PlayerStateId StateMask => ActionRelatedMask;

    protected static void Announce<T>(ComponentPlayerOwner role, SkillActionData? skillAction) where T : AgentActionAbility, new()
    {
        var action = AgentActionFactory.Create<T>();
        action.CurrentSkillAction = skillAction;
        role.Owner.ActionAdd(action);
    }
}

public sealed class PlayerStateGeneralIdle : BaseActionState
{
    public PlayerStateGeneralIdle() : base(GeneralIdle) => Reaches(Dead, AbilityAction);

    /// <summary>
    /// Returning the own id means no change. An ordinary cast request during a weapon switch is
    /// therefore dropped, not delayed, and only death gets through.
    /// </summary>
    public override E_PlayerStateId Transform(ComponentPlayerOwner role, E_PlayerStateId stage, object? param) =>
        stage != Dead && LogicOf(role).CheckState(Switch) ? StateId : base.Transform(role, stage, param);
}

/// <summary>Entered with true for a fake death, after which the fighter stands up again where it fell.</summary>
public sealed class PlayerDeadState : BaseActionState
{
    /// <summary>
    /// Reborn serves as a request here, not as a state to enter: it maps to GeneralIdle.
    /// </summary>
    public PlayerDeadState() : base(Dead) => reachables[Reborn] = GeneralIdle;

    public override void OnEnter(ComponentPlayerOwner role)
    {
        BlockOtherLayers(role, true);
        if (Data is true)
            role.Owner.ActionAdd<AgentActionFakeDeath>();
        else
            role.Owner.ActionAdd<AgentActionDeath>();
        // The last skill is only announced. The layer stays in Dead and AbilityAction is not
        // entered, so PlayerActionState runs no phases for it.
        if (FighterOf(role).DeadSkill is { SkillActionConfig: not null } lastAct)
            Announce<AgentActionAbilityStart>(role, lastAct.NewCast(role.Owner.Forward));
    }

    public override void OnExit(ComponentPlayerOwner role) => BlockOtherLayers(role, false);

    private static void BlockOtherLayers(ComponentPlayerOwner role, bool isBlocked)
    {
        LogicOf(role).SetStateLayerBlock(E_StateType.Movement, isBlocked);
        LogicOf(role).SetStateLayerBlock(E_StateType.WeaponRelated, isBlocked);
    }
}
