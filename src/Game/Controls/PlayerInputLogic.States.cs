using Vyr.Battle.Actors;
using static Vyr.Controls.E_PlayerStateId;
using static Vyr.Controls.E_StateType;

namespace Vyr.Controls;

// The machine itself: how a request becomes a pending change, and a pending change the current state.
public partial class PlayerInputLogic
{
    private static readonly E_StateType[] Layers = [Movement, WeaponRelated, ActionRelated];
    private static readonly E_PlayerStateId[] LayerMasks = [MovementMask, WeaponRelatedMask, ActionRelatedMask, None];

    private readonly Dictionary<E_PlayerStateId, PlayerState> actorStates = [];

    // Both by layer.
    private readonly bool[] m_StateTypeBlocked = new bool[Layers.Length];
    private readonly NextStateStruct[] m_NextStateDic = new NextStateStruct[Layers.Length];

    /// <summary>The three current ids. While a layer changes its state, its bits are clear.</summary>
    protected int statesMask;

    public int FSMState => statesMask;

    /// <summary>Null unless a cast runs.</summary>
    private PlayerActionState? RunningCast => GetCurrentStateByType(ActionRelated) as PlayerActionState;

    private void CreateStates()
    {
        PlayerState[] states =
        [
            new PlayerStateStand(), new PlayerStateMove(),
            new PlayerStateWeaponIdle(), new PlayerStateSwitch(), new PlayerStateAim(),
            new PlayerStateSniperAim(), new PlayerStateFire(), new PlayerStateReload(),
            new PlayerStateGeneralIdle(), new PlayerActionState(), new PlayerDeadState(),
        ];
        foreach (var state in states)
            actorStates[state.StateId] = state;
        Array.Clear(m_StateTypeBlocked);
        Array.Clear(m_NextStateDic);
        statesMask = (int)(Stand | WeaponIdle | GeneralIdle);
    }

    public void CommitStates(E_PlayerStateId state, object? param = null) => TransformStage(OwnerController, state, param, isForce: false);

    public void CommitForceChangeState(E_PlayerStateId state, object? param = null) =>
        TransformStage(OwnerController, state, param, isForce: true);

    /// <summary>
    /// Requests a state. Every layer hears the request, since a cast also stops moving and aiming; a layer with a pending change
    /// answers from that state, so requests within one physics step chain.
    /// </summary>
    public void TransformStage(ComponentPlayerOwner role, E_PlayerStateId stage, object? data = null, bool isForce = false)
    {
        var layer = getTypeByStateId(stage);
        if (layer == StateMaxCount || IsPending(Dead) && stage != Reborn)
            return;
        ref var next = ref m_NextStateDic[(int)layer];
        if (stage == AbilityAction && RunningCast is { } cast)
            BreakRunningCast(role, cast, data);
        else if (CheckState(stage) && next.StateId == None)
            SetStateParam(stage, data);
        else if (CheckState(Dead) && next.StateId == Reborn)
            return;
        else if (isForce || next.StateId == stage)
            next = new(stage, data);
        else
        {
            foreach (var offered in Layers)
                if (Offer(role, offered, stage, data) == stage)
                    next.Param = data;
        }
    }

    /// <summary>The layer's new pending state; none when the request changes nothing there.</summary>
    private E_PlayerStateId Offer(ComponentPlayerOwner role, E_StateType layer, E_PlayerStateId stage, object? data)
    {
        ref var next = ref m_NextStateDic[(int)layer];
        var from = next.StateId != None ? next.StateId : getCurrentStateIdByType(layer);
        if (!actorStates.TryGetValue(from, out var state))
            return None;
        var to = state.Transform(role, stage, data);
        return to == from ? None : next.StateId = to;
    }

    private void BreakRunningCast(ComponentPlayerOwner role, PlayerActionState cast, object? data)
    {
        cast.Transform(role, AbilityAction, data);
        if (!cast.isSelfBreak)
            return;
        Offer(role, Movement, AbilityAction, data);
        Offer(role, WeaponRelated, AbilityAction, data);
        m_NextStateDic[(int)ActionRelated] = new(AbilityAction, data);
    }

    /// <summary>A request for an earlier layer than the one that is updating waits for the next step.</summary>
    public void updatePlayerStates()
    {
        foreach (var layer in Layers)
        {
            if (GetCurrentStateByType(layer) is not { } state)
                continue;
            state.Update(OwnerController);
            if (m_NextStateDic[(int)layer].StateId != None)
                ApplyChange(layer, state);
        }
    }

    private void ApplyChange(E_StateType layer, PlayerState from)
    {
        statesMask &= ~(int)from.StateMask;
        from.OnExit(OwnerController);
        // Read only now: an exit may redirect its own layer, as the last scoped shot does into a reload.
        var next = m_NextStateDic[(int)layer];
        m_NextStateDic[(int)layer] = default;
        var to = actorStates[next.StateId];
        to.Data = next.Param;
        try
        {
            to.OnEnter(OwnerController);
        }
        finally
        {
            // A layer without a state would never update again.
            statesMask |= (int)to.StateId;
        }
        if (Log.Passes(LogLevel.DEBUG))
            Log.Write("Player State changed from {0} to {1} at {2}!", from.StateId, to.StateId, PlayerState.Now(OwnerController));
    }

    /// <summary>A blocked layer can only fall back to its idle state.</summary>
    public void SetStateLayerBlock(E_StateType stateType, bool status)
    {
        if (stateType < StateMaxCount)
            m_StateTypeBlocked[(int)stateType] = status;
    }

    public bool GetStateLayerBlock(E_StateType stateType) => stateType < StateMaxCount && m_StateTypeBlocked[(int)stateType];

    public void SetStateParam(E_PlayerStateId state, object? param) => actorStates[state].Data = param;
    public void SetStateCancel(E_PlayerStateId state, bool status) => actorStates[state].isCancel = status;

    /// <summary>Whether a layer is in that state now.</summary>
    public bool CheckState(E_PlayerStateId state) => state != None && getCurrentStateIdByType(getTypeByStateId(state)) == state;

    /// <summary>Whether a layer enters that state at the next physics step.</summary>
    public bool IsPending(E_PlayerStateId state) =>
        getTypeByStateId(state) is not StateMaxCount and var layer && m_NextStateDic[(int)layer].StateId == state;

    public PlayerState? GetCurrentStateByType(E_StateType stateType) => getStateByMaskNType(statesMask, stateType);
    public E_PlayerStateId getCurrentStateIdByType(E_StateType stateType) => getStateIdByMaskNType(statesMask, stateType);

    public PlayerState? getStateByMaskNType(int mask, E_StateType stateType) =>
        actorStates.GetValueOrDefault(getStateIdByMaskNType(mask, stateType));

    public static E_PlayerStateId getStateIdByMaskNType(int mask, E_StateType stateType) =>
        (E_PlayerStateId)mask & LayerMasks[(int)stateType];

    public static E_StateType getTypeByStateId(E_PlayerStateId stateId)
    {
        foreach (var layer in Layers)
            if ((stateId & LayerMasks[(int)layer]) != 0)
                return layer;
        return StateMaxCount;
    }

    /// <summary>A layer's pending change; the default is none.</summary>
    private record struct NextStateStruct(E_PlayerStateId StateId, object? Param);
}
