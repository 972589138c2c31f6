namespace Engine;

// Scoring of arguments for overload resolution.
public sealed unsafe partial class ScriptState
{
    private const int Exact = 10, Anything = 2;

    /// <summary>Scores a value against a parameter: 10 for an exact match, down to 1, and 0 if it does not convert.</summary>
    internal int Score(HostParameter parameter, int index)
    {
        if (parameter.TakesAnything)
            return Anything;
        var type = parameter.Type;
        switch (Lua.Type(lua, index))
        {
            case Lua.TNone or Lua.TNil or Lua.TLightUserdata:
                return parameter.CanBeNull ? Exact - 1 : 0;
            case Lua.TBoolean:
                return parameter.Code == TypeCode.Boolean ? Exact : 0;
            case Lua.TNumber:
                return ScoreNumber(parameter, Lua.ToNumber(lua, index));
            case Lua.TString:
                return parameter.Code == TypeCode.String ? Exact : parameter.Code == TypeCode.Char || type == typeof(byte[]) ? Anything : 0;
            case Lua.TFunction:
                return type == typeof(ScriptFunction) ? Exact : type.IsSubclassOf(typeof(Delegate)) ? Exact - 1 : 0;
            case Lua.TTable:
                return ScoreTable(parameter, index);
            default:
                var box = BoxAt(index);
                if (box == null)
                    return 0;
                return box->Kind switch
                {
                    BoxKind.Long when parameter.Code is TypeCode.Int64 or TypeCode.UInt64 => Exact,
                    BoxKind.Long => parameter.Code == TypeCode.Double ? Anything : 0,
                    BoxKind.Enum => ScoreObject(type, HostType.At(box->Type).Type),
                    _ => ReadAny(index) is { } value ? ScoreObject(type, value.GetType()) : 0,
                };
        }
    }

    private static int ScoreNumber(HostParameter parameter, double number)
    {
        if (parameter.IsEnum)
            return 1;
        var isWhole = Math.Floor(number) == number;
        return parameter.Code switch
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

    private int ScoreTable(HostParameter parameter, int index)
    {
        var vector = VectorKindAt(index);
        if (vector != VectorKind.None)
            return parameter.Type == VectorType(vector) ? Exact : 0;
        if (ClassAt(index) != null)
            return parameter.Type == typeof(Type) ? Exact : 0;
        if (parameter.Type == typeof(ScriptTable))
            return Exact;
        if (parameter.Item == null)
            return parameter.IsMap ? Exact - 2 : 0;
        // A list is judged by its first item.
        Lua.RawGetItem(lua, index, 1);
        var score = IsNil(-1) || Score(parameter.Item, Top) > 0 ? Exact - 1 : 0;
        Lua.Pop(lua, 1);
        return score;
    }

    private static int ScoreObject(Type type, Type actual)
    {
        if (type == actual)
            return Exact;
        if (!type.IsAssignableFrom(actual))
            return 0;
        var distance = 0;
        for (var at = actual; at != null && at != type; at = at.BaseType)
            distance++;
        return Math.Max(Exact - distance, Anything + 1);
    }
}
