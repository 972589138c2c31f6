using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

// Calls in both directions. No error unwinds through the other side's frames: a C# function returns true and its results, or false and a
// message that its Lua wrapper raises; a Lua error is caught by lua_pcall.
public sealed unsafe partial class ScriptState
{
    /// <summary>Far deeper than any real call chain, and well within the thread's stack.</summary>
    private const int MaxDepth = 200;

    /// <summary>In bytes of the thread's stack. What remains is enough for the deepest recursion that Lua allows by itself.</summary>
    private const int MostStack = 1 << 20;

    /// <summary>Where the thread's stack stood at the call from outside.</summary>
    private nint stackStart;

    private Exception? hostError;

    internal int Top => Lua.GetTop(lua);

    internal bool HasRoom => stackStart - StackPosition() < MostStack;

    /// <summary>Pushes the error handler and a function. Returns the handler's index; the results will follow it.</summary>
    internal int Begin(int function)
    {
        if (!IsCurrent)
            throw new ScriptException("scripts run only on the thread that made their state");
        if (!abandoned.IsEmpty)
            ReleaseAbandoned();
        if (depth == MaxDepth)
            throw new ScriptException("stack overflow: scripts and the program call each other without end");
        Reserve(32);
        if (++depth == 1)
        {
            stackStart = StackPosition();
            RunPosted();
        }
        Lua.RawGetItem(lua, Lua.Registry, traceback);
        var bottom = Lua.GetTop(lua);
        if (function != 0)
            Lua.RawGetItem(lua, Lua.Registry, function);
        return bottom;
    }

    /// <summary>
    /// Makes room on the stack. While scripts run, they may have used it up, and lua_checkstack would raise its error across C# frames. So it is
    /// left to a Lua function that needs as much room, in a protected call.
    /// </summary>
    internal void Reserve(int slots)
    {
        if (depth == 0)
        {
            Lua.CheckStack(lua, slots);
            return;
        }
        Lua.RawGetItem(lua, Lua.Registry, unpack);
        Lua.RawGetItem(lua, Lua.Registry, objects);
        Lua.PushNumber(lua, 1);
        Lua.PushNumber(lua, slots);
        if (Lua.ProtectedCall(lua, 3, 0, 0) == 0)
            return;
        Lua.Pop(lua, 1);
        throw new ScriptException("stack overflow");
    }

    private static nint StackPosition()
    {
        byte here;
        return (nint)(&here);
    }

    internal void Invoke(int bottom, int results)
    {
        if (Lua.ProtectedCall(lua, Lua.GetTop(lua) - bottom - 1, results, bottom) != 0)
            throw TakeError();
    }

    internal void End(int bottom)
    {
        Lua.SetTop(lua, bottom - 1);
        if (--depth == 0 && closing)
            Close();
    }

    /// <summary>Calls a function before the next call from outside, on the state's own thread.</summary>
    internal void Post(ScriptFunction function, params object?[] arguments) => posted.Enqueue((function, arguments));

    private void RunPosted()
    {
        for (var left = posted.Count; left > 0 && posted.TryDequeue(out var call); left--)
        {
            try
            {
                call.Function.CallForAll(call.Arguments);
            }
            catch (ScriptException error)
            {
                EngineLog.Exception(error, "A script's callback");
            }
        }
    }

    private ScriptException TakeError()
    {
        var text = ReadString(Top);
        var split = text.IndexOf("\nstack traceback:", StringComparison.Ordinal);
        var message = split < 0 ? text : text[..split];
        var cause = hostError is { } error && message.Contains(error.Message, StringComparison.Ordinal) ? error : null;
        hostError = null;
        return new ScriptException(message, split < 0 ? "" : text[(split + 1)..], cause);
    }

    /// <summary>Compiles a chunk and pushes it. Bytecode is refused, because Lua does not verify it.</summary>
    internal void Load(ReadOnlySpan<byte> source, string name)
    {
        if (source.StartsWith("\uFEFF"u8))
            source = source[3..];
        if (source.StartsWith("\u001B"u8))
            throw new ScriptException($"{name}: compiled scripts are not accepted");
        var label = Encoding.UTF8.GetBytes($"@{name}\0");
        fixed (byte* code = source, chunk = label)
        {
            if (Lua.Load(lua, code, (nuint)source.Length, chunk) == 0)
                return;
        }
        var message = ReadString(Top);
        Lua.Pop(lua, 1);
        throw new ScriptException(message);
    }

    internal void PushFunction(HostFunction function)
    {
        Lua.PushNumber(lua, KeyOf(function.Id));
        Lua.PushClosure(lua, &Enter, 1);
    }

    private void PushFunctionTable(ReadOnlySpan<HostFunction> functions)
    {
        Lua.NewTable(lua, 0, functions.Length);
        foreach (var function in functions)
        {
            PushString(function.Name);
            PushFunction(function);
            Lua.RawSet(lua, -3);
        }
    }

    private double KeyOf(int function) => ((long)number << 32) | (uint)function;

    /// <summary>The entry point of every call from Lua into C#.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Enter(nint lua)
    {
        var key = (long)Lua.ToNumber(lua, Lua.Upvalue(1));
        var state = open[key >> 32]!;
        var function = HostFunction.At((int)key);
        var caller = state.lua;
        state.lua = lua;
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
            state.lua = caller;
        }
    }

    private int Fail(HostFunction function, Exception error)
    {
        var message = error switch
        {
            ScriptArgumentException { Index: 1 } when function.HasTarget =>
                $"{function.Name}: {error.Message} for its object (call it with ':')",
            ScriptArgumentException bad => $"{function.Name}: {error.Message} for argument {bad.Index - (function.HasTarget ? 1 : 0)}",
            ScriptException => error.Message,
            _ => $"{function.Name}: {error.GetType().Name}: {error.Message}",
        };
        hostError = error;
        Lua.SetTop(lua, 0);
        Lua.PushBoolean(lua, 0);
        PushString(message);
        return 2;
    }

    /// <summary>The status that a C# function pushes before its results.</summary>
    internal void PushSuccess() => Lua.PushBoolean(lua, 1);

    internal int Return<T>(T value)
    {
        PushSuccess();
        Push(value);
        return 2;
    }

    internal bool IsNil(int index) => Lua.Type(lua, index) <= Lua.TNil;
}
