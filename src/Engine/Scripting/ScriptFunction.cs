namespace Engine;

/// <summary>
/// A reference to a Lua function. Calls are protected, and a Lua error becomes a <see cref="ScriptException"/>. The typed overloads do not
/// allocate. Calling a released function does nothing. From another thread, a call without a result is made later, on the state's own.
/// </summary>
public sealed class ScriptFunction : ScriptReference
{
    internal ScriptFunction(ScriptState state, int id) : base(state, id) { }

    public void Call()
    {
        if (!State.IsCurrent)
        {
            State.Post(this);
            return;
        }
        using var call = new ScriptCall(this);
        call.Run();
    }

    public void Call<T1>(T1 a)
    {
        if (!State.IsCurrent)
        {
            State.Post(this, a);
            return;
        }
        using var call = new ScriptCall(this);
        call.Push(a);
        call.Run();
    }

    public void Call<T1, T2>(T1 a, T2 b)
    {
        if (!State.IsCurrent)
        {
            State.Post(this, a, b);
            return;
        }
        using var call = new ScriptCall(this);
        call.Push(a);
        call.Push(b);
        call.Run();
    }

    public void Call<T1, T2, T3>(T1 a, T2 b, T3 c)
    {
        if (!State.IsCurrent)
        {
            State.Post(this, a, b, c);
            return;
        }
        using var call = new ScriptCall(this);
        call.Push(a);
        call.Push(b);
        call.Push(c);
        call.Run();
    }

    public void Call<T1, T2, T3, T4>(T1 a, T2 b, T3 c, T4 d)
    {
        if (!State.IsCurrent)
        {
            State.Post(this, a, b, c, d);
            return;
        }
        using var call = new ScriptCall(this);
        call.Push(a);
        call.Push(b);
        call.Push(c);
        call.Push(d);
        call.Run();
    }

    /// <summary>Returns the function's first result, converted to the given type.</summary>
    public TResult? CallFor<TResult>()
    {
        using var call = new ScriptCall(this);
        return call.Run<TResult>();
    }

    public TResult? CallFor<T1, TResult>(T1 a)
    {
        using var call = new ScriptCall(this);
        call.Push(a);
        return call.Run<TResult>();
    }

    public TResult? CallFor<T1, T2, TResult>(T1 a, T2 b)
    {
        using var call = new ScriptCall(this);
        call.Push(a);
        call.Push(b);
        return call.Run<TResult>();
    }

    public TResult? CallFor<T1, T2, T3, TResult>(T1 a, T2 b, T3 c)
    {
        using var call = new ScriptCall(this);
        call.Push(a);
        call.Push(b);
        call.Push(c);
        return call.Run<TResult>();
    }

    public TResult? CallFor<T1, T2, T3, T4, TResult>(T1 a, T2 b, T3 c, T4 d)
    {
        using var call = new ScriptCall(this);
        call.Push(a);
        call.Push(b);
        call.Push(c);
        call.Push(d);
        return call.Run<TResult>();
    }

    /// <summary>Takes any number of arguments and returns all results. This overload allocates.</summary>
    public object?[] CallForAll(params ReadOnlySpan<object?> arguments)
    {
        using var call = new ScriptCall(this);
        call.Reserve(arguments.Length + 8);
        foreach (var argument in arguments)
            call.Push(argument);
        return call.RunForAll();
    }
}
