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
    private static ScriptState?[] _open = new ScriptState?[4];

    private readonly int _number;
    private readonly nint _main;
    private readonly ConcurrentQueue<int> _abandoned = new();

    /// <summary>The stack in use: the main one, or that of the coroutine that is calling into the program.</summary>
    private nint _lua;
    private int _depth;
    private bool _closing;

    // What bridge.lua returns, by its key in the registry.
    private readonly int _traceback, _find, _callByPath, _newMetatable, _newClass;
    private readonly int _objects, _references, _metatables, _enums, _longs;

    static ScriptState() => Lua.AllowSubstitutes();

    public ScriptState(ScriptLoader? loader = null)
    {
        Loader = loader ?? new ScriptLoader();
        _lua = _main = Lua.NewState();
        lock (Gate)
        {
            _number = Array.IndexOf(_open, null);
            if (_number < 0)
            {
                _number = _open.Length;
                Array.Resize(ref _open, _number * 2);
            }
            _open[_number] = this;
        }
        Lua.OpenLibraries(_main);

        PushFunctionTable(BridgeModule.Functions);
        RunLibrary("bridge.lua", arguments: 1, results: 10);
        // The last result is on top.
        _longs = TakeReference();
        _enums = TakeReference();
        _metatables = TakeReference();
        _references = TakeReference();
        _objects = TakeReference();
        _newClass = TakeReference();
        _newMetatable = TakeReference();
        _callByPath = TakeReference();
        _find = TakeReference();
        _traceback = TakeReference();

        // The engine's own search path goes to the loader, in front of the program's.
        var patterns = Find<string>("package.path")!.Split(';', StringSplitOptions.RemoveEmptyEntries);
        Loader.Patterns.InsertRange(0, patterns.Except(Loader.Patterns));
        Run("package.path = ''", "bridge.lua");
        AddVectors();
        PushFunctionTable(JsonModule.Functions);
        PushFunctionTable(StructModule.Functions);
        RunLibrary("modules.lua", arguments: 2, results: 0);
        Loop = new ScriptLoop(this);
    }

    public ScriptLoader Loader { get; }

    /// <summary>Frame events and script-side routines, stepped by the host.</summary>
    public ScriptLoop Loop { get; }

    public bool IsClosed { get; private set; }

    /// <summary>The stack in use, for functions that work on it directly.</summary>
    internal nint Stack => _lua;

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
        using var call = new ScriptCall(this, _find);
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
        using var call = new ScriptCall(this, _callByPath);
        call.Push(path);
        call.Run();
    }

    public void Call<T1>(string path, T1 a)
    {
        if (IsClosed)
            return;
        using var call = new ScriptCall(this, _callByPath);
        call.Push(path);
        call.Push(a);
        call.Run();
    }

    public void Call<T1, T2>(string path, T1 a, T2 b)
    {
        if (IsClosed)
            return;
        using var call = new ScriptCall(this, _callByPath);
        call.Push(path);
        call.Push(a);
        call.Push(b);
        call.Run();
    }

    public void Call<T1, T2, T3>(string path, T1 a, T2 b, T3 c)
    {
        if (IsClosed)
            return;
        using var call = new ScriptCall(this, _callByPath);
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
        using var call = new ScriptCall(this, _callByPath);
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
        Lua.NewTable(_lua, 0, 0);
        var table = (ScriptTable)ReadReference(Top);
        Lua.Pop(_lua, 1);
        return table;
    }

    /// <summary>A full collection. Slow: for scene switches.</summary>
    public void CollectGarbage()
    {
        if (IsClosed)
            return;
        ReleaseAbandoned();
        // Objects with a finalizer go in the second pass.
        Lua.Collect(_lua, 2, 0);
        Lua.Collect(_lua, 2, 0);
    }

    /// <summary>Closes the state. When a script itself asked for it, the memory goes as soon as the script has returned.</summary>
    public void Dispose()
    {
        if (IsClosed)
            return;
        IsClosed = true;
        _closing = true;
        if (_depth == 0)
            Close();
    }

    private void Close()
    {
        _closing = false;
        Lua.Close(_main);
        _held.Clear();
        lock (Gate)
            _open[_number] = null;
    }

    /// <summary>Runs one of the bridge's own script files, with arguments that are on the stack already.</summary>
    private void RunLibrary(string file, int arguments, int results)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream("Scripting." + file)!;
        var source = new byte[stream.Length];
        stream.ReadExactly(source);
        Load(source, file);
        Lua.Insert(_lua, -arguments - 1);
        if (Lua.ProtectedCall(_lua, arguments, results, 0) != 0)
            throw new ScriptException(ReadString(Top));
    }

    internal ScriptFunction[] RunLoopLibrary()
    {
        var top = Top;
        PushFunctionTable(BridgeModule.Functions);
        RunLibrary("loop.lua", arguments: 1, results: 5);
        ScriptFunction[] functions = [.. Enumerable.Range(top + 1, 5).Select(Read<ScriptFunction>)];
        Lua.SetTop(_lua, top);
        return functions;
    }

    private int TakeReference() => Lua.Reference(_lua, Lua.Registry);
}
