namespace Engine;

/// <summary>
/// A counted reference to a Lua function or table. The same Lua value yields the same instance while it is held, so that callbacks can be
/// unsubscribed. After its state is closed, it does nothing.
/// </summary>
public abstract class ScriptReference : IDisposable
{
    private int id;
    private int holders;

    private protected ScriptReference(ScriptState state, int id)
    {
        State = state;
        this.id = id;
    }

    public ScriptState State { get; }

    /// <summary>The value's registry key; 0 once it is released.</summary>
    internal int Id => State.IsClosed ? 0 : id;

    internal void Hold() => holders++;

    /// <summary>Decrements the count. The last release lets Lua collect the value.</summary>
    public void Dispose()
    {
        if (id == 0 || --holders > 0)
            return;
        if (State.IsCurrent)
            State.Release(id);
        else
            State.ReleaseLater(id);
        id = 0;
        GC.SuppressFinalize(this);
    }

    // Finalizers run on another thread, so the release is queued for the state's own.
    ~ScriptReference()
    {
        if (id != 0)
            State.ReleaseLater(id);
    }
}

public static class ScriptReferenceExtensions
{
    /// <summary>False for null, for a released reference, and once the state is closed.</summary>
    public static bool IsAlive(this ScriptReference? reference) => reference is { Id: not 0 };
}
