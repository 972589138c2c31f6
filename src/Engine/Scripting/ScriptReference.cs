namespace Engine;

/// <summary>
/// A script's function or table in the program's hands. The same script value gives the same reference for as long as somebody
/// holds it, so that a callback can be taken off again. It reads as gone after its state was closed, and then does nothing.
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

    /// <summary>The key under which the registry keeps the value; 0 once it is gone.</summary>
    internal int Id => State.IsClosed ? 0 : id;

    internal void Hold() => holders++;

    /// <summary>Gives back one handing-over; the last one lets the script's collector have the value.</summary>
    public void Dispose()
    {
        if (id == 0 || --holders > 0)
            return;
        State.Release(id);
        id = 0;
        GC.SuppressFinalize(this);
    }

    // Finalizers run on a thread of their own, so the state takes the value back later.
    ~ScriptReference()
    {
        if (id != 0)
            State.ReleaseLater(id);
    }
}

public static class ScriptReferenceExtensions
{
    /// <summary>False for none, for a released reference, and once the script state is closed.</summary>
    public static bool IsAlive(this ScriptReference? reference) => reference is { Id: not 0 };
}
