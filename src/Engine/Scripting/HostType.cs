using System.Reflection;

namespace Engine;

/// <summary>A member's bindings: a function, or a getter and a setter.</summary>
internal sealed record HostMember(HostFunction? Function, HostFunction? Get, HostFunction? Set, int Results);

/// <summary>A C# type as Lua sees it. Its public members are bound by name on first use.</summary>
internal sealed class HostType
{
    private const BindingFlags Public = BindingFlags.Public | BindingFlags.FlattenHierarchy;

    private static readonly Lock Gate = new();
    private static readonly Dictionary<Type, HostType> ByType = [];
    private static readonly HashSet<Type> Extensions = [];
    private static HostType[] all = new HostType[512];

    private readonly Dictionary<(string, bool), HostMember?> members = [];

    private HostType(Type type, int id)
    {
        Type = type;
        Id = id;
        Name = NameOf(type);
    }

    public Type Type { get; }

    /// <summary>Never 0.</summary>
    public int Id { get; }

    public string Name { get; }

    public static HostType At(int id) => all[id];

    /// <summary>Null for a number that is no type's.</summary>
    public static HostType? Find(int id) => (uint)id < (uint)all.Length ? all[id] : null;

    public static HostType Of(Type type)
    {
        lock (Gate)
        {
            if (ByType.TryGetValue(type, out var known))
                return known;
            var id = ByType.Count + 1;
            if (id == all.Length)
                Array.Resize(ref all, id * 2);
            return ByType[type] = all[id] = new HostType(type, id);
        }
    }

    public static long ToLong(Enum value) =>
        Enum.GetUnderlyingType(value.GetType()) == typeof(ulong) ? (long)Convert.ToUInt64(value) : Convert.ToInt64(value);

    /// <summary>Exposes a static class's extension properties. Call it before scripts use the extended type.</summary>
    public static void AddExtensions(Type holder)
    {
        lock (Gate)
            Extensions.Add(holder);
    }

    public HostMember? Find(string name, bool isStatic)
    {
        lock (members)
        {
            if (!members.TryGetValue((name, isStatic), out var member))
                members[(name, isStatic)] = member = Make(name, isStatic);
            return member;
        }
    }

    private HostMember? Make(string name, bool isStatic)
    {
        // The runtime names an array's indexer methods "Get" and "Set".
        if (Type.IsArray && name is ("get_Item" or "set_Item"))
            name = name == "get_Item" ? "Get" : "Set";
        if (isStatic && name == "New")
            return Function(name, Type.IsAbstract ? [] : Constructors());
        var flags = Public | (isStatic ? BindingFlags.Static : BindingFlags.Instance);
        var found = Type.GetMember(name, flags).Where(member => !member.IsDefined(typeof(NotForScriptsAttribute))).ToArray();
        var methods = found.OfType<MethodInfo>().ToArray();
        if (methods.Length > 0)
            return Function(name, [.. methods.Where(method => !methods.Any(other => Hides(other, method)))]);
        // Of several members with this name, take the most derived.
        var member = found.Where(candidate => candidate is FieldInfo || candidate is PropertyInfo property && CanCross(property))
            .MaxBy(candidate => Depth(candidate.DeclaringType!));
        return member switch
        {
            FieldInfo field => Value(name, field, isStatic, true, !field.IsInitOnly && !field.IsLiteral),
            PropertyInfo property =>
                Value(name, property, isStatic, property.GetMethod is { IsPublic: true }, property.SetMethod is { IsPublic: true }),
            _ => Subscription(name, isStatic) ?? Extension(name, isStatic),
        };
    }

    /// <summary>Includes a struct's implicit default constructor.</summary>
    private MethodBase[] Constructors() =>
        Type.IsValueType && Type.GetConstructor([]) == null
            ? [.. Type.GetConstructors(), typeof(Activator).GetMethod(nameof(Activator.CreateInstance), 1, [])!.MakeGenericMethod(Type)]
            : Type.GetConstructors();

    private HostMember? Function(string name, MethodBase[] methods)
    {
        methods = [.. methods.Select(CloseOverValues).Where(CanCross)];
        if (methods.Length == 0)
            return null;
        return new HostMember(HostFunction.Of($"{Name}.{name}", methods), null, null, methods.Max(HostCompiler.ResultsOf));
    }

