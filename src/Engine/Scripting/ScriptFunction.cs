namespace Engine;

/// <summary>
/// A script function. A call is protected: a script error comes out as one <see cref="ScriptException"/>.
/// The typed forms allocate nothing. A function that is gone does nothing and returns nothing.
/// </summary>
public sealed class ScriptFunction : ScriptReference
{
    internal ScriptFunction(ScriptState state, int id) : base(state, id) { }

    public void Call()
    {
        using var call = new ScriptCall(this);
        call.Run();
    }

    public void Call<T1>(T1 a)
    {
        using var call = new ScriptCall(this);
        call.Push(a);
        call.Run();
    }

    public void Call<T1, T2>(T1 a, T2 b)
    {
        using var call = new ScriptCall(this);
        call.Push(a);
        call.Push(b);
        call.Run();
    }

    public void Call<T1, T2, T3>(T1 a, T2 b, T3 c)
    {
        using var call = new ScriptCall(this);
        call.Push(a);
        call.Push(b);
        call.Push(c);
        call.Run();
    }

    public void Call<T1, T2, T3, T4>(T1 a, T2 b, T3 c, T4 d)
    {
        using var call = new ScriptCall(this);
        call.Push(a);
        call.Push(b);
        call.Push(c);
        call.Push(d);
        call.Run();
    }

    /// <summary>The function's first result, as the type that is asked for.</summary>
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

    /// <summary>Any number of arguments, and everything that the function returns. This form allocates.</summary>
    public object?[] CallForAll(params ReadOnlySpan<object?> arguments)
    {
        using var call = new ScriptCall(this);
        call.Reserve(arguments.Length);
        foreach (var argument in arguments)
            call.Push(argument);
        return call.RunForAll();
    }
}
