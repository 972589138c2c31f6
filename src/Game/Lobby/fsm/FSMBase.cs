using Vyr.Lobby.fsm;

namespace Vyr.Lobby;

/// <summary>A component with a state machine. A derived class builds the states in <see cref="Init"/>.</summary>
public class FSMBase : Component
{
    protected Machine? stateMachine = new();

    public virtual void Init() => stateMachine ??= new();

    public void StartFSM() => stateMachine?.Start();

    public void RestartFSM() => stateMachine?.Restart();

    public virtual void Tick() => stateMachine?.Tick();
}
