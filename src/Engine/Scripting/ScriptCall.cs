namespace Engine;

/// <summary>
/// One protected call into Lua: construct it, push the arguments, run it. Disposing restores the stack, even after an error.
/// </summary>
internal readonly ref struct ScriptCall
{
    private readonly ScriptState? state;
    private readonly int bottom;

    public ScriptCall(ScriptFunction function)
    {
        if (function.Id == 0)
            return;
        state = function.State;
        bottom = state.Begin(function.Id);
        // Otherwise its finalizer could release the reference before the function is on the stack.
        GC.KeepAlive(function);
    }

    /// <summary>A call of one of the bridge's own functions.</summary>
    public ScriptCall(ScriptState state, int id)
    {
        this.state = state;
        bottom = state.Begin(id);
    }

    public void Reserve(int arguments) => state?.Reserve(arguments);

    public void Push<T>(T value) => state?.Push(value);

    public void Run() => state?.Invoke(bottom, 0);

    public TResult? Run<TResult>()
    {
        if (state == null)
            return default;
        state.Invoke(bottom, 1);
        return state.IsNil(bottom + 1) ? default : state.Read<TResult>(bottom + 1);
    }

    public object?[] RunForAll()
    {
        if (state == null)
            return [];
        state.Invoke(bottom, -1);
        var results = new object?[state.Top - bottom];
        for (var i = 0; i < results.Length; i++)
            results[i] = state.Read<object?>(bottom + 1 + i);
        return results;
    }

    public void Dispose() => state?.End(bottom);
}
