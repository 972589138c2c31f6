namespace Engine;

/// <summary>
/// One protected call into the scripts: the function is on the stack, then come the arguments, then the call itself.
/// Disposing puts the stack back, whatever happened.
/// </summary>
internal readonly ref struct ScriptCall
{
    private readonly ScriptState? _state;
    private readonly int _bottom;

    public ScriptCall(ScriptFunction function)
    {
        if (function.Id == 0)
            return;
        _state = function.State;
        _bottom = _state.Begin(function.Id);
        // Otherwise its finalizer could give the function back just before it is on the stack.
        GC.KeepAlive(function);
    }

    /// <summary>A call of one of the bridge's own functions.</summary>
    public ScriptCall(ScriptState state, int id)
    {
        _state = state;
        _bottom = state.Begin(id);
    }

    public void Reserve(int arguments) => _state?.Reserve(arguments);

    public void Push<T>(T value) => _state?.Push(value);

    public void Run() => _state?.Invoke(_bottom, 0);

    public TResult? Run<TResult>()
    {
        if (_state == null)
            return default;
        _state.Invoke(_bottom, 1);
        return _state.IsNil(_bottom + 1) ? default : _state.Read<TResult>(_bottom + 1);
    }

    public object?[] RunForAll()
    {
        if (_state == null)
            return [];
        _state.Invoke(_bottom, -1);
        var results = new object?[_state.Top - _bottom];
        for (var i = 0; i < results.Length; i++)
            results[i] = _state.Read<object?>(_bottom + 1 + i);
        return results;
    }

    public void Dispose() => _state?.End(_bottom);
}
