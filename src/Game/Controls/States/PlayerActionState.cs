/*
 * Drives a skill cast from OnEnter to OnExit. Update compares the agent's clock with m_LastCalTime
 * and sets CurrentActionState, whose setter announces the phase through refreshState; CatchUp and
 * PlayerInputLogic.handleAction use the same setter to begin a phase early. Transform marks a cast
 * that is being broken with isCancel, and with isSelfBreak when another cast replaces it. OnExit
 * reads these marks to choose between cancel and finish, and to decide whether held sticks are
 * resumed.
 */
using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Skills;
using static Vyr.Controls.E_PlayerStateId;

namespace Vyr.Controls;

/// <summary>
/// The cast of one skill action, through start-up, active phase and recovery. Phases begin at their planned times, not at the physics
/// steps that notice them, so that a cast takes as long here as on the server.
/// </summary>
public sealed class PlayerActionState : BaseActionState
{
    public enum ActionState
    {
        None,
        StartUp,
        Active,
        Recover,
    }

    // Milliseconds, and moments on the agent's clock.
    private uint StartUpDuration;
    private uint ActiveDuration;
    private uint RecoverDuration;
    /// <summary>
    /// The base of the planned phase times. It stays fixed during a cast, so the delays of single
    /// steps do not add up.
    /// </summary>
    private uint startTime;

    /// <summary>When the current phase began.</summary>
    private uint m_LastCalTime;

    /// <summary>
    /// Kept because the phase setter gets no role but must announce to the fighter. OnEnter sets it
    /// before the first phase.
    /// </summary>
    private ComponentPlayerOwner m_Caster = null!;

    public PlayerActionState() : base(AbilityAction) => Reaches(GeneralIdle);

    /// <summary>Null between casts.</summary>
    public SkillActionData? CurrentSkillAction { get; private set; }

    /// <summary>A new phase is announced to the fighter.</summary>
    public ActionState CurrentActionState
    {
        get;
        set
        {
            // Setting the same phase again must neither announce it twice nor move its start time.
            if (field == value)
                return;
            // Stored first, as refreshState reads the new value. None has no case there, so OnExit
            // can clear the phase silently.
            field = value;
            refreshState();
        }
    }

    public override E_PlayerStateId Transform(ComponentPlayerOwner role, E_PlayerStateId stage, object? param)
    {
        var logic = LogicOf(role);
        if (stage == AbilityAction && param is SkillActionData { SkillOwner: { } skill } && logic.CheckAbilityCanBeBreaked(skill))
        {
            // The returned id equals this state's own and would pass for no change, so
            // BreakRunningCast looks at isSelfBreak to learn that the new cast is accepted.
            isCancel = isSelfBreak = true;
            return AbilityAction;
        }
        // GeneralIdle is also how Update ends a completed cast, so it must not reach the cancel
        // mark below. Requests of other layers arrive here too: a Move that may break the cast
        // sends this layer to idle, and the exit then announces a cancel.
        if (stage is Dead or GeneralIdle || !logic.CheckAbilityCanBeBreaked(stage))
            return base.Transform(role, stage, param);
        isCancel = true;
        return GeneralIdle;
    }

    public override void OnEnter(ComponentPlayerOwner role)
    {
        // A cast that was dropped while it was only pending has left its marks.
        isCancel = isSelfBreak = false;
        m_Caster = role;
        // The state needs a SkillActionData as its data; an object of another type throws here.
        var action = CurrentSkillAction = (SkillActionData)Data!;
        action.SkillOwner?.CollisionDetect(action, role);
        StartUpDuration = (uint)action.ConfigData.StartupTime;
        ActiveDuration = (uint)action.ConfigData.ActiveTime;
        RecoverDuration = (uint)action.ConfigData.RecoverTime;
        // Durations and start time must be set before a phase begins, because refreshState
        // computes the planned times from them.
        startTime = m_LastCalTime = Now(role);
        CurrentActionState = ActionState.StartUp;
        // Phases without length are passed at once but still announced in order. With start-up 0
        // and active 0 the fighter gets start, active and recover in this call; with 0 and 300 the
        // recovery waits for Update.
        if (StartUpDuration == 0)
            CurrentActionState = ActionState.Active;
        if (StartUpDuration + ActiveDuration == 0)
            CurrentActionState = ActionState.Recover;
    }

    public override void Update(ComponentPlayerOwner role)
    {
        var now = Now(role);
        // The room's clock may be set back, and a phase that another component began early lies in the future.
        if ((int)(now - m_LastCalTime) < 0)
            m_LastCalTime = now;
        // Unsigned subtraction survives a wrap of the clock: from 4294967290 to 4 it gives 10 ms.
        var elapsed = now - m_LastCalTime;
        switch (CurrentActionState)
        {
            case ActionState.StartUp when elapsed >= StartUpDuration: CurrentActionState = ActionState.Active; break;
            case ActionState.Active when elapsed >= ActiveDuration: CurrentActionState = ActionState.Recover; break;
            // With isSelfBreak set a new cast is already pending, and a request for GeneralIdle
            // would overwrite it.
            case ActionState.Recover when elapsed >= RecoverDuration && !isSelfBreak: LogicOf(role).CommitStates(GeneralIdle); break;
        }
    }

    /// <summary>The room is in the active phase already: what it reports next counts from there.</summary>
    public void CatchUp()
    {
        // Only start-up is cut short, so a late message cannot push a recovering cast back into
        // its active phase.
        if (CurrentActionState == ActionState.StartUp)
            CurrentActionState = ActionState.Active;
    }

