using System.Buffers;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

// Calls in both directions. No error ever unwinds through the other side's frames: a C# function returns true and its
// results, or false and a message, which the script's wrapper raises; a script error is caught by a protected call.
public sealed unsafe partial class ScriptState
{
    /// <summary>Far more than any honest call chain, and far less than what the thread's stack holds.</summary>
    private const int MostDepth = 200;

    private Exception? _hostError;

    internal int Top => Lua.GetTop(_lua);

    /// <summary>Puts the error handler and a function on the stack; gives the handler's place, where the results will follow.</summary>
    internal int Begin(int function)
    {
        if (!_abandoned.IsEmpty)
            ReleaseAbandoned();
        if (_depth == MostDepth)
            throw new ScriptException("stack overflow: scripts and the program call each other without end");
        _depth++;
        Lua.CheckStack(_lua, 32);
        Lua.RawGetItem(_lua, Lua.Registry, _traceback);
        var bottom = Lua.GetTop(_lua);
        if (function != 0)
            Lua.RawGetItem(_lua, Lua.Registry, function);
        return bottom;
    }

    /// <summary>Makes room for more arguments than the usual few.</summary>
    internal void Reserve(int arguments) => Lua.CheckStack(_lua, arguments + 32);

    internal void Invoke(int bottom, int results)
    {
        if (Lua.ProtectedCall(_lua, Lua.GetTop(_lua) - bottom - 1, results, bottom) != 0)
            throw TakeError();
    }

    internal void End(int bottom)
    {
        Lua.SetTop(_lua, bottom - 1);
        if (--_depth == 0 && _closing)
            Close();
    }

    private ScriptException TakeError()
    {
        var text = ReadString(Top);
        var split = text.IndexOf("\nstack traceback:", StringComparison.Ordinal);
        var message = split < 0 ? text : text[..split];
        var cause = _hostError is { } error && message.Contains(error.Message, StringComparison.Ordinal) ? error : null;
        _hostError = null;
        return new ScriptException(message, split < 0 ? "" : text[(split + 1)..], cause);
    }

    /// <summary>Puts a compiled chunk on the stack. Only source text is taken: the engine does not check compiled code.</summary>
    internal void Load(ReadOnlySpan<byte> source, string name)
    {
        if (source.StartsWith("\u001B"u8))
            throw new ScriptException($"{name}: compiled scripts are not accepted");
        if (source.StartsWith("\uFEFF"u8))
            source = source[3..];
        var label = Encoding.UTF8.GetBytes($"@{name}\0");
        fixed (byte* code = source, chunk = label)
        {
            if (Lua.Load(_lua, code, (nuint)source.Length, chunk) == 0)
                return;
        }
        var message = ReadString(Top);
        Lua.Pop(_lua, 1);
        throw new ScriptException(message);
    }

    internal void PushFunction(HostFunction function)
    {
        Lua.PushNumber(_lua, KeyOf(function.Id));
        Lua.PushClosure(_lua, &Enter, 1);
    }

    private void PushFunctionTable(ReadOnlySpan<HostFunction> functions)
    {
        Lua.NewTable(_lua, 0, functions.Length);
        foreach (var function in functions)
        {
            PushString(function.Name);
            PushFunction(function);
            Lua.RawSet(_lua, -3);
        }
    }

    private double KeyOf(int function) => ((long)_number << 32) | (uint)function;

    /// <summary>Every call from a script into the program comes through here.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Enter(nint lua)
    {
        var key = (long)Lua.ToNumber(lua, Lua.Upvalue(1));
        var state = _open[key >> 32]!;
        var function = HostFunction.At((int)key);
        var caller = state._lua;
        state._lua = lua;
        try
        {
            return function.Invoke(state);
        }
        catch (Exception error)
        {
            return state.Fail(function, error);
        }
        finally
        {
            state._lua = caller;
        }
    }

    private int Fail(HostFunction function, Exception error)
    {
        var message = error switch
        {
            ScriptArgumentException { Index: 1 } when function.HasTarget => $"{function.Name}: {error.Message} for its object (call it with ':')",
            ScriptArgumentException bad => $"{function.Name}: {error.Message} for argument {bad.Index - (function.HasTarget ? 1 : 0)}",
            ScriptException => error.Message,
            _ => $"{function.Name}: {error.GetType().Name}: {error.Message}",
        };
        _hostError = error;
        Lua.SetTop(_lua, 0);
        Lua.PushBoolean(_lua, 0);
        PushString(message);
        return 2;
    }

    /// <summary>What a C# function puts before its results.</summary>
    internal void PushSuccess() => Lua.PushBoolean(_lua, 1);