    private HostMember Value(string name, MemberInfo member, bool isStatic, bool canRead, bool canWrite)
    {
        var get = canRead ? HostFunction.Lazy($"{Name}.{name}", () => HostCompiler.Getter(member, isStatic), !isStatic) : null;
        var set = canWrite ? HostFunction.Lazy($"{Name}.{name}", () => HostCompiler.Setter(member, isStatic), !isStatic) : null;
        return new HostMember(null, get, set, 1);
    }

    /// <summary>"add_Name" and "remove_Name" work on delegate fields and properties as they do on events.</summary>
    private HostMember? Subscription(string name, bool isStatic)
    {
        var adds = name.StartsWith("add_", StringComparison.Ordinal);
        if (!adds && !name.StartsWith("remove_", StringComparison.Ordinal))
            return null;
        var callback = name[(adds ? 4 : 7)..];
        var flags = Public | (isStatic ? BindingFlags.Static : BindingFlags.Instance);
        var member = (MemberInfo?)Type.GetField(callback, flags) ?? Type.GetProperty(callback, flags);
        var type = member switch { FieldInfo field => field.FieldType, PropertyInfo property => property.PropertyType, _ => null };
        if (type?.IsSubclassOf(typeof(Delegate)) != true)
            return null;
        var function = HostFunction.Lazy($"{Name}.{name}", () => HostCompiler.Subscription(member!, isStatic, adds), !isStatic);
        return new HostMember(function, null, null, 0);
    }

    /// <summary>
    /// The compiler writes an extension property as a static method that takes the object first. A static one takes nothing; only those
    /// of a type parameter are found, whose constraint says for which types they are meant.
    /// </summary>
    private HostMember? Extension(string name, bool isStatic)
    {
        lock (Gate)
        {
            foreach (var holder in Extensions)
            {
                var get = holder.GetMethod("get_" + name, Public | BindingFlags.Static);
                if (isStatic ? !TryClose(ref get) : get?.GetParameters() is not [var target] || !target.ParameterType.IsAssignableFrom(Type))
                    continue;
                return new HostMember(null, HostFunction.Lazy($"{Name}.{name}", () => HostCompiler.Method(get!), !isStatic), null, 1);
            }
        }
        return null;
    }

    private bool TryClose(ref MethodInfo? get)
    {
        if (get is not { IsGenericMethodDefinition: true } || get.GetGenericArguments() is not [var parameter] || get.GetParameters() is not [])
            return false;
        if (!parameter.GetGenericParameterConstraints().All(constraint => constraint.IsAssignableFrom(Type)))
            return false;
        get = get.MakeGenericMethod(Type);
        return true;
    }

    /// <summary>Closes a generic method over object when its type parameter would be inferred from an argument.</summary>
    private static MethodBase CloseOverValues(MethodBase method) =>
        method is MethodInfo { IsGenericMethodDefinition: true } generic
        && generic.GetGenericArguments() is [var type] && type.GetGenericParameterConstraints().Length == 0
        && generic.GetParameters().Any(parameter => parameter.ParameterType == type)
            ? generic.MakeGenericMethod(typeof(object))
            : method;

    /// <summary>Pointers, ref returns and spans cannot be marshalled, except that a string converts to a span of char.</summary>
    private static bool CanCross(MethodBase method) =>
        method is not MethodInfo { ReturnType: { IsByRefLike: true } or { IsPointer: true } or { IsByRef: true } }
        && !(method.IsGenericMethodDefinition && method.GetGenericArguments().Length > 1)
        && ParameterTypes(method).All(type => type == typeof(ReadOnlySpan<char>) || type is { IsByRefLike: false, IsPointer: false });

    private static bool CanCross(PropertyInfo property) =>
        property.PropertyType is { IsByRefLike: false, IsByRef: false } && property.GetIndexParameters().Length == 0;

    private static IEnumerable<Type> ParameterTypes(MethodBase method) => method.GetParameters().Select(p => p.ParameterType);

    private static bool Hides(MethodInfo other, MethodInfo method) =>
        other != method && other.DeclaringType!.IsSubclassOf(method.DeclaringType!)
        && ParameterTypes(other).SequenceEqual(ParameterTypes(method));

    private static int Depth(Type type) => type.BaseType == null ? 0 : Depth(type.BaseType) + 1;

    private static string NameOf(Type type)
    {
        if (!type.IsGenericType)
            return type.Name;
        var arguments = string.Join(", ", type.GetGenericArguments().Select(NameOf));
        return $"{type.Name.Split('`')[0]}<{arguments}>";
    }
}
