namespace Engine;

/// <summary>
/// Listeners in order of adding. The same one added twice is called twice, removing takes the last one off.
/// A call goes to those who listened when it began, whatever they add or remove meanwhile.
/// </summary>
public abstract class Listeners<TCall> where TCall : Delegate
{
    // Replaced, never changed: a running call keeps the array it began with, and calling allocates nothing.
    private protected TCall[] Calls = [];

    public int Count => Calls.Length;

    public void Add(TCall listener)
    {
        ArgumentNullException.ThrowIfNull(listener);
        Calls = [.. Calls, listener];
    }

    /// <summary>Harmless when the listener is unknown.</summary>
    public void Remove(TCall? listener)
    {
        var index = Array.LastIndexOf(Calls, listener);
        if (index >= 0)
            Calls = [.. Calls.AsSpan(0, index), .. Calls.AsSpan(index + 1)];
    }

    public void Clear() => Calls = [];

    /// <summary>This one alone from now on; null for nobody.</summary>
    public void Set(TCall? listener) => Calls = listener == null ? [] : [listener];

    private protected static void Report(Exception error, TCall listener) =>
        EngineLog.Exception(error, $"{listener.Method.DeclaringType?.Name}.{listener.Method.Name}");
}

/// <summary>
/// <c>Dispatch</c> passes a listener's exception on to the caller, <c>Raise</c> logs it and goes on to the next listener.
/// </summary>
public class Signal : Listeners<Action>
{
    public void Dispatch()
    {
        foreach (var call in Calls)
            call();
    }

    public void Raise()
    {
        foreach (var call in Calls)
        {
            try { call(); }
            catch (Exception error) { Report(error, call); }
        }
    }
}

/// <inheritdoc cref="Signal"/>
public class Signal<T> : Listeners<Action<T>>
{
    public void Dispatch(T a)
    {
        foreach (var call in Calls)
            call(a);
    }

    public void Raise(T a)
    {
        foreach (var call in Calls)
        {
            try { call(a); }
            catch (Exception error) { Report(error, call); }
        }
    }
}

/// <inheritdoc cref="Signal"/>
public class Signal<T1, T2> : Listeners<Action<T1, T2>>
{
    public void Dispatch(T1 a, T2 b)
    {
        foreach (var call in Calls)
            call(a, b);
    }

    public void Raise(T1 a, T2 b)
    {
        foreach (var call in Calls)
        {
            try { call(a, b); }
            catch (Exception error) { Report(error, call); }
        }
    }
}

/// <inheritdoc cref="Signal"/>
public class Signal<T1, T2, T3> : Listeners<Action<T1, T2, T3>>
{
    public void Dispatch(T1 a, T2 b, T3 c)
    {
        foreach (var call in Calls)
            call(a, b, c);
    }

    public void Raise(T1 a, T2 b, T3 c)
    {
        foreach (var call in Calls)
        {
            try { call(a, b, c); }
            catch (Exception error) { Report(error, call); }
        }
    }
}

/// <inheritdoc cref="Signal"/>
public class Signal<T1, T2, T3, T4> : Listeners<Action<T1, T2, T3, T4>>
{
    public void Dispatch(T1 a, T2 b, T3 c, T4 d)
    {
        foreach (var call in Calls)
            call(a, b, c, d);
    }

    public void Raise(T1 a, T2 b, T3 c, T4 d)
    {
        foreach (var call in Calls)
        {
            try { call(a, b, c, d); }
            catch (Exception error) { Report(error, call); }
        }
    }
}
