using System.Collections.Concurrent;
using System.Reflection;
using System.Text;

namespace Engine;

/// <summary>
/// One script engine with everything in it: runs scripts, finds their functions, and shows them the program's classes.
/// It belongs to one thread. The other parts of this class hold the values that cross, the calls, and the registration.
/// </summary>
public sealed unsafe partial class ScriptState : IDisposable
{
    private static readonly Lock Gate = new();
    private static ScriptState?[] open = new ScriptState?[4];

    private readonly int number;
    private readonly nint main;
    private readonly ConcurrentQueue<int> abandoned = new();

    /// <summary>The stack in use: the main one, or that of the coroutine that is calling into the program.</summary>
    private nint lua;
    private int depth;
    private bool closing;

    // What bridge.lua returns, by its key in the registry.
    private readonly int traceback, find, callByPath, newMetatable, newClass;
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
        RunLibrary("bridge.lua", arguments: 1, results: 10);
        // The last result is on top.
        longs = TakeReference();
        enums = TakeReference();
        metatables = TakeReference();
        references = TakeReference();
        objects = TakeReference();
        newClass = TakeReference();
        newMetatable = TakeReference();
        callByPath = TakeReference();
        find = TakeReference();
        traceback = TakeReference();

        // The engine's own search path goes to the loader, in front of the program's.
        var patterns = Find<string>("package.path")!.Split(';', StringSplitOptions.RemoveEmptyEntries);
        Loader.Patterns.InsertRange(0, patterns.Except(Loader.Patterns));
        Run("package.path = ''", "bridge.lua");
        AddVectors();
        PushFunctionTable(JsonModule.Functions);
        PushFunctionTable(StructModule.Functions);
        if (LpegLibrary.Open == 0)
            Lua.PushNil(lua);
        else
            Lua.PushClosure(lua, (delegate* unmanaged[Cdecl]<nint, int>)LpegLibrary.Open, 0);
        RunLibrary("modules.lua", arguments: 3, results: 0);
        Loop = new ScriptLoop(this);
    }

    public ScriptLoader Loader { get; }

    /// <summary>Frame events and script-side routines, stepped by the host.</summary>
    public ScriptLoop Loop { get; }

    public bool IsClosed { get; private set; }

    /// <summary>The stack in use, for functions that work on it directly.</summary>
    internal nint Stack => lua;

    /// <summary>What marks a table as a JSON array, by its key in the registry.</summary>
    internal int ArrayMetatable { get; set; }

    /// <summary>How an empty table that nothing marks is written as JSON.</summary>
    internal bool EmptyIsObject { get; set; } = true;

    /// <summary>Runs a text under a name, which errors give with their line.</summary>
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

    /// <summary>Finds a file through the loader and runs it, also when it ran before.</summary>
    public void RunFile(string name) =>
        Run(Loader.Find(name, out var shortName) ?? throw new ScriptException($"There is no script '{name}'."), shortName);

    /// <summary>Runs a module unless it is loaded; "." and "/" in its name mean the same.</summary>
    public void Require(string module)
    {
        using var require = FindFunction("require")!;
        require.Call(module);
    }

    /// <summary>The script function under a dotted path such as "Panel.Open", or null.</summary>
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
        // Objects with a finalizer go in the second pass.
        Lua.Collect(lua, 2, 0);
        Lua.Collect(lua, 2, 0);
    }

    /// <summary>Closes the state. When a script itself asked for it, the memory goes as soon as the script has returned.</summary>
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

    /// <summary>Runs one of the bridge's own script files, with arguments that are on the stack already.</summary>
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
