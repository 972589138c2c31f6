namespace Engine;

// How overloads are told apart.
public sealed unsafe partial class ScriptState
{
    private const int Exact = 10, Anything = 2;

    /// <summary>How well a value suits a parameter: from 10 for its very type down to 1, and 0 for not at all.</summary>
    internal int Fit(Type type, int index)
    {
        if (type == typeof(object) || type.ContainsGenericParameters)
            return Anything;
        type = Nullable.GetUnderlyingType(type) ?? type;
        switch (Lua.Type(_lua, index))
        {
            case Lua.TNone or Lua.TNil or Lua.TLightUserdata:
                return type.IsValueType ? 0 : Exact - 1;
            case Lua.TBoolean:
                return type == typeof(bool) ? Exact : 0;
            case Lua.TNumber:
                return FitNumber(type, Lua.ToNumber(_lua, index));
            case Lua.TString:
                return type == typeof(string) ? Exact : type == typeof(char) || type == typeof(byte[]) ? Anything : 0;
            case Lua.TFunction:
                return type == typeof(ScriptFunction) ? Exact : type.IsSubclassOf(typeof(Delegate)) ? Exact - 1 : 0;
            case Lua.TTable:
                return FitTable(type, index);
            default:
                var box = BoxAt(index);
                if (box != null && box->Kind == BoxKind.Long)
                    return type == typeof(long) || type == typeof(ulong) ? Exact : type == typeof(double) ? Anything : 0;
                return ReadAny(index) is { } value ? FitObject(type, value.GetType()) : 0;
        }
    }

    private static int FitNumber(Type type, double number)
    {
        if (type.IsEnum)
            return 1;
        var isWhole = Math.Floor(number) == number;
        return Type.GetTypeCode(type) switch
        {
            TypeCode.Double => isWhole ? 8 : 10,
            TypeCode.Single => isWhole ? 7 : 9,
            TypeCode.Int32 => isWhole ? 10 : 1,
            TypeCode.Int64 => isWhole ? 9 : 1,
            TypeCode.UInt32 or TypeCode.UInt64 => isWhole && number >= 0 ? 6 : 1,
            TypeCode.Byte or TypeCode.SByte or TypeCode.Int16 or TypeCode.UInt16 => isWhole ? 5 : 1,
            TypeCode.Decimal => 3,
            TypeCode.String => 1,
            _ => 0,
        };
    }

    private int FitTable(Type type, int index)
    {
        var vector = VectorKindAt(index);
        if (vector != VectorKind.None)
            return type == VectorType(vector) ? Exact : 0;
        if (ClassAt(index) != null)
            return type == typeof(Type) ? Exact : 0;
        if (type == typeof(ScriptTable))
            return Exact;
        return ItemType(type) is { } item ? FitItems(item, index) : IsMap(type) ? Exact - 2 : 0;
    }

    /// <summary>What the items are of an array, or of a type that a list can stand for.</summary>
    private static Type? ItemType(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericArguments() is [var item] && type.IsAssignableFrom(typeof(List<>).MakeGenericType(item)) ? item
        : null;

    private static bool IsMap(Type type) =>
        type.IsGenericType && type.GetGenericArguments() is [var key, var value] && type.IsAssignableFrom(typeof(Dictionary<,>).MakeGenericType(key, value));

    /// <summary>A list is judged by its first item.</summary>
    private int FitItems(Type item, int index)
    {
        Lua.RawGetItem(_lua, index, 1);
        var fit = IsNil(-1) || Fit(item, Top) > 0 ? Exact - 1 : 0;
        Lua.Pop(_lua, 1);
        return fit;
    }

    private static int FitObject(Type type, Type actual)
    {
        if (!type.IsAssignableFrom(actual))
            return 0;
        var distance = 0;
        for (var at = actual; at != null && at != type; at = at.BaseType)
            distance++;
        return Math.Max(Exact - distance, Anything + 1);
    }
}
