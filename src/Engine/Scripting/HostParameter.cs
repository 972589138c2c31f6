namespace Engine;

/// <summary>Cached facts about a parameter type, for overload resolution and conversion.</summary>
internal sealed class HostParameter
{
    public HostParameter(Type type)
    {
        if (type == typeof(ReadOnlySpan<char>))
            type = typeof(string);
        Type = Nullable.GetUnderlyingType(type) ?? type;
        CanBeNull = !type.IsValueType || Type != type;
        TakesAnything = type == typeof(object) || type.ContainsGenericParameters;
        IsEnum = Type.IsEnum;
        Code = Type.GetTypeCode(Type);
        IsMap = IsMapType(type);
        if (ItemType(type) is { ContainsGenericParameters: false } item)
            Item = new HostParameter(item);
    }

    public Type Type { get; }
    public TypeCode Code { get; }
    public bool IsEnum { get; }
    public bool CanBeNull { get; }
    public bool TakesAnything { get; }

    /// <summary>Whether a Lua table converts to it as a dictionary.</summary>
    public bool IsMap { get; }

    /// <summary>The item type, if a Lua table converts to it as a list.</summary>
    public HostParameter? Item { get; }

    /// <summary>The element type of an array, or of a type to which a List is assignable.</summary>
    public static Type? ItemType(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.GenericTypeArguments is [var item] && type.IsAssignableFrom(typeof(List<>).MakeGenericType(item)) ? item
        : null;

    public static bool IsMapType(Type type) =>
        type.GenericTypeArguments is [var key, var value] && type.IsAssignableFrom(typeof(Dictionary<,>).MakeGenericType(key, value));
}