    internal int Return<T>(T value)
    {
        PushSuccess();
        Push(value);
        return 2;
    }

    internal bool IsNil(int index) => Lua.Type(_lua, index) <= Lua.TNil;

    // References

    internal void Release(int id)
    {
        if (IsClosed)
            return;
        // The script value may have a newer reference by now.
        Lua.CheckStack(_lua, 4);
        Lua.RawGetItem(_lua, Lua.Registry, _references);
        Lua.RawGetItem(_lua, Lua.Registry, id);
        Lua.PushValue(_lua, -1);
        Lua.RawGet(_lua, -3);
        var current = (int)Lua.ToNumber(_lua, -1);
        Lua.Pop(_lua, 1);
        if (current == id)
        {
            Lua.PushNil(_lua);
            Lua.RawSet(_lua, -3);
            Lua.Pop(_lua, 1);
        }
        else
        {
            Lua.Pop(_lua, 2);
        }
        _known.Remove(id);
        Lua.Unreference(_lua, Lua.Registry, id);
    }

    internal void ReleaseLater(int id)
    {
        if (!IsClosed)
            _abandoned.Enqueue(id);
    }

    private void ReleaseAbandoned()
    {
        while (_abandoned.TryDequeue(out var id))
            Release(id);
    }

    /// <summary>The one reference to the function or table at a place on the stack.</summary>
    private ScriptReference ReadReference(int index)
    {
        Lua.RawGetItem(_lua, Lua.Registry, _references);
        Lua.PushValue(_lua, index);
        Lua.RawGet(_lua, -2);
        var id = (int)Lua.ToNumber(_lua, -1);
        Lua.Pop(_lua, 1);
        if (id == 0 || !_known.TryGetValue(id, out var weak) || !weak.TryGetTarget(out var reference) || reference.Id == 0)
        {
            Lua.PushValue(_lua, index);
            id = Lua.Reference(_lua, Lua.Registry);
            Lua.PushValue(_lua, index);
            Lua.PushNumber(_lua, id);
            Lua.RawSet(_lua, -3);
            reference = Lua.Type(_lua, index) == Lua.TFunction ? new ScriptFunction(this, id) : new ScriptTable(this, id);
            _known[id] = new WeakReference<ScriptReference>(reference);
        }
        Lua.Pop(_lua, 1);
        reference.Hold();
        return reference;
    }

    private readonly Dictionary<int, WeakReference<ScriptReference>> _known = [];

    // Tables

    internal int TableLength(int id)
    {
        Lua.RawGetItem(_lua, Lua.Registry, id);
        var length = (int)Lua.Length(_lua, -1);
        Lua.Pop(_lua, 1);
        return length;
    }

    internal TValue? TableGet<TKey, TValue>(int id, TKey key)
    {
        var top = Top;
        Lua.CheckStack(_lua, 16);
        try
        {
            Lua.RawGetItem(_lua, Lua.Registry, id);
            Push(key);
            if (IsNil(-1))
                return default;
            Lua.RawGet(_lua, top + 1);
            return IsNil(-1) ? default : Read<TValue>(top + 2);
        }
        finally
        {
            Lua.SetTop(_lua, top);
        }
    }

    internal void TableSet<TKey, TValue>(int id, TKey key, TValue value)
    {
        var top = Top;
        Lua.CheckStack(_lua, 16);
        if (id == Lua.Globals)
            Lua.PushValue(_lua, id);
        else
            Lua.RawGetItem(_lua, Lua.Registry, id);
        try
        {
            Push(key);
            // Neither nil nor NaN, which does not equal itself, can be a key.
            if (IsNil(-1) || Lua.RawEqual(_lua, -1, -1) == 0)
                throw new ArgumentException("A script table's key must be a value.", nameof(key));
            Push(value);
            Lua.RawSet(_lua, top + 1);
        }
        finally
        {
            Lua.SetTop(_lua, top);
        }
    }

    internal KeyValuePair<object, object?>[] TablePairs(int id)
    {
        var top = Top;
        Lua.CheckStack(_lua, 16);
        var pairs = new List<KeyValuePair<object, object?>>();
        Lua.RawGetItem(_lua, Lua.Registry, id);
        Lua.PushNil(_lua);
        while (Lua.Next(_lua, top + 1) != 0)
        {
            pairs.Add(new(Read<object>(top + 2)!, Read<object?>(top + 3)));
            Lua.SetTop(_lua, top + 2);
        }
        Lua.SetTop(_lua, top);
        return [.. pairs];
    }
}
