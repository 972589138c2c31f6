using Vyr.Battle.Actors;
using Vyr.Battle.Map;

namespace Vyr.Tutorial;

/// <summary>
/// A state of an <see cref="AIFSM"/>. It moves on by calling <see cref="BreakState(int)"/>, or by setting <see cref="targetStateID"/>
/// and answering true from <see cref="CheckCondition"/>, which is asked after each frame's updates.
/// </summary>
public class AIState
{
    /// <summary>Seconds of game time since it was entered.</summary>
    public float timeLengh;

    public int targetStateID;

    public AIFSM? fsm { get; private set; }

    /// <summary>Its index; −1 outside a machine.</summary>
    public int ID => fsm?.IndexOf(this) ?? -1;

    // Hooks for derived states.
    public virtual bool CheckCondition() => false;
    public virtual void OnEnter() { }
    public virtual void OnResume() { }
    public virtual void OnPause() { }
    public virtual void OnUpdate() { }
    public virtual void OnLateUpdate() { }
    public virtual void OnColliderEnter(Collider other) { }
    public virtual void OnColliderExit(Collider other) { }
    public virtual void OnActionHandler(AgentAction action) { }
    public virtual void OnEntityHit(SceneObject invoker, MapEntityCtrl entity) { }
    public virtual void OnExit() { }

    public void Init(AIFSM fsm) => this.fsm = fsm;

    public void Enter()
    {
        timeLengh = 0;
        OnEnter();
    }

    public void Advance()
    {
        timeLengh += Clock.FrameTime;
        OnUpdate();
    }

    /// <summary><see cref="OnLateUpdate"/> runs even when the state has just been left.</summary>
    public void AfterUpdate()
    {
        if (CheckCondition())
            BreakState();
        OnLateUpdate();
    }

    public void Exit() => OnExit();

    public int GetTarget() => targetStateID;

    public void BreakState() => fsm?.Switch(targetStateID);

    public void BreakState(int id)
    {
        targetStateID = id;
        BreakState();
    }
}

/// <summary>The base of a machine's global state.</summary>
public class GlobalSate : AIState
{
    public override void OnUpdate() => CheckCondition();
}

/// <summary>Ticks every <see cref="deltaTime"/> seconds of game time; the overshoot is dropped.</summary>
public class TimerState : AIState
{
    public float deltaTime = 1;
    public float curTime;

    public override void OnUpdate()
    {
        curTime += Clock.FrameTime;
        if (curTime < deltaTime)
            return;
        curTime = 0;
        OnTimerTick();
    }

    /// <summary>A hook for derived states.</summary>
    public virtual void OnTimerTick() { }
}

/// <summary>The base of states that wait.</summary>
public class DelayState : AIState
{
    public float delayTime = 1;
}
