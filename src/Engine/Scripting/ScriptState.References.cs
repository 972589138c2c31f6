namespace Engine;

// The functions and tables of Lua that C# holds, by their keys in the registry.
public sealed unsafe partial class ScriptState
{
    private readonly Dictionary<int, WeakReference<ScriptReference>> known = [];

    internal void Release(int id)
    {
        if (IsClosed)
            return;
        // The Lua value may have been given a newer reference meanwhile.
        Reserve(4);
        Lua.RawGetItem(lua, Lua.Registry, references);
        Lua.RawGetItem(lua, Lua.Registry, id);
        Lua.PushValue(lua, -1);
        Lua.RawGet(lua, -3);
        var current = (int)Lua.ToNumber(lua, -1);
        Lua.Pop(lua, 1);
        if (current == id)
        {
            Lua.PushNil(lua);
            Lua.RawSet(lua, -3);
            Lua.Pop(lua, 1);
        }
        else
        {
            Lua.Pop(lua, 2);
        }
        known.Remove(id);
        Lua.Unreference(lua, Lua.Registry, id);
    }

    internal void ReleaseLater(int id)
    {
        if (!IsClosed)
            abandoned.Enqueue(id);
    }

    private void ReleaseAbandoned()
    {
        while (abandoned.TryDequeue(out var id))
            Release(id);
    }

    /// <summary>The unique reference to the function or table at a stack index.</summary>
    private ScriptReference ReadReference(int index)
    {
        Lua.RawGetItem(lua, Lua.Registry, references);
        Lua.PushValue(lua, index);
        Lua.RawGet(lua, -2);
        var id = (int)Lua.ToNumber(lua, -1);
        Lua.Pop(lua, 1);
        if (id == 0 || !known.TryGetValue(id, out var weak) || !weak.TryGetTarget(out var reference) || reference.Id == 0)
        {
            Lua.PushValue(lua, index);
            id = Lua.Reference(lua, Lua.Registry);
            Lua.PushValue(lua, index);
            Lua.PushNumber(lua, id);
            Lua.RawSet(lua, -3);
            reference = Lua.Type(lua, index) == Lua.TFunction ? new ScriptFunction(this, id) : new ScriptTable(this, id);
            known[id] = new WeakReference<ScriptReference>(reference);
        }
        Lua.Pop(lua, 1);
        reference.Hold();
        return reference;
    }

    // Tables

    internal int TableLength(int id)
    {
        Lua.RawGetItem(lua, Lua.Registry, id);
        var length = (int)Lua.Length(lua, -1);
        Lua.Pop(lua, 1);
        return length;
    }

    internal TValue? TableGet<TKey, TValue>(int id, TKey key)
    {
        var top = Top;
        Reserve(16);
        try
        {
            Lua.RawGetItem(lua, Lua.Registry, id);
            Push(key);
            if (IsNil(-1))
                return default;
            Lua.RawGet(lua, top + 1);
            return IsNil(-1) ? default : Read<TValue>(top + 2);
        }
        finally
        {
            Lua.SetTop(lua, top);
        }
    }

    internal void TableSet<TKey, TValue>(int id, TKey key, TValue value)
    {
        var top = Top;
        Reserve(16);
        if (id == Lua.Globals)
            Lua.PushValue(lua, id);
        else
            Lua.RawGetItem(lua, Lua.Registry, id);
        try
        {
            Push(key);
            // Neither nil nor NaN, which does not equal itself, can be a key.
            if (IsNil(-1) || Lua.RawEqual(lua, -1, -1) == 0)
                throw new ArgumentException("A script table's key must be a value.", nameof(key));
            Push(value);
            Lua.RawSet(lua, top + 1);
        }
        finally
        {
            Lua.SetTop(lua, top);
        }
    }

    internal KeyValuePair<object, object?>[] TablePairs(int id)
    {
        var top = Top;
        Reserve(16);
        var pairs = new List<KeyValuePair<object, object?>>();
        Lua.RawGetItem(lua, Lua.Registry, id);
        Lua.PushNil(lua);
        while (Lua.Next(lua, top + 1) != 0)
        {
            pairs.Add(new(Read<object>(top + 2)!, Read<object?>(top + 3)));
            Lua.SetTop(lua, top + 2);
        }
        Lua.SetTop(lua, top);
        return [.. pairs];
    }
}
