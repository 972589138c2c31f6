namespace Engine;

// Registration of C# types, and their metatables.
public sealed unsafe partial class ScriptState
{
    private static readonly (string Event, string Method)[] Operators =
    [
        ("__add", "op_Addition"), ("__sub", "op_Subtraction"), ("__mul", "op_Multiply"), ("__div", "op_Division"),
        ("__unm", "op_UnaryNegation"), ("__eq", "op_Equality"), ("__lt", "op_LessThan"), ("__le", "op_LessThanOrEqual"),
    ];

    private readonly HashSet<Type> registered = [typeof(object)];
    private readonly Dictionary<Type, HostType> visible = [];

    /// <summary>
    /// Exposes a type to Lua under a module path ("" for the globals) and an optional name. A class becomes a table of its public static
    /// members, with "New" for its constructors; an enum a table of its values; a delegate type a function that converts a Lua function.
    /// Base classes need no registration. A lazy type is bound on first access.
    /// </summary>
    public void Register(string module, Type type, string? name = null, bool lazy = false)
    {
        ObjectDisposedException.ThrowIf(IsClosed, this);
        var host = HostType.Of(type);
        registered.Add(type);
        visible.Clear();
        using var call = new ScriptCall(this, newClass);
        call.Push(module);
        call.Push(name ?? host.Name);
        call.Push(host.Id);
        call.Push(KindOf(type));
        call.Push(lazy);
        call.Run();
    }

    /// <summary>Exposes a static class's extension properties. Call it once, before scripts use the extended types.</summary>
    public static void AddExtensions(Type holder) => HostType.AddExtensions(holder);

    private static string KindOf(Type type) =>
        type.IsEnum ? "enum"
        : type.IsSubclassOf(typeof(Delegate)) ? "delegate"
        : type == typeof(long) ? "long"
        : type.IsValueType ? "struct"
        : "class";

    /// <summary>
    /// The nearest registered base class, whose members Lua sees. Collections, delegates and signals are always exposed; any other
    /// unregistered object is opaque.
    /// </summary>
    private HostType VisibleType(Type type)
    {
        if (this.visible.TryGetValue(type, out var visible))
            return visible;
        var seen = type;
        while (!registered.Contains(seen) && !IsAlwaysUsable(seen))
            seen = seen.BaseType!;
        return this.visible[type] = HostType.Of(seen);
    }

    /// <summary>
    /// Whether scripts may name a type in a call: a registered one, or a kind of it. Any object tells them its type, and with any type at all
    /// they could make objects of it.
    /// </summary>
    private bool IsGiven(Type type)
    {
        for (var seen = type; seen != null && seen != typeof(object); seen = seen.BaseType)
        {
            if (registered.Contains(seen))
                return true;
        }
        return false;
    }

    private static bool IsAlwaysUsable(Type type) =>
        type.IsArray
        || type.IsSubclassOf(typeof(Delegate))
        || type.Namespace?.StartsWith("System.Collections", StringComparison.Ordinal) == true
        || type.BaseType is { IsGenericType: true } listeners && listeners.GetGenericTypeDefinition() == typeof(Listeners<>);

    /// <summary>Pushes a new metatable, and caches it in the table on top of the stack.</summary>
    private void MakeMetatable(HostType type)
    {
        var files = Top;
        var bottom = Begin(newMetatable);
        try
        {
            Push(type.Id);
            Push(type.Name);
            Push(KindOf(type.Type));
            Lua.NewTable(lua, 0, 0);
            foreach (var (name, method) in Operators)
            {
                if (type.Find(method, isStatic: true) is not { Function: { } function })
                    continue;
                PushString(name);
                PushFunction(function);
                Lua.RawSet(lua, -3);
            }
            Invoke(bottom, 1);
            PushString("__gc");
            Lua.PushNumber(lua, number);
            Lua.PushClosure(lua, &Collected, 1);
            Lua.RawSet(lua, -3);
            Lua.RawSetItem(lua, files, type.Id);
        }
        finally
        {
            End(bottom);
        }
        Lua.RawGetItem(lua, files, type.Id);
    }
}
