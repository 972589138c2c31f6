/*
 * Connects the events of the fighter and of the input adapter to the layered states. Initialize
 * must come first: it fetches the agent and the owner, subscribes to the fighter, builds the
 * states and then hooks up input. Stick and buff events go to the current states through
 * NotifyStates, while server messages become requests, resets or calls on the running cast.
 * EachStep then applies what is pending. Recycling and destruction both drop the subscriptions and
 * stop the machine.
 */
using Vyr.Battle.Actors;
using Vyr.Battle.Skills;
using static Vyr.Controls.E_PlayerStateId;

namespace Vyr.Controls;

/// <summary>
/// The local player's control of the own fighter: a state machine of three layers (movement, weapon, action). Input and the room server
/// only request states; each physics step applies the requests, and the states create the fighter's actions.
/// </summary>
[Rank(Step = StepRank.PlayerInput)]
public partial class PlayerInputLogic : CBehaviourBase
{
    /// <summary>
    /// Separate from inputListeners, so that input can be cut off alone, as after a discarded
    /// mecha, while the fighter's events still arrive.
    /// </summary>
    private readonly Subscriptions fighterListeners = new();
    private readonly Subscriptions inputListeners = new();

    public AgentHuman HumanAgent { get; private set; } = null!;
    public ComponentPlayerOwner OwnerController { get; private set; } = null!;

    /// <summary>
    /// Looked up on each use, so it follows the agent's logicalData. That must be set before
    /// Initialize, which reads it at once.
    /// </summary>
    private BattleCharacterBase Fighter => HumanAgent.logicalData!;

    public virtual void Initialize()
    {
        HumanAgent = Get<AgentHuman>()!;
        OwnerController = Get<ComponentPlayerOwner>()!;
        fighterListeners.Clear();
        fighterListeners.Add(Fighter.ActionHandler, handleAction);
        fighterListeners.Add(Fighter.NetInputEvent, OnNetCallbackHandler);
        fighterListeners.Add(Fighter.SkillBuffEffectActiveTrigger, OnSkillEffectActiveHandler);
        fighterListeners.Add(Fighter.SkillBuffEffectDeactiveTrigger, OnSkillEffectRemoveHandler);
        CreateStates();
        // Must follow CreateStates, which clears pending changes. A fighter without health starts
        // in the idle states with Dead pending, and the next update enters it.
        if (Fighter.health <= 0)
            CommitStates(Dead);
        InitInput();
    }

    public override void Recycle()
    {
        base.Recycle();
        Unsubscribe();
    }

    /// <summary>For derived logics: runs after each frame's updates.</summary>
    public virtual void AfterUpdate() { }

    protected override void EachStep() => updatePlayerStates();
    protected override void AfterFrame() => AfterUpdate();
    protected override void WhenDestroyed() => Unsubscribe();

    /// <summary>The component lives until the end of the frame, but its agent may serve another fighter by the next physics step.</summary>
    private void Unsubscribe()
    {
        RemoveInputListener();
        fighterListeners.Clear();
        // With an empty mask no layer has a current state, so updatePlayerStates and NotifyStates
        // find nothing to call.
        statesMask = 0;
    }

    public void InitInput()
    {
        var input = PlayerInputAdapter.GetInstance();
        // Without this, a repeated call would run each handler twice per event.
        inputListeners.Clear();
        inputListeners.Add(input.reload, Reload);
        inputListeners.Add(input.prepareToAim, PrepareToAim);
        inputListeners.Add(input.aimingAt, AimingAt);
        inputListeners.Add(input.stopAiming, StopAiming);
        inputListeners.Add(input.stopFire, StopAutoFire);
        inputListeners.Add(input.startFire, StartAutoFire);
        inputListeners.Add(input.cancelAiming, CancelAiming);
        inputListeners.Add(input.startMoving, StartMoving);
        inputListeners.Add(input.moveTowards, MoveTowards);
        inputListeners.Add(input.stopMoving, StopMoving);
        inputListeners.Add(input.changeWeapon, ChangeWeapon);
        inputListeners.Add(input.startRolling, StartRolling);
        inputListeners.Add(input.castSkill, castSKill);
        inputListeners.Add(input.skillJoystickStop, skillJoystickStop);
        inputListeners.Add(input.skillJoystickMove, skillJoystickMove);
        inputListeners.Add(input.skillJoystickStart, SkillJoystickStart);
        inputListeners.Add(input.skillJoystickCancel, SkillJoystickCancel);
        inputListeners.Add(input.putCFourBomb, putCFourBomb);
        inputListeners.Add(input.digCFourBomb, digCFourBomb);
        inputListeners.Add(input.throwCFourBomb, requestThrowBombAction);
        inputListeners.Add(input.rideMecha, rideMecha);
        inputListeners.Add(input.discardMecha, discardMecha);
    }

    public void RemoveInputListener() => inputListeners.Clear();

    public void PrepareToAim(Vector3 dir) => NotifyStates(dir, static (state, role, dir) => state.OnRightJoystickStart(role, dir));
    public void AimingAt(Vector3 dir) => NotifyStates(dir, static (state, role, dir) => state.OnRightJoystickMove(role, dir));
    public void StartMoving(Vector3 dir) => NotifyStates(dir, static (state, role, dir) => state.OnLeftJoystickStart(role, dir));
    public void MoveTowards(Vector3 dir) => NotifyStates(dir, static (state, role, dir) => state.OnLeftJoystickMove(role, dir));
    public void StopMoving(Vector3 dir) => NotifyStates(dir, static (state, role, dir) => state.OnLeftJoystickStop(role, dir));

