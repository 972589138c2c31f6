using System.Collections.Concurrent;
using System.Reflection;
using System.Text;

namespace Engine;

/// <summary>
/// A Lua state: runs scripts, finds their functions and exposes C# types to them. Not thread-safe. The other files of this class hold
/// marshalling, calls and type registration.
/// </summary>
public sealed unsafe partial class ScriptState : IDisposable
{
    private static readonly Lock Gate = new();
    private static ScriptState?[] open = new ScriptState?[4];

    private readonly int number;
    private readonly nint main;
    private readonly int thread = Environment.CurrentManagedThreadId;
    private readonly ConcurrentQueue<int> abandoned = new();
    private readonly ConcurrentQueue<(ScriptFunction Function, object?[] Arguments)> posted = new();

    /// <summary>The current Lua thread: the main one, or the coroutine that is calling into C#.</summary>
    private nint lua;
    private int depth;
    private bool closing;

    // Registry keys of the values that bridge.lua returns.
    private readonly int traceback, find, callByPath, newMetatable, newClass, unpack;
    private readonly int objects, references, metatables, enums, longs;

    static ScriptState() => Lua.AllowSubstitutes();

    public ScriptState(ScriptLoader? loader = null)
    {
        Loader = loader ?? new ScriptLoader();
        lua = main = Lua.NewState();
        lock (Gate)
        {
            number = Array.IndexOf(open, null);
            if (number < 0)
            {
                number = open.Length;
                Array.Resize(ref open, number * 2);
            }
            open[number] = this;
        }
        Lua.OpenLibraries(main);

        PushFunctionTable(BridgeModule.Functions);
        RunLibrary("bridge.lua", arguments: 1, results: 13);
        // The last result is on top. It is only kept alive.
        TakeReference();
        var guarded = TakeReference();
        longs = TakeReference();
        enums = TakeReference();
        metatables = TakeReference();
        references = TakeReference();
        objects = TakeReference();
        unpack = TakeReference();
        newClass = TakeReference();
        newMetatable = TakeReference();
        callByPath = TakeReference();
        find = TakeReference();
        traceback = TakeReference();

        // Lua's own search path moves to the loader, ahead of the game's patterns.
        var patterns = Find<string>("package.path")!.Split(';', StringSplitOptions.RemoveEmptyEntries);
        Loader.Patterns.InsertRange(0, patterns.Except(Loader.Patterns));
        Run("package.path = ''", "bridge.lua");
        AddVectors();
        PushFunctionTable(JsonModule.Functions);
        PushFunctionTable(StructModule.Functions);
        Lua.RawGetItem(lua, Lua.Registry, guarded);
        if (LpegLibrary.Open == 0)
            Lua.PushNil(lua);
        else
            Lua.PushClosure(lua, (delegate* unmanaged[Cdecl]<nint, int>)LpegLibrary.Open, 0);
        RunLibrary("modules.lua", arguments: 4, results: 0);
        Loop = new ScriptLoop(this);
    }

    public ScriptLoader Loader { get; }

    /// <summary>Frame events and script-side routines, stepped by the host.</summary>
    public ScriptLoop Loop { get; }

    public bool IsClosed { get; private set; }

    internal bool IsCurrent => Environment.CurrentManagedThreadId == thread;

    /// <summary>The Lua functions and tables that C# holds. A count that keeps growing is a leak.</summary>
    public int HeldReferences => known.Count;

    /// <summary>The current lua_State, for modules that use the C API directly.</summary>
    internal nint Stack => lua;

    /// <summary>The registry key of the metatable that marks a table as a JSON array.</summary>
    internal int ArrayMetatable { get; set; }

    /// <summary>Whether an unmarked empty table encodes as a JSON object.</summary>
    internal bool EmptyIsObject { get; set; } = true;

    /// <summary>Runs source code. The name appears in error messages.</summary>
    public void Run(string source, string name) => Run(Encoding.UTF8.GetBytes(source), name);

    public void Run(ReadOnlySpan<byte> source, string name)
    {
        ObjectDisposedException.ThrowIf(IsClosed, this);
        var bottom = Begin(0);
        try
        {
            Load(source, name);
            Invoke(bottom, 0);
        }
        finally
        {
            End(bottom);
        }
    }

