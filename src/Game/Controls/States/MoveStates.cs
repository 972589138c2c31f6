/*
 * Runs the fighter's standing and walking. The stick requests Move or Stand, and when the layer is
 * updated, OnEnter announces the change as a numbered action with the current position. During a
 * walk, stick moves write MoveDir directly and need no new state. Buffs can end the walk or block
 * the layer, and a cast can do so by the states' answers in Transform.
 */
using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Skills;
using static Vyr.Controls.E_PlayerStateId;

namespace Vyr.Controls;

/// <summary>The movement layer. Blocks are not counted: the end of any buff that forbids moving frees the layer.</summary>
public abstract class BaseMoveState(E_PlayerStateId current) : LayerState(current, idle: Stand, afterDeath: Stand)
{
    public override void OnSkillEffectActive(ComponentPlayerOwner role, SkillEffectData skillEffect)
    {
        // A Move that is only pending counts too; otherwise the interrupt would miss it and the
        // walk would begin at the next update.
        var isMoving = StateId == Move || LogicOf(role).IsPending(Move);
        if (isMoving && skillEffect.Interrupts(E_InterruptActionType.BaseAction))
            LogicOf(role).CommitStates(Stand);
        // An interrupt alone ends the walk once, and the next stick move may start it again.
        // Forbidding also holds the layer blocked until such a buff ends.
        if (skillEffect.Forbids(E_InterruptActionType.BaseAction))
            LogicOf(role).SetStateLayerBlock(StateType, true);
    }

    public override void OnSkillEffectRemove(ComponentPlayerOwner role, SkillEffectData skillEffect)
    {
        if (skillEffect.Forbids(E_InterruptActionType.BaseAction))
            LogicOf(role).SetStateLayerBlock(StateType, false);
    }

    /// <summary>Numbers the starts and stops, so that the server's echo can be matched with them.</summary>
    protected static ushort NextIndex() => BattleDataMgr.instance is { } battle ? ++battle.changeStateIndex : default;
}

public sealed class PlayerStateStand : BaseMoveState
{
    public PlayerStateStand() : base(Stand) => Reaches(Move);

    /// <summary>
    /// While CheckAbilityCanBeBreaked refuses the stage, the own id is returned, which Offer takes
    /// as no change.
    /// </summary>
    public override E_PlayerStateId Transform(ComponentPlayerOwner role, E_PlayerStateId stage, object? param) =>
        LogicOf(role).CheckAbilityCanBeBreaked(stage) ? base.Transform(role, stage, param) : StateId;

    public override void OnEnter(ComponentPlayerOwner role)
    {
        var action = AgentActionFactory.Create<AgentActionStopMoving>();
        action.Index = NextIndex();
        action.Position = role.Owner.Position;
        role.Owner.ActionAdd(action);
    }

    public override void OnLeftJoystickStart(ComponentPlayerOwner role, Vector3 dir) => OnLeftJoystickMove(role, dir);

    public override void OnLeftJoystickMove(ComponentPlayerOwner role, Vector3 dir)
    {
        // Tested on each stick move, so a walk that was refused can start without a new touch once
        // the cast or the buff allows it.
        if (LogicOf(role).CheckAbilityCanBeBreaked(Move) && !FighterOf(role).CheckForbidden(E_InterruptActionType.BaseAction))
            LogicOf(role).CommitStates(Move, dir);
    }

    /// <summary>A touch shorter than a physics step must not leave the fighter running.</summary>
    public override void OnLeftJoystickStop(ComponentPlayerOwner role, Vector3 dir)
    {
        if (LogicOf(role).IsPending(Move))
            LogicOf(role).CommitStates(Stand);
    }
}

public sealed class PlayerStateMove : BaseMoveState
{
    public PlayerStateMove() : base(Move) => Reaches(Stand);

    /// <summary>
    /// TransformStage offers a cast to this layer as well. Answering Stand ends the walk while the
    /// action layer takes up the cast.
    /// </summary>
    public override E_PlayerStateId Transform(ComponentPlayerOwner role, E_PlayerStateId stage, object? param) =>
        stage == AbilityAction && PlayerInputLogic.CheckAbilityCanBreak(StateId, param) ? Stand : base.Transform(role, stage, param);

    public override void OnEnter(ComponentPlayerOwner role)
    {
        var action = AgentActionFactory.Create<AgentActionMove>();
        // Data is the direction given with the request; without a vector the direction is zero.
        action.Dir = Data as Vector3? ?? default;
        action.Angle = Agent.AngleOf(action.Dir);
        action.Position = role.Owner.Position;
        action.Index = NextIndex();
        role.Owner.ActionAdd(action);
    }

    public override void OnLeftJoystickMove(ComponentPlayerOwner role, Vector3 dir) => FighterOf(role).MoveDir = dir;

    public override void OnLeftJoystickStop(ComponentPlayerOwner role, Vector3 dir) => LogicOf(role).CommitStates(Stand, dir);
}
