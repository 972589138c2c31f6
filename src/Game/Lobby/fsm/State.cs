namespace Vyr.Lobby.fsm;

/// <summary>
/// A state with the states inside it. Of an exclusive one's children one is current at a time, of a parallel one's all of them.
/// Transitions belong to the state that they leave.
/// </summary>
public class State
{
    public string name;
    public Mode mode;

    /// <summary>The first whose check passes chooses the child in which an exclusive state begins.</summary>
    public List<Transition>? routeInTransitions;

    public bool containRouteOut;
    public bool isEnd;
    public Transition? currentTransition;
    public readonly List<Transition> transitionList = [];
    public readonly List<State> children = [];
    public bool inTransition;
    public readonly List<State> currentStates = [];

    /// <summary>Any transition that leads here is taken, whatever its check says.</summary>
    public bool trigger;

    /// <summary>Each gets the state that is left and the one that is entered.</summary>
    public Action<State, State>? onEnter, onExit;

    /// <summary>Every tick while the state is current.</summary>
    public Action<State>? onAction;

    private State? parent_, initState_;
    private Machine? machine_;

    public State(string name, State? parent = null)
    {
        this.name = name;
        this.parent = parent;
    }

    public enum Mode { Exclusive, Parallel }

    public State? parent
    {
        get => parent_;
        set
        {
            if (parent_ == value)
                return;
            if (value == this || value != null && IsAncientOf(value))
            {
                EngineLog.Warn("can't add self or child as parent");
                return;
            }
            if (parent_ is { } old)
            {
                if (old.initState_ == this)
                    old.initState_ = null;
                old.children.Remove(this);
            }
            parent_ = value;
            value?.children.Add(this);
            if (value?.children.Count == 1)
                value.initState_ = this;
        }
    }

    /// <summary>The child that is entered first.</summary>
    public State? initState
    {
        get => initState_;
        set
        {
            if (value != null && !children.Contains(value))
            {
                EngineLog.Error("FSM error: You must use child state as initial state.");
                value = null;
            }
            initState_ = value;
        }
    }

    public Machine? machine => machine_ ??= this as Machine ?? parent_?.machine;

    public bool hasRouteIn => routeInTransitions is { Count: > 0 };

    public T Add<T>(
        State targetState, Func<bool>? onCheck = null, Action? onStart = null, Func<bool>? onTransition = null, Action? onEnd = null)
        where T : Transition, new()
    {
        var transition = new T { source = this, target = targetState };
        transition.onCheck = onCheck ?? transition.onCheck;
        transition.onStart = onStart ?? transition.onStart;
        transition.onTransition = onTransition ?? transition.onTransition;
        transition.onEnd = onEnd ?? transition.onEnd;
        transitionList.Add(transition);
        return transition;
    }

    public bool IsActiveState(State state, bool containsTransTarget = false) =>
        currentStates.Contains(state)
        || containsTransTarget && inTransition && currentTransition?.target == state
        || currentStates.Exists(child => child.IsActiveState(state, containsTransTarget));

    public bool IsAncientOf(State state)
    {
        for (var above = state.parent_; above != null; above = above.parent_)
            if (above == this)
                return true;
        return false;
    }

    public int TotalStates() => 1 + children.Sum(child => child.TotalStates());

    public Transition? GetCurrentTransition()
    {
        if (currentTransition != null)
            return currentTransition;
        for (var above = parent_; above != null; above = above.parent_)
            if (above.inTransition)
                return above.currentTransition;
        return null;
    }

    public void ClearCurrentStatesRecursively()
    {
        currentStates.Clear();
        foreach (var child in children)
            child.ClearCurrentStatesRecursively();
    }

    // The three parts of a tick: choose and leave, act, arrive.

    public void CheckConditions()
    {
        if (inTransition)
            return;
        for (var i = 0; i < currentStates.Count; i++)
        {
            var child = currentStates[i];
            if (child.SelectTransition() is { } chosen)
            {
                Transition(child, chosen);
                return;
            }
            child.CheckConditions();
        }
    }

    public void OnAction()
    {
        onAction?.Invoke(this);
        for (var i = 0; i < currentStates.Count; i++)
            currentStates[i].OnAction();
    }

    public void UpdateTransitions()
    {
        if (!inTransition)
        {
            for (var i = 0; i < currentStates.Count; i++)
                currentStates[i].UpdateTransitions();
            return;
        }
        var transition = currentTransition!;
        if (!transition.Advance())
            return;
        transition.onEnd?.Invoke();
        var target = transition.target;
        if (target.parent_ is { } home)
            home.EnterStates(target, transition.source!);
        else
            EngineLog.Info($"targetState = {target.name}, {name}");
        currentTransition = null;
        inTransition = false;
    }

    protected Transition? SelectTransition()
    {
        foreach (var transition in transitionList)
        {
            if (!transition.onCheck() && !transition.target.trigger)
                continue;
            if (transition.target is not RouteOutState)
                return transition;
            parent_!.isEnd = true;
            if (parent_.SelectTransition() != null)
                return transition;
        }
        return null;
    }

    protected void Transition(State from, Transition transition)
    {
        ExitStates(from, transition.target);
        if (transition.target is RouteOutState)
        {
            if (SelectTransition() is { } outer)
            {
                outer.OnRouteFrom(transition);
                parent_?.Transition(this, outer);
            }
        }
        else
        {
            currentTransition = transition;
            inTransition = true;
            if (transition.target.mode == Mode.Exclusive)
                transition.target.CheckRoute(transition);
        }
        transition.Begin();
        transition.target.trigger = false;
    }

    protected void CheckRoute(Transition incoming)
    {
        if (!hasRouteIn)
            return;
        if (routeInTransitions!.Find(route => route.onCheck() || route.target.trigger) is not { } chosen)
        {
            EngineLog.Error("FSM error: route state must have transition");
            return;
        }
        chosen.target.trigger = false;
        initState = chosen.target;
        chosen.OnRouteFrom(incoming);
    }

    protected internal void EnterStates(State state, State from)
    {
        state.isEnd = false;
        currentStates.Add(state);
        Report("Enter", state);
        state.onEnter?.Invoke(from, state);
        if (state.children.Count > 0)
            state.EnterChildren(from);
    }

    protected internal void EnterChildren(State from)
    {
        if (mode == Mode.Parallel)
            foreach (var child in children)
                EnterStates(child, from);
        else if (initState_ != null)
            EnterStates(initState_, from);
        else
            EngineLog.Error("FSM error: can't find initial state in " + name);
    }

    protected void ExitStates(State state, State to)
    {
        state.ExitAllStates(to);
        Report("Exit", state);
        state.onExit?.Invoke(state, to);
        currentStates.Remove(state);
    }

    protected void ExitAllStates(State to)
    {
        foreach (var child in currentStates)
        {
            child.ExitAllStates(to);
            child.onExit?.Invoke(child, to);
            Report("Exit", child);
        }
        currentStates.Clear();
    }

    private void Report(string what, State state)
    {
        if (machine is { logDebugInfo: true })
            EngineLog.Info(FormattableString.Invariant($"FSM Debug: {what} State - {state.name} at {Clock.GameTime}"));
    }
}

public class FinalState : State
{
    public FinalState(string name, State? parent = null) : base(name, parent) => onEnter = OnFinished;

    /// <summary>A final state only marks the end; entering it has no effect.</summary>
    public void OnFinished(State from, State to) { }
}

/// <summary>A transition into it leaves the parent by one of the parent's own transitions.</summary>
public class RouteOutState : State
{
    public RouteOutState(string name, State parent) : base(name, parent) => parent.containRouteOut = true;
}
