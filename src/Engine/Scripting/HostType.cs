using System.Reflection;

namespace Engine;

/// <summary>A member as scripts use it: a function, or a value with ways to read and write it.</summary>
internal sealed record HostMember(HostFunction? Function, HostFunction? Get, HostFunction? Set, int Results);

/// <summary>A program type as scripts see it: its public members by name, each looked up when a script first uses it.</summary>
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

    /// <summary>Also shows the extension members of a static class. To be told before scripts use what it extends.</summary>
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
        // The runtime names an array's item access differently.
        if (Type.IsArray && name is ("get_Item" or "set_Item"))
            name = name == "get_Item" ? "Get" : "Set";
        if (isStatic && name == "New")
            return Function(name, Type.IsAbstract ? [] : Constructors());
        var flags = Public | (isStatic ? BindingFlags.Static : BindingFlags.Instance);
        var found = Type.GetMember(name, flags).Where(member => !member.IsDefined(typeof(NotForScriptsAttribute))).ToArray();
        var methods = found.OfType<MethodInfo>().ToArray();
        if (methods.Length > 0)
            return Function(name, [.. methods.Where(method => !methods.Any(other => Hides(other, method)))]);
        // The most derived of several that share a name.
        var member = found.Where(candidate => candidate is FieldInfo || candidate is PropertyInfo { PropertyType: { IsByRefLike: false, IsByRef: false } } property && property.GetIndexParameters().Length == 0)
            .MaxBy(candidate => Depth(candidate.DeclaringType!));
        return member switch
        {
            FieldInfo field => Value(name, field, isStatic, true, !field.IsInitOnly && !field.IsLiteral),
            PropertyInfo property => Value(name, property, isStatic, property.GetMethod is { IsPublic: true }, property.SetMethod is { IsPublic: true }),
            _ => Subscription(name, isStatic) ?? (isStatic ? null : Extension(name)),
        };
    }

    /// <summary>A structure can always be made empty, also without a constructor that says so.</summary>
    private MethodBase[] Constructors() =>
        Type.IsValueType && Type.GetConstructor([]) == null
            ? [.. Type.GetConstructors(), typeof(Activator).GetMethod(nameof(Activator.CreateInstance), 1, [])!.MakeGenericMethod(Type)]
            : Type.GetConstructors();

    private HostMember? Function(string name, MethodBase[] methods)
    {
        methods = [.. methods.Select(CloseOverValues).Where(CanCross)];
        return methods.Length == 0 ? null : new HostMember(HostFunction.Of($"{Name}.{name}", methods), null, null, methods.Max(HostCompiler.ResultsOf));
    }

    private HostMember Value(string name, MemberInfo member, bool isStatic, bool canRead, bool canWrite)
    {
        var get = canRead ? HostFunction.Lazy($"{Name}.{name}", () => HostCompiler.Getter(member, isStatic), !isStatic) : null;
        var set = canWrite ? HostFunction.Lazy($"{Name}.{name}", () => HostCompiler.Setter(member, isStatic), !isStatic) : null;
        return new HostMember(null, get, set, 1);
    }

    /// <summary>"add_Name" and "remove_Name" serve callbacks that are fields or properties as well as events.</summary>
    private HostMember? Subscription(string name, bool isStatic)
    {
        var adds = name.StartsWith("add_", StringComparison.Ordinal);
        if (!adds && !name.StartsWith("remove_", StringComparison.Ordinal))
            return null;
        var callback = name[(adds ? 4 : 7)..];
        var flags = Public | (isStatic ? BindingFlags.Static : BindingFlags.Instance);
        var member = (MemberInfo?)Type.GetField(callback, flags) ?? Type.GetProperty(callback, flags);
        var type = member switch { FieldInfo field => field.FieldType, PropertyInfo property => property.PropertyType, _ => null };
        return type?.IsSubclassOf(typeof(Delegate)) != true ? null
            : new HostMember(HostFunction.Lazy($"{Name}.{name}", () => HostCompiler.Subscription(member!, isStatic, adds), !isStatic), null, null, 0);
    }

    /// <summary>The compiler writes an extension property as a static method that takes the object first.</summary>
    private HostMember? Extension(string name)
    {
        lock (Gate)
        {
            foreach (var holder in Extensions)
            {
                if (holder.GetMethod("get_" + name, Public | BindingFlags.Static) is { } get && get.GetParameters() is [var target] && target.ParameterType.IsAssignableFrom(Type))
                    return new HostMember(null, HostFunction.Lazy($"{Name}.{name}", () => HostCompiler.Method(get), true), null, 1);
            }
        }
        return null;
    }

    /// <summary>A type parameter that stands for an argument needs no naming by scripts: it takes any value.</summary>
    private static MethodBase CloseOverValues(MethodBase method) =>
        method is MethodInfo { IsGenericMethodDefinition: true } generic
        && generic.GetGenericArguments() is [var type] && type.GetGenericParameterConstraints().Length == 0
        && generic.GetParameters().Any(parameter => parameter.ParameterType == type)
            ? generic.MakeGenericMethod(typeof(object))
            : method;

    /// <summary>Pointers, references and spans have no place among script values, but a text may be read as one.</summary>
    private static bool CanCross(MethodBase method) =>
        method is not MethodInfo { ReturnType: { IsByRefLike: true } or { IsPointer: true } or { IsByRef: true } }
        && !(method.IsGenericMethodDefinition && method.GetGenericArguments().Length > 1)
        && method.GetParameters().All(parameter => parameter.ParameterType == typeof(ReadOnlySpan<char>) || parameter.ParameterType is { IsByRefLike: false, IsPointer: false });

    private static bool Hides(MethodInfo other, MethodInfo method) =>
        other != method && other.DeclaringType!.IsSubclassOf(method.DeclaringType!)
        && other.GetParameters().Select(parameter => parameter.ParameterType).SequenceEqual(method.GetParameters().Select(parameter => parameter.ParameterType));

    private static int Depth(Type type) => type.BaseType == null ? 0 : Depth(type.BaseType) + 1;

    private static string NameOf(Type type)
    {
        if (!type.IsGenericType)
            return type.Name;
        var arguments = string.Join(", ", type.GetGenericArguments().Select(NameOf));
        return $"{type.Name.Split('`')[0]}<{arguments}>";
    }
}