    public void OnSkillEffectActiveHandler(SkillEffectData effect) =>
        NotifyStates(effect, static (state, role, effect) => state.OnSkillEffectActive(role, effect));

    public void OnSkillEffectRemoveHandler(SkillEffectData effect) =>
        NotifyStates(effect, static (state, role, effect) => state.OnSkillEffectRemove(role, effect));

    /// <summary>
    /// Passes an event to the layers in the order movement, weapon, action. The argument travels as
    /// a parameter, so the static lambdas need no closure. A state that calls CommitStates here
    /// only makes a change pending, so the layers after it still see the same current states.
    /// </summary>
    private void NotifyStates<T>(T argument, Action<PlayerState, ComponentPlayerOwner, T> notify)
    {
        foreach (var layer in Layers)
            if (GetCurrentStateByType(layer) is { } state)
                notify(state, OwnerController, argument);
    }

    /// <summary>What the room server decides about the own fighter.</summary>
    public void OnNetCallbackHandler(ServerCharacterInput input)
    {
        // A message whose guard fails is ignored, such as a switch without an int id or an ability
        // message about another skill action than the running one.
        switch (input.actionId)
        {
            case CHARACTER_ACTION.ACTION_SWITCH when input.data is int gunEffectId: ChangeWeapon(gunEffectId); break;
            case CHARACTER_ACTION.ACTION_RELOADDONE or CHARACTER_ACTION.ACTION_RELOADFAILED: CommitStates(ReloadInterrupt); break;
            case CHARACTER_ACTION.ACTION_DIE: CommitStates(Dead); break;
            case CHARACTER_ACTION.ACTION_FAKEDEATH: CommitStates(Dead, true); break;
            case CHARACTER_ACTION.ACTION_RESETSTATUS: ResetStatus(input.pos); break;
            case CHARACTER_ACTION.ACTION_REBORN: reborn(input.pos); break;
            case CHARACTER_ACTION.ACTION_RIDEMECHA: Reset(OwnerController); break;
            case CHARACTER_ACTION.ACTION_ABILITYACTIVE when RunningCast is { } cast && cast.CurrentSkillAction == input.data:
                cast.CatchUp();
                break;
            // When the player's next cast already breaks this one, the message is skipped:
            // BreakOff would force GeneralIdle over the pending new cast.
            case CHARACTER_ACTION.ACTION_ABILITYCANCEL when RunningCast is { isSelfBreak: false } cast && cast.CurrentSkillAction == input.data:
                cast.BreakOff(OwnerController);
                break;
            case CHARACTER_ACTION.ACTION_DISCARDMECHA:
                CommitStates(Dead);
                // Touches can request nothing more, but the death requested above is still applied
                // at the next physics step.
                RemoveInputListener();
                break;
        }
    }

    /// <summary>Other components may move a running cast on: a projectile that turns back starts the recovery.</summary>
    public void handleAction(AgentAction action)
    {
        // The setter ignores the phase the cast is already in. Any other phase gets its planned
        // start time and is announced.
        if (action is AgentActionChangeAbilityState change && RunningCast is { } cast)
            cast.CurrentActionState = change.State;
    }

    /// <summary>All layers are idle when it returns.</summary>
    public void Reset(ComponentPlayerOwner role)
    {
        // Marked before the exits run, so that a cast announces a cancel instead of a finish and a
        // scoped shot leaves without firing.
        foreach (var layer in Layers)
            if (GetCurrentStateByType(layer) is { } state)
                state.isCancel = true;
        // Forced requests skip the states' own transition rules. A layer that is already idle with
        // nothing pending only has its data cleared; it neither exits nor enters.
        TransformStage(role, Stand, null, isForce: true);
        TransformStage(role, WeaponIdle, null, isForce: true);
        TransformStage(role, GeneralIdle, null, isForce: true);
        // Applied now, because callers add their next action right after. An ended cast may ask
        // for Move again while the stick is held; the movement layer has had its turn by then, so
        // that waits for the next step.
        updatePlayerStates();
        // This also lifts a block that a running buff had set; PlayerStateStand still asks
        // CheckForbidden before it starts a move.
        foreach (var layer in Layers)
            SetStateLayerBlock(layer, false);
    }

    public void reborn(Vector3 pos)
    {
        // Only a request: AddReborn below gets the position while the dead state is still current
        // or pending.
        CommitStates(Reborn);
        HumanAgent.AddReborn(pos);
    }

    public void ResetStatus(Vector3 pos)
    {
        // A death that is still pending would otherwise outlast the reset.
        if (CheckState(Dead) || IsPending(Dead))
            reborn(default);
        // Any rebirth above was given the zero vector. The real position travels in the reset
        // action, added once the states have been updated.
        Reset(OwnerController);
        var action = AgentActionFactory.Create<AgentActionResetStatus>();
        action.Position = pos;
        HumanAgent.ActionAdd(action);
    }
}
