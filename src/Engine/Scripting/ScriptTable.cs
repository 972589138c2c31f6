namespace Engine;

/// <summary>A reference to a Lua table. Access is raw, without metamethods. A released table reads as empty.</summary>
public sealed class ScriptTable : ScriptReference
{
    internal ScriptTable(ScriptState state, int id) : base(state, id) { }

    /// <summary>The length of the array part, which begins at 1.</summary>
    public int Length => Id == 0 ? 0 : State.TableLength(Id);

    public object? this[int key]
    {
        get => Get<int, object>(key);
        set => Set(key, value);
    }

    public object? this[string key]
    {
        get => Get<string, object>(key);
        set => Set(key, value);
    }

    /// <summary>The value of a key, converted to the given type; the default if it is nil.</summary>
    public T? Get<T>(int key) => Get<int, T>(key);
    public T? Get<T>(string key) => Get<string, T>(key);

    public TValue? Get<TKey, TValue>(TKey key) => Id == 0 ? default : State.TableGet<TKey, TValue>(Id, key);

    public void Set<TKey, TValue>(TKey key, TValue value)
    {
        if (Id != 0)
            State.TableSet(Id, key, value);
    }

    /// <summary>A snapshot of all pairs, so that the table may change during iteration.</summary>
    public KeyValuePair<object, object?>[] ToPairs() => Id == 0 ? [] : State.TablePairs(Id);
}
