namespace Engine;

/// <summary>
/// An ordered list of listeners with multicast-delegate semantics: duplicates are called twice, removal takes the last occurrence, and a
/// running call does not see listeners that are added or removed meanwhile.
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

    /// <summary>Replaces all listeners with this one; null clears them.</summary>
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
            try
            {
                call();
            }
            catch (Exception error)
            {
                Report(error, call);
            }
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
            try
            {
                call(a);
            }
            catch (Exception error)
            {
                Report(error, call);
            }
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
            try
            {
                call(a, b);
            }
            catch (Exception error)
            {
                Report(error, call);
            }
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
            try
            {
                call(a, b, c);
            }
            catch (Exception error)
            {
                Report(error, call);
            }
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
            try
            {
                call(a, b, c, d);
            }
            catch (Exception error)
            {
                Report(error, call);
            }
        }
    }
}
