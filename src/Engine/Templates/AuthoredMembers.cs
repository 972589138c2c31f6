/*
 * Finds by reflection which members of a type hold authored values, and reads or writes them on
 * any instance. Of builds a dictionary by member name once per type and caches it; callers then
 * use Get and Set without caring whether a field or a property lies behind. IsContent decides
 * which field types qualify.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// A serialized member, which templates set and clones copy: a public field of a supported type, or a property marked
/// <see cref="AuthoredAttribute"/>.
/// </summary>
internal sealed class AuthoredMember
{
    private static readonly ConcurrentDictionary<Type, Dictionary<string, AuthoredMember>> Known = [];

    /// <summary>
    /// Exactly one of these two is set, because Of passes in only fields and properties; Type, Get
    /// and Set rely on it.
    /// </summary>
    private readonly FieldInfo? _field;
    private readonly PropertyInfo? property;

    private AuthoredMember(MemberInfo member)
    {
        _field = member as FieldInfo;
        property = member as PropertyInfo;
    }

    public Type Type => _field?.FieldType ?? property!.PropertyType;

    public object? Get(object target) => _field != null ? _field.GetValue(target) : property!.GetValue(target);

    public void Set(object target, object? value)
    {
        if (_field != null)
            _field.SetValue(target, value);
        else
            property!.SetValue(target, value);
    }

    public static IReadOnlyDictionary<string, AuthoredMember> Of(Type type)
    {
        if (Known.TryGetValue(type, out var members))
            return members;
        members = [];
        const BindingFlags flags = BindingFlags.Instance | BindingFlags.Public;
        foreach (var field in type.GetFields(flags))
        {
            if (!field.IsInitOnly && !field.IsDefined(typeof(NotAuthoredAttribute)) && IsContent(field.FieldType))
                members[field.Name] = new(field);
        }
        foreach (var property in type.GetProperties(flags))
        {
            // The attribute is an explicit choice, so the property's type is not tested with
            // IsContent as a field's is.
            if (property.IsDefined(typeof(AuthoredAttribute), inherit: true) && property is { CanRead: true, CanWrite: true })
                members[property.Name] = new(property);
        }
        // Two threads may both build the dictionary; the contents are equal, so it does not matter
        // which one stays.
        return Known[type] = members;
    }

    /// <summary>Whether values of a type can be written in a template.</summary>
    public static bool IsContent(Type type)
    {
        // Arrays and lists count if their elements do, at any depth: List<int[]> leads to int[],
        // then to int, which is primitive.
        if (type.IsArray)
            return IsContent(type.GetElementType()!);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return IsContent(type.GetGenericArguments()[0]);
        return type.IsPrimitive || type.IsEnum || type == typeof(string) || TemplateValue.Readers.ContainsKey(type)
            || typeof(EngineObject).IsAssignableFrom(type) || type.IsDefined(typeof(AuthoredAttribute));
    }
}
