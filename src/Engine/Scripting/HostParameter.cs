namespace Engine;

/// <summary>What overload choice and conversion need to know of a parameter's type, worked out once.</summary>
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

    /// <summary>A table may stand for a dictionary.</summary>
    public bool IsMap { get; }

    /// <summary>The items, where a table may stand for a list.</summary>
    public HostParameter? Item { get; }

    /// <summary>What the items are of an array, or of a type that a list can stand for.</summary>
    public static Type? ItemType(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericArguments() is [var item] && type.IsAssignableFrom(typeof(List<>).MakeGenericType(item)) ? item
        : null;

    public static bool IsMapType(Type type) =>
        type.IsGenericType && type.GetGenericArguments() is [var key, var value] && type.IsAssignableFrom(typeof(Dictionary<,>).MakeGenericType(key, value));
}
