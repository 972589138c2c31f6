namespace Vyr.Lobby.fsm;

/// <summary>The root of a tree of states. Its owner calls <see cref="Tick"/>.</summary>
public class Machine() : State("fsm_state_machine")
{
    public bool showDebugInfo = true;

    /// <summary>Logs every state that is entered or left.</summary>
    public bool logDebugInfo;

    public Action? onStart, onStop;
    public MachineState machineState = MachineState.Stopped;

    /// <summary>What the first states are told to come from.</summary>
    public readonly State startState = new("fsm_start");

    public bool isUpdating;
    private bool startsAgain;

    public enum MachineState { Running, Paused, Stopping, Stopped }

    public void Start()
    {
        if (machineState is MachineState.Running or MachineState.Paused)
            return;
        machineState = MachineState.Running;
        onStart?.Invoke();
        EnterChildren(startState);
    }

    /// <summary>Runs no state's exit callback.</summary>
    public void Stop()
    {
        startsAgain = false;
        if (machineState == MachineState.Stopped)
            return;
        if (isUpdating)
            machineState = MachineState.Stopping;
        else
            ProcessStop();
    }

    /// <summary>Asked for inside a tick, it happens at the end of that tick.</summary>
    public void Restart()
    {
        Stop();
        if (isUpdating)
            startsAgain = true;
        else
            Start();
    }

    public void Pause() => machineState = MachineState.Paused;

    public void Resume() => machineState = MachineState.Running;

    public void Tick()
    {
        if (machineState is MachineState.Paused or MachineState.Stopped)
            return;
        isUpdating = true;
        try
        {
            if (machineState != MachineState.Stopping)
            {
                CheckConditions();
                OnAction();
                UpdateTransitions();
            }
        }
        finally
        {
            isUpdating = false;
        }
        if (machineState != MachineState.Stopping)
            return;
        ProcessStop();
        if (startsAgain)
            Start();
        startsAgain = false;
    }

    public void ProcessStop()
    {
        ClearCurrentStatesRecursively();
        ForgetTransitions(this);
        onStop?.Invoke();
        machineState = MachineState.Stopped;
    }

    // A transition that was under way would otherwise end after the next start.
    private static void ForgetTransitions(State state)
    {
        state.currentTransition = null;
        state.inTransition = false;
        foreach (var child in state.children)
            ForgetTransitions(child);
    }
}