    /// <summary>For what neither the player nor the skill's own rules can prevent.</summary>
    public void BreakOff(ComponentPlayerOwner role)
    {
        // The mark makes the exit announce a cancel. The forced request does not ask Transform,
        // and the exit itself follows when the layer is next updated.
        isCancel = true;
        LogicOf(role).CommitForceChangeState(GeneralIdle);
    }

    public override void OnExit(ComponentPlayerOwner role)
    {
        // Both messages carry CurrentSkillAction, so they must go out before it is cleared below.
        if (isCancel)
            Announce<AgentActionAbilityCancel>(role, CurrentSkillAction);
        else
            Finish(role);
        startTime = 0;
        if (CurrentSkillAction is { } action)
        {
            action.IsMoving = action.IsRotating = false;
            action.ActionMoveDir = action.ActionRotateDir = default;
        }
        CurrentSkillAction = null;
        CurrentActionState = ActionState.None;
        isCancel = false;
        // When another cast takes over, resuming the sticks would ask for walking and aiming again
        // just as it begins. The mark is therefore cleared only after this test.
        if (!isSelfBreak)
            ResumeHeldSticks(role);
        isSelfBreak = false;
    }

    private void Finish(ComponentPlayerOwner role)
    {
        Announce<AgentActionAbilityFinish>(role, CurrentSkillAction);
        // ApplyChange reads the pending state only after OnExit, so a combo cast requested here
        // can replace GeneralIdle and follow in the same step.
        if (CurrentSkillAction is { SkillOwner: { IsAutoComboSkill: true, MainComboSkill: { IsDuringCombo: true } head } } cast)
            LogicOf(role).CastSkill(cast.StartDir, head.CurrentActiveComboSkill);
    }

    /// <summary>The button states stay live during a pause, but the release that would end the walk is dropped then.</summary>
    private static void ResumeHeldSticks(ComponentPlayerOwner role)
    {
        var input = PlayerInputAdapter.GetInstance();
        if (input.isPaused)
            return;
        if (input.GetMoveBtnStatus(out var moveDir))
            LogicOf(role).CommitStates(Move, role.CaclInputDirection(moveDir));
        // The action layer has no current state during its own exit, so only the movement and
        // weapon states hear this.
        if (input.GetFireBtnStatus(out var aimDir))
            LogicOf(role).PrepareToAim(aimDir);
    }

    private void refreshState()
    {
        switch (CurrentActionState)
        {
            case ActionState.StartUp:
                Announce<AgentActionAbilityStart>(m_Caster, CurrentSkillAction);
                break;
            case ActionState.Active:
                // The planned time, not the current one. With a start at 1000, start-up 200 and
                // active 300, a step at 1210 begins the active phase as of 1200, and recovery is
                // due at 1500 instead of 1510.
                m_LastCalTime = startTime + StartUpDuration;
                Announce<AgentActionAbilityActive>(m_Caster, CurrentSkillAction);
                break;
            case ActionState.Recover:
                m_LastCalTime = startTime + StartUpDuration + ActiveDuration;
                Announce<AgentActionAbilityRecover>(m_Caster, CurrentSkillAction);
                break;
        }
    }

    public override void OnLeftJoystickStart(ComponentPlayerOwner role, Vector3 dir)
    {
        if (CurrentSkillAction is not { ConfigData.ActiveMove: > 0 } cast)
            return;
        OnLeftJoystickMove(role, dir);
        var action = AgentActionFactory.Create<AgentActionAbilityMoveStart>();
        action.CurrentSkill = cast.SkillOwner;
        role.Owner.ActionAdd(action);
    }

    public override void OnLeftJoystickMove(ComponentPlayerOwner role, Vector3 dir)
    {
        if (CurrentSkillAction is not { ConfigData.ActiveMove: > 0 } cast)
            return;
        // Set on each move and not only at the start, so a stick that was already held when the
        // cast began steers it too.
        cast.IsMoving = true;
        cast.ActionMoveDir = dir;
    }

    public override void OnLeftJoystickStop(ComponentPlayerOwner role, Vector3 dir)
    {
        if (CurrentSkillAction is not { } cast)
            return;
        cast.IsMoving = false;
        var action = AgentActionFactory.Create<AgentActionAbilityMoveStop>();
        action.CurrentSkill = cast.SkillOwner;
        role.Owner.ActionAdd(action);
    }

    public override void OnRightJoystickStart(ComponentPlayerOwner role, Vector3 dir)
    {
        if (CurrentSkillAction is not { ConfigData.ActiveRotate: > 0 } cast)
            return;
        cast.IsRotating = true;
        cast.ActionRotateDir = dir;
        var action = AgentActionFactory.Create<AgentActionAbilityRotateStart>();
        action.CurrentSkill = cast.SkillOwner;
        role.Owner.ActionAdd(action);
    }

    public override void OnRightJoystickMove(ComponentPlayerOwner role, Vector3 dir)
    {
        if (CurrentSkillAction is { ConfigData.ActiveRotate: > 0 } cast)
            cast.ActionRotateDir = dir;
    }

    public override void OnRightJoystickStop(ComponentPlayerOwner role, Vector3 dir)
    {
        if (CurrentSkillAction is { } cast)
            cast.IsRotating = false;
    }

    public override void OnSkillEffectActive(ComponentPlayerOwner role, SkillEffectData skillEffect)
    {
        // Without a cast, or for a cast without an owning skill, there is no kind to compare and
        // the buff breaks nothing here.
        if (CurrentSkillAction?.SkillOwner is not { } skill)
            return;
        foreach (var kind in skillEffect.SkillEffectInterrupts.AsSpan())
        {
            if (!skill.IsOfKind((E_InterruptActionType)kind))
                continue;
            BreakOff(role);
            // One matching kind is enough; going on could only repeat the same request.
            return;
        }
    }
}
