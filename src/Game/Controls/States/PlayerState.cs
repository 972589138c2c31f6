using Vyr.Battle.Actors;
using Vyr.Battle.Skills;

namespace Vyr.Controls;

/// <summary>
/// One state of the local player. It decides where a request leads from it, and creates the fighter's actions when it is entered, updated
/// and left. Every call brings the role, through which the state reaches machine and agent.
/// </summary>
public abstract class PlayerState(E_PlayerStateId current)
{
    /// <summary>Requested state to next state; any other request changes nothing.</summary>
    protected readonly Dictionary<E_PlayerStateId, E_PlayerStateId> reachables = [];

    /// <summary>The state is being broken off rather than finished.</summary>
    public bool isCancel;

    /// <summary>The parameter of the request that entered the state.</summary>
    public object? Data { protected get; set; }

    public E_PlayerStateId StateId => current;

    /// <summary>The running cast is being replaced by a new one.</summary>
    public bool isSelfBreak { get; protected set; }

    public virtual E_StateType StateType => E_StateType.Movement;
    public virtual E_PlayerStateId StateMask => E_PlayerStateId.MovementMask;

    public virtual E_PlayerStateId Transform(ComponentPlayerOwner role, E_PlayerStateId stage, object? param) =>
        reachables.GetValueOrDefault(stage, current);

    public virtual void OnEnter(ComponentPlayerOwner role) { }
    public virtual void OnExit(ComponentPlayerOwner role) { }

    /// <summary>Once per physics step.</summary>
    public virtual void Update(ComponentPlayerOwner role) { }

    /// <summary>The machine never calls it: a state learns of a break from <see cref="isCancel"/> at its exit.</summary>
    public virtual void OnBreak(ComponentPlayerOwner role) { }

    // Stick events and buffs reach the current state of every layer.
    public virtual void OnLeftJoystickMove(ComponentPlayerOwner role, Vector3 dir) { }
    public virtual void OnLeftJoystickStop(ComponentPlayerOwner role, Vector3 dir) { }
    public virtual void OnLeftJoystickStart(ComponentPlayerOwner role, Vector3 dir) { }
    public virtual void OnRightJoystickMove(ComponentPlayerOwner role, Vector3 dir) { }
    public virtual void OnRightJoystickStop(ComponentPlayerOwner role, Vector3 dir) { }
    public virtual void OnRightJoystickStart(ComponentPlayerOwner role, Vector3 dir) { }
    public virtual void OnSkillEffectActive(ComponentPlayerOwner role, SkillEffectData skillEffect) { }
    public virtual void OnSkillEffectRemove(ComponentPlayerOwner role, SkillEffectData skillEffect) { }

    /// <summary>The agent's clock, in milliseconds. It wraps, so only differences count.</summary>
    internal static uint Now(ComponentPlayerOwner role) => role.Owner.Timer!.GetCurrentTime();

    internal static bool IsZero(Vector3 dir) => dir.LengthSquared() < 1e-10f;

    protected static PlayerInputLogic LogicOf(ComponentPlayerOwner role) => role.Logic!;
    protected static BattleCharacterBase FighterOf(ComponentPlayerOwner role) => role.Owner.logicalData!;

    protected void Reaches(params ReadOnlySpan<E_PlayerStateId> states)
    {
        foreach (var state in states)
            reachables[state] = state;
    }
}

/// <summary>What holds for all states of a layer: death and a block lead to its idle state.</summary>
public abstract class LayerState(E_PlayerStateId current, E_PlayerStateId idle, E_PlayerStateId afterDeath) : PlayerState(current)
{
    public override E_PlayerStateId Transform(ComponentPlayerOwner role, E_PlayerStateId stage, object? param)
    {
        if (stage != E_PlayerStateId.Dead)
            return LogicOf(role).GetStateLayerBlock(StateType) ? idle : base.Transform(role, stage, param);
        isCancel = true;
        return afterDeath;
    }
}
