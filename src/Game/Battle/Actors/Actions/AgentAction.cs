namespace Vyr.Battle.Actors;

/// <summary>
/// One thing that happens to a fighter. Actions are pooled, so a listener must not keep one beyond its call.
/// </summary>
public abstract class AgentAction(AgentActionFactory.E_Type type)
{
    public object? Data;

    public AgentActionFactory.E_Type Type { get; } = type;

    public E_State Status { get; private set; }

    public bool IsActive() => Status == E_State.E_ACTIVE;
    public bool IsSuccess() => Status == E_State.E_SUCCESS;
    public bool IsFailed() => Status == E_State.E_FAILED;
    public bool IsUnused() => Status == E_State.E_UNUSED;

    public void SetActive() => Status = E_State.E_ACTIVE;
    public void SetSuccess() => Status = E_State.E_SUCCESS;
    public void SetFailed() => Status = E_State.E_FAILED;
    public void SetUnused() => Status = E_State.E_UNUSED;

    /// <summary>Clears the fields that a subclass adds, so that a pooled action can't be told from a new one.</summary>
    public virtual void Reset() { }

    public override string ToString() => $"{Type} {Status}";

    public enum E_State
    {
        /// <summary>Handed out, and being applied.</summary>
        E_ACTIVE,

        /// <summary>Applied; it waits for its return to the pool.</summary>
        E_SUCCESS,

        E_FAILED,
        E_UNUSED,
    }
}
