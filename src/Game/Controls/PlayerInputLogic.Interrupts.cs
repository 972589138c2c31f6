using Vyr.Battle;
using Vyr.Battle.Skills;
using static Vyr.Controls.E_PlayerStateId;

namespace Vyr.Controls;

// What may break a cast. Each phase of a skill action lists the kinds of activity that may.
public partial class PlayerInputLogic
{
    /// <summary>
    /// A cast that begins at the next physics step is judged by its start-up already. Otherwise a stick that moves within the same step
    /// would swallow a cast that it could not have broken a step later.
    /// </summary>
    public bool CheckAbilityCanBeBreaked(E_PlayerStateId state)
    {
        if (m_NextStateDic[(int)E_StateType.ActionRelated] is { StateId: AbilityAction, Param: SkillActionData coming })
            return InterruptTypeOf(state) is { } type && Allows(coming.StartUpInterrupts, type);
        return RunningCast is not { } cast || checkActionBreak(cast, state);
    }

    /// <summary>No skill breaks its own start-up or active phase.</summary>
    public bool CheckAbilityCanBeBreaked(SkillData skill)
    {
        if (RunningCast is not { } cast)
            return true;
        var isEarly = cast.CurrentActionState is PlayerActionState.ActionState.StartUp or PlayerActionState.ActionState.Active;
        return !(isEarly && cast.CurrentSkillAction?.SkillOwner == skill) && checkActionBreak(cast, skill);
    }

    /// <summary>Whether a cast ends that state.</summary>
    public static bool CheckAbilityCanBreak(E_PlayerStateId state, object? actionData) =>
        actionData is SkillActionData action && checkActionBreak(state, action.SkillOwner);

    public static bool checkActionBreak(E_PlayerStateId state, SkillData? nextSkill) => state is Move or Aim or SniperAim;

    public static bool checkActionBreak(PlayerActionState current, E_PlayerStateId nextState) =>
        InterruptTypeOf(nextState) is { } type && checkSkillInterruptByType(current, type);

    public static bool checkActionBreak(PlayerActionState current, SkillData nextSkill) =>
        nextSkill.SkillActionConfig is { } action && checkSkillInterruptByType(current, (E_InterruptActionType)action.Type);

    public static bool checkSkillInterruptByType(PlayerActionState current, E_InterruptActionType type)
    {
        var interrupts = current.CurrentActionState switch
        {
            PlayerActionState.ActionState.StartUp => current.CurrentSkillAction?.StartUpInterrupts,
            PlayerActionState.ActionState.Active => current.CurrentSkillAction?.ActiveInterrupts,
            PlayerActionState.ActionState.Recover => current.CurrentSkillAction?.RecoverInterrupts,
            _ => null,
        };
        return Allows(interrupts, type);
    }

    private static bool Allows(int[]? interrupts, E_InterruptActionType type) =>
        interrupts is null or [0] || interrupts.AsSpan().Contains((int)type);

    private static E_InterruptActionType? InterruptTypeOf(E_PlayerStateId state) => state switch
    {
        Move => E_InterruptActionType.BaseAction,
        Aim or SniperAim => E_InterruptActionType.BaseAttack,
        E_PlayerStateId.Reload => E_InterruptActionType.Reload,
        _ => null,
    };
}
