using System.Collections;

namespace Engine;

// The program's types as scripts see them.
public sealed unsafe partial class ScriptState
{
    private static readonly (string Event, string Method)[] Operators =
    [
        ("__add", "op_Addition"), ("__sub", "op_Subtraction"), ("__mul", "op_Multiply"), ("__div", "op_Division"),
        ("__unm", "op_UnaryNegation"), ("__eq", "op_Equality"), ("__lt", "op_LessThan"), ("__le", "op_LessThanOrEqual"),
    ];

    private readonly HashSet<Type> _registered = [typeof(object)];
    private readonly Dictionary<Type, HostType> _visible = [];

    /// <summary>
    /// Shows a type to scripts under a module path ("" is the global one) and a name, its own unless another is given.
    /// A class becomes a table of its public static members with "New" for its constructors; an enumeration a table of its values;
    /// a delegate type a function that makes such a callback from a script function. Base classes need no registration of their own.
    /// A lazy type appears when a script first asks for it.
    /// </summary>
    public void Register(string module, Type type, string? name = null, bool lazy = false)
    {
        ObjectDisposedException.ThrowIf(IsClosed, this);
        var host = HostType.Of(type);
        _registered.Add(type);
        _visible.Clear();
        using var call = new ScriptCall(this, _newClass);
        call.Push(module);
        call.Push(name ?? host.Name);
        call.Push(host.Id);
        call.Push(KindOf(type));
        call.Push(lazy);
        call.Run();
    }

    private static string KindOf(Type type) =>
        type.IsEnum ? "enum"
        : type.IsSubclassOf(typeof(Delegate)) ? "delegate"
        : type == typeof(long) ? "long"
        : type.IsValueType ? "struct"
        : "class";

    /// <summary>
    /// The members that scripts see of an object: those of its nearest registered class. Collections and callbacks are always
    /// usable; anything else that is not registered can only be held, compared and handed back.
    /// </summary>
    private HostType VisibleType(Type type)
    {
        if (_visible.TryGetValue(type, out var visible))
            return visible;
        var seen = type;
        if (!type.IsArray && !type.IsSubclassOf(typeof(Delegate)) && type.Namespace?.StartsWith("System.Collections", StringComparison.Ordinal) != true)
        {
            while (!_registered.Contains(seen))
                seen = seen.BaseType!;
        }
        return _visible[type] = HostType.Of(seen);
    }

    /// <summary>Leaves a new metatable on the stack and files it in the table below.</summary>
    private void MakeMetatable(HostType type)
    {
        var files = Top;
        var bottom = Begin(_newMetatable);
        try
        {
            Push(type.Id);
            Push(type.Name);
            Push(KindOf(type.Type));
            Lua.NewTable(_lua, 0, 0);
            foreach (var (name, method) in Operators)
            {
                if (type.Find(method, isStatic: true) is not { Function: { } function })
                    continue;
                PushString(name);
                PushFunction(function);
                Lua.RawSet(_lua, -3);
            }
            Invoke(bottom, 1);
            PushString("__gc");
            Lua.PushNumber(_lua, _number);
            Lua.PushClosure(_lua, &Collected, 1);
            Lua.RawSet(_lua, -3);
            Lua.RawSetItem(_lua, files, type.Id);
        }
        finally
        {
            End(bottom);
        }
        Lua.RawGetItem(_lua, files, type.Id);
    }

    /// <summary>What bridge.lua builds on.</summary>
    private static readonly HostFunction[] BridgeFunctions =
    [
        new("member", static state =>
        {
            var member = HostType.At(state.Read<int>(1)).Find(state.Read<string>(2), state.Read<bool>(3));
            state.PushSuccess();
            foreach (var function in (HostFunction?[])[member?.Function, member?.Get, member?.Set])
            {
                if (function == null)
                    Lua.PushNil(state._lua);
                else
                    state.PushFunction(function);
            }
            state.Push(member?.Results ?? 0);
            return 5;
        }),
        new("text", static state => state.Return(state.ReadAny(1)?.ToString())),
        new("equal", static state => state.Return(Equals(state.ReadAny(1), state.ReadAny(2)))),
        new("alive", static state => state.Return(state.ReadAny(1) is { } value && !state.IsDestroyed(value))),
        new("callback", static state => state.Return(HostDelegate.Make(HostType.At(state.Read<int>(1)).Type, state.Read<ScriptFunction>(2) ?? throw new ArgumentNullException("function")))),
        new("combine", static state => state.Return(Delegate.Combine(state.Read<Delegate>(1), state.Read<Delegate>(2)))),
        new("remove", static state => state.Return(Delegate.Remove(state.Read<Delegate>(1), state.Read<Delegate>(2)))),
        new("toInt", static state => state.Return(state.Read<Enum>(1) is { } value ? HostType.ToLong(value) : throw new ArgumentNullException("value"))),
        new("fromInt", static state => state.Return(Enum.ToObject(HostType.At(state.Read<int>(1)).Type, state.Read<long>(2)))),
        new("walk", static state => state.Return(new Walker(state.Read<IEnumerable>(1) ?? throw new ArgumentNullException("collection")))),
        new("advance", static state => state.Read<Walker>(1).Advance(state)),
        new("long", LongNumbers.Wrap),
        new("calculate", LongNumbers.Calculate),
        new("load", static state =>
        {
            var name = state.Read<string>(1);
            var source = state.Loader.Find(name, out var shortName);
            state.PushSuccess();
            if (source == null)
                state.Push($"\n\tno script '{name}'");
            else
                state.Load(source, shortName);
            return 2;
        }),
        new("log", static state =>
        {
            EngineLog.Error(state.Read<string>(1));
            state.PushSuccess();
            return 1;
        }),
    ];

    internal int Return<T>(T value)
    {
        PushSuccess();
        Push(value);
        return 2;
    }

    /// <summary>One walk through a collection: gives keys and values, or positions from 0 and items.</summary>
    private sealed class Walker(IEnumerable collection)
    {
        private readonly IEnumerator _items = collection.GetEnumerator();
        private int _next;

        public int Advance(ScriptState state)
        {
            state.PushSuccess();
            if (!_items.MoveNext())
            {
                (_items as IDisposable)?.Dispose();
                return 1;
            }
            if (_items is IDictionaryEnumerator entries)
            {
                state.Push<object?>(entries.Key);
                state.Push(entries.Value);
            }
            else
            {
                state.Push(_next++);
                state.Push<object?>(_items.Current);
            }
            return 3;
        }
    }
}
