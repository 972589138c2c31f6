using Vyr.Battle.Actors;
using Vyr.Battle.Map;

namespace Vyr.Tutorial;

/// <summary>
/// A state machine for scripted sequences. States are addressed by index; an optional global state is asked before the current one.
/// Its owner calls <see cref="OnUpdate"/> and <see cref="OnLateUpdate"/> once a frame.
/// </summary>
public sealed class AIFSM
{
    private readonly List<AIState?> stateList = [];
    private Component? owner;

    public AgentHuman? agent { get; private set; }
    public AIState? curState { get; private set; }
    public AIState? globalState { get; private set; }

    /// <summary>Updates, switches and events are ignored meanwhile.</summary>
    public bool isPaused { get; private set; }

    /// <summary>Filled in ascending order: writing the index after the last appends.</summary>
    public AIState? this[int index]
    {
        get => stateList[index];
        set
        {
            if (index == stateList.Count)
                stateList.Add(value);
            else
                stateList[index] = value;
        }
    }

    private AIState? Global => isPaused ? null : globalState;
    private AIState? Current => isPaused ? null : curState;

    /// <summary>Starts, or starts over without leaving the state that was current.</summary>
    public void Init(AgentHuman? agent, AIState defaultState, AIState? globalState)
    {
        this.agent = agent;
        curState = defaultState;
        foreach (var state in stateList)
            state?.Init(this);
        defaultState.Enter();
        this.globalState = globalState;
        globalState?.Init(this);
        globalState?.Enter();
    }

    public void ResetAgent(AgentHuman? agent)
    {
        this.agent = agent;
        owner = null;
    }

    /// <summary>The agent's component of that type.</summary>
    public T? GetOwner<T>() where T : Component
    {
        if (owner.OrNull() is not T)
            owner = agent.OrNull()?.Get<T>();
        return owner as T;
    }

    public void Pause(bool isPaused)
    {
        this.isPaused = isPaused;
        if (isPaused)
            curState?.OnPause();
        else
            curState?.OnResume();
    }

    /// <summary>Switching to the current state changes nothing.</summary>
    public void Switch(int stateID)
    {
        if (isPaused)
            return;
        if (stateID >= stateList.Count)
        {
            EngineLog.Error($"error state : id = {stateID}");
            return;
        }
        if (stateList[stateID] is not { } next || curState == null || next == curState)
            return;
        curState.Exit();
        curState = next;
        next.Enter();
    }

    public void OnUpdate()
    {
        if (Global is { } global)
        {
            global.OnUpdate();
            if (global.CheckCondition())
                Switch(global.GetTarget());
        }
        Current?.Advance();
    }

    public void OnLateUpdate()
    {
        Global?.OnLateUpdate();
        Current?.AfterUpdate();
    }

    public void OnColliderEnter(Collider other)
    {
        Global?.OnColliderEnter(other);
        Current?.OnColliderEnter(other);
    }

    public void OnColliderExit(Collider other)
    {
        Global?.OnColliderExit(other);
        Current?.OnColliderExit(other);
    }

    public void OnActionHandler(AgentAction action)
    {
        Global?.OnActionHandler(action);
        Current?.OnActionHandler(action);
    }

    public void OnEntityHit(SceneObject invoker, MapEntityCtrl entity)
    {
        Global?.OnEntityHit(invoker, entity);
        Current?.OnEntityHit(invoker, entity);
    }

    /// <summary>For good: the next sequence takes a new machine.</summary>
    public void Shutdown()
    {
        agent = null;
        curState?.Exit();
        curState = null;
        globalState?.Exit();
        globalState = null;
        stateList.Clear();
    }

    internal int IndexOf(AIState state) => stateList.IndexOf(state);
}