    /// <summary>Finds a file through the loader and runs it, even if it ran before.</summary>
    public void RunFile(string name) =>
        Run(Loader.Find(name, out var shortName) ?? throw new ScriptException($"There is no script '{name}'."), shortName);

    /// <summary>Runs a module unless it is loaded; "." and "/" in its name mean the same.</summary>
    public void Require(string module)
    {
        using var require = FindFunction("require")!;
        require.Call(module);
    }

    /// <summary>The Lua function at a dotted path such as "Panel.Open", or null.</summary>
    public ScriptFunction? FindFunction(string path) => Find<object>(path) as ScriptFunction;

    public ScriptTable? FindTable(string path) => Find<object>(path) as ScriptTable;

    /// <summary>The value of a global under a dotted path; the default when it is missing.</summary>
    public T? Find<T>(string path)
    {
        if (IsClosed)
            return default;
        using var call = new ScriptCall(this, find);
        call.Push(path);
        return call.Run<T>();
    }

    public void SetGlobal<T>(string name, T value)
    {
        if (!IsClosed)
            TableSet(Lua.Globals, name, value);
    }

    /// <summary>Calls the function under a dotted path if there is one, without taking a reference to it.</summary>
    public void Call(string path)
    {
        if (IsClosed)
            return;
        using var call = new ScriptCall(this, callByPath);
        call.Push(path);
        call.Run();
    }

    public void Call<T1>(string path, T1 a)
    {
        if (IsClosed)
            return;
        using var call = new ScriptCall(this, callByPath);
        call.Push(path);
        call.Push(a);
        call.Run();
    }

    public void Call<T1, T2>(string path, T1 a, T2 b)
    {
        if (IsClosed)
            return;
        using var call = new ScriptCall(this, callByPath);
        call.Push(path);
        call.Push(a);
        call.Push(b);
        call.Run();
    }

    public void Call<T1, T2, T3>(string path, T1 a, T2 b, T3 c)
    {
        if (IsClosed)
            return;
        using var call = new ScriptCall(this, callByPath);
        call.Push(path);
        call.Push(a);
        call.Push(b);
        call.Push(c);
        call.Run();
    }

    public void Call<T1, T2, T3, T4>(string path, T1 a, T2 b, T3 c, T4 d)
    {
        if (IsClosed)
            return;
        using var call = new ScriptCall(this, callByPath);
        call.Push(path);
        call.Push(a);
        call.Push(b);
        call.Push(c);
        call.Push(d);
        call.Run();
    }

    public ScriptTable NewTable()
    {
        ObjectDisposedException.ThrowIf(IsClosed, this);
        Lua.NewTable(lua, 0, 0);
        var table = (ScriptTable)ReadReference(Top);
        Lua.Pop(lua, 1);
        return table;
    }

    /// <summary>A full collection. Slow: for scene switches.</summary>
    public void CollectGarbage()
    {
        if (IsClosed)
            return;
        ReleaseAbandoned();
        // Userdata with a finalizer are freed only in the second cycle.
        Lua.Collect(lua, 2, 0);
        Lua.Collect(lua, 2, 0);
    }

    /// <summary>Closes the state. If Lua is on the call stack, the memory is freed once the outermost call returns.</summary>
    public void Dispose()
    {
        if (IsClosed)
            return;
        IsClosed = true;
        closing = true;
        if (depth == 0)
            Close();
    }

    private void Close()
    {
        closing = false;
        Lua.Close(main);
        held.Clear();
        lock (Gate)
            open[number] = null;
    }

    /// <summary>Runs one of the bridge's embedded Lua files, with arguments that are already on the stack.</summary>
    private void RunLibrary(string file, int arguments, int results)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream("Scripting." + file)!;
        var source = new byte[stream.Length];
        stream.ReadExactly(source);
        Load(source, file);
        Lua.Insert(lua, -arguments - 1);
        if (Lua.ProtectedCall(lua, arguments, results, 0) != 0)
            throw new ScriptException(ReadString(Top));
    }

    internal ScriptFunction[] RunLoopLibrary()
    {
        var top = Top;
        PushFunctionTable(BridgeModule.Functions);
        RunLibrary("loop.lua", arguments: 1, results: 5);
        ScriptFunction[] functions = [.. Enumerable.Range(top + 1, 5).Select(Read<ScriptFunction>)];
        Lua.SetTop(lua, top);
        return functions;
    }

    private int TakeReference() => Lua.Reference(lua, Lua.Registry);
}
